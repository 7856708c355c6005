import { Plus } from "lucide-react";
import { createPortal } from "react-dom";
import { useShownChat } from "../../state/place/shownChat";
import "./Fab.css";

/** The button that floats over a page. It lies beside the page, so that no panel cuts it, and rests under a chat. */
export function Fab({ label, onClick }: { label: string; onClick(): void }) {
  const chat = useShownChat();
  return chat
    ? null
    : createPortal(
        <button type="button" className="wa-fab" aria-label={label} onClick={onClick}>
          <Plus size={26} />
        </button>,
        document.body,
      );
}
