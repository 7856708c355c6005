import { clampNumber } from "../../core/clampNumber";

export const ZOOM_MIN = 1;
export const ZOOM_MAX = 4;
export const ZOOM_STEP = 0.5;

/** How large the picture is drawn, and how far it is moved from the centre, in pixels. */
export interface ZoomState {
  zoom: number;
  x: number;
  y: number;
}

export const NO_ZOOM: ZoomState = { zoom: 1, x: 0, y: 0 };

const finite = (value: number, neutral = 0) => (Number.isFinite(value) ? value : neutral);

export const normalizeZoom = (zoom: number): number =>
  Math.round(clampNumber(finite(zoom, 1), ZOOM_MIN, ZOOM_MAX) * 100) / 100;

/** The picture covers its surface, `width` by `height` pixels, wherever it is moved. */
export function clampZoomState({ zoom, x, y }: ZoomState, width: number, height: number): ZoomState {
  const normal = normalizeZoom(zoom);
  if (normal === 1) return NO_ZOOM;
  return { zoom: normal, x: clampShift(x, normal, width), y: clampShift(y, normal, height) };
}

/** As far as the enlarged picture reaches beyond one side. */
export function clampShift(shift: number, zoom: number, size: number): number {
  const most = ((zoom - 1) * Math.max(0, finite(size))) / 2;
  return clampNumber(finite(shift), -most, most);
}

export function stepZoom(state: ZoomState, direction: 1 | -1, width: number, height: number): ZoomState {
  const old = normalizeZoom(state.zoom);
  const zoom = normalizeZoom(old + direction * ZOOM_STEP);
  const share = old > 1 && zoom > 1 ? (zoom - 1) / (old - 1) : 0;
  return clampZoomState({ zoom, x: finite(state.x) * share, y: finite(state.y) * share }, width, height);
}

export function panZoom(from: ZoomState, dx: number, dy: number, width: number, height: number): ZoomState {
  return clampZoomState({ zoom: from.zoom, x: from.x + finite(dx), y: from.y + finite(dy) }, width, height);
}

export function pinchZoom(
  state: ZoomState,
  startZoom: number,
  factor: number,
  width: number,
  height: number,
): ZoomState {
  return clampZoomState({ ...state, zoom: finite(startZoom, 1) * finite(factor, 1) }, width, height);
}

/** For the style of what is drawn about its centre. */
export function zoomTransform({ zoom, x, y }: ZoomState): string | undefined {
  return zoom === 1 ? undefined : `translate(${Math.round(x)}px, ${Math.round(y)}px) scale(${zoom})`;
}

/** Between two fingers; 0 for one. */
export function fingerDistance(fingers: ReadonlyMap<number, { x: number; y: number }>): number {
  const [one, other] = [...fingers.values()];
  return one && other ? Math.hypot(one.x - other.x, one.y - other.y) : 0;
}

export const fingerOf = ({ pointerId, clientX, clientY }: Pick<PointerEvent, "pointerId" | "clientX" | "clientY">) => ({
  id: pointerId,
  x: clientX,
  y: clientY,
});
