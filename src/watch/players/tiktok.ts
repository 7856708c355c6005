import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { createStore, type Readable } from "../../core/store";
import type { RunningFilm, WatchRoomView } from "../rooms/room";
import { estimateRoomPosition } from "../rooms/view";
import { type TimeSample, tiktokCanCommand, tiktokDrifted, tiktokFallback } from "./support";

const READY_WITHIN_MS = 12_000;
const CHECK_EVERY_MS = 5_000;
const LOADING = "جارٍ تحميل مشغل TikTok الرسمي…";

export interface TikTokView {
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

export interface TikTokFilm extends Readable<TikTokView> {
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
  const { clock, events } = device;
  const view = createStore<TikTokView>({
    message: LOADING,
    ready: false,
    playing: false,
    muted: false,
    fallback: false,
    retryCount: 0,
  });
  const patch = (part: Partial<TikTokView>) => view.set((now) => ({ ...now, ...part }));
  /** Stands for this player among those that are heard one at a time. */
  const voice = {} as HTMLMediaElement;
  let room: WatchRoomView = {};
  let applied = -1;
  let sample: TimeSample | null = null;
  /** where it last said to be */
  let seconds = 0;
  let stopWaiting: Undo = () => {};

  const canCommand = () => tiktokCanCommand(view.get().ready, view.get().fallback);
  const isRoomPlaying = () => room.playback?.state === "playing";
  const position = () => estimateRoomPosition(room, clock.now());

  function send(type: string, value?: number): void {
    if (canCommand()) post({ "x-tiktok-player": true, type, ...(value !== undefined && { value }) });
  }

  function apply(): void {
    const { playback } = room;
    if (!canCommand() || !playback || playback.sequence === applied) return;
    applied = playback.sequence;
    send("seekTo", position());
    send(isRoomPlaying() ? "play" : "pause");
  }

  function checkDrift(): void {
    if (!canCommand() || !isRoomPlaying() || !tiktokDrifted(position(), sample, monotonic())) return;
    sample = null;
    send("seekTo", position());
  }

  function fail(): void {
    stopWaiting();
    patch({ ready: false, playing: false, message: tiktokFallback(view.get().fallback).status, fallback: true });
  }

  const onState: Partial<Record<number, () => void>> = {
    0() {
      patch({ playing: false });
      onEnded();
    },
    1() {
      patch({ playing: true, message: "" });
      events.emit("audio-playing", voice);
    },
    2: () => patch({ playing: false }),
  };
  const hearers: Partial<Record<string, (value: unknown, message: Record<string, unknown>) => void>> = {
    onPlayerReady() {
      if (view.get().fallback) return;
      stopWaiting();
      patch({ ready: true, message: "" });
      apply();
    },
    onStateChange: (value) => canCommand() && onState[Number(value)]?.(),
    onMute: (value) => canCommand() && patch({ muted: value === true }),
    onCurrentTime(value, { currentTime }) {
      const said = Number(currentTime ?? Object(value).currentTime);
      if (!canCommand() || !(said >= 0) || !Number.isFinite(said)) return;
      seconds = said;
      if (isRoomPlaying()) sample = { seconds, receivedAt: monotonic() };
    },
    onPlayerError: fail,
    onError: fail,
  };

  return {
    get: view.get,
    subscribe: view.subscribe,
    running: {
      get currentTime() {
        return seconds;
      },
      get paused() {
        return !view.get().playing;
      },
    },
    fail,
    start() {
      const { fallback } = view.get();
      applied = -1;
      sample = null;
      seconds = 0;
      patch({
        ready: false,
        playing: false,
        muted: false,
        message: fallback ? tiktokFallback(false).status : LOADING,
      });
      stopWaiting = clock.after(READY_WITHIN_MS, fail);
      return undoAll([
        () => stopWaiting(),
        everyVisible(device, checkDrift, CHECK_EVERY_MS),
        // One medium is heard at a time, and none while a call rings.
        events.listen("audio-playing", (playing) => {
          if (playing !== voice) send("pause");
        }),
      ]);
    },
    hear(data) {
      const message = Object(data) as Record<string, unknown>;
      const { type, value } = message;
      if (message["x-tiktok-player"] !== true || typeof type !== "string") return;
      if (Object.hasOwn(hearers, type)) hearers[type]?.(value, message);
    },
    follow(next) {
      room = next;
      apply();
    },
    retry: () => patch({ fallback: false, retryCount: view.get().retryCount + 1 }),
    play() {
      send("play");
      patch({ message: "جاري تفعيل التشغيل على هذا الجهاز…" });
    },
    toggleMute() {
      const { muted } = view.get();
      send(muted ? "unMute" : "mute");
      patch({ muted: !muted });
    },
  };
}
