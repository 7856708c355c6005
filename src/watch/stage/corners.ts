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

/** between it and what one writes in */
const GAP = 10;
/** At the window's head it stands so far below the bars. */
const BELOW_BARS = 24;
/** the small one beside the large one */
const SMALL = 0.65;
/** Lower than this nobody would see it. */
const LEAST_HEIGHT = 50;

interface Writing {
  top: number;
  height: number;
}

const isInSight = (windowHeight: number, writing: Writing | undefined): writing is Writing =>
  writing !== undefined && writing.height > 0 && writing.top < windowHeight && writing.top + writing.height > 0;

/** How far from the window's lower edge it has to stay for what one writes in; 0 where there is nothing. */
export const composerOffset = (windowHeight: number, composer: Writing | undefined): number =>
  isInSight(windowHeight, composer) ? Math.ceil(windowHeight - composer.top + GAP) : 0;

interface Beside {
  /** the field that has the focus */
  typed: Writing | undefined;
  /** what one writes in, or saves by, whether it has the focus or not */
  bar: Writing | undefined;
  dockHeight: number;
  top: number;
}

/** What the film keeps off, and where from: between a field and the bar below it, it stands if it has room there. */
export function keptFree(place: DockPlace, { typed, bar, dockHeight, top }: Beside) {
  if (!typed || !bar) return { place, writing: typed ?? bar };
  const typedEnd = typed.top + typed.height;
  // Above a chat's search there is never any room.
  const isApart = typed.top < top || bar.top - typedEnd >= dockHeight + 2 * GAP;
  if (!isApart) {
    const from = Math.min(typed.top, bar.top);
    return { place, writing: { top: from, height: Math.max(typedEnd, bar.top + bar.height) - from } };
  }
  const fitsAbove = top + dockHeight <= typed.top;
  const corner: Corner = fitsAbove ? place.corner : place.corner.endsWith("s") ? "bs" : "be";
  return { place: { ...place, corner }, writing: bar };
}

interface Room {
  windowHeight: number;
  dockHeight: number;
  /** what one writes in, also where it is out of sight */
  writing: Writing | undefined;
  /** how far it stands from the window's edges where nobody writes */
  top: number;
  foot: number;
  /** the same below what one writes in: the keyboard puts the bars away */
  footBelow: number;
  /** what has to be seen between there and its upper edge */
  read: number;
}

export interface DockSpot {
  corner: Corner;
  /** how far above the window's lower edge, where that is neither as usual nor just clear of what one writes in */
  bottom?: number;
  scale: number;
  /** What is read makes room for it at its end. */
  coversEnd: boolean;
}

/**
 * In its corner, or at the other end of that side: clear of what one writes in. Where neither end has room it is drawn
 * small, and then rather lies on what is read.
 */
export function usedSpot({ corner, size }: DockPlace, room: Room): DockSpot {
  const { windowHeight, dockHeight, top, foot, footBelow, read } = room;
  const isLow = corner.startsWith("b");
  const [upper, lower] = [`t${corner[1]}`, `b${corner[1]}`] as [Corner, Corner];
  const writing = isInSight(windowHeight, room.writing) ? room.writing : undefined;
  const offset = composerOffset(windowHeight, writing);

  // On a page, making room for the film moves what one writes in: if that hung on where the film stands, both would go to
  // and fro.
  const isPage = room.writing !== undefined && read === 0;
  const small = size === "l" ? SMALL : 1;
  const freeBelow = writing ? windowHeight - footBelow - (writing.top + writing.height + GAP) : 0;
  for (const scale of new Set([1, small])) {
    const height = dockHeight * scale;
    const below: DockSpot = { corner: lower, bottom: footBelow, scale, coversEnd: isLow };
    const fitsBelow = writing && freeBelow >= height;
    if (isLow && fitsBelow) return below;
    const hasRoom = windowHeight - Math.max(offset, foot) - height >= top + read;
    if (isLow && hasRoom) return { corner: lower, scale, coversEnd: true };
    if (!writing || top + height <= writing.top) return { corner: upper, scale, coversEnd: isLow && isPage };
    if (fitsBelow) return below;
  }

  const freeAbove = windowHeight - offset - (top - BELOW_BARS);
  const height = Math.min(dockHeight * small, Math.max(freeAbove, freeBelow, LEAST_HEIGHT));
  return {
    corner: lower,
    bottom: freeBelow >= height ? footBelow : Math.min(offset, windowHeight - height),
    scale: height / dockHeight,
    coversEnd: isLow && isPage,
  };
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
