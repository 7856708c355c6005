/*
 * Draws the days, hours, minutes and seconds left until the liberation date. `useSeconds` supplies
 * the current time and `countdownParts` splits the distance to the target. The time is read from
 * the clock at every tick instead of being counted down, so a late or skipped tick causes no
 * lasting error.
 */
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { countdownParts, LIBERATION_DATES } from "../../settings/season/dates";
import { SyrianFlag } from "../../ui/flags";

export function LiberationCountdown() {
  const { days, hours, minutes, seconds } = countdownParts(LIBERATION_DATES.at, useSeconds());
  return (
    <div className="syr-strip" role="timer" aria-label="الوقت المتبقي لذكرى التحرير">
      <div className="syr-strip-head">
        <SyrianFlag />
        <b>العدّ التنازلي لاحتفال ذكرى التحرير</b>
      </div>
      <div className="syr-cells">
        <CountdownCell value={days} label="يوم" />
        <CountdownCell value={hours} label="ساعة" />
        <CountdownCell value={minutes} label="دقيقة" />
        <CountdownCell value={seconds} label="ثانية" />
      </div>
    </div>
  );
}

/**
 * Pads to two digits, so 7 shows as "07"; a longer number such as 120 is left whole.
 */
function CountdownCell({ value, label }: { value: number; label: string }) {
  return (
    <span className="syr-cell">
      <b>{String(value).padStart(2, "0")}</b>
      <small>{label}</small>
    </span>
  );
}

/** The time, second by second while the page is visible. */
function useSeconds(): number {
  // Passed without being called, so React reads the clock for the initial state only. It is called
  // detached from `clock` and must not rely on `this`.
  const [now, setNow] = useState(device.clock.now);
  useEffect(() => {
    const { clock, page } = device;
    const tick = () => setNow(clock.now());
    // Does nothing until the first interval exists, so `follow` and the cleanup can call it
    // without a check.
    let stop = () => {};
    const follow = (visible: boolean) => {
      // Stopping first means two "visible" calls in a row can't leave two intervals running. After
      // a hidden spell the same stopper is called again, so it has to tolerate that.
      stop();
      if (!visible) return;
      // Without this the old time would stay on screen for up to a second after the page returns.
      tick();
      stop = clock.every(1000, tick);
    };
    // The subscription reports changes, so the present state has to be applied by hand.
    follow(page.visible());
    const undo = page.onVisibility(follow);
    // Unsubscribes before stopping, so no later visibility change can start a new interval.
    return () => {
      undo();
      stop();
    };
  }, []);
  return now;
}
