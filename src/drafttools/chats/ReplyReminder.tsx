/*
 * Counts down a typed number of minutes and then shows a message in place. Starting stores the due
 * time, and a one-second tick refreshes the current time, from which each render works out the
 * seconds left. Nothing counts down by itself, so a late or skipped tick can't make the reminder
 * drift.
 */
import { BellRing } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { parseWhole } from "../../core/digits";
import { everyVisible } from "../../core/everyVisible";
import { Pill } from "../../ui/buttons";
import { Hint, Next, Results, Said, Step } from "../kit/face";
import { TextField } from "../kit/TextField";
import { TimeLeft } from "../kit/TimeLeft";

const MINUTE_MS = 60_000;
const LONGEST = 120;

interface Reminder {
  /**
   * A moment on the device clock in milliseconds; the length beside it is kept to work out the
   * share that is left.
   */
  due: number;
  lasts: number;
}

/** Says when it is time to answer, while the tool is open. */
export function ReplyReminder() {
  const [typed, setTyped] = useState("5");
  const [reminder, setReminder] = useState<Reminder>();
  const [now, setNow] = useState(0);
  const minutes = parseWhole(typed);
  const canStart = minutes >= 1 && minutes <= LONGEST;
  // Rounding up keeps 1 on screen until the due time is reached: 1 ms left gives 1, and 0 ms gives
  // 0. A tick that comes late would go negative, so it stops at 0.
  const seconds = reminder && Math.max(0, Math.ceil((reminder.due - now) / 1_000));
  const isWaiting = Boolean(seconds);
  // Depends on whether it waits, not on the seconds, so the ticking isn't set up anew each second.
  // What the call returns serves as the effect's cleanup.
  useEffect(() => (isWaiting ? everyVisible(device, () => setNow(device.clock.now()), 1_000) : undefined), [isWaiting]);

  const start = () => {
    // One clock reading serves both values, so 5 minutes begins at exactly 300 seconds.
    const [begun, lasts] = [device.clock.now(), minutes * MINUTE_MS];
    setNow(begun);
    setReminder({ due: begun + lasts, lasts });
  };
  return (
    <>
      <Step>
        <Hint>التذكير بيظهر هون إذا بقيت الأداة مفتوحة. ما في تنبيه بالخلفية أو بعد إغلاق المحادثة.</Hint>
        <TextField
          label="التذكير بعد كم دقيقة؟"
          dir="ltr"
          inputMode="numeric"
          maxLength={3}
          value={typed}
          onChange={setTyped}
        />
        {!canStart && <Hint>اكتب عدد الدقايق بالأرقام وبلا كسور، من 1 لـ 120.</Hint>}
        <Next icon={<BellRing aria-hidden="true" />} disabled={!canStart} onClick={start}>
          اضبط تذكير الرد
        </Next>
      </Step>
      <Results>
        {reminder && (
          <section className="dt-made">
            {seconds ? (
              <TimeLeft share={(seconds * 1_000) / reminder.lasts}>
                باقي <bdi>{seconds}</bdi> ثانية.
              </TimeLeft>
            ) : (
              <Said>حان وقت تراجع الرد، ما انبعت شي.</Said>
            )}
            <Pill onClick={() => setReminder(undefined)}>ألغِ تذكير الرد</Pill>
          </section>
        )}
      </Results>
    </>
  );
}
