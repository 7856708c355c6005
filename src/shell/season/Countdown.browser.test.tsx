/*
 * Runs the countdown on a fake clock through showing, hiding, returning and unmounting. The cells
 * are read as one string and the pending timers are counted, which proves that the ticking stops
 * and not merely that the text stands still.
 */
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { device } from "../../core/app";
import { show } from "../../ui/testScreen";
import { LiberationCountdown } from "./Countdown";

test("the countdown rests while the page is hidden, and is right at once when it returns", () => {
  // The cells expected below put the target at 2026-12-07T21:00:00Z: 2 days, 1 hour, 1 minute and
  // 3 seconds after this start. That is midnight in UTC+3.
  vi.useFakeTimers({ now: Date.parse("2026-12-05T19:58:57Z") });
  // Ties the device clock to the faked `Date`, so advancing the timers also moves the time that
  // the component reads.
  vi.spyOn(device.clock, "now").mockImplementation(() => Date.now());
  onTestFinished(() => void vi.useRealTimers());
  // Tells React that updates here are wrapped in `act`; without it React warns about them.
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const visibility = vi.spyOn(document, "visibilityState", "get").mockReturnValue("visible");
  const turn = (state: DocumentVisibilityState) => {
    // The new state must be in place before the event is sent, because listeners read it while
    // handling the event.
    visibility.mockReturnValue(state);
    act(() => void document.dispatchEvent(new Event("visibilitychange")));
  };
  const { host, leave } = show(<LiberationCountdown />);
  const left = () => [...host.querySelectorAll(".syr-cell b")].map((cell) => cell.textContent).join(" ");

  expect(left()).toBe("02 01 01 03");
  act(() => void vi.advanceTimersByTime(4000));
  // Four seconds from 01:03 crosses the minute, leaving 00:59.
  expect(left()).toBe("02 01 00 59");
  turn("hidden");
  expect(vi.getTimerCount()).toBe(0);
  // An hour passes with no timer due, so nothing renders and `act` isn't needed.
  vi.advanceTimersByTime(3_600_000);
  expect(left()).toBe("02 01 00 59");
  turn("visible");
  // The missed hour is gone at once, 01 to 00, with no timer advanced after the return.
  expect(left()).toBe("02 00 00 59");
  leave();
  // Leaving while visible must clear the running interval as well.
  expect(vi.getTimerCount()).toBe(0);
});
