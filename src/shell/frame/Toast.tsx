/*
 * Shows the passing notice held in the actions store as one button in the notices layer; pressing
 * it dismisses the notice. The icon and a class follow isBad, and a further class is added while a
 * chat is shown.
 */
import { CircleAlert, CircleCheck } from "lucide-react";
import { useStore } from "../../core/store";
import type { PassingNotice } from "../../state/actions";
import { actions } from "../../state/app";
import { useIsInChat } from "../../state/place/shownChat";
import { Layer } from "../../ui/layers";
import "./frame.css";

export function Toast() {
  const toast = useStore(actions, ({ toast }) => toast);
  return toast && <Told {...toast} />;
}

function Told({ text, at, isBad }: PassingNotice) {
  const isInChat = useIsInChat();
  const looks = ["wa-toast", isBad ? "is-bad" : "is-ok", isInChat && "is-high"];
  return (
    <Layer level="notices" scope="notice">
      <button key={at} type="button" className={looks.filter(Boolean).join(" ")} onClick={actions.dismissToast}>
        {isBad ? <CircleAlert aria-hidden="true" /> : <CircleCheck aria-hidden="true" />}
        <span role="status" data-tpl="">
          {text}
        </span>
        <i className="wa-toast-time" aria-hidden="true" />
      </button>
    </Layer>
  );
}
