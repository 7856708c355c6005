/*
 * Offers the three answers to a ringing call. Busy and decline act on a plain click, while
 * accepting takes a tap, an upward pull or a key. AcceptKey keeps the pull in state for the
 * drawing and decides only when the pointer is released.
 */
import { ChevronUp, Clock, Phone, PhoneOff } from "lucide-react";
import { type CSSProperties, type PointerEvent, useState } from "react";
import { calls } from "../app";
import "../../ui/rest.css";
import "./IncomingKeys.css";

/** so far the button is drawn up before it answers */
const ANSWERS_AT = 70;
/**
 * Limits the drawn pull alone; release measures the whole way.
 */
const HIGHEST = 150;
/** less is a tap */
const TREMBLE = 8;

/** Busy, accept and decline, at the same places in every language. */
export function IncomingKeys() {
  return (
    <div className="cl2-ring" dir="ltr">
      <button type="button" className="cl2-act" onClick={calls.replyBusy}>
        <span className="cl2-ico">
          <Clock />
        </span>
        <b dir="auto">مشغول</b>
      </button>
      <AcceptKey />
      <button type="button" className="cl2-act is-decline" onClick={calls.hangUp}>
        <span className="cl2-ico">
          <PhoneOff />
        </span>
        <b dir="auto">رفض</b>
      </button>
    </div>
  );
}

function AcceptKey() {
  const [pull, setPull] = useState({ from: 0, by: 0 });
  const isPulled = pull.by > TREMBLE;
  const drop = () => setPull({ from: 0, by: 0 });

  function release(event: PointerEvent): void {
    // Upwards is positive. Pressed at 600, a release at 520 gives 80 and answers, 603 gives -3 and
    // counts as a tap, while 560 gives 40 and only lets the button fall back.
    const way = pull.from - event.clientY;
    drop();
    if (way > ANSWERS_AT || Math.abs(way) < TREMBLE) void calls.answerCall();
  }

  return (
    <button
      type="button"
      className={isPulled ? "cl2-act is-accept is-pulled" : "cl2-act is-accept"}
      style={{ "--pull": `${pull.by}px`, "--open": Math.min(1, pull.by / ANSWERS_AT) } as CSSProperties}
      aria-label="رد"
      onPointerDown={(event) => {
        event.currentTarget.setPointerCapture(event.pointerId);
        setPull({ from: event.clientY, by: 0 });
      }}
      onPointerMove={({ clientY, currentTarget, pointerId }) => {
        // A mouse that merely hovers has no capture and must not pull.
        if (!currentTarget.hasPointerCapture(pointerId)) return;
        // Downward moves stay at 0. Reading `from` out of the latest state keeps the start right
        // even when several moves come before a render.
        setPull(({ from }) => ({ from, by: Math.min(HIGHEST, Math.max(0, from - clientY)) }));
      }}
      onPointerUp={release}
      onPointerCancel={drop}
      // A finger has its say above; this is a key, or a screen reader.
      onClick={({ detail }) => detail === 0 && void calls.answerCall()}
    >
      <span className="cl2-up" aria-hidden="true">
        <ChevronUp />
        <ChevronUp />
        <ChevronUp />
      </span>
      <span className="cl2-ico">
        <Phone fill="currentColor" stroke="none" size={32} />
      </span>
      <b dir="auto">مرّر للأعلى للقبول</b>
    </button>
  );
}
