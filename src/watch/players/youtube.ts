/*
 * Puts YouTube's player into an element of the page and keeps it where the room's playback stands.
 * Opening a film loads the interface and builds the player, whose callbacks write the view and
 * tell the follower what the film does. The follower answers through apply, seek and pause, and
 * asks canCommand whether the player can take orders yet. Player, video, sound and view are shared
 * by successive films, so one has to be undone before the next is opened.
 */
import type { Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { createStore, type Readable } from "../../core/store";
import type { RunningFilm, WatchRoomView } from "../rooms/room";
import { createFollower } from "./follower";
import type { LocalVolume } from "./support";
import type { YouTubeApi, YouTubePlayer } from "./youtubeApi";

const LOADS_WITHIN_MS = 15_000;
const CHECK_EVERY_MS = 4_500;
/**
 * In seconds, either way. With the room at 60, a film at 58 is left alone, and one at 57 is
 * brought back.
 */
const DRIFT = 2.4;
/** So near to its start a film needn't be loaded at a place of its own. */
const START = 0.5;
const ENDED = 0;
const PLAYING = 1;
const WAITING = 3;

const ERRORS: Partial<Record<number, string>> = {
  100: "الفيديو محذوف أو خاص.",
  101: "مالك الفيديو لا يسمح بالتضمين. افتحه على YouTube.",
  150: "مالك الفيديو لا يسمح بالتضمين. افتحه على YouTube.",
  153: "YouTube لم يقبل هوية هذا المشغّل. افتحه خارجياً أو جرّب النسخة المنشورة عبر HTTPS.",
};

interface YouTubeView {
  /** it takes orders */
  ready: boolean;
  /** what lies over the film; empty when all is well */
  message: string;
  title: string;
  /** the browser wants a touch first */
  isBlocked: boolean;
}

interface Options {
  device: Pick<Device, "clock" | "page" | "events">;
  /** a clock that nobody turns, in ms */
  monotonic(): number;
  load(): Promise<YouTubeApi>;
  /** the page's own origin */
  origin: string;
  onEnded(): void;
}

const LOADING: YouTubeView = { ready: false, message: "جارٍ تحميل مشغل YouTube الرسمي…", title: "", isBlocked: false };

interface YouTubeFilm extends Readable<YouTubeView> {
  running: RunningFilm;
  /** Plays a film in this place until undone. */
  open(place: HTMLElement, videoId: string): Undo;
  /** Hears of the room; every new playback of it is taken over. */
  follow(room: WatchRoomView): void;
  /** This phone's alone. */
  setSound(sound: LocalVolume): void;
  /** After a touch, where the browser wanted one. */
  play(): void;
}

/** One film after another in YouTube's own player, kept on the room's clock. */
export function createYouTubeFilm({ device, monotonic, load, origin, onEnded }: Options): YouTubeFilm {
  const { clock } = device;
  const view = createStore(LOADING);
  const patch = (part: Partial<YouTubeView>) => view.set((now) => ({ ...now, ...part }));
  let player: YouTubePlayer | undefined;
  let video = "";
  // Kept outside the player, so that a volume set before it is ready, or during an earlier film,
  // still reaches the next one.
  let sound: LocalVolume = { volume: 75, muted: false };

  // This and the follower refer to each other. The getters look the follower up when they are
  // read, so paused must not be read before createFollower has returned.
  const running: RunningFilm = {
    get currentTime() {
      return player && view.get().ready ? player.getCurrentTime() : 0;
    },
    get paused() {
      return !follower.isPlaying();
    },
  };
  const follower = createFollower({
    device,
    running,
    monotonic,
    checkEveryMs: CHECK_EVERY_MS,
    canCommand: () => player !== undefined && view.get().ready,
    // A film at second 0 counts as fresh. Playing at 30 then loads it right there, while playing
    // at 0.4 seeks and plays. Paused at 0 merely cues a fresh film; paused at 40 seeks first and
    // then pauses.
    apply(state, at) {
      if (!player) return;
      const isFresh = player.getCurrentTime() === 0;
      if (state === "playing" && isFresh && at > START) player.loadVideoById({ videoId: video, startSeconds: at });
      else if (state === "playing") {
        if (at > 0) player.seekTo(at, true);
        player.playVideo();
      } else if (isFresh && at === 0) player.cueVideoById({ videoId: video });
      else {
        player.seekTo(at, true);
        player.pauseVideo();
      }
    },
    hasDrifted: (at) => player !== undefined && Math.abs(at - player.getCurrentTime()) > DRIFT,
    seek: (at) => player?.seekTo(at, true),
    pause: () => player?.pauseVideo(),
  });

  function applySound(): void {
    if (!player || !view.get().ready) return;
    player.setVolume(sound.volume);
    if (sound.muted) player.mute();
    else player.unMute();
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    running,
    open(place, videoId) {
      // Belongs to this one opening. The interface or a callback may still arrive after the undo,
      // and must neither build a player nor touch the view of the film that came next.
      let isOpen = true;
      view.set(LOADING);
      video = videoId;
      const stopWaiting = clock.after(LOADS_WITHIN_MS, () =>
        patch({ message: "تأخر تحميل YouTube. تحقق من الاتصال أو أعد تحميل المشغل." }),
      );
      // Stops the timer too, or its sentence about a slow load would later replace the real
      // reason.
      const fail = (message: string) => {
        stopWaiting();
        patch({ message });
      };
      const whileOpen =
        <Given extends unknown[]>(run: (...given: Given) => void) =>
        (...given: Given) => {
          if (isOpen) run(...given);
        };

      const start = whileOpen((api: YouTubeApi) => {
        // YouTube replaces the element it is given with its own frame, so it gets one of its own
        // and the place itself stays usable.
        const element = place.ownerDocument.createElement("div");
        place.replaceChildren(element);
        player = new api.Player(element, {
          width: "100%",
          height: "100%",
          videoId,
          playerVars: {
            autoplay: 0,
            controls: 0,
            disablekb: 1,
            playsinline: 1,
            enablejsapi: 1,
            origin,
            rel: 0,
            modestbranding: 1,
          },
          events: {
            onReady: whileOpen(() => {
              stopWaiting();
              // Ready has to be set before the two calls below, as both sound and orders are held
              // back without it. Obeying then carries out what the room said during the load. A
              // player that comes after the time limit still clears that message.
              patch({ ready: true, message: "", title: player?.getVideoData().title ?? "" });
              applySound();
              follower.obey();
            }),
            onAutoplayBlocked: whileOpen(() =>
              patch({
                isBlocked: true,
                message: "قد تمنع سياسة هذا الجهاز التشغيل التلقائي؛ فعّل التشغيل محليًا للمتابعة.",
              }),
            ),
            onError: whileOpen(({ data }) => fail(ERRORS[data] ?? "تعذر تشغيل هذا الفيديو هنا. افتحه على YouTube.")),
            onStateChange: whileOpen(({ data }) => {
              // Waiting for data is neither playing nor paused, so the follower isn't told. Ended,
              // paused and cued all count as not playing.
              if (data !== WAITING) follower.hear(data === PLAYING);
              // Looking at isBlocked first keeps a message with another cause from being wiped by
              // a mere start.
              if (data === PLAYING && view.get().isBlocked) patch({ isBlocked: false, message: "" });
              if (data === ENDED && view.get().ready) onEnded();
            }),
          },
        });
      });
      load().then(
        start,
        whileOpen((error: unknown) => fail(errorText(error, "تعذر تحميل YouTube."))),
      );

      const undo = undoAll([stopWaiting, follower.start()]);
      return () => {
        // Comes first, so that whatever the player reports while it is destroyed goes unheard.
        isOpen = false;
        undo();
        player?.destroy();
        player = undefined;
      };
    },
    follow: follower.follow,
    setSound(next) {
      sound = next;
      applySound();
    },
    play() {
      player?.playVideo();
      patch({ isBlocked: false, message: "" });
    },
  };
}
