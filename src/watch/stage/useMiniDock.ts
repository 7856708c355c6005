/*
 * Places the docked player and handles touches on it. The chosen corner and size are stored on the
 * device, while the spot actually used is measured anew from the page, so a text box can push the
 * film away without changing the choice. A drag moves the element by its style alone, and letting
 * go turns its middle into a new corner, which is stored and measured again. Next to this a timer
 * hides the buttons, and two short guards keep a waking touch or a finished drag from pressing
 * anything.
 */
import {
  type CSSProperties,
  type FocusEventHandler,
  type MouseEventHandler,
  type PointerEvent,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { device } from "../../core/app";
import type { Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { keepIfSame } from "../../core/store";
import { TYPED_IN } from "../../ui/edges";
import {
  composerOffset,
  type DockSize,
  type DockSpot,
  keptFree,
  nearestCorner,
  readDockPlace,
  usedSpot,
} from "./corners";

const STORAGE_KEY = "zorva.watch.mini";
/** what one writes in, saves or falls silent by, answers a stranger with, or reads why one can't */
const WRITING = ".v2-composer-area, .v2-request-bar, .v2-chat-closed, .zv-profile-save, .zv-savebar, .rm-dock";
/** stands in the corner where lines end */
const PAGE_BUTTON = ".wa-fab";
/**
 * Focus may move, or a bar appear, without any resize event, so the page is also looked at on a
 * timer.
 */
const MEASURE_EVERY_MS = 800;
const BAR_MS = 3_000;
const GUARD_MS = 450;
const SWALLOW_MS = 300;
const DRAG_PX = 10;

interface Drag {
  pointer: number;
  x: number;
  y: number;
  moved: boolean;
}

interface MiniDock {
  spot: DockSpot;
  size: DockSize;
  /** for the dock's element */
  drag: {
    onPointerDownCapture(event: PointerEvent): void;
    onPointerMove(event: PointerEvent): void;
    onPointerUp(event: PointerEvent): void;
    onPointerCancel(event: PointerEvent): void;
    onClickCapture: MouseEventHandler;
    onFocusCapture: FocusEventHandler;
  };
  style: CSSProperties;
  barShown: boolean;
  toggleSize(): void;
}

/** Keeps the small player in a corner that it can be dragged out of, and its buttons out of the picture. */
export function useMiniDock(active: boolean, box: RefObject<HTMLElement | null>): MiniDock {
  // Read once; readDockPlace replaces whatever in the stored value is no corner or size.
  const [place, setPlace] = useState(() => readDockPlace(readLocalJson(STORAGE_KEY, device.storage)));
  const [offset, setOffset] = useState(0);
  const [spot, setSpot] = useState<DockSpot>({ corner: place.corner, scale: 1, coversEnd: false });
  const [barShown, setBarShown] = useState(true);
  const dragged = useRef<Drag>(undefined);
  // A time on the device's clock up to which one click on the dock is swallowed; 0 for none.
  const guardedUntil = useRef(0);
  const stopHiding = useRef<Undo>(() => {});

  // The earlier timer has to stop first, or it would hide the buttons too soon after a later
  // touch.
  function wake(): void {
    setBarShown(true);
    stopHiding.current();
    stopHiding.current = device.clock.after(BAR_MS, () => setBarShown(false));
  }

  // The new place reruns the layout effect below, which measures for it at once.
  const keep = (next: typeof place) => {
    setPlace(next);
    tryLocalJson(STORAGE_KEY, next, device.storage);
    wake();
  };

  useLayoutEffect(() => {
    if (!active) return;
    const measure = () => {
      if (!box.current) return;
      const look = getComputedStyle(box.current);
      const length = (name: string) => Number.parseFloat(look.getPropertyValue(name));
      // The layout height, which the scale style leaves alone; a height as drawn would shrink
      // again with each measuring.
      const dockHeight = box.current.offsetHeight;
      const top = length("--dock-top");
      const { place: from, writing } = keptFree(place, { typed: findTyped(), bar: findSeen(WRITING), dockHeight, top });
      // The page's button matters only where nobody writes and the film was put into its corner.
      // In a window of 740 with the button's top at 600, the film stays 740 - 600 + 10 = 150 px
      // up.
      const button = writing || place.corner !== "be" ? undefined : findSeen(PAGE_BUTTON);
      const next = usedSpot(from, {
        windowHeight: window.innerHeight,
        dockHeight,
        writing,
        top,
        foot: Math.max(length("--dock-foot"), composerOffset(window.innerHeight, button)),
        footBelow: length("--dock-foot-below"),
        read: length("--dock-read"),
      });
      setOffset(composerOffset(window.innerHeight, writing ?? button));
      setSpot((now) => keepIfSame(now, next));
    };
    // Still within the layout effect, so the dock is not painted in an outdated spot first.
    measure();
    const stop = everyVisible(device, measure, MEASURE_EVERY_MS);
    window.addEventListener("resize", measure);
    window.visualViewport?.addEventListener("resize", measure);
    return () => {
      stop();
      window.removeEventListener("resize", measure);
      window.visualViewport?.removeEventListener("resize", measure);
    };
  }, [active, box, place]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: it wakes when it appears
  useEffect(() => {
    if (active) wake();
    return () => stopHiding.current();
  }, [active]);

  // Without its translate the dock falls back to the place that its corner gives it.
  const letGo = () => {
    dragged.current = undefined;
    box.current?.style.removeProperty("translate");
  };

  const drag: MiniDock["drag"] = {
    onPointerDownCapture(event) {
      const target = event.target as Element;
      // Closing works at the first touch, even while the buttons are hidden.
      const isClose = target.closest("[data-dock-close]");
      // The first touch of a quiet dock only brings its buttons back.
      if (!barShown && !isClose) guardedUntil.current = device.clock.now() + GUARD_MS;
      // The pane would leave under the finger, and the page below it get the rest of the touch.
      if (!target.closest(".wp-dock-pane")) wake();
      // A press on the buttons starts no drag.
      if (target.closest(".wp-dock-bar")) return;
      dragged.current = { pointer: event.pointerId, x: event.clientX, y: event.clientY, moved: false };
    },
    onPointerMove(event) {
      const now = dragged.current;
      if (now?.pointer !== event.pointerId || !box.current) return;
      const [x, y] = [event.clientX - now.x, event.clientY - now.y];
      // A finger that is 6 px across and 7 px down has gone about 9.2 px and still counts as a
      // tap; 6 and 8 make 10 and start a drag.
      if (!now.moved && Math.hypot(x, y) < DRAG_PX) return;
      // From here on the moves reach the dock even when the finger leaves it; a mere tap is never
      // captured.
      if (!now.moved) box.current.setPointerCapture(event.pointerId);
      now.moved = true;
      box.current.style.translate = `${x}px ${y}px`;
    },
    onPointerUp(event) {
      const now = dragged.current;
      if (now?.pointer !== event.pointerId || !box.current) return;
      // Measured before letGo, which takes away the translate and with it the place where the
      // finger left the dock.
      const { left, top, width, height } = box.current.getBoundingClientRect();
      letGo();
      // This also brings the buttons back after a touch on the pane, which skipped it at the
      // press.
      wake();
      if (!now.moved) return;
      const middle = { x: left + width / 2, y: top + height / 2 };
      const isRightToLeft = getComputedStyle(document.documentElement).direction === "rtl";
      const corner = nearestCorner({ ...middle, width: innerWidth, height: innerHeight, isRightToLeft });
      keep({ ...place, corner });
      swallowNextClick();
    },
    onPointerCancel: letGo,
    onClickCapture(event) {
      // A quiet dock pressed at 1,000 ms swallows a click until 1,450; one at 1,500 goes through.
      // Setting it to 0 afterwards lets the next click pass.
      if (device.clock.now() > guardedUntil.current) return;
      guardedUntil.current = 0;
      event.stopPropagation();
      event.preventDefault();
    },
    onFocusCapture: wake,
  };

  return {
    spot,
    size: place.size,
    drag,
    style: {
      "--wp-mini-bottom": `${offset}px`,
      insetBlockEnd: spot.bottom,
      scale: String(spot.scale),
    } as CSSProperties,
    barShown,
    toggleSize: () => keep({ ...place, size: place.size === "l" ? "s" : "l" }),
  };
}

/** The last one lies over the others: a page stays as it is behind a chat. */
const findSeen = (selector: string): DOMRect | undefined =>
  Array.from(document.querySelectorAll(selector), (part) => part.getBoundingClientRect())
    .filter(({ height }) => height > 0)
    .at(-1);

function findTyped(): DOMRect | undefined {
  const field = document.activeElement;
  // A field inside one of the writing bars is left out here, since findSeen already measures the
  // whole bar.
  return field?.matches(TYPED_IN) && !field.closest(WRITING) ? field.getBoundingClientRect() : undefined;
}

/** Letting go after a drag presses nothing. */
function swallowNextClick(): void {
  const swallow = (event: Event) => {
    event.stopPropagation();
    event.preventDefault();
    stop();
  };
  const stop = () => window.removeEventListener("click", swallow, true);
  // Capturing at the window comes before the handlers of the page and the dock; removing it needs
  // the same true.
  window.addEventListener("click", swallow, true);
  // Not every drag is followed by a click, and a listener left behind would swallow a later,
  // wanted one.
  device.clock.after(SWALLOW_MS, stop);
}
