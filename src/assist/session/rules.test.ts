/*
 * Pins down the pure functions of remote help with tables of input and expected result: codes,
 * frames, pointing, the rate limit, pauses, notices and setup steps. No phone or server takes
 * part, and time goes in as a number or as a clock that the test moves by hand. Frames pass
 * through `JSON.stringify` first, so the parsers get text. The shared constants are spread into
 * new objects and never changed, so the tests may run in any order.
 */
import { expect, test } from "vitest";
import { assistCountdown, formatAssistCode, normalizeAssistCode } from "./code";
import { buildDrawMark, commandToNative, gestureToCommand, parseControlCommand, parseDrawMark } from "./frames";
import { mapPointToVideo, mapTouchToVideo } from "./pointing";
import { createRateLimiter } from "./rate";
import { type AssistSessionRecord, isAssistPauseReason } from "./record";
import { assistOwnerNeeds, assistSetupStep } from "./setup";
import { assistNoticeText, assistOwnerNoticeText } from "./texts";

// An empty result means no code. Six digits with a zero in front are refused like a wrong length,
// while spaces, hyphens, direction marks and Arabic digits are accepted.
test.each([
  ["٤٨٢ ٩١٣", "482913"],
  ["\u200e482-913\u200f", "482913"],
  ["048291", ""],
  ["48291", ""],
  ["4829131", ""],
  ["48291a", ""],
])("the code in %j is %j", (typed, code) => {
  expect(normalizeAssistCode(typed)).toBe(code);
  if (code) expect(formatAssistCode(code)).toBe("482 913");
});

// Seconds are rounded up: 59,001 ms is shown as 60 s, and 1 ms still as one second, so 00:00
// appears only once the time is over.
test.each([
  [59_001, "01:00", false],
  [59_000, "00:59", false],
  [600_000, "10:00", false],
  [1, "00:01", false],
  [0, "00:00", true],
  [-5_000, "00:00", true],
])("with %i ms left the countdown says %s", (ms, text, over) => {
  expect(assistCountdown(1_000_000 + ms, 1_000_000)).toMatchObject({ text, over });
});

/**
 * Counts numbers, not points: `xy(128)` is 64 points.
 */
const xy = (length: number) => Array<number>(length).fill(0.5);

// 1.0001 must be refused before rounding, which would turn it into a valid 1. JSON writes NaN as
// null, so that row reaches the parser as null and a string.
test.each([
  ["at the edges", { k: "draw", kind: "dot", xy: [0, 1] }, { k: "draw", kind: "dot", xy: [0, 1] }],
  [
    "rounded, and nothing else",
    { k: "draw", kind: "line", xy: [0.12345, 0.9996], id: 1 },
    { k: "draw", kind: "line", xy: [0.123, 1] },
  ],
  ["64 points", { k: "draw", kind: "arrow", xy: xy(128) }, { k: "draw", kind: "arrow", xy: xy(128) }],
  ["65 points", { k: "draw", kind: "arrow", xy: xy(130) }, null],
  ["half a point", { k: "draw", kind: "arrow", xy: xy(3) }, null],
  ["beside the picture", { k: "draw", kind: "arrow", xy: [1.0001, 0] }, null],
  ["no number", { k: "draw", kind: "arrow", xy: [Number.NaN, "0"] }, null],
  ["another shape", { k: "draw", kind: "circle", xy: [0, 0] }, null],
  ["a command", { k: "tap", x: 0, y: 0 }, null],
])("a mark: %s", (_, frame, mark) => {
  expect(parseDrawMark(JSON.stringify(frame))).toEqual(mark);
});

test("a mark keeps at most 64 points of a finger's way, with its end; hardly moved, it is a dot", () => {
  const way = Array.from({ length: 200 }, (_, index) => ({ x: index / 199, y: 0 }));
  const mark = buildDrawMark(way);
  // Every fourth of the 200 points, 0 to 196, makes 50, and the end at 199 is the 51st.
  expect(mark?.xy).toHaveLength(2 * 51);
  expect(mark?.xy.slice(-2)).toEqual([1, 0]);
  // With 255 points, every fourth would already give 64, and the end would be a 65th, which
  // `parseDrawMark` refuses.
  expect(buildDrawMark([...way, ...way.slice(0, 55)])?.xy.length).toBeLessThanOrEqual(128);
  const near = { x: 0.51, y: 0.5 };
  expect(buildDrawMark([{ x: 0.5, y: 0.5 }, near])).toEqual({ k: "draw", kind: "dot", xy: [0.5, 0.5] });
  // The distance is the same 0.01, but a third point is enough to make it an arrow.
  expect(buildDrawMark([{ x: 0.5, y: 0.5 }, near, near])).toMatchObject({ kind: "arrow", xy: { length: 6 } });
  // A finger beside the picture is moved to its edge here, whereas the parser refuses such a
  // point.
  expect(buildDrawMark([{ x: -0.2, y: 1.2 }])?.xy).toEqual([0, 1]);
  expect(buildDrawMark([])).toBeNull();
});

/**
 * Has no `ms`, so that a row can show the default of 300.
 */
const swipe = { k: "swipe", x: 0, y: 0, x2: 1, y2: 1 };

test.each([
  ["a tap", { k: "tap", x: 0.2, y: 1, id: 4 }, { kind: "tap", x: 0.2, y: 1 }],
  ["a tap beside the picture", { k: "tap", x: -0.1, y: 0 }, null],
  ["a short swipe", { ...swipe, ms: 20 }, { kind: "swipe", x: 0, y: 0, x2: 1, y2: 1, ms: 60 }],
  ["a long swipe", { ...swipe, ms: 5_000 }, { kind: "swipe", x: 0, y: 0, x2: 1, y2: 1, ms: 1_500 }],
  ["a swipe of unknown length", swipe, { kind: "swipe", x: 0, y: 0, x2: 1, y2: 1, ms: 300 }],
  ["half a swipe", { k: "swipe", x: 0, y: 0 }, null],
  ["a key", { k: "back", x: 9 }, { kind: "back" }],
  ["another key", { k: "power" }, null],
  ["a text with signs that nobody types", { k: "text", value: "س\u0000ل\u2028ام\n" }, { kind: "text", text: "سلام" }],
  ["a text of nothing else", { k: "text", value: "\u0007\n" }, null],
  ["a long text", { k: "text", value: "ا".repeat(250) }, { kind: "text", text: "ا".repeat(200) }],
  ["a frame that is too long", { k: "text", value: "ا".repeat(600) }, null],
])("a command: %s", (_, frame, native) => {
  // A refused frame stays null through `&&`, so the table doesn't tell which of the two steps
  // refused it.
  const command = parseControlCommand(JSON.stringify(frame));
  expect(command && commandToNative(command)).toEqual(native);
});
test("what is no frame is no command", () => {
  for (const frame of ["", "{", "null", "3", null, undefined, 7]) expect(parseControlCommand(frame)).toBeNull();
});

// The swipe's 10 ms are raised to 80, which is above the least of 60 that `commandToNative` keeps
// to.
test.each([
  [0.019, 550, { k: "long", x: 0.5, y: 0.5 }],
  [0.019, 549, { k: "tap", x: 0.5, y: 0.5 }],
  [0.021, 10, { k: "swipe", x: 0.5, y: 0.5, x2: 0.521, y2: 0.5, ms: 80 }],
])("a finger that moves by %d in %i ms", (by, ms, command) => {
  expect(gestureToCommand({ x: 0.5, y: 0.5, t: 0 }, { x: 0.5 + by, y: 0.5, t: ms })).toEqual(command);
});

/**
 * With "contain" the scale is min(0.4, 0.2), so the picture is 100 wide with bars of 50, and x =
 * 110 gives (10 - 50) / 100, which is outside. With "cover" it is 0.4, the width is 200, and 10 /
 * 200 gives 0.05.
 */
const box = { left: 100, top: 0, width: 200, height: 200 };
const tall = { width: 500, height: 1_000 };

test.each([
  ["the middle", 200, 100, "contain", { x: 0.5, y: 0.5 }],
  ["the bars beside the picture", 110, 100, "contain", null],
  ["the same point when the picture fills the box", 110, 100, "cover", { x: 0.05, y: 0.5 }],
  ["beside the box", 99, 100, "cover", null],
  ["no point", Number.NaN, 0, "contain", null],
] as const)("a point on the screen: %s", (_, x, y, fit, point) => {
  expect(mapPointToVideo(x, y, box, tall, fit)).toEqual(point);
  expect(mapPointToVideo(x, y, box, { width: 0, height: 0 }, fit)).toBeNull();
});

// The touch is (10, 0) from the middle. One turn makes it (0, -10), hence y = 0.4; -1 counts as
// three turns and 5 as one, where zoom 2 halves the way to 5.
test.each([
  [0, 1, { x: 0.6, y: 0.5 }],
  [1, 1, { x: 0.5, y: 0.4 }],
  [2, 1, { x: 0.4, y: 0.5 }],
  [-1, 1, { x: 0.5, y: 0.6 }],
  [5, 2, { x: 0.5, y: 0.45 }],
  [0.5, 1, null],
  [0, 0, null],
])("a touch right of the middle after %d turns at zoom %d", (turns, zoom, point) => {
  const square = { width: 100, height: 100 };
  const found = mapTouchToVideo(60, 50, { x: 50, y: 50 }, square, square, turns, zoom);
  expect(found && { x: +found.x.toFixed(6), y: +found.y.toFixed(6) }).toEqual(point);
});

// At 999 ms the first forty still count, at 1,000 they don't. After the clock goes back to 2,000,
// the times at 11,000 lie ahead and are dropped, or they would block for nine seconds.
test("forty a second, whatever the clock does", () => {
  let now = 10_000;
  const allow = createRateLimiter(40, () => now);
  const allowed = () => Array.from({ length: 50 }, allow).filter(Boolean).length;
  expect(allowed()).toBe(40);
  now += 999;
  expect(allowed()).toBe(0);
  now += 1;
  expect(allowed()).toBe(40);
  now -= 9_000;
  expect(allowed()).toBe(40);
});

// The whole string must match. `isHandover` looks only at the prefix and would accept
// "handover:gift".
test("why a session pauses", () => {
  for (const reason of ["left-app", "control-off", "handover:bank"]) expect(isAssistPauseReason(reason)).toBe(true);
  for (const reason of ["", "handover:", "handover:gift", "handover:otp ", 3])
    expect(isAssistPauseReason(reason)).toBe(false);
});

const session = (more: Partial<AssistSessionRecord>): AssistSessionRecord => ({
  id: "h1",
  role: "helper",
  status: "active",
  screenOk: true,
  ...more,
});

// Missing consent and a missing screen come before the pause, and the pause comes before the hint
// about Android's permission.
test.each([
  [{ status: "joined" }, "password", "بانتظار موافقة صاحب الجهاز…"],
  [{ status: "waiting" }, "", ""],
  [{ screenOk: false }, "left-app", "بانتظار أن يبدأ صاحب الجهاز مشاركة الشاشة…"],
  [{ mode: "control" }, "own-app", ""],
  [{ mode: "control" }, "handover:bank", "صاحب الجهاز في تطبيق مالي. لا يُعرض ولا يُتحكم به."],
  [{ mode: "control" }, "", "التحكم بانتظار إذن Android على جهاز صاحب الجهاز."],
  [{ mode: "control", controlLive: true }, "", ""],
] as const)("the helper reads of %j, paused by %j", (more, pause, text) => {
  expect(assistNoticeText(session(more), pause)).toBe(text);
});

test("the owner isn't told what to ask the owner for", () => {
  expect(assistOwnerNoticeText(session({}), "password")).toContain("اكتبها بنفسك");
});

const phone = { accessibility: false, sharing: false, sdk: 0 };

// One app needs the service even where `sdk` is 0. When nothing is lacking, the list holds "none"
// and isn't empty.
test.each([
  ["a browser", "device", phone, false, ["screen"]],
  ["a browser that shares", "device", { ...phone, sharing: true }, false, ["none"]],
  ["one app", "app", phone, false, ["accessibility", "screen"]],
  ["asked strictly", "device", { ...phone, sharing: true }, true, ["accessibility"]],
  ["Android", "device", { ...phone, sdk: 30, sharing: true }, false, ["accessibility"]],
] as const)("what the owner's phone lacks: %s", (_, scope, device, strict, needs) => {
  expect(assistOwnerNeeds({ scope }, device, strict)).toEqual(needs);
});

const access = { running: false, enabled: false, sdk: 34 };

// Being told comes first, whatever the state. `enabled` is enough for "done" though `running` is
// false, and an unknown `restricted` leads to "try" at level 34 but not at 31.
test.each([
  [access, false, true, "disclose"],
  [null, true, false, "enable"],
  [{ ...access, enabled: true }, true, false, "done"],
  [{ ...access, sdk: 31 }, true, false, "enable"],
  [{ ...access, restricted: false }, true, true, "enable"],
  [access, true, false, "try"],
  [{ ...access, restricted: true }, true, true, "allow"],
])("the next step with %j, told %s, tried %s", (state, disclosed, tried, step) => {
  expect(assistSetupStep(state, disclosed, tried)).toBe(step);
});
