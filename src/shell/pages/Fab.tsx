import { Plus } from "lucide-react";
import { useIsInChat } from "../../state/place/shownChat";
import { Layer } from "../../ui/layers";
import "./Fab.css";

/** The button that floats over a page. It lies beside the page, so that no panel cuts it, and rests under a chat. */
export function Fab({ label, onClick }: { label: string; onClick(): void }) {
  return useIsInChat() ? null : (
    <Layer level="page" scope="page-button">
      <button type="button" className="wa-fab" aria-label={label} onClick={onClick}>
        <Plus size={26} />
      </button>
    </Layer>
  );
}
