import type { Media, Peer } from "../../core/device/media";
import type { Life } from "./life";
import type { CallMedia } from "./state";

interface TheirMediaOptions {
  media: Pick<Media, "sound" | "stream">;
  peer: Peer;
  life: Life;
  patch(part: Partial<CallMedia>): void;
}

/** Plays the other side's voice, and finds out what of theirs can be seen. */
export function followTheirMedia({ media, peer, life, patch }: TheirMediaOptions) {
  const voice = media.sound();
  const pictures = new Map<string, MediaStream>();
  let isCameraOn = false;
  let screenId = "";

  function look(): void {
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
      patch({ isSilenced: false });
    } catch (error) {
      patch({ isSilenced: (error as DOMException).name === "NotAllowedError" });
    }
    return !voice.paused;
  }

  peer.ontrack = ({ track, streams }) => {
    const stream = streams[0] ?? media.stream([track]);
    if (track.kind === "audio") {
      voice.srcObject = stream;
      patch({ theirVoice: stream });
      void play();
      return;
    }
    pictures.set(stream.id, stream);
    stream.addEventListener("removetrack", look);
    track.addEventListener("ended", look);
    look();
  };

  life.own(() => {
    peer.ontrack = null;
    voice.pause();
    voice.srcObject = null;
  });
  return {
    play,
    cameraChanged(isOn: boolean): void {
      isCameraOn = isOn;
      look();
    },
    screenChanged(id: string): void {
      screenId = id;
      look();
    },
  };
}
