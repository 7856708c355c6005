import { clampNumber } from "../../core/clampNumber";
import { ASSIST_FRAME_MAX, ASSIST_MARK_POINTS, ASSIST_TEXT_MAX } from "./limits";
import { distance, type Point, unitCoordinate } from "./pointing";

// What the two phones tell each other: one JSON object a frame, `k` first. Coordinates are fractions of the shared
// picture, from its top left.

const KEYS = ["back", "home", "recents", "volup", "voldown", "erase"] as const;
const MARKS = ["arrow", "dot", "line"] as const;
const COMMAND_MAX = 600;
const SWIPE_MS = 300;
const STILL = 0.02;
const LONG_PRESS_MS = 550;

/** A hint drawn on the owner's screen; `xy` holds x and y in turns. */
export interface AssistMark {
  k: "draw";
  kind: (typeof MARKS)[number];
  xy: number[];
}

export type AssistCommand =
  | { k: "tap" | "long"; x: number; y: number }
  | { k: "swipe"; x: number; y: number; x2: number; y2: number; ms: number }
  | { k: (typeof KEYS)[number] }
  | { k: "text"; value: string };

export type Bye = { k: "bye" };

export type OwnerFrame =
  | { k: "hb"; t: number }
  /** `marks`: false where nobody draws them over the screen, as in a browser */
  | { k: "state"; paused: string; control: boolean; typing: boolean; marks?: false }
  /** what became of a text that was typed or erased; the reason is empty when it worked */
  | { k: "result"; kind: "text"; reason: string }
  | Bye;

export type HelperFrame =
  /** `f`: pictures decoded so far, -1 when unknown; `relink`: they have stopped coming */
  { k: "hb"; t: number; f: number; relink?: 1 } | AssistMark | AssistCommand | Bye;

/** What the plug-in carries out. */
export type NativeRequest =
  | { kind: "tap" | "long"; x: number; y: number }
  | { kind: "swipe"; x: number; y: number; x2: number; y2: number; ms: number }
  | { kind: (typeof KEYS)[number] }
  | { kind: "text"; text: string };

type Fields = Record<string, unknown>;

/** An object as it is, or what a text of at most so many characters holds. */
export function readFrame(frame: unknown, max = ASSIST_FRAME_MAX): Fields | null {
  let value = frame;
  if (typeof frame === "string") {
    if (frame.length > max) return null;
    try {
      value = JSON.parse(frame);
    } catch {
      return null;
    }
  }
  return typeof value === "object" && value !== null ? (value as Fields) : null;
}

const oneOf = <Name extends string>(names: readonly Name[], value: unknown): Name | undefined =>
  names.find((name) => name === value);

const toThousandths = (value: number) => Math.round(value * 1_000) / 1_000;

export function parseDrawMark(frame: unknown): AssistMark | null {
  const { k, kind, xy } = readFrame(frame) ?? {};
  const shape = oneOf(MARKS, kind);
  if (k !== "draw" || !shape || !Array.isArray(xy)) return null;
  const isWhole = xy.length >= 2 && xy.length <= 2 * ASSIST_MARK_POINTS && xy.length % 2 === 0;
  if (!isWhole || xy.some((value) => unitCoordinate(value) === null)) return null;
  return { k, kind: shape, xy: xy.map(toThousandths) };
}

/** The mark of a finger's way. One that hardly moved is a dot. */
export function buildDrawMark(points: readonly Point[], kind: AssistMark["kind"] = "arrow"): AssistMark | null {
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last) return null;
  const isDot = points.length < 3 && distance(first, last) < STILL;
  const step = Math.max(1, Math.ceil(points.length / ASSIST_MARK_POINTS));
  const kept = points.filter((_, index) => index % step === 0);
  if ((points.length - 1) % step > 0) kept.push(last);
  const drawn = isDot ? [first] : kept.slice(-ASSIST_MARK_POINTS);
  const xy = drawn.flatMap(({ x, y }) => [x, y]).map((value) => toThousandths(clampNumber(value, 0, 1)));
  return { k: "draw", kind: isDot ? "dot" : kind, xy };
}

// biome-ignore lint/suspicious/noControlCharactersInRegex: these are what is taken out
export const CONTROL_CHARS = /[\u0000-\u001f\u007f\u2028\u2029]/g;

export function parseControlCommand(frame: unknown): AssistCommand | null {
  const fields = readFrame(frame, COMMAND_MAX);
  if (!fields) return null;
  const { k, value, ms } = fields;
  const [x, y, x2, y2] = [fields.x, fields.y, fields.x2, fields.y2].map(unitCoordinate) as (number | null)[];
  const hasPoint = typeof x === "number" && typeof y === "number";
  if (k === "tap" || k === "long") return hasPoint ? { k, x, y } : null;
  if (k === "swipe") {
    if (!hasPoint || typeof x2 !== "number" || typeof y2 !== "number") return null;
    const length = typeof ms === "number" && Number.isFinite(ms) ? clampNumber(Math.round(ms), 60, 1_500) : SWIPE_MS;
    return { k, x, y, x2, y2, ms: length };
  }
  if (k === "text") {
    const text = typeof value === "string" ? value.replace(CONTROL_CHARS, "").slice(0, ASSIST_TEXT_MAX) : "";
    return text ? { k, value: text } : null;
  }
  const key = oneOf(KEYS, k);
  return key ? { k: key } : null;
}

export function commandToNative(command: AssistCommand): NativeRequest {
  if (command.k === "text") return { kind: "text", text: command.value };
  const { k: kind, ...where } = command;
  return { kind, ...where } as NativeRequest;
}

/** What a finger has done on the shared picture. `t` in ms. */
export function gestureToCommand(start: Point & { t: number }, end: Point & { t: number }): AssistCommand {
  const { x, y } = start;
  const ms = end.t - start.t;
  if (distance(start, end) < STILL) return { k: ms >= LONG_PRESS_MS ? "long" : "tap", x, y };
  return { k: "swipe", x, y, x2: end.x, y2: end.y, ms: clampNumber(ms, 80, 1_500) };
}
