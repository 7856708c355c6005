import type { Clock } from "../../core/device";
import type { Undo } from "../../core/events";
import { createGestures, type Gestures } from "./gestures";
import { createPlayback, type Playback, type PlaybackHost } from "./playback";
import { createStage, type Stage } from "./stage";
import { NO_ZOOM } from "./zoom";

interface PlayerHost extends PlaybackHost {
  /** anything but "video" is played as sound */
  kind: string;
  /** it sits in a small dock */
  compact?: boolean | undefined;
}

export interface NativePlayerProps extends PlayerHost {
  /** another one starts another medium */
  src: string;
  /** somebody's words, which are never translated */
  title?: string | undefined;
  poster?: string | undefined;
  onPrevious?: (() => void) | undefined;
  onNext?: (() => void) | undefined;
  /** takes all the room there is, where a film would else keep its frame */
  fill?: boolean;
}

/** One player: what it plays, how that is shown and what fingers do with it. */
export interface Player {
  playback: Playback;
  stage: Stage;
  gestures: Gestures;
  follow(host: PlayerHost): void;
  attach(box: HTMLElement, surface: HTMLElement, element: HTMLMediaElement): Undo;
  open(src: string): void;
}

export function createPlayer(clock: Clock, first: PlayerHost): Player {
  let host = first;
  const stage: Stage = createStage(clock, () => playback.get().playing);
  const playback = createPlayback(clock, first, stage);
  const gestures = createGestures({
    clock,
    playback,
    stage,
    isWanted: () => host.kind === "video" && !host.compact,
    allowsDrags: () => host.settings.gestures,
    seekSeconds: () => host.settings.seekSeconds,
    onPlainTap: () => (host.kind === "video" ? playback.toggle() : stage.showControls()),
  });
  return {
    playback,
    stage,
    gestures,
    follow(next) {
      host = next;
      playback.follow(next);
    },
    attach(box, surface, element) {
      const leaveStage = stage.stand(box, surface);
      const stop = playback.attach(element);
      return () => {
        stop();
        leaveStage();
        gestures.close();
      };
    },
    open(src) {
      stage.change({ zoom: NO_ZOOM });
      playback.open(src);
    },
  };
}
