import type { Undo } from "../../core/events";
import { untilPainted } from "../../core/painted";
import { createStore, type Readable } from "../../core/store";
import { draggedFrame, editOutputSize, isSameFrame, PHOTO_EDIT_DEFAULTS, type PhotoEdit, PREVIEW_EDGE } from "./edit";
import { exportPhoto } from "./exportPhoto";
import { createEditHistory } from "./history";
import { hides, isHidingLayer, leavesTrace, type PhotoLayer, type Point } from "./layers";
import { type EditedPhoto, showPhoto, thumbnailOf } from "./preview";
import { PHOTO_STICKERS, STICKER_SCALE, TEXT_SCALE, type ToolId } from "./tools";

export const TEXT_MAX = 80;
// not translated: the font has a file for Arabic, one for Latin and one for letters like the Turkish
const ONE_LETTER_A_FILE = "سaş";

interface PhotoView extends EditedPhoto {
  /** "broken": this phone can't read the picture */
  phase: "opening" | "broken" | "open" | "saving";
  error: string;
  canUndo: boolean;
  canRedo: boolean;
  tool: ToolId;
  color: string;
  size: number;
  sticker: string;
  /** a text that is being written, and where it will stand */
  writing?: { at: Point; text: string } | undefined;
}

export interface PhotoSession extends Readable<PhotoView> {
  file: File;
  /** Reads the picture. The undo lets it go, and with it whatever is still on its way. */
  open(): Undo;
  /** Draws on the canvas, once a frame at most, until undone. */
  showOn(canvas: HTMLCanvasElement): Undo;
  /** The address of a small picture for showing what the filters do. */
  thumbnail(): string;
  choose(choice: Partial<Pick<PhotoView, "tool" | "color" | "size" | "sticker">>): void;
  adjust(change: Partial<PhotoEdit>): void;
  undo(): void;
  redo(): void;

  /** A finger touches the picture. Places are shares of what shows, past 0 and 1 where it lies beside it. */
  press(at: Point): void;
  move(at: Point): void;
  release(): void;
  /** The system took the finger for something else. */
  cancel(): void;

  write(text: string): void;
  /** Puts the written text on the picture. */
  placeText(): void;
  dropText(): void;

  /** The edited picture as a new file; nothing when it failed, which the view tells, or when nobody waits any more. */
  finish(): Promise<File | undefined>;
  /** The person wants no edit any more. */
  abandon(): void;
}

const unfinished = new WeakMap<File, PhotoSession>();

/** The editing of a file goes on where something else took the editor away. */
export function photoSessionOf(file: File): PhotoSession {
  const session = unfinished.get(file) ?? createPhotoSession(file);
  unfinished.set(file, session);
  return session;
}

/** The editing of one file, which itself stays as it is. */
export function createPhotoSession(file: File): PhotoSession {
  const view = createStore<PhotoView>({
    phase: "opening",
    error: "",
    edit: PHOTO_EDIT_DEFAULTS,
    layers: [],
    canUndo: false,
    canRedo: false,
    tool: "crop",
    color: "#ef4444",
    size: 1.6,
    sticker: PHOTO_STICKERS[0],
  });
  const change = (part: Partial<PhotoView>) => view.set((now) => ({ ...now, ...part }));

  let picture: ImageBitmap | undefined;
  let history = createEditHistory();
  let drag: { from: Point; edit: PhotoEdit } | undefined;
  /** the saving whose file is still wanted */
  let saving: object | undefined;

  function showHistory(part: Partial<PhotoView> = {}): void {
    change({ ...part, layers: history.list, canUndo: history.canUndo, canRedo: history.canRedo });
  }

  function add(layer: PhotoLayer): void {
    history.add(layer);
    showHistory({ drawing: undefined });
  }

  function adjust(part: Partial<PhotoEdit>): void {
    const { edit } = view.get();
    const next = { ...edit, ...part };
    // What was hidden has moved: brought back now, the cover would lie beside it.
    const isMisplaced = !isSameFrame(edit, next) && history.undone.some(isHidingLayer);
    if (isMisplaced) history = createEditHistory(history.list);
    showHistory({ edit: next });
  }

  const shownSize = ({ width, height }: ImageBitmap) => editOutputSize(width, height, view.get().edit, PREVIEW_EDGE);

  /**
   * The place that a layer remembers. What hides goes by the pixels that the person sees: the file is often larger, and
   * a part of one of them could stay open there.
   */
  function placeOf(at: Point, tool: ToolId): Point {
    const [x, y] = at.map((share) => Math.min(1, Math.max(0, share))) as [number, number];
    if (!picture || !hides(tool)) return [x, y];
    const { w, h } = shownSize(picture);
    return [Math.round(x * w) / w, Math.round(y * h) / h];
  }

  function press(at: Point): void {
    const { phase, error, tool, edit, layers, color, size, sticker } = view.get();
    if (phase !== "open") return;
    // It lies over the picture.
    if (error) change({ error: "" });
    const place = placeOf(at, tool);
    if (tool === "crop") {
      if (!layers.some(isHidingLayer)) drag = { from: at, edit };
    } else if (tool === "text") change({ writing: { at: place, text: "" } });
    else if (tool === "sticker") add({ kind: tool, size: size * STICKER_SCALE, at: place, text: sticker });
    else if (tool === "pen") change({ drawing: { kind: tool, color, size, points: [place] } });
    else if (tool !== "adjust") change({ drawing: { kind: tool, color, size, from: place, to: place } });
  }

  function move(at: Point): void {
    const { drawing } = view.get();
    if (drag && picture) {
      const [x, y] = [at[0] - drag.from[0], at[1] - drag.from[1]];
      adjust(draggedFrame(picture.width, picture.height, drag.edit, x, y));
    }
    if (!drawing) return;
    const place = placeOf(at, drawing.kind);
    if (drawing.kind === "pen") change({ drawing: { ...drawing, points: [...drawing.points, place] } });
    else if ("to" in drawing) change({ drawing: { ...drawing, to: place } });
  }

  function cancel(): void {
    drag = undefined;
    if (view.get().drawing) change({ drawing: undefined });
  }

  function release(): void {
    const { drawing } = view.get();
    if (drawing && picture) {
      const { w, h } = shownSize(picture);
      if (leavesTrace(drawing, w, h)) add(drawing);
    }
    cancel();
  }

  function placeText(): void {
    const { writing, color, size } = view.get();
    const text = writing?.text.trim().slice(0, TEXT_MAX);
    if (writing && text) add({ kind: "text", color, size: size * TEXT_SCALE, at: writing.at, text });
    change({ writing: undefined });
  }

  function open(): Undo {
    let isWanted = true;
    openPicture(file).then(
      (opened) => {
        if (!isWanted) return opened.close();
        picture = opened;
        change({ phase: "open" });
      },
      () => {
        if (isWanted) change({ phase: "broken", error: "تعذر فتح هذه الصورة للتعديل." });
      },
    );
    return () => {
      isWanted = false;
      saving = undefined;
      picture?.close();
      picture = undefined;
      cancel();
      change({ phase: "opening" });
    };
  }

  async function finish(): Promise<File | undefined> {
    const { phase, edit, layers, drawing, writing } = view.get();
    if (!picture || phase !== "open" || drawing || writing) return undefined;
    const own = {};
    saving = own;
    change({ phase: "saving", error: "" });
    await untilPainted();
    try {
      const edited = await exportPhoto(file, picture, edit, layers);
      return saving === own ? edited : undefined;
    } catch {
      if (saving === own) change({ phase: "open", error: "تعذر حفظ التعديل. الصورة الأصلية لم تتغير." });
      return undefined;
    }
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    file,
    open,
    showOn: (canvas) => (picture ? showPhoto(canvas, picture, view) : () => {}),
    thumbnail: () => (picture ? thumbnailOf(picture) : ""),
    choose: change,
    adjust,
    undo() {
      if (history.undo()) showHistory();
    },
    redo() {
      if (history.redo()) showHistory();
    },
    press,
    move,
    release,
    cancel,
    write(text) {
      const { writing } = view.get();
      if (writing) change({ writing: { ...writing, text } });
    },
    placeText,
    dropText: () => change({ writing: undefined }),
    finish,
    abandon() {
      unfinished.delete(file);
      if (!saving) return;
      saving = undefined;
      change({ phase: "open" });
    },
  };
}

/** Upright, as its own notes tell, and with the font that texts are drawn in. */
async function openPicture(file: File): Promise<ImageBitmap> {
  const [picture] = await Promise.all([createImageBitmap(file), loadTextFont()]);
  return picture;
}

/** A canvas doesn't wait for a font as the page does: it would draw with another. */
async function loadTextFont(): Promise<void> {
  try {
    await document.fonts.load("800 16px Cairo", ONE_LETTER_A_FILE);
  } catch {
    // Without a network the phone's own font has to do.
  }
}
