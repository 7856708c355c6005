import { peerOf } from "../../src/calls/call/state";
import { createGiftKeys } from "../../src/calls/effects/gifts";
import type { Device } from "../../src/core/device";
import type { Media, Sound } from "../../src/core/device/media";
import { startApp } from "../sim/app";
import type { PhoneOptions } from "../sim/device";
import { liveSource } from "../sim/media/tracks";
import { signOut } from "../sim/session";
import type { createSimulatedTown } from "../sim/town";

/** to whom a microphone belongs */
const voices = new WeakMap<MediaStreamTrack, string>();

export const GIFT = { id: "star", price: 5 };

export type Guest = ReturnType<typeof createGuest>;

/** Somebody with a phone on which the app's voice rooms run, without its screens. */
export function createGuest(town: ReturnType<typeof createSimulatedTown>, name: string, options: PhoneOptions = {}) {
  const id = `user-${name}`;
  const phone = town.phone(name, options);
  let wished = 0;
  const sent = new Set<string>();
  const newKeys = () =>
    createGiftKeys({
      ...phone.device,
      uuid() {
        wished++;
        return phone.device.uuid();
      },
    });
  let app = openApp(phone.device, id);
  let keys = newKeys();
  /** the gifts that were shown, with their room */
  const shown = new Set<string>();
  return {
    id,
    name: options.beside ? `${name}'s second page` : name,
    phone,
    get rooms() {
      return app.rooms;
    },
    get view() {
      return app.rooms.get();
    },
    get calls() {
      return app.calls;
    },
    /** the app knows who uses it */
    isSignedIn: () => app.isSignedIn(),
    /** the ids of the people in the room who come out of the phone's loudspeaker if they speak now */
    hears() {
      const caller = peerOf(app.calls.get().state)?.id;
      const heard = app.sounds.flatMap(heardFrom).sort();
      return heard.filter((other) => other !== caller);
    },
    /** what measures loudness and was not closed */
    meters: () => app.meters.size,
    /** Gives as the gift dialog does, which tries the same gift again with its key. */
    async give(to: string): Promise<void> {
      const key = keys.keyFor(to, GIFT.id, 1);
      if (!(await app.rooms.sendGift(to, GIFT.id, 1, key))) return;
      keys.sent(to, GIFT.id, 1);
      sent.add(key);
    },
    gifts: () => ({ wished, sent: sent.size }),
    /** Has every gift that waits shown; tells of those that were shown before. */
    lookAtGifts(): string[] {
      const { room, gifts: waiting } = app.rooms.get();
      return waiting.flatMap((gift) => {
        const event = `${room?.id} ${gift.id}`;
        const isAgain = shown.has(event);
        shown.add(event);
        app.rooms.giftShown(gift.id);
        return isAgain ? [`${name} sees a gift twice`] : [];
      });
    },
    /** The page dies in the middle of whatever it does. */
    reload(): void {
      app = openApp(phone.reload(), id);
      keys = newKeys();
    },
    signOut: () => signOut(phone, () => app.storage),
  };
}

function heardFrom({ srcObject, paused }: Sound): string[] {
  const tracks = paused ? [] : ((srcObject as MediaStream | null)?.getAudioTracks() ?? []);
  return tracks.flatMap((track) => voices.get(liveSource(track) as MediaStreamTrack) ?? []);
}

function openApp(device: Device, owner: string) {
  const sounds: Sound[] = [];
  const media: Media = Object.assign(Object.create(device.media) as Media, {
    sound() {
      const sound = device.media.sound();
      sounds.push(sound);
      return sound;
    },
    async microphone(wishes: MediaTrackConstraints) {
      const stream = await device.media.microphone(wishes);
      for (const track of stream.getTracks()) voices.set(track, owner);
      return stream;
    },
  });
  return { ...startApp({ ...device, media }), sounds };
}
