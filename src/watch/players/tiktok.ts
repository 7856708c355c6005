/*
 * Turns the messages of an embedded player into a store that the screen reads, and the room's
 * wishes into orders for that player. Start resets the state for a new frame and begins a wait; a
 * ready message ends the wait and lets the follower apply the room's playback, while silence or an
 * error switches to the older page. Later messages update playing, mute and time, and the follower
 * uses them to correct drift. Orders go out only while the player is ready and the fallback is
 * off, and start has to be called again after each change of frame.
 */
import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { createStore, type Readable } from "../../core/store";
import type { RunningFilm, WatchRoomView } from "../rooms/room";
import { createFollower } from "./follower";
import { type TimeSample, tiktokCanCommand, tiktokDrifted, tiktokFallback } from "./support";

const READY_WITHIN_MS = 12_000;
/**
 * A sample counts for 1_500 ms only, so a check uses just what was heard shortly before it.
 */
const CHECK_EVERY_MS = 5_000;
const LOADING = "جارٍ تحميل مشغل TikTok الرسمي…";

/**
 * Ready and fallback are never true together: fail clears ready, and a ready message is ignored
 * during the fallback.
 */
interface TikTokView {
  message: string;
  ready: boolean;
  playing: boolean;
  muted: boolean;
  /** The older page is shown, which takes no orders. */
  fallback: boolean;
  /** grows with each new try */
  retryCount: number;
}

interface Options {
  device: Pick<Device, "clock" | "page" | "events">;
  /** a clock that nobody turns, in ms */
  monotonic(): number;
  /** Sends a message into the frame. */
  post(message: object): void;
  onEnded(): void;
}

interface TikTokFilm extends Readable<TikTokView> {
  running: RunningFilm;
  /** A new frame: the official player, or the older page. */
  start(): Undo;
  /** a message from the frame */
  hear(data: unknown): void;
  /** The frame couldn't be loaded. */
  fail(): void;
  follow(room: WatchRoomView): void;
  retry(): void;
  /** After a touch, where the browser wanted one. */
  play(): void;
  toggleMute(): void;
}

/** TikTok's embedded player, driven by messages and kept on the room's clock; where it fails, its older page. */
export function createTikTokFilm({ device, monotonic, post, onEnded }: Options): TikTokFilm {
  const { clock } = device;
  const view = createStore<TikTokView>({
    message: LOADING,
    ready: false,
    playing: false,
    muted: false,
    fallback: false,
    retryCount: 0,
  });
  const patch = (part: Partial<TikTokView>) => view.set((now) => ({ ...now, ...part }));
  // The last time heard while the room was playing; null after a start or a corrective seek, and
  // then no drift is found.
  let sample: TimeSample | null = null;
  /** where it last said to be */
  let seconds = 0;
  let stopWaiting: Undo = () => {};

  const canCommand = () => tiktokCanCommand(view.get().ready, view.get().fallback);
  function send(type: string, value?: number): void {
    // Orders that come too early are dropped, not queued; obey catches up once the player is
    // ready. The test for undefined lets a seek to 0 keep its value.
    if (canCommand()) post({ "x-tiktok-player": true, type, ...(value !== undefined && { value }) });
  }

  // The follower compares this very object to tell its own sound from another, so there must be
  // one per film.
  const running: RunningFilm = {
    get currentTime() {
      return seconds;
    },
    get paused() {
      return !view.get().playing;
    },
  };
  const follower = createFollower({
    device,
    running,
    monotonic,
    checkEveryMs: CHECK_EVERY_MS,
    canCommand,
    apply(state, at) {
      // The seek goes first, so that play starts from the room's second.
      send("seekTo", at);
      send(state === "playing" ? "play" : "pause");
    },
    hasDrifted: (at) => tiktokDrifted(at, sample, monotonic()),
    seek(at) {
      // The old sample was taken before the jump and would look like drift again at once.
      sample = null;
      send("seekTo", at);
    },
    pause: () => send("pause"),
  });

  function fail(): void {
    stopWaiting();
    // The old fallback value picks the message before the patch sets it: the first failure
    // announces the other view, a second one says that playback couldn't be confirmed.
    patch({ ready: false, playing: false, message: tiktokFallback(view.get().fallback).status, fallback: true });
  }

  function tell(playing: boolean): void {
    // The view changes first, so whoever reads paused while the follower reacts gets the new
    // state.
    patch({ playing });
    follower.hear(playing);
  }

  const onState: Partial<Record<number, () => void>> = {
    0() {
      tell(false);
      onEnded();
    },
    1() {
      patch({ message: "" });
      tell(true);
    },
    2: () => tell(false),
  };
  const hearers: Partial<Record<string, (value: unknown, message: Record<string, unknown>) => void>> = {
    onPlayerReady() {
      // The older page takes no orders, so it must not become ready.
      if (view.get().fallback) return;
      stopWaiting();
      patch({ ready: true, message: "" });
      // Needs ready to be set already, since obey does nothing while commands aren't possible.
      follower.obey();
    },
    onStateChange: (value) => canCommand() && onState[Number(value)]?.(),
    onMute: (value) => canCommand() && patch({ muted: value === true }),
    onCurrentTime(value, { currentTime }) {
      // The time may stand in the message itself or inside its value; Object keeps a null value
      // from throwing.
      const said = Number(currentTime ?? Object(value).currentTime);
      // A missing time becomes NaN and fails the first comparison; infinity is caught by the
      // second.
      if (!canCommand() || !(said >= 0) || !Number.isFinite(said)) return;
      seconds = said;
      if (follower.isRoomPlaying()) sample = { seconds, receivedAt: monotonic() };
    },
    onPlayerError: fail,
    onError: fail,
  };

  return {
    get: view.get,
    subscribe: view.subscribe,
    running,
    fail,
    start() {
      // The fallback outlives a start; only retry ends it.
      const { fallback } = view.get();
      sample = null;
      seconds = 0;
      patch({
        ready: false,
        playing: false,
        muted: false,
        message: fallback ? tiktokFallback(false).status : LOADING,
      });
      // The older page gets this wait too, and as no ready message can end it there, the second
      // failure text follows after 12 seconds.
      stopWaiting = clock.after(READY_WITHIN_MS, fail);
      return undoAll([() => stopWaiting(), follower.start()]);
    },
    hear(data) {
      // Other scripts may post null or plain text; wrapped like this they simply lack the mark.
      const message = Object(data) as Record<string, unknown>;
      const { type, value } = message;
      if (message["x-tiktok-player"] !== true || typeof type !== "string") return;
      // Only own keys count, so a type such as "toString" finds no inherited function.
      if (Object.hasOwn(hearers, type)) hearers[type]?.(value, message);
    },
    follow: follower.follow,
    // The higher count forces a new frame even if the address stays the same; the start that
    // follows resets the rest.
    retry: () => patch({ fallback: false, retryCount: view.get().retryCount + 1 }),
    play() {
      send("play");
      // Stays until the player reports state 1, which clears it.
      patch({ message: "جاري تفعيل التشغيل على هذا الجهاز…" });
    },
    toggleMute() {
      const { muted } = view.get();
      send(muted ? "unMute" : "mute");
      // The button changes at once, without waiting for an answer; a later onMute message sets the
      // value the player reports.
      patch({ muted: !muted });
    },
  };
}
