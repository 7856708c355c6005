import { CircleAlert } from "lucide-react";
import { device } from "../../core/app";
import { type Undo, undoAll } from "../../core/events";
import { useStore } from "../../core/store";
import { TOAST_MS } from "../../state/actions";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { Layer } from "../../ui/layers";
import { calls } from "../app";
import "./CallProblem.css";

/** Goes by itself as other notices do, once it is in sight: a phone at the ear is dark. */
function passBy(): Undo {
  const { clock, page } = device;
  let stop: Undo = () => {};
  const wait = () => {
    stop();
    if (page.visible()) stop = clock.after(TOAST_MS, () => calls.leaveProblem());
  };
  wait();
  return undoAll([page.onVisibility(wait), () => stop()]);
}

/** What went wrong in a call, or ended it. After one that broke off, a voice message may go on where it was. */
export function CallProblem({ onOpenDropChat }: { onOpenDropChat?: ((personId: string) => boolean) | undefined }) {
  const { problem, brokenWith, isIdle } = useStore(calls, ({ problem, brokenWith, state }) => ({
    problem,
    brokenWith,
    isIdle: state.step === "idle",
  }));
  const offer = isIdle && brokenWith && onOpenDropChat && (() => onOpenDropChat(brokenWith));
  if (!problem) return null;
  return (
    <Layer level="notices" scope="call-problem">
      <div
        key={problem}
        ref={isIdle && !offer ? passBy : undefined}
        className={isIdle ? "v2-call-error" : "v2-call-error is-in-call"}
        role="alert"
      >
        <CircleAlert aria-hidden="true" />
        <p data-tpl="">{problem}</p>
        <Actions>
          {offer && (
            <Pill mini onClick={() => calls.leaveProblem(offer())}>
              افتح المحادثة لإرسال رسالة صوتية
            </Pill>
          )}
          <Pill mini onClick={() => calls.leaveProblem()}>
            إغلاق
          </Pill>
        </Actions>
      </div>
    </Layer>
  );
}
