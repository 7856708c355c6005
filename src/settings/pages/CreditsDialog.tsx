/*
 * Lists the credited works in a dialog, each with a link to its source. The rows come straight
 * from ASSET_CREDITS and are keyed by file, so two credits must not share one.
 */
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { ASSET_CREDITS } from "./credits";
import "./credits.css";

export function CreditsDialog({ onClose }: { onClose(): void }) {
  return (
    <Dialog title="مصادر وترخيص المواد" onClose={onClose}>
      <ul className="zv-credits" dir="ltr" {...noI18n(true)}>
        {ASSET_CREDITS.map(({ file, what, author, license, source }) => (
          <li key={file}>
            {what} — {author} — {license} —{" "}
            <a href={source} target="_blank" rel="noopener noreferrer">
              Source
            </a>
          </li>
        ))}
      </ul>
    </Dialog>
  );
}
