import { Check } from "lucide-react";
import "./Outcome.css";

/** How the last action on a sheet ended. It stands last and stays in sight wherever one has scrolled to. */
export function Outcome({ done = "", error = "" }: { done?: string; error?: string }) {
  if (!done && !error) return null;
  return (
    <p className={error ? "zv-outcome is-bad" : "zv-outcome"} role={error ? "alert" : "status"}>
      {!error && <Check aria-hidden="true" />}
      <span data-tpl="">{error || done}</span>
    </p>
  );
}
