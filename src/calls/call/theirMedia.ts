import type { Clock } from "../../core/device";
import type { Media, Peer } from "../../core/device/media";
import type { Undo } from "../../core/events";
import type { Life } from "../../core/life";
import type { CallMedia } from "./state";

/** No spoken reply is longer, should its end never be told. */
const SYNTHETIC_LASTS_MS = 16_000;

interface TheirMediaOptions {
  clock: Clock;
  media: Pick<Media, "sound" | "stream">;
  peer: Peer;
  life: Life;
  patch(part: Partial<CallMedia>): void;
}

/** Plays what comes from the other side, and finds out what of it can be seen. */
export function followTheirMedia({ clock, media, peer, life, patch }: TheirMediaOptions) {
  const voice = media.sound();
  /** the media that they play */
  const sound = media.sound();
  let voiceId = "";
  let soundId = "";
  let stopNotice: Undo = () => {};
  const pictures = new Map<string, MediaStream>();
  let isCameraOn = false;
  let screenId = "";

  function refreshRemoteVideo(): void {
    const shown = [...pictures.values()].filter((stream) => stream.getVideoTracks().length > 0);
    patch({
      theirScreen: shown.find(({ id }) => id === screenId),
      theirCamera: isCameraOn ? shown.find(({ id }) => id !== screenId) : undefined,
    });
  }

  /** Whether it can be heard. */
  async function play(): Promise<boolean> {
    try {
      await voice.play();
      if (sound.srcObject) await sound.play();
      patch({ isSilenced: false });
    } catch (error) {
      patch({ isSilenced: (error as DOMException).name === "NotAllowedError" });
    }
    return !voice.paused;
  }

  /** The first sound is the voice, unless it was announced as something else. */
  function takeIncoming(stream: MediaStream): void {
    const isVoice = stream.id === voiceId || (!voiceId && stream.id !== soundId);
    if (isVoice) {
      voiceId = stream.id;
      voice.srcObject = stream;
      patch({ theirVoice: stream });
      void play();
      return;
    }
    sound.srcObject = stream;
    sound.play().catch(() => {
      // It follows the voice, for which the person is asked.
    });
    patch({ isTheirSoundOn: true });
  }

  peer.ontrack = ({ track, streams }) => {
    const stream = streams[0] ?? media.stream([track]);
    if (track.kind === "audio") {
      takeIncoming(stream);
      return;
    }
    pictures.set(stream.id, stream);
    stream.addEventListener("removetrack", refreshRemoteVideo);
    track.addEventListener("ended", refreshRemoteVideo);
    refreshRemoteVideo();
  };

  life.own(() => {
    peer.ontrack = null;
    stopNotice();
    for (const player of [voice, sound]) {
      player.pause();
      player.srcObject = null;
    }
  });
  return {
    play,
    /** A synthetic voice speaks for them now, or does no more. */
    voiceChanged(isSynthetic: boolean): void {
      stopNotice();
      patch({ isSynthetic });
      if (isSynthetic) stopNotice = clock.after(SYNTHETIC_LASTS_MS, () => patch({ isSynthetic: false }));
    },
    /** They play something, or have stopped. */
    soundChanged(id: string): void {
      soundId = id;
      if (id) return;
      sound.pause();
      sound.srcObject = null;
      patch({ isTheirSoundOn: false });
    },
    muteSound(isMuted: boolean): void {
      sound.muted = isMuted;
      patch({ isTheirSoundMuted: isMuted });
    },
    cameraChanged(isOn: boolean): void {
      isCameraOn = isOn;
      refreshRemoteVideo();
    },
    screenChanged(id: string): void {
      screenId = id;
      refreshRemoteVideo();
    },
  };
}
