/*
 * Lets the app's own YouTube and TikTok players run against a plain film element instead of a real
 * frame. Orders from the app reach the film after `MESSAGE_MS`, and the film's events go back to
 * the app with the same delay. An order is thus confirmed only by the event that it causes, some
 * 40 ms after it was given. YouTube's side is a class with the methods of its player, TikTok's a
 * pair of message channels.
 */
import type { Clock, Device } from "../../src/core/device";
import { createTikTokFilm } from "../../src/watch/players/tiktok";
import { createYouTubeFilm } from "../../src/watch/players/youtube";
import type { YouTubeApi } from "../../src/watch/players/youtubeApi";
import type { FilmElement, RunningFilm, WatchRoomView } from "../../src/watch/rooms/room";

/** What a page and a frame say to each other takes a moment. */
const MESSAGE_MS = 20;
const PLACE = { replaceChildren() {}, ownerDocument: { createElement: () => ({}) } };

interface Options {
  device: Device;
  clock: Clock;
  /** what plays in the frame */
  film: FilmElement;
  onEnded(): void;
}

export interface OutsideFilm {
  running: RunningFilm;
  follow(room: WatchRoomView): void;
  close(): void;
}

/** A film in YouTube's player, whose frame is `film`. */
export function openYouTubeFilm({ device, clock, film, onEnded }: Options): OutsideFilm {
  const soon = (run: () => void) => void clock.after(MESSAGE_MS, run);
  class Player {
    #hasPlayed = false;
    constructor(_: HTMLElement, { events }: ConstructorParameters<YouTubeApi["Player"]>[1]) {
      const tell = (data: number) => soon(() => events.onStateChange({ data }));
      film.addEventListener("loadedmetadata", () => soon(events.onReady));
      film.addEventListener("play", () => {
        this.#hasPlayed = true;
        tell(1);
      });
      film.addEventListener("pause", () => tell(2));
      film.addEventListener("ended", () => tell(0));
      // Assigned here because it needs `events`: a film that refuses to play is reported as
      // blocked autoplay.
      this.playVideo = () => soon(() => film.play().catch(events.onAutoplayBlocked));
    }
    playVideo: () => void;
    pauseVideo = () => soon(() => film.pause());
    /**
     * The seek is queued before the play, so the film starts from the new place. While the
     * duration is still NaN the comparison is false, and a seek starts nothing.
     */
    seekTo = (seconds: number) => {
      soon(() => {
        film.currentTime = seconds;
      });
      // One that has only been shown begins to play.
      if (!this.#hasPlayed && seconds < film.duration) this.playVideo();
    };
    loadVideoById = ({ startSeconds }: { startSeconds: number }) => {
      this.seekTo(startSeconds);
      this.playVideo();
    };
    cueVideoById = () => this.pauseVideo();
    getVideoData = () => ({});
    /**
     * Read straight from the film, without the delay that orders and events have.
     */
    getCurrentTime = () => film.currentTime;
    setVolume() {}
    mute() {}
    unMute() {}
    destroy() {}
  }
  const player = createYouTubeFilm({
    device,
    monotonic: clock.now,
    load: async () => ({ Player }),
    origin: device.page.origin,
    onEnded,
  });
  // The player is opened at once, and what `open` returns becomes `close`.
  return { ...player, close: player.open(PLACE as unknown as HTMLElement, "k3Xq9sLmW0a") };
}

/** A film in TikTok's player, which says where it is four times a second. */
export function openTikTokFilm({ device, clock, film, onEnded }: Options): OutsideFilm {
  const orders: Record<string, (value?: number) => void> = {
    seekTo(seconds = 0) {
      film.currentTime = seconds;
    },
    play: () => void film.play().catch(() => {}),
    pause: () => film.pause(),
  };
  const player = createTikTokFilm({
    device,
    monotonic: clock.now,
    post(message) {
      const { type, value } = message as { type: string; value?: number };
      // The order is looked up on arrival; a type that isn't in `orders` is ignored.
      clock.after(MESSAGE_MS, () => orders[type]?.(value));
    },
    onEnded,
  });
  // Checked when a message arrives, not when it is sent, so one still under way at closing is
  // dropped.
  let isOpen = true;
  const say = (type: string, value?: unknown) =>
    clock.after(MESSAGE_MS, () => isOpen && player.hear({ "x-tiktok-player": true, type, value }));
  film.addEventListener("loadedmetadata", () => say("onPlayerReady"));
  for (const [event, state] of Object.entries({ ended: 0, play: 1, pause: 2 }))
    film.addEventListener(event, () => say("onStateChange", state));
  // A paused film reports no time; the app then has only the last one it heard and the state
  // change.
  const stopTelling = clock.every(250, () => !film.paused && say("onCurrentTime", { currentTime: film.currentTime }));
  const stop = player.start();
  return {
    ...player,
    close() {
      isOpen = false;
      stopTelling();
      stop();
    },
  };
}
