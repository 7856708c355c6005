/*
 * Draws a download count beside an arrow; `downloads` is all it needs of an app, so any object
 * that has it will do.
 */
import { ArrowDownToLine } from "lucide-react";
import { formatCount } from "../../settings/language/format";
import { noI18n } from "../../ui/noI18n";
import type { MarketApp } from "./market";
import "./Loads.css";

/** How often an app was downloaded. */
export function Loads({ of }: { of: Pick<MarketApp, "downloads"> }) {
  return (
    <span className="zv-loads" {...noI18n(true)}>
      <ArrowDownToLine />
      {formatCount(of.downloads)}
    </span>
  );
}
