/*
 * Holds the view state around the picture in one store and changes it through timers, document
 * events and direct calls. Standing in a box binds it to the page, and the undo it returns drops
 * the listeners, the timers and a locked orientation. Whether the controls hide again depends on
 * the playing state, which is asked for only when their time is up.
 */
import type { Clock } from "../../core/device";
import { listen, type Undo, undoAll } from "../../core/events";
import { leaveFullscreen } from "../../core/media";
import { createStore, type Readable } from "../../core/store";
import { NO_ZOOM, stepZoom, type ZoomState } from "./zoom";

const CONTROLS_HIDE_MS = 3_200;
const HUD_MS = 900;

export const FIT_MODES = [
  { id: "contain", label: "احتواء" },
  { id: "cover", label: "تعبئة" },
  { id: "fill", label: "تمديد" },
] as const;

interface StageView {
  controlsVisible: boolean;
  /** the choice of speeds */
  ratesOpen: boolean;
  locked: boolean;
  /** one of `FIT_MODES` */
  fit: number;
  zoom: ZoomState;
  brightness: number;
  isFullscreen: boolean;
  /** what is told for a moment */
  hud: string;
}

export interface Stage extends Readable<StageView> {
  /** the player's box, and the surface in it that the picture lies on */
  stand(box: HTMLElement, surface: HTMLElement): Undo;
  surface(): DOMRect;
  change(part: Partial<StageView>): void;
  showControls(): void;
  hideControls(): void;
  /** while it is locked nothing but the button that unlocks it answers a touch */
  lock(locked: boolean): void;
  say(hud: string): void;
  step(direction: 1 | -1): void;
  resetZoom(): void;
  toggleFullscreen(): Promise<void>;
  rotate(): Promise<void>;
  togglePictureInPicture(video: HTMLVideoElement): Promise<void>;
}

/** The web view's own; the standard types leave it out, and not every device can. */
type Orientation = ScreenOrientation & { lock?(to: "portrait" | "landscape"): Promise<void> };
const orientation = (): Orientation | undefined => screen.orientation;

/**
 * Needs the method itself, since a device may have an orientation that can be read but not locked.
 */
export const canRotate = (): boolean => typeof orientation()?.lock === "function";

export const percent = (share: number): string => `${Math.round(share * 100)}%`;

/** How the medium is shown: its size and place, the screen around it and what lies over it for a while. */
export function createStage(clock: Clock, isPlaying: () => boolean): Stage {
  const view = createStore<StageView>({
    controlsVisible: true,
    ratesOpen: false,
    locked: false,
    fit: 0,
    zoom: NO_ZOOM,
    brightness: 1,
    isFullscreen: false,
    hud: "",
  });
  const change = (part: Partial<StageView>) => view.set((now) => ({ ...now, ...part }));
  let box: HTMLElement | undefined;
  let surface: HTMLElement | undefined;
  let stopHiding = () => {};
  let stopHud = () => {};
  // Set only by a rotation made here, so that leaving never unlocks an orientation that this stage
  // didn't lock.
  let hasLockedOrientation = false;

  function showControls(): void {
    change({ controlsVisible: true });
    // Each call starts the 3.2 seconds anew. While the medium rests the timer runs out without
    // effect and the controls stay, so playback calls this again on play to get a new countdown.
    stopHiding();
    stopHiding = clock.after(CONTROLS_HIDE_MS, () => {
      if (isPlaying()) hideControls();
    });
  }

  // The speeds close along with the controls, else they would be open again when the controls
  // return.
  const hideControls = () => change({ controlsVisible: false, ratesOpen: false });

  function say(hud: string): void {
    change({ hud });
    // Without this the timer of the last message would clear the new one early: said 600 ms after
    // another, it would vanish after 300 ms instead of 900.
    stopHud();
    stopHud = clock.after(HUD_MS, () => change({ hud: "" }));
  }

  function zoomTo(zoom: ZoomState): void {
    change({ zoom });
    say(percent(zoom.zoom));
    showControls();
  }

  // The call is made inside the try, so a method that is missing and throws at once ends in the
  // same message as a rejected promise. Where there is no box yet, nothing is awaited and nothing
  // is said.
  async function tryTo(run: () => Promise<unknown> | undefined, refusal: string): Promise<void> {
    try {
      await run();
    } catch {
      say(refusal);
    }
  }

  function onFullscreen(): void {
    // The event comes for the whole document, hence the comparison with this box. Zoom starts over
    // because the limits of its shift depend on the surface's size, which changes here.
    change({ isFullscreen: document.fullscreenElement === box, zoom: NO_ZOOM });
    if (!document.fullscreenElement) freeOrientation();
  }

  function freeOrientation(): void {
    if (!hasLockedOrientation) return;
    // Cleared before unlocking, so that a second call, on leaving full screen and then on undoing,
    // does nothing.
    hasLockedOrientation = false;
    try {
      orientation()?.unlock();
    } catch {
      // Without a full screen it turns with the phone anyway.
    }
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    change,
    showControls,
    hideControls,
    lock(locked) {
      change({ locked });
      if (locked) hideControls();
      else showControls();
    },
    say,
    surface: () => surface?.getBoundingClientRect() ?? new DOMRect(),
    stand(itsBox, itsSurface) {
      box = itsBox;
      surface = itsSurface;
      // One signal takes all three listeners below away at once.
      const standing = new AbortController();
      const { signal } = standing;
      document.addEventListener("fullscreenchange", onFullscreen, { signal });
      box.addEventListener("focusin", showControls, { signal });
      box.addEventListener("pointermove", () => isPlaying() && showControls(), { signal });
      const undo = undoAll([
        () => standing.abort(),
        listen("audio-playing", (element) => {
          // Null names no medium, and only then is the full screen left; another medium that
          // starts doesn't end it.
          if (element === null) void leaveFullscreen(itsBox);
        }),
      ]);
      // The timers must go as well, or they would still change the store afterwards. The
      // orientation is freed here because the full screen listener that would do it is already
      // gone.
      return () => {
        undo();
        stopHiding();
        stopHud();
        freeOrientation();
      };
    },
    step(direction) {
      const { width = 0, height = 0 } = surface?.getBoundingClientRect() ?? {};
      zoomTo(stepZoom(view.get().zoom, direction, width, height));
    },
    resetZoom: () => zoomTo(NO_ZOOM),
    toggleFullscreen: () =>
      tryTo(
        () => (document.fullscreenElement ? document.exitFullscreen() : box?.requestFullscreen()),
        "ملء الشاشة غير متاح هنا",
      ),
    rotate: () =>
      tryTo(async () => {
        // Browsers commonly allow a locked orientation only in full screen, so that has to be
        // reached first. If either step is refused, the flag below stays false.
        if (!document.fullscreenElement) await box?.requestFullscreen();
        const isLandscape = orientation()?.type.startsWith("landscape");
        await orientation()?.lock?.(isLandscape ? "portrait" : "landscape");
        hasLockedOrientation = true;
      }, "تعذر تدوير الشاشة"),
    togglePictureInPicture: (video) =>
      tryTo(
        () => (document.pictureInPictureElement ? document.exitPictureInPicture() : video.requestPictureInPicture()),
        "وضع الصورة داخل الصورة غير متاح لهذا الملف",
      ),
  };
}
