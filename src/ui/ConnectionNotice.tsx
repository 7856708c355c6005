import { WifiOff } from "lucide-react";
import type { ReactNode } from "react";
import { useOnline } from "./useOnline";
import "./ConnectionNotice.css";

/** A strip while the phone has no network. */
export function ConnectionNotice({ children }: { children: ReactNode }) {
  if (useOnline()) return null;
  return (
    <div className="rc-offline" role="status">
      <WifiOff aria-hidden="true" />
      {children}
    </div>
  );
}
