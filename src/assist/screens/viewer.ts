import { clampNumber } from "../../core/clampNumber";
import { createStore, type Readable } from "../../core/store";
import { buildDrawMark, gestureToCommand } from "../session/frames";
import { distance, mapTouchToVideo, type Point, type Size } from "../session/pointing";
import { isAssistLive } from "../session/record";
import type { AssistSession } from "../session/view";

const ZOOM_MAX = 4;
const STROKE_MAX = 400;
const QUARTERS = 4;

/** How the helper looks at the shared picture. */
interface ViewerLook {
  zoom: number;
  /** in px of the screen */
  pan: Point;
  /** quarters, clockwise */
  turns: number;
  /** it covers the stage, and its edges are cut */
  isFilling: boolean;
  isDrawing: boolean;
  /** the finger's way across the screen, while it draws */
  stroke: readonly Point[];
}

/** Where the picture lies on the screen, and how large it is there and by itself. */
export interface ShownPicture {
  centre: Point;
  element: Size;
  picture: Size;
}

interface ViewerOptions {
  session: Pick<AssistSession, "get" | "sendMark" | "sendCommand">;
  /** in ms; nothing while there is no picture */
  now(): number;
  shown(): ShownPicture | undefined;
}

export type Viewer = Readable<ViewerLook> & ReturnType<typeof createViewer>;

const AT_REST = { zoom: 1, pan: { x: 0, y: 0 }, turns: 0 };

export const isTransformed = ({ zoom, pan, turns }: ViewerLook): boolean =>
  zoom !== 1 || turns !== 0 || pan.x !== 0 || pan.y !== 0;

/** The helper's fingers on the owner's screen: one draws or acts, two bring it nearer. */
export function createViewer({ session, now, shown }: ViewerOptions) {
  const look = createStore<ViewerLook>({ ...AT_REST, isFilling: false, isDrawing: false, stroke: [] });
  const show = (part: Partial<ViewerLook>) => look.set((last) => ({ ...last, ...part }));

  const fingers = new Map<number, Point>();
  let gesture: (Point & { t: number }) | undefined;
  /** in the picture */
  let drawn: Point[] = [];
  let pinch: { apart: number; middle: Point; zoom: number; pan: Point } | undefined;

  const mayAct = () => {
    const { session: record } = session.get();
    return isAssistLive(record) && record.controlLive === true;
  };

  function map({ x, y }: Point): Point | null {
    const at = shown();
    if (!at) return null;
    const { turns, zoom, isFilling } = look.get();
    return mapTouchToVideo(x, y, at.centre, at.element, at.picture, turns, zoom, isFilling ? "cover" : "contain");
  }

  function drop(): void {
    gesture = undefined;
    drawn = [];
    if (look.get().stroke.length > 0) show({ stroke: [] });
  }

  /** How far two fingers are apart, and what lies between them. */
  function spread(): { apart: number; middle: Point } | undefined {
    const [one, other] = [...fingers.values()];
    if (!one || !other || fingers.size > 2) return undefined;
    const middle = { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
    return { apart: distance(one, other) || 1, middle };
  }

  return {
    get: look.get,
    subscribe: look.subscribe,

    turn: () => show({ turns: (look.get().turns + 1) % QUARTERS }),
    reset: () => show(AT_REST),
    toggleFilling: () => show({ ...AT_REST, isFilling: !look.get().isFilling }),
    toggleDrawing: () => show({ isDrawing: !look.get().isDrawing }),

    down(id: number, at: Point): void {
      fingers.set(id, at);
      const two = spread();
      if (two) {
        drop();
        const { zoom, pan } = look.get();
        pinch = { ...two, zoom, pan };
      }
      if (fingers.size > 1 || pinch) return;
      const point = map(at);
      if (!point) return;
      if (look.get().isDrawing) {
        drawn = [point];
        show({ stroke: [at] });
      } else if (mayAct()) gesture = { ...point, t: now() };
    },

    move(id: number, at: Point): void {
      if (!fingers.has(id)) return;
      fingers.set(id, at);
      const two = pinch && spread();
      if (pinch && two) {
        const zoom = clampNumber((pinch.zoom * two.apart) / pinch.apart, 1, ZOOM_MAX);
        const pan = {
          x: pinch.pan.x + two.middle.x - pinch.middle.x,
          y: pinch.pan.y + two.middle.y - pinch.middle.y,
        };
        return void show({ zoom, pan });
      }
      if (drawn.length === 0 || drawn.length >= STROKE_MAX) return;
      const point = map(at);
      if (!point) return;
      drawn.push(point);
      show({ stroke: [...look.get().stroke, at] });
    },

    up(id: number, at: Point): void {
      if (!fingers.delete(id)) return;
      if (pinch) {
        // The last finger to leave has pressed nothing.
        if (fingers.size === 0) pinch = undefined;
        return;
      }
      const [start, mark] = [gesture, buildDrawMark(drawn)];
      drop();
      if (mark) return void session.sendMark(mark);
      if (!start || !mayAct() || session.get().paused) return;
      const end = map(at);
      if (end) session.sendCommand(gestureToCommand(start, { ...end, t: now() }));
    },

    /** The system has taken the finger. */
    lose(id: number): void {
      if (!fingers.delete(id)) return;
      drop();
      if (fingers.size === 0) pinch = undefined;
    },
  };
}
