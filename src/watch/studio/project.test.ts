/*
 * Checks the arithmetic and the limits of a studio project on made-up clips, without loading any
 * media. The helpers build plain clips whose numbers sit at or just beyond a limit, so a changed
 * comparison or constant shows up here.
 */
import { expect, test } from "vitest";
import {
  canSplit,
  clipLength,
  DEFAULT_STUDIO_EDIT,
  formatClipTime,
  isSoundtrack,
  isTooLong,
  isValidProject,
  moveClip,
  pickRefusal,
  resetClip,
  type StudioClip,
  splitClip,
  trimEnd,
  trimStart,
} from "./project";

const MB = 1024 * 1024;
/**
 * Has just the two fields that the file checks read, so 250 MB cost no memory.
 */
const fileOf = (megabytes: number, type = "video/mp4") => ({ size: megabytes * MB, type }) as File;

/**
 * The clip keeps its whole file unless `rest` says otherwise.
 */
function clipOf(id: number, end = 10, rest: Partial<StudioClip> = {}): StudioClip {
  const clip = { id, source: `blob:${id}`, file: fileOf(1), duration: end, start: 0, end, thumb: "" };
  return { ...clip, edit: DEFAULT_STUDIO_EDIT, ...rest };
}
const atSpeed = (speed: number) => ({ edit: { ...DEFAULT_STUDIO_EDIT, speed } });
const five = [1, 2, 3, 4, 5].map((id) => clipOf(id));

test("what may join a project", () => {
  const large = clipOf(1, 10, { file: fileOf(200) });
  // Both pieces share one source, whose 200 MB count once: another 200 MB reach the limit of 400,
  // and 201 exceed it.
  const pieces = splitClip([large], large, 5, 2);
  const cases: [StudioClip[], File[], ReturnType<typeof pickRefusal>][] = [
    [five, [fileOf(1)], undefined],
    [five, [fileOf(1), fileOf(1)], "limit"],
    [[], [fileOf(250), fileOf(150)], undefined],
    [[], [fileOf(250), fileOf(151)], "limit"],
    [pieces, [fileOf(200)], undefined],
    [pieces, [fileOf(201)], "limit"],
    [[], [fileOf(251)], "bad"],
    [[], [fileOf(1), fileOf(1, "image/png")], "bad"],
    [[], [fileOf(1, "")], undefined],
  ];
  for (const [clips, picked, refusal] of cases) expect(pickRefusal(clips, picked)).toBe(refusal);
  const sounds = [fileOf(25, "audio/mpeg"), fileOf(25, ""), fileOf(26, "audio/mpeg"), fileOf(1, "text/plain")];
  expect(sounds.map(isSoundtrack)).toEqual([true, true, false, false]);
});

test("how long a film becomes, and what can't become one", () => {
  expect(clipLength(clipOf(1, 60, atSpeed(2)))).toBe(30);
  // A speed that is no number becomes the slowest, 0.5, so 60 seconds take 120.
  expect(clipLength(clipOf(1, 60, atSpeed(Number.NaN)))).toBe(120);
  const long = [clipOf(1, 90), clipOf(2, 90)];
  expect([isTooLong(long), isTooLong([...long, clipOf(3, 1)])]).toEqual([false, true]);
  // After the valid one: no clips, ten where six are allowed, 0.2 s where 0.25 are needed, and a
  // start that fails `start >= 0`.
  const projects = [long, [], [...five, ...five], [clipOf(1, 0.2)], [clipOf(1, 10, { start: Number.NaN })]];
  expect(projects.map(isValidProject)).toEqual([true, false, false, false, false]);
});

test("clips are split, moved, trimmed and taken back", () => {
  const [first, second] = [clipOf(1), clipOf(2)];
  // Both pieces must keep 0.25 s, so a clip of 10 s can be cut from 0.25 to 9.75.
  expect([0.2, 0.25, 9.75, 9.8].map((at) => canSplit([first], first, at))).toEqual([false, true, true, false]);
  expect(canSplit([...five, first], first, 5)).toBe(false);
  const split = splitClip([first, second], first, 4, 7);
  expect(split.map(({ id, start, end }) => [id, start, end])).toEqual([
    [1, 0, 4],
    [7, 4, 10],
    [2, 0, 10],
  ]);

  const ids = (clips: readonly StudioClip[]) => clips.map(({ id }) => id);
  expect(ids(moveClip(five, 1, 1))).toEqual([1, 3, 2, 4, 5]);
  expect(ids(moveClip(five, 4, 1))).toEqual(ids(five));

  const clip = clipOf(1, 10, { start: 2, end: 6, ...atSpeed(2) });
  // Trimming counts in seconds of the file, so the speed of 2 changes nothing: the latest start is
  // 6 - 0.25 = 5.75.
  expect([-1, 4, 8].map((at) => trimStart(clip, at).start)).toEqual([0, 4, 5.75]);
  expect([1, 4, 12].map((at) => trimEnd(clip, at).end)).toEqual([2.25, 4, 10]);
  expect(resetClip(clip)).toEqual({ start: 0, end: 10, edit: DEFAULT_STUDIO_EDIT });
});

test("times have two digits and no hours", () => {
  // 3725 seconds are 62 minutes and 5 seconds; negative and non-finite values become 0.
  const seconds = [0, 75.9, 3725, -1, Number.NaN, Number.POSITIVE_INFINITY];
  expect(seconds.map(formatClipTime)).toEqual(["00:00", "01:15", "62:05", "00:00", "00:00", "00:00"]);
});
