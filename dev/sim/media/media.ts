import type { Media, Sound } from "../../../src/core/device/media";
import { between, newId } from "../random";
import type { Place } from "../weather";
import { SimulatedPeer } from "./peer";
import { SimulatedRecorder } from "./recorder";
import { endTrack, newStream, newTrack } from "./tracks";
import type { Air } from "./transport";

const OPENING_MS: [number, number] = [30, 3_000];
const LINGERING_MS: [number, number] = [0, 10_000];
const REFUSALS = ["NotAllowedError", "NotFoundError", "NotReadableError"];

export type Capture = "microphone" | "camera" | "screen";

/** What a page hears, sees and plays, and its connections to other phones. */
export function createMedia(air: Air, place: Place) {
  const { page, random, weather } = place;
  const captures: [what: Capture, track: MediaStreamTrack][] = [];
  const peers: SimulatedPeer[] = [];
  const sounds: Sound[] = [];
  const id = () => newId(random);
  let isTouched = false;

  const open = (what: Capture) => () =>
    new Promise<MediaStream>((resolve, reject) => {
      page.after(between(random, OPENING_MS), () => {
        if (random() < weather().denied) {
          const name = REFUSALS[Math.floor(random() * REFUSALS.length)];
          return reject(new DOMException("Permission denied", name));
        }
        const track = newTrack(what === "microphone" ? "audio" : "video", id());
        captures.push([what, track]);
        resolve(newStream(id(), [track]));
      });
    });

  const media: Media = {
    offers: () => true,
    microphone: open("microphone"),
    camera: open("camera"),
    screen: open("screen"),
    blackPicture: () => newTrack("video", id()),
    stream: (tracks) => newStream(id(), tracks),
    records: () => true,
    recorder: (stream, options) => new SimulatedRecorder(place, stream, options),
    sound() {
      const sound = {
        srcObject: null,
        muted: false,
        paused: true,
        async play() {
          if (!isTouched && random() < weather().denied) throw new DOMException("Touch the page.", "NotAllowedError");
          sound.paused = false;
        },
        pause: () => void Object.assign(sound, { paused: true }),
      };
      sounds.push(sound);
      return sound;
    },
    peer() {
      const peer = new SimulatedPeer(air, place);
      peers.push(peer);
      return peer;
    },
  };

  return {
    ...media,
    stillOpen: (): string[] => [
      ...captures.flatMap(([what, { readyState }]) => (readyState === "live" ? what : [])),
      ...peers.flatMap(({ isClosed }) => (isClosed ? [] : "peer")),
      ...sounds.flatMap(({ paused, srcObject }) => (paused || !srcObject ? [] : "sound")),
    ],
    /** The system or the person ends a capture. */
    take(what: Capture): void {
      for (const [one, track] of captures) if (one === what) endTrack(track);
    },
    /** From now on sounds may play. */
    touch(): void {
      isTouched = true;
    },
    /** The phone is online again, or isn't any more, or its page is gone. */
    look(): void {
      for (const { transport } of peers) {
        transport.look();
        transport.partner?.look();
      }
    },
    /** The phone is in another network: what was found from the old one ends soon. */
    move(): void {
      for (const { transport } of peers) transport.loseWayIn(between(random, LINGERING_MS));
    },
    /** The page goes, and the other side hears of it. */
    close(): void {
      for (const { channels } of peers) for (const channel of channels) channel.close();
    },
  };
}
