import { CircleAlert, CircleCheck } from "lucide-react";
import { useStore } from "../../core/store";
import { actions } from "../../state/app";
import { Layer } from "../../ui/layers";
import "./frame.css";

export function Toast() {
  const toast = useStore(actions, ({ toast }) => toast);
  if (!toast) return null;
  const bad = toast.isBad;
  return (
    <Layer level="notices" scope="notice">
      <button
        type="button"
        key={toast.at}
        className={bad ? "wa-toast is-bad" : "wa-toast is-ok"}
        onClick={actions.dismissToast}
      >
        {bad ? <CircleAlert aria-hidden="true" /> : <CircleCheck aria-hidden="true" />}
        <span role="status" data-tpl="">
          {toast.text}
        </span>
        <i className="wa-toast-time" aria-hidden="true" />
      </button>
    </Layer>
  );
}
