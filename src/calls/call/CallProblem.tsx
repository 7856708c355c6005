import { CircleAlert } from "lucide-react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { Layer } from "../../ui/layers";
import { calls } from "../app";
import "./CallProblem.css";

/** What went wrong in a call, or ended it. After one that broke off, a voice message may go on where it was. */
export function CallProblem({ onOpenDropChat }: { onOpenDropChat?: ((personId: string) => boolean) | undefined }) {
  const { problem, brokenWith, isIdle } = useStore(calls, ({ problem, brokenWith, state }) => ({
    problem,
    brokenWith,
    isIdle: state.step === "idle",
  }));
  if (!problem) return null;
  return (
    <Layer level="notices" scope="call-problem">
      <div className={isIdle ? "v2-call-error" : "v2-call-error is-in-call"} role="alert">
        <CircleAlert aria-hidden="true" />
        <p data-tpl="">{problem}</p>
        <Actions>
          {isIdle && brokenWith && onOpenDropChat && (
            <Pill mini onClick={() => calls.leaveProblem(onOpenDropChat(brokenWith))}>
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
