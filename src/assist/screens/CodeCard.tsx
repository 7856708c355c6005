/*
 * Shows the code the owner reads out or copies, with the time it has left. Code and expiry come
 * from the session's store, and the countdown runs on the device's clock corrected by the server's
 * offset. The card and its time line each follow that countdown: one for the look of the code and
 * the copy button, the other for the text and the bar. Copying keeps its own short state.
 */
import { Check, Copy, EyeOff } from "lucide-react";
import { type CSSProperties, useEffect, useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { fresh } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { assistSession } from "../app";
import { assistCountdown, formatAssistCode } from "../session/code";
import { useSecondTick } from "../session/hooks";
import { Card, CardFoot } from "./Card";
import { PhoneSign } from "./PhoneSign";
import "./CodeCard.css";

/**
 * The full length of the bar only. When the code ends is decided by its expiry, not by this.
 */
const VALID_MS = 600_000;
const COPIED_MS = 1_800;

/** The owner's code, for whoever is to help. */
export function CodeCard() {
  // The expiry held beside the code goes first, then the session's; 0 when neither is known.
  const { code, until, busy, error } = useStore(assistSession, ({ code, codeExpiresAt, session, busy, error }) => ({
    code,
    until: codeExpiresAt || (session?.codeExpiresAt ?? 0),
    busy,
    error,
  }));
  // Changes looks alone: a code that is over stays readable and can still be cancelled.
  const isOver = useTimeLeft(until).over;
  return (
    <Card label="كود المساعدة">
      <p className="as-eye">كود مساعدة مؤقت</p>
      <div
        id="as-title"
        className={isOver ? "as-code is-over" : "as-code"}
        role="img"
        aria-label={code ? `الكود ${[...code].join(" ")}` : "الكود"}
      >
        <i />
        <i />
        <i />
        <i />
        {/* Only the phone's first page knows it. */}
        <span {...noI18n(true)}>{code ? formatAssistCode(code) : "••• •••"}</span>
      </div>
      <TimeLeft until={until} />
      <div className="as-beside">
        <PhoneSign>
          <EyeOff />
        </PhoneSign>
        <p id="as-line" className="as-text">
          أعطِ هذا الكود للشخص الذي تثق به. لن يرى شيئاً ولن يتحكم بشيء قبل أن توافق أنت داخل زورفا.
        </p>
      </div>
      <CardFoot error={error}>
        <Actions>
          {code && <CopyCode code={code} isOver={isOver} />}
          <Pill kind="danger" disabled={busy} onClick={assistSession.cancelCode}>
            إلغاء الكود
          </Pill>
        </Actions>
      </CardFoot>
    </Card>
  );
}

/** A code ends by the server's time. */
function useTimeLeft(until: number) {
  // With an offset of 2000, a device that shows 10:00:00 counts as 10:00:02, so a slow clock
  // doesn't prolong the code.
  const offset = useStore(fresh, ({ clockOffset }) => clockOffset);
  return assistCountdown(until, useSecondTick(true) + offset);
}

function TimeLeft({ until }: { until: number }) {
  const { text, over, ms } = useTimeLeft(until);
  if (over)
    return (
      <p className="as-left is-over" role="status">
        انتهت صلاحية الكود
      </p>
    );
  // With 300000 ms left of 600000 the bar stands at 50%.
  return (
    <p className="as-left" style={{ "--at": `${(100 * ms) / VALID_MS}%` } as CSSProperties}>
      <span>
        ينتهي بعد <bdi>{text}</bdi>
      </span>
      <i aria-hidden="true" />
    </p>
  );
}

function CopyCode({ code, isOver }: { code: string; isOver: boolean }) {
  const [copiedAt, setCopiedAt] = useState(0);
  useEffect(() => {
    // Counts from the press: if copying took 300 ms, 1500 remain. Another successful press changes
    // copiedAt, and what the clock returned serves as the cleanup, so the old timer doesn't cut
    // the new one short.
    if (copiedAt) return device.clock.after(copiedAt + COPIED_MS - device.clock.now(), () => setCopiedAt(0));
  }, [copiedAt]);
  const copy = () => {
    // Taken before the clipboard answers, which may be later.
    const pressedAt = device.clock.now();
    // Copies the bare code, without the grouping shown on the card. Where there is no clipboard
    // the whole chain is skipped and the button stays as it is.
    navigator.clipboard?.writeText(code).then(
      () => setCopiedAt(pressedAt),
      () => {
        // It stands there to be read out.
      },
    );
  };
  return (
    <Pill kind={isOver ? "quiet" : "main"} icon={copiedAt ? <Check /> : <Copy />} onClick={copy}>
      {copiedAt ? "تم النسخ" : "نسخ الكود"}
    </Pill>
  );
}
