/*
 * Keeps one sound for each peer id and plays that person's stream through it. When playing is
 * refused, one shared listener waits for activity on the page and then starts every paused sound
 * again.
 */
import type { Device } from "../../core/device";
import type { Sound } from "../../core/device/media";
import type { Undo } from "../../core/events";

/** Plays what each person of a room says. */
export function createRoomSounds({ media, page }: Pick<Device, "media" | "page">) {
  const sounds = new Map<string, Sound>();
  let stopListening: Undo | undefined;

  /** Before the first touch of a page it may not be allowed to play. */
  function start(sound: Sound): void {
    sound.play().catch(() => {
      if (![...sounds.values()].includes(sound)) return;
      stopListening ??= page.onActivity(() => {
        // The listener is given up before the retries, so that a sound refused once more can
        // register a new one through `??=`.
        settle();
        for (const silent of sounds.values()) if (silent.paused) start(silent);
      });
    });
  }

  function settle(): void {
    stopListening?.();
    stopListening = undefined;
  }

  function stop(peerId: string): void {
    const sound = sounds.get(peerId);
    if (!sound) return;
    sounds.delete(peerId);
    sound.pause();
    sound.srcObject = null;
  }

  return {
    play(peerId: string, stream: MediaStream): void {
      const sound = sounds.get(peerId) ?? media.sound();
      sounds.set(peerId, sound);
      sound.srcObject = stream;
      start(sound);
    },
    stop,
    stopAll(): void {
      settle();
      for (const peerId of [...sounds.keys()]) stop(peerId);
    },
  };
}
