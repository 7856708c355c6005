import { CircleAlert, CircleCheck } from "lucide-react";
import { useStore } from "../../core/store";
import { actions } from "../../state/app";
import { useShownChat } from "../../state/place/shownChat";
import { Layer } from "../../ui/layers";
import "./frame.css";

export function Toast() {
  const toast = useStore(actions, ({ toast }) => toast);
  const isInChat = useShownChat() !== undefined;
  if (!toast) return null;
  const looks = ["wa-toast", toast.isBad ? "is-bad" : "is-ok", isInChat && "is-high"];
  return (
    <Layer level="notices" scope="notice">
      <button type="button" key={toast.at} className={looks.filter(Boolean).join(" ")} onClick={actions.dismissToast}>
        {toast.isBad ? <CircleAlert aria-hidden="true" /> : <CircleCheck aria-hidden="true" />}
        <span role="status" data-tpl="">
          {toast.text}
        </span>
        <i className="wa-toast-time" aria-hidden="true" />
      </button>
    </Layer>
  );
}
