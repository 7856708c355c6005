/*
 * Checks the YouTube film against a fake player that writes down the orders it gets, on a clock
 * that the tests move by hand. The helper open builds device, player and film and hands out the
 * levers: follow speaks for the room, stand puts the film at a second, and tell gives the
 * callbacks through which YouTube would report. The order of these calls matters, since a film
 * takes no orders before onReady.
 */
import { expect, test, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import type { RoomPlayback } from "../rooms/room";
import { createYouTubeFilm } from "./youtube";
import type { YouTubeApi } from "./youtubeApi";

const PLACE = { replaceChildren() {}, ownerDocument: { createElement: () => ({}) } };

type PlayerOptions = ConstructorParameters<YouTubeApi["Player"]>[1];

/** A film in a player that notes its orders and stands where it is put. */
async function open() {
  const { device, pass, show } = createTestDevice();
  const orders: unknown[] = [];
  let at = 0;
  let events = {} as PlayerOptions["events"];
  // An order without a value is noted as its bare name, one with a value as a pair of name and
  // value.
  const note = (name: string) => (value?: unknown) => void orders.push(value === undefined ? name : [name, value]);
  class Player {
    constructor(_: HTMLElement, options: PlayerOptions) {
      events = options.events;
    }
    getVideoData = () => ({ title: "سهرة" });
    getCurrentTime = () => at;
    seekTo = (seconds: number) => {
      at = seconds;
      note("seek")(seconds);
    };
    playVideo = note("play");
    pauseVideo = note("pause");
    loadVideoById = ({ startSeconds }: { startSeconds: number }) => note("load")(startSeconds);
    cueVideoById = () => note("cue")();
    setVolume() {}
    mute() {}
    unMute() {}
    destroy = note("destroy");
  }
  const onEnded = vi.fn();
  const film = createYouTubeFilm({
    device,
    monotonic: device.clock.now,
    load: async () => ({ Player }),
    origin: "https://zorva.test",
    onEnded,
  });
  const close = film.open(PLACE as unknown as HTMLElement, "k3Xq9sLmW0a");
  // Lets the promise of load settle, so that the fake player exists and events is filled before a
  // test calls tell.
  await pass(0);
  let sequence = 0;
  const follow = (state: RoomPlayback["state"], position: number, isAway = false) =>
    film.follow({ isAway, playback: { state, position, updatedAt: device.clock.now(), sequence: ++sequence } });
  const stand = (seconds: number) => {
    at = seconds;
  };
  return { film, show, close, device, pass, follow, stand, orders, onEnded, tell: () => events };
}

// The columns are the room's state, its second, the film's own second and the orders expected. A
// film at 0 counts as untouched: 30 then goes into the load itself, while 0.4 is below the half
// second of START and becomes a seek and a play. A film at 12 is moved by a seek.
test.each([
  ["playing", 30, 0, [["load", 30]]],
  ["playing", 0.4, 0, [["seek", 0.4], "play"]],
  ["playing", 30, 12, [["seek", 30], "play"]],
  ["paused", 0, 0, ["cue"]],
  ["paused", 0, 12, [["seek", 0], "pause"]],
] as const)("a room that is %s at %d takes a film at %d along", async (state, position, at, expected) => {
  const { follow, stand, orders, tell } = await open();
  follow(state, position);
  expect(orders).toEqual([]);
  stand(at);
  tell().onReady();
  expect(orders).toEqual(expected);
});

test("a film that runs is brought back when it is over 2.4 seconds off; one that was paused here is left alone", async () => {
  const { device, follow, stand, orders, pass, tell } = await open();
  tell().onReady();
  follow("playing", 10);
  tell().onStateChange({ data: 1 });
  orders.length = 0;
  // The room began at 10, so after 4.5 seconds it is at 14.5, and 12.2 is 2.3 off: within the
  // limit. After 9 seconds it is at 19, and 16.5 is 2.5 off.
  stand(12.2);
  await pass(4_500);
  expect(orders).toEqual([]);
  stand(16.5);
  await pass(4_500);
  expect(orders).toEqual([["seek", 19]]);

  device.events.emit("audio-playing", null);
  expect(orders.at(-1)).toBe("pause");
  tell().onStateChange({ data: 2 });
  follow("playing", 200, true);
  await pass(9_000);
  expect(orders).toHaveLength(2);
  // Played again here, the film catches up with the room: 200 plus the 9 seconds that have passed.
  tell().onStateChange({ data: 1 });
  expect(orders.at(-1)).toEqual(["seek", 209]);
});

test("what the system paused behind another app plays on, also where it tells so only after the person is back", async () => {
  const { show, follow, orders, tell } = await open();
  tell().onReady();
  follow("playing", 10);
  tell().onStateChange({ data: 1 });
  orders.length = 0;
  show(false);
  show(true);
  expect(orders).toEqual([]);
  tell().onStateChange({ data: 2 });
  expect(orders).toEqual([["seek", 10], "play"]);
});

test("it plays alone outside a room, and never while its room is paused", async () => {
  const { film, follow, orders, tell } = await open();
  film.follow({});
  tell().onReady();
  tell().onStateChange({ data: 1 });
  expect(orders).toEqual([]);
  follow("paused", 40);
  tell().onStateChange({ data: 1 });
  // The seek and the first pause carry out the room's playback; the last pause answers the film
  // that started against it.
  expect(orders).toEqual([["seek", 40], "pause", "pause"]);
});

test("what goes wrong is said, and real errors stay", async () => {
  const { film, close, pass, tell, orders, onEnded } = await open();
  await pass(15_000);
  expect(film.get().message).toContain("تأخر");
  tell().onReady();
  expect(film.get()).toMatchObject({ message: "", title: "سهرة" });
  tell().onAutoplayBlocked();
  film.play();
  expect(film.get()).toMatchObject({ message: "", isBlocked: false });
  tell().onStateChange({ data: 0 });
  expect(onEnded).toHaveBeenCalledOnce();
  tell().onError({ data: 150 });
  expect(film.get().message).toContain("لا يسمح بالتضمين");
  close();
  expect(orders.at(-1)).toBe("destroy");
  // Callbacks of a closed film are dropped; otherwise this one would clear the message.
  tell().onReady();
  expect(film.get().message).toContain("لا يسمح بالتضمين");
});
