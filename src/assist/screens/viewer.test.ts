/*
 * Checks how the viewer turns fingers on the stage into commands and marks, without a page. setUp
 * gives it a fixed picture, a clock moved by hand and a list that collects what is sent. Tests
 * drag over the stage and compare the list, whose coordinates are fractions of the owner's screen
 * from 0 to 1.
 */
import { expect, test } from "vitest";
import type { AssistCommand, AssistMark } from "../session/frames";
import type { Point } from "../session/pointing";
import { type AssistView, initialAssistView } from "../session/view";
import { createViewer, isTransformed, type ShownPicture } from "./viewer";

/** A stage of 400 × 400 at the screen's corner with an upright picture: bars of 100 px stand beside it. */
const shown: ShownPicture = {
  centre: { x: 200, y: 200 },
  element: { width: 400, height: 400 },
  picture: { width: 500, height: 1_000 },
};

function setUp({ controlLive = true, paused = "" as AssistView["paused"] } = {}) {
  const sent: (AssistMark | AssistCommand)[] = [];
  let now = 0;
  // push returns the new length, which is at least 1, so each command or mark counts as accepted.
  const take = (one: AssistMark | AssistCommand) => sent.push(one) > 0;
  const session = { id: "1", role: "helper", status: "active", controlLive } as const;
  const viewer = createViewer({
    session: { get: () => ({ ...initialAssistView, session, paused }), sendMark: take, sendCommand: take },
    now: () => now,
    shown: () => shown,
  });
  // The clock moves between the touch and the first move, so the gesture lasts ms by the viewer's
  // reckoning. A single point is pressed and released in place.
  const drag = (points: [x: number, y: number][], ms = 100, id = 1) => {
    const [first, ...rest] = points.map(([x, y]): Point => ({ x, y }));
    if (!first) return;
    viewer.down(id, first);
    now += ms;
    for (const point of rest) viewer.move(id, point);
    viewer.up(id, rest.at(-1) ?? first);
  };
  return { viewer, sent, drag };
}

// The picture is scaled by 0.4 to 200 × 400 px and begins at x 100. So (200, 100) becomes (200 -
// 100) / 200 = 0.5 and 100 / 400 = 0.25, while x 50 lies in the left bar and sends nothing.
test.each<[string, [number, number][], number, object[]]>([
  ["a tap", [[200, 100]], 100, [{ k: "tap", x: 0.5, y: 0.25 }]],
  ["a long press", [[200, 100]], 600, [{ k: "long", x: 0.5, y: 0.25 }]],
  [
    "a swipe",
    [
      [200, 300],
      [200, 100],
    ],
    300,
    [{ k: "swipe", x: 0.5, y: 0.75, x2: 0.5, y2: 0.25, ms: 300 }],
  ],
  ["a touch beside the picture", [[50, 100]], 100, []],
  [
    "a swipe that ends beside it",
    [
      [200, 100],
      [50, 100],
    ],
    100,
    [],
  ],
])("%s reaches the owner's screen where it was meant", (_, points, ms, expected) => {
  const { sent, drag } = setUp();
  drag(points, ms);
  expect(sent).toEqual(expected);
});

test("nothing is pressed without control, nor while the session pauses", () => {
  const parties = [setUp({ controlLive: false }), setUp({ paused: "sensitive" })];
  for (const { drag } of parties) drag([[200, 100]]);
  expect(parties.flatMap(({ sent }) => sent)).toEqual([]);
});

test("the owner's screen is found again when it is turned, filled or brought nearer", () => {
  const { viewer, sent, drag } = setUp();
  // After a quarter turn clockwise the phone's top points right. A tap 100 px right of the centre
  // is 100 px above it on the phone: (200 - 100) / 400 = 0.25.
  viewer.turn();
  drag([[300, 200]]);
  viewer.toggleFilling();
  drag([[0, 0]]);
  viewer.toggleFilling();
  // The fingers go from 100 to 200 px apart around the centre, which doubles the zoom. The tap 200
  // px above the centre then counts as 100 px, again 0.25.
  viewer.down(1, { x: 150, y: 200 });
  viewer.down(2, { x: 250, y: 200 });
  viewer.move(1, { x: 100, y: 200 });
  viewer.move(2, { x: 300, y: 200 });
  viewer.up(1, { x: 100, y: 200 });
  viewer.up(2, { x: 300, y: 200 });
  drag([[200, 0]]);
  expect(sent).toEqual([
    { k: "tap", x: 0.5, y: 0.25 },
    { k: "tap", x: 0, y: 0.25 },
    { k: "tap", x: 0.5, y: 0.25 },
  ]);
});

test("two fingers zoom between 1 and 4 and press nothing, also when one of them stays", () => {
  const { viewer, sent } = setUp();
  const pinch = (apart: number) => {
    viewer.down(1, { x: 190, y: 200 });
    viewer.down(2, { x: 210, y: 200 });
    viewer.move(2, { x: 190 + apart, y: 200 });
    viewer.up(2, { x: 190 + apart, y: 200 });
    viewer.move(1, { x: 150, y: 100 });
    viewer.up(1, { x: 150, y: 100 });
    return viewer.get().zoom;
  };
  // The zoom carries over between pinches that start 20 px apart: 40 / 20 gives 2, then 2 × 400 /
  // 20 = 40 is held at 4, and 4 × 1 / 20 = 0.2 is raised to 1.
  expect([pinch(40), pinch(400), pinch(1)]).toEqual([2, 4, 1]);
  expect(sent).toEqual([]);
  // The zoom is back at 1 here, so isTransformed has to regard more than the zoom.
  expect(isTransformed(viewer.get())).toBe(true);
  viewer.reset();
  expect(isTransformed(viewer.get())).toBe(false);
});

test("a drawn way becomes a mark, also without control, and keeps its beginning", () => {
  const { viewer, sent, drag } = setUp({ controlLive: false });
  viewer.toggleDrawing();
  // Uncut, the way would end at y 249.75, or about 0.62 of the height, which the check below tells
  // apart from 0.5.
  drag([[200, 100], ...Array.from({ length: 600 }, (_, at): [number, number] => [200, 100 + at / 4])]);
  const [mark] = sent as AssistMark[];
  expect(mark).toMatchObject({ k: "draw", kind: "arrow" });
  // The first 400 points end 99.5 px below the start.
  expect(mark?.xy.at(-1)).toBeCloseTo(0.25 + 99.5 / 400, 2);
  expect(viewer.get().stroke).toEqual([]);

  // A lost pointer drops its drawing, so the release that follows adds no second mark.
  viewer.down(1, { x: 200, y: 100 });
  viewer.lose(1);
  viewer.up(1, { x: 200, y: 200 });
  expect(sent).toHaveLength(1);
});
