/*
 * Checks the way back that screens register, by two small components: one registers a handler, the
 * other copies what is on offer into `bar` for the test to read.
 */
import { expect, test, vi } from "vitest";
import { useBackAction, useCurrentBackAction } from "./back";
import { show } from "./testScreen";

function Screen({ onBack }: { onBack: (() => void) | null }) {
  useBackAction(onBack);
  return null;
}

const bar: { offers: (() => void) | null; draws: number } = { offers: null, draws: 0 };
function TopBar() {
  bar.offers = useCurrentBackAction();
  bar.draws += 1;
  return null;
}

test("the latest screen to register is the way back, with its latest handler", () => {
  const [first, second, newer] = [vi.fn(), vi.fn(), vi.fn()];
  const { redraw } = show([<TopBar key="bar" />, <Screen key="a" onBack={first} />]);
  redraw([<TopBar key="bar" />, <Screen key="a" onBack={first} />, <Screen key="b" onBack={second} />]);
  // Counts the next redraw alone. It removes a and gives b a new handler, but the function that b
  // registered stays the same, so the bar draws once and not again.
  bar.draws = 0;
  redraw([<TopBar key="bar" />, <Screen key="b" onBack={newer} />]);
  expect(bar.draws).toBe(1);
  bar.offers?.();
  expect([first, second, newer].map((handler) => handler.mock.calls.length)).toEqual([0, 0, 1]);
  redraw([<TopBar key="bar" />, <Screen key="b" onBack={null} />]);
  expect(bar.offers).toBeNull();
});
