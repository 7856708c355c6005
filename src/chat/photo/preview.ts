import type { Undo } from "../../core/events";
import type { Readable } from "../../core/store";
import { editOutputSize, PHOTO_EDIT_DEFAULTS, type PhotoEdit, PREVIEW_EDGE } from "./edit";
import { isHidingLayer, type PhotoLayer } from "./layers";
import { drawLayers, hideAreas, renderPhotoEdit } from "./render";

export interface EditedPhoto {
  edit: PhotoEdit;
  layers: readonly PhotoLayer[];
  /** under the finger, not finished yet */
  drawing?: PhotoLayer | undefined;
}

/** Shows an edited picture until undone, and draws it anew when it changed: once a frame at most. */
export function showPhoto(canvas: HTMLCanvasElement, picture: ImageBitmap, photo: Readable<EditedPhoto>): Undo {
  const draw = createPreview(canvas, picture);
  let shown = photo.get();
  let frame = 0;
  draw(shown);
  const undo = photo.subscribe(() => {
    const { edit, layers, drawing } = photo.get();
    if (edit === shown.edit && layers === shown.layers && drawing === shown.drawing) return;
    frame ||= requestAnimationFrame(() => {
      frame = 0;
      shown = photo.get();
      draw(shown);
    });
  });
  return () => {
    undo();
    cancelAnimationFrame(frame);
  };
}

/**
 * Gives what draws the edited picture on a canvas. What is finished stays painted on a second canvas, so that a moving
 * finger costs a copy of it and one layer, however large the photo is.
 */
function createPreview(canvas: HTMLCanvasElement, picture: ImageBitmap): (photo: EditedPhoto) => void {
  const context = contextOf(canvas);
  const painted = contextOf(document.createElement("canvas"));
  let paintedEdit: PhotoEdit | undefined;
  let paintedLayers: readonly PhotoLayer[] = [];

  return ({ edit, layers, drawing }) => {
    const { w: width, h: height } = editOutputSize(picture.width, picture.height, edit, PREVIEW_EDGE);
    const ground = { picture, edit, width, height };
    const shown = layers.filter((layer) => !isHidingLayer(layer));
    if (edit === paintedEdit && paintedLayers.every((layer, index) => layer === shown[index]))
      drawLayers(painted, ground, shown.slice(paintedLayers.length));
    else {
      resize(painted.canvas, width, height);
      renderPhotoEdit(painted, picture, edit, shown, width, height);
    }
    paintedEdit = edit;
    paintedLayers = shown;

    resize(canvas, width, height);
    canvas.style.setProperty("--ratio", String(width / height));
    context.clearRect(0, 0, width, height);
    context.drawImage(painted.canvas, 0, 0);
    const latest = drawing ? [drawing] : [];
    drawLayers(context, ground, latest);
    hideAreas(context, [...layers, ...latest], width, height);
  };
}

const THUMBNAIL_EDGE = 300;

/** The picture as it came, small and in an address of its own. */
export function thumbnailOf(picture: ImageBitmap): string {
  const { w, h } = editOutputSize(picture.width, picture.height, PHOTO_EDIT_DEFAULTS, THUMBNAIL_EDGE);
  const canvas = Object.assign(document.createElement("canvas"), { width: w, height: h });
  renderPhotoEdit(contextOf(canvas), picture, PHOTO_EDIT_DEFAULTS, [], w, h);
  return canvas.toDataURL("image/webp");
}

export function contextOf(canvas: HTMLCanvasElement): CanvasRenderingContext2D {
  const context = canvas.getContext("2d");
  if (!context) throw new Error("no canvas");
  return context;
}

/** Setting a size, even the same, empties a canvas and takes new memory. */
function resize(canvas: HTMLCanvasElement, width: number, height: number): void {
  if (canvas.width !== width) canvas.width = width;
  if (canvas.height !== height) canvas.height = height;
}
