import { listen, type Undo } from "../core/events";
import type { Readable } from "../core/store";

/** From below. A dialog that a call opens lies above the call. */
export const LEVELS = {
  page: 0,
  chat: 60,
  /** what plays on in a corner, whatever page or chat is open */
  dock: 75,
  sheet: 80,
  dialog: 150,
  update: 500,
  call: 1000,
  assistance: 2000,
  /** what goes on with others, and the key that ends it: in sight whatever else opens */
  seen: 2900,
  notices: 3000,
  lock: 4000,
  splash: 9998,
  recovery: 9999,
} as const;
export type Level = keyof typeof LEVELS;

/** Something that is open, with its height above the page. The highest one hears a step back, and nobody else does. */
interface OpenLayer {
  height: number;
  /** takes the step back */
  back?: (() => void) | undefined;
  /** takes Escape; else `back` does */
  escape?: (() => void) | undefined;
  box?: HTMLElement | undefined;
  /** covers all below it: the focus stays in its box and in those above */
  modal?: boolean;
  /** nothing of the page can be seen beside it */
  fills?: boolean;
}

let sightGround: HTMLElement | undefined;

/** Where what is to be in sight whatever happens lies: it moves over films that fill the screen (`inSight.ts`). */
export function groundInSight(): HTMLElement {
  sightGround ??= document.body.appendChild(document.createElement("div"));
  return sightGround;
}

/** in the order in which they were opened */
const open: OpenLayer[] = [];
const watching = new Set<() => void>();

/** Where something that opens now comes to lie: above the layer that it was called from, and above its like. */
export function heightFor(level: Level, parent: number, fromAfar = false): number {
  const base = LEVELS[level];
  const end = fromAfar ? LEVELS.seen : Math.min(...Object.values(LEVELS).filter((next) => next > base));
  const like = open.map(({ height }) => Math.floor(height)).filter((height) => height >= base && height < end);
  return Math.max(base, parent + 1, ...like.map((height) => height + 1));
}

export function addLayer(layer: OpenLayer): Undo {
  if (open.length === 0) startListening();
  open.push(layer);
  closeOff();
  for (const look of watching) look();
  return () => {
    open.splice(open.indexOf(layer), 1);
    if (open.length === 0) stopListening();
    closeOff(layer.box);
    for (const look of watching) look();
  };
}

/**
 * Nothing behind the highest modal layer can be read or pressed, by whatever means. A box that leaves may come back at
 * once with another step back, and keeps the focus until then.
 */
export function closeOff(leaving?: HTMLElement): void {
  const floor = highest(({ modal }) => modal);
  const reached = floor ? open.filter(({ height }) => height >= floor.height) : [];
  const ground = groundInSight();
  // What is in sight may lie inside a film by now, and each of it at a height of its own.
  for (const part of [...document.body.children, ...ground.children]) {
    if (!(part instanceof HTMLElement) || part === leaving || part === ground) continue;
    const isBehind = floor !== undefined && !reached.some(({ box }) => part.contains(box ?? null));
    // Each change restyles all that lies in it.
    if (part.inert !== isBehind) part.inert = isBehind;
  }
}

/** Tells when something covers what lies at a height, and when it lies open again. */
export function watchCover(height: number, tell: (isCovered: boolean) => void): Undo {
  let was = false;
  const look = () => {
    const is = open.some((layer) => layer.modal && layer.height > height);
    if (is !== was) tell(is);
    was = is;
  };
  watching.add(look);
  look();
  return () => watching.delete(look);
}

/** Whether something fills the screen, so that no page can be seen. */
export const isFilled: Readable<boolean> = {
  get: () => open.some(({ fills }) => fills),
  subscribe(run) {
    watching.add(run);
    return () => watching.delete(run);
  },
};

/** The highest one that fits, the latest of its height. */
function highest(fits: (layer: OpenLayer) => unknown): OpenLayer | undefined {
  let found: OpenLayer | undefined;
  for (const layer of open) if (fits(layer) && layer.height >= (found?.height ?? 0)) found = layer;
  return found;
}

/** What covers all that lies below it, and is covered by nothing itself. */
export const uncoveredBox = (): HTMLElement | undefined => highest(({ modal }) => modal)?.box;

let stopListening: Undo = () => {};

function startListening(): void {
  const stopBack = listen("back", (_, event) => {
    const layer = highest(({ back }) => back);
    if (!layer) return;
    event.preventDefault();
    layer.back?.();
  });
  // Before the page's own listeners: no key may reach what lies below.
  addEventListener("keydown", onKey, true);
  stopListening = () => {
    stopBack();
    removeEventListener("keydown", onKey, true);
  };
}

function onKey(event: KeyboardEvent): void {
  const isHandled = event.key === "Escape" ? onEscape(event) : event.key === "Tab" && keepFocus(event.shiftKey);
  if (!isHandled) return;
  event.preventDefault();
  event.stopPropagation();
}

function onEscape(event: KeyboardEvent): boolean {
  const layer = !event.isComposing && highest((open) => open.back || open.escape);
  if (layer) (layer.escape ?? layer.back)?.();
  return Boolean(layer);
}

const FOCUSABLE = "button:enabled, input:enabled, textarea:enabled, select:enabled, a[href], summary, [tabindex='0']";

/**
 * Moves the focus through the highest modal box and what floats above it, and round the end; false where the browser's
 * own move stays inside a box.
 */
function keepFocus(backwards: boolean): boolean {
  const floor = highest(({ modal }) => modal);
  if (!floor) return false;
  const now = document.activeElement;
  const round = open
    .filter(({ height }) => height >= floor.height)
    .sort((one, other) => one.height - other.height)
    .map(({ box }) => ({ holdsFocus: box !== now && box?.contains(now), inside: focusableIn(box) }))
    .filter(({ inside }) => inside.length > 0);
  const here = round.findIndex(({ holdsFocus }) => holdsFocus);
  const end = round[here]?.inside.at(backwards ? 0 : -1);
  if (end && end !== now) return false;
  const next = backwards ? Math.max(here, 0) - 1 : (here + 1) % round.length;
  round
    .at(next)
    ?.inside.at(backwards ? -1 : 0)
    ?.focus();
  return true;
}

function focusableIn(box: HTMLElement | undefined): HTMLElement[] {
  return [...(box?.querySelectorAll<HTMLElement>(FOCUSABLE) ?? [])].filter(isShown);
}

function isShown(element: HTMLElement): boolean {
  const isReached = !element.closest("[inert]") && element.getClientRects().length > 0;
  return isReached && getComputedStyle(element).visibility !== "hidden";
}

/** A field that asked for the focus itself keeps it. */
export function takeFocus(box: HTMLElement): void {
  const now = document.activeElement;
  if (now !== box && box.contains(now)) return;
  (box.querySelector<HTMLElement>(FOCUSABLE) ?? box).focus({ preventScroll: true });
  afterFullscreen(() => takeFocus(box));
}

/** Until it has left, what fills the screen lets the focus go nowhere else. */
export function afterFullscreen(run: () => void): void {
  if (document.fullscreenElement) document.addEventListener("fullscreenchange", run, { once: true });
}

/** closed boxes, and what had the focus before they opened */
const origins = new WeakMap<Node, Element | null>();

/** is to have the focus once nothing covers it any more */
let heir: HTMLElement | undefined;

/** Gives the focus to something that may lie behind an open layer: then as soon as that is gone. */
export function passFocus(target: HTMLElement): void {
  target.focus({ preventScroll: true });
  heir = document.activeElement === target ? undefined : target;
}

/** Gives the focus back to where it came from. What was opened out of a menu that is gone gives it to the menu's opener. */
export function returnFocus(box: HTMLElement, origin: Element | null): void {
  origins.set(box, origin);
  const now = document.activeElement;
  if (now && now !== document.body && !box.contains(now)) return;
  const left = remaining(origin);
  // What had it may rest by now, or hold the focus no more.
  for (const target of [heir, left === document.body ? null : left, uncoveredBox()]) {
    if (target instanceof HTMLElement) target.focus({ preventScroll: true });
    if (!target || target !== document.activeElement) continue;
    if (target === heir) heir = undefined;
    return;
  }
}

function remaining(origin: Element | null): Element | null {
  return !origin || origin.isConnected ? origin : remaining(openerOf(origin));
}

/** What had the focus before the box opened that something stood in, which is closed by now. */
export function openerOf(element: Element): Element | null {
  for (let node: Node | null = element; node; node = node.parentNode)
    if (origins.has(node)) return origins.get(node) ?? null;
  return null;
}
