/*
 * Draws the small bar for a call that was put aside, with one button back to the panel and one
 * that hangs up.
 */
import { PhoneOff } from "lucide-react";
import { useStore } from "../../core/store";
import { takesEdge } from "../../ui/edges";
import { noI18n } from "../../ui/noI18n";
import { calls } from "../app";
import { CallClock } from "./CallClock";
import { peerOf } from "./state";
import "./CallPill.css";

/**
 * Made once, outside the component: a new function in each draw would make React detach the ref
 * and attach it again.
 */
const takesTop = takesEdge("--sat-call", 4);

/** The call while the person is elsewhere in the app. */
export function CallPill({ onOpen }: { onOpen(): void }) {
  const name = useStore(calls, ({ state }) => peerOf(state)?.name);
  return (
    <div ref={takesTop} className="cl2-pill">
      <button type="button" className="cl2-return" aria-label="العودة إلى المكالمة" onClick={onOpen}>
        <i className="cl2-dot" aria-hidden="true" />
        <b dir="auto" {...noI18n(true)}>
          {name}
        </b>
        <CallClock />
      </button>
      <button type="button" className="cl2-stop" aria-label="إنهاء المكالمة" onClick={calls.hangUp}>
        <PhoneOff />
      </button>
    </div>
  );
}
