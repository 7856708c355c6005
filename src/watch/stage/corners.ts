// Where the small player stands: in one of the window's four corners, clear of the bars and of what one writes in.

export type Corner = "bs" | "be" | "ts" | "te";
export type DockSize = "s" | "l";

interface DockPlace {
  /** top or bottom, then the side where lines start or end */
  corner: Corner;
  size: DockSize;
}

const CORNERS: readonly unknown[] = ["bs", "be", "ts", "te"];

export function readDockPlace(stored: unknown): DockPlace {
  const { corner, size } = Object(stored) as Partial<DockPlace>;
  return { corner: CORNERS.includes(corner) ? (corner as Corner) : "bs", size: size === "l" ? "l" : "s" };
}

const ABOVE_COMPOSER = 10;

/** How far from the window's lower edge it has to stay for what one writes in; 0 where there is nothing. */
export const composerOffset = (windowHeight: number, composer: { top: number; height: number } | undefined): number =>
  composer && composer.height > 0 ? Math.max(0, Math.ceil(windowHeight - composer.top + ABOVE_COMPOSER)) : 0;

interface Room {
  windowHeight: number;
  dockHeight: number;
  composerOffset: number;
  /** how far it stands from the window's edges where nobody writes */
  top: number;
  foot: number;
  /** what has to be seen between there and its upper edge */
  read: number;
}

/** On a low screen, or with the keyboard up, there may be no room at the bottom: it stands at the top of that side. */
export function usedCorner(corner: Corner, room: Room): Corner {
  const { windowHeight, dockHeight, composerOffset, top, foot, read } = room;
  const hasRoom = windowHeight - Math.max(composerOffset, foot) - dockHeight >= top + read;
  return corner.startsWith("b") && !hasRoom ? (`t${corner[1]}` as Corner) : corner;
}

interface Spot {
  /** the middle of the player */
  x: number;
  y: number;
  width: number;
  height: number;
  isRightToLeft: boolean;
}

/** The corner that it was let go nearest to. */
export function nearestCorner({ x, y, width, height, isRightToLeft }: Spot): Corner {
  const isRight = x > width / 2;
  return `${y < height / 2 ? "t" : "b"}${isRight === isRightToLeft ? "s" : "e"}`;
}
