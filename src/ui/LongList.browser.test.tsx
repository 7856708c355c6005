/*
 * Jumps about in a list of 2,000 rows and checks that the rows in view get drawn, while few others
 * are and the page keeps its full height.
 */
import { expect, it, vi } from "vitest";
import { LongList } from "./LongList";
import { show } from "./testScreen";

const ROW_PX = 62;
const NAMES = Array.from({ length: 2_000 }, (_, index) => `row ${index}`);

const list = (search: string) => (
  <LongList items={NAMES} search={search}>
    {(name) => (
      <p key={name} style={{ height: ROW_PX, margin: 0 }}>
        {name}
      </p>
    )}
  </LongList>
);
const rows = () => [...document.querySelectorAll("p")];
const isOnScreen = (name: string) => {
  const row = rows().find(({ textContent }) => textContent === name);
  // A row that isn't drawn has no place, and -1 makes it count as off the screen.
  const { top = -1 } = row?.getBoundingClientRect() ?? {};
  return top >= 0 && top < innerHeight;
};

it("draws what comes near the screen, wherever one jumps to, and little with another search", async () => {
  const { redraw } = show(list(""));
  expect(isOnScreen("row 0")).toBe(true);
  for (const row of [1_200, 40, 1_995]) {
    document.documentElement.scrollTop = ROW_PX * row;
    // Row 1200 lands at the top edge, so row 1203 should be about 186 px below it.
    await vi.waitFor(() => expect(isOnScreen(`row ${row + 3}`)).toBe(true));
  }
  expect(document.documentElement.scrollHeight).toBeGreaterThan(ROW_PX * 1_990);
  expect(rows().length).toBeLessThan(200);
  document.documentElement.scrollTop = 0;
  redraw(list("r"));
  // Another search drops the blocks gathered by jumping and begins with one screenful.
  expect(rows().length).toBeLessThan(20);
  expect(isOnScreen("row 5")).toBe(true);
});
