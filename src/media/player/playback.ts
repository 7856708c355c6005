import { clampNumber } from "../../core/clampNumber";
import type { Clock } from "../../core/device";
import { listen, type Undo, undoAll } from "../../core/events";
import { announceMedium } from "../../core/media";
import { createStore, type Readable } from "../../core/store";
import type { WatchPlayerSettings } from "./settings";
import type { Stage } from "./stage";

export interface PlaybackReport {
  /** seconds */
  position: number;
  /** seconds; 0 while it is unknown */
  duration: number;
  /** seconds of the medium that were played since the last report */
  watchedSeconds: number;
}

/** What whoever shows the player wishes and wants to hear. */
export interface PlaybackHost {
  settings: WatchPlayerSettings;
  /** where it was left the last time, in seconds */
  startAt?: number | undefined;
  /** others watch it at the same moment: it runs at its own speed, and once */
  inStep?: boolean | undefined;
  onProgress?: ((report: PlaybackReport) => void) | undefined;
  onEnded?: (() => void) | undefined;
  /** an error of the medium, in the words that the player shows */
  onError?: ((message: string) => void) | undefined;
  onElement?: ((element: HTMLMediaElement | null) => void) | undefined;
}

export interface PlaybackView {
  playing: boolean;
  /** it was asked to play, and can't yet */
  loading: boolean;
  currentTime: number;
  duration: number;
  bufferedEnd: number;
  volume: number;
  muted: boolean;
  rate: number;
  loop: boolean;
  error: string;
}

export interface Playback extends Readable<PlaybackView> {
  /** hears the host of now */
  follow(host: PlaybackHost): void;
  /** Plays through this element until undone. */
  attach(element: HTMLMediaElement): Undo;
  open(src: string): void;
  toggle(): void;
  stop(): void;
  seekTo(seconds: number): void;
  seekBy(seconds: number): void;
  set(part: Partial<Pick<PlaybackView, "volume" | "muted" | "rate" | "loop">>): void;
}

const REPORT_EVERY_MS = 8_000;
/** A medium is resumed unless that near to its start or end. */
const RESUME_MARGIN = 3;
/** Time spent in the background or without data barely counts as watched. */
const LONGEST_TICK = 2;

const START_REFUSED = "تعذر بدء التشغيل. اضغط تشغيل مرة أخرى.";
const UNSUPPORTED = "هذا الجهاز لا يدعم صيغة الملف أو ترميزه. جرّب MP4 بترميز H.264 أو افتحه في تطبيق آخر.";
const BROKEN = "تعذر تشغيل الملف. تحقق من الاتصال أو من صلاحية الرابط.";

const finiteOr0 = (seconds: number) => (Number.isFinite(seconds) ? seconds : 0);

/** One medium after another through one element: its state, its controls and the reports of what was watched. */
export function createPlayback(
  clock: Clock,
  first: PlaybackHost,
  stage: Pick<Stage, "showControls" | "say">,
): Playback {
  const view = createStore<PlaybackView>({
    playing: false,
    loading: false,
    currentTime: 0,
    duration: 0,
    bufferedEnd: 0,
    volume: 1,
    muted: false,
    rate: first.settings.rate,
    loop: first.settings.loop,
    error: "",
  });
  const change = (part: Partial<PlaybackView>) => view.set((now) => ({ ...now, ...part }));
  let host = first;
  let element: HTMLMediaElement | undefined;
  /** where the medium begins once it is known how long it is */
  let start: { at: number; playing: boolean } | undefined;
  let reportedAt = Number.NEGATIVE_INFINITY;
  let tickedAt: number | undefined;
  let watched = 0;

  function report(isForced: boolean): void {
    const now = clock.now();
    if (!element || !host.onProgress || (!isForced && now - reportedAt < REPORT_EVERY_MS)) return;
    reportedAt = now;
    const watchedSeconds = Math.round(watched);
    watched = 0;
    host.onProgress({ position: element.currentTime, duration: finiteOr0(element.duration), watchedSeconds });
  }

  function applyChoices(media: HTMLMediaElement): void {
    const { volume, muted } = view.get();
    const { rate, loop } = host.inStep ? { rate: 1, loop: false } : view.get();
    // Loading a medium takes the speed back to the default one.
    Object.assign(media, { defaultPlaybackRate: rate, playbackRate: rate, loop, volume, muted });
  }

  /** A medium that loads nothing ahead is no reason to wait, as long as nobody wants to see it. */
  function noteWaiting(media: HTMLMediaElement): void {
    const isAsked = !media.paused || (start?.playing && media.networkState === media.NETWORK_LOADING);
    change({ loading: Boolean(isAsked) && !media.error && media.readyState < media.HAVE_FUTURE_DATA });
  }

  function begin(media: HTMLMediaElement): void {
    if (!start) return;
    const { at, playing } = start;
    start = undefined;
    if (at > RESUME_MARGIN && at < media.duration - RESUME_MARGIN && Number.isFinite(media.duration))
      media.currentTime = at;
    if (playing)
      media.play().catch(() => {
        // A browser may want a touch first: the play button is there.
        if (media === element) change({ playing: false, loading: false });
      });
  }

  /** Also one that still loads doesn't begin by itself any more. */
  function pause(media: HTMLMediaElement): void {
    if (start) start.playing = false;
    media.pause();
    noteWaiting(media);
  }

  function tick(media: HTMLMediaElement): void {
    const now = clock.now();
    if (!media.paused && tickedAt !== undefined)
      watched += Math.min(LONGEST_TICK, ((now - tickedAt) / 1000) * media.playbackRate);
    tickedAt = now;
    const { buffered } = media;
    change({
      currentTime: media.currentTime,
      bufferedEnd: buffered.length > 0 ? buffered.end(buffered.length - 1) : 0,
    });
    report(false);
  }

  function rest(): void {
    change({ playing: false });
    stage.showControls();
    report(true);
  }

  const hearers: Partial<Record<keyof HTMLMediaElementEventMap, (media: HTMLMediaElement) => void>> = {
    play(media) {
      tickedAt = clock.now();
      change({ playing: true });
      announceMedium(media);
      stage.showControls();
    },
    playing: () => change({ error: "" }),
    pause: rest,
    // It may only be found out while it plays.
    durationchange: ({ duration }) => change({ duration: finiteOr0(duration) }),
    loadedmetadata: begin,
    timeupdate: tick,
    ended() {
      rest();
      host.onEnded?.();
    },
    error({ error: reason }) {
      const error = reason?.code === reason?.MEDIA_ERR_SRC_NOT_SUPPORTED ? UNSUPPORTED : BROKEN;
      change({ error, playing: false });
      host.onError?.(error);
    },
  };
  const WAITING_EVENTS = ["play", "pause", "waiting", "loadstart", "loadedmetadata", "canplay", "suspend", "error"];

  function seekTo(seconds: number): void {
    if (!element || !Number.isFinite(element.duration)) return;
    element.currentTime = clampNumber(seconds, 0, element.duration);
    change({ currentTime: element.currentTime });
  }

  async function play(media: HTMLMediaElement): Promise<void> {
    // A medium that broke off can only be loaded anew.
    if (media.error) {
      start = { at: media.currentTime, playing: false };
      media.load();
    }
    try {
      await media.play();
    } catch (error) {
      // Whoever paused it meanwhile wants no other try, and a broken medium has told more.
      if ((error as Error).name !== "AbortError" && !media.error) change({ error: START_REFUSED, playing: false });
    }
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    follow(next) {
      const isOther = next.inStep !== host.inStep;
      host = next;
      if (isOther && element) applyChoices(element);
    },
    attach(media) {
      element = media;
      const hear = (name: string, run: (media: HTMLMediaElement) => void) => {
        const heard = () => run(media);
        media.addEventListener(name, heard);
        return () => media.removeEventListener(name, heard);
      };
      const undo = undoAll([
        // One medium is heard at a time, and none while a call rings.
        listen("audio-playing", (playing) => {
          if (playing !== media) pause(media);
        }),
        ...Object.entries(hearers).map(([name, run]) => hear(name, run)),
        ...WAITING_EVENTS.map((name) => hear(name, noteWaiting)),
      ]);
      host.onElement?.(media);
      return () => {
        report(true);
        host.onElement?.(null);
        undo();
        media.pause();
        // Else the platform keeps what it has loaded.
        media.removeAttribute("src");
        media.load();
        element = undefined;
      };
    },
    open(src) {
      if (!element) return;
      start = { at: host.startAt ?? 0, playing: host.settings.autoplay };
      change({ error: "", currentTime: 0, duration: 0, bufferedEnd: 0, playing: false });
      applyChoices(element);
      element.src = src;
    },
    toggle() {
      if (!element) return;
      if (element.paused || element.error) void play(element);
      else pause(element);
      stage.showControls();
    },
    stop() {
      if (!element) return;
      pause(element);
      start = undefined;
      element.currentTime = 0;
      change({ currentTime: 0 });
      report(true);
      stage.showControls();
    },
    seekTo,
    seekBy(seconds) {
      seekTo((element?.currentTime ?? 0) + seconds);
      stage.say(`${seconds < 0 ? "-" : "+"}${Math.abs(seconds)}`);
      stage.showControls();
    },
    set(part) {
      change(part);
      if (element) applyChoices(element);
    },
  };
}
