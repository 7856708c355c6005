/*
 * Drives the TikTok film without a browser: a test device supplies the clock and events, messages
 * are fed in by hand, and the orders sent out are collected in a list. The cases cover taking over
 * the room's playback, correcting drift, the fallback with its retry, and giving way to other
 * sound.
 */
import { expect, test, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import type { RoomPlayback } from "../rooms/room";
import { createTikTokFilm } from "./tiktok";

function open() {
  const { device, pass } = createTestDevice();
  const orders: unknown[] = [];
  const onEnded = vi.fn();
  const film = createTikTokFilm({
    device,
    monotonic: device.clock.now,
    // An order without a value is noted as its bare type, one with a value as a pair.
    post: ({ type, value }: { type?: string; value?: number }) =>
      void orders.push(value === undefined ? type : [type, value]),
    onEnded,
  });
  let stop = film.start();
  /** as the screen does when the address of the frame changes */
  const restart = () => {
    stop();
    stop = film.start();
  };
  let sequence = 0;
  // Each call raises the sequence, since the follower skips a playback whose sequence it has
  // already applied.
  const follow = (state: RoomPlayback["state"], position: number) =>
    film.follow({ playback: { state, position, updatedAt: device.clock.now(), sequence: ++sequence } });
  const say = (type: string, more: object = {}) => film.hear({ "x-tiktok-player": true, type, ...more });
  return { film, device, pass, orders, onEnded, restart, follow, say };
}

test("the official player takes the room's playback over once it is ready", () => {
  const { film, follow, say, orders, onEnded } = open();
  follow("playing", 30);
  film.toggleMute();
  film.toggleMute();
  // The mark is the text "true" and not the boolean, so this message is ignored and the film isn't
  // ready yet.
  film.hear({ "x-tiktok-player": "true", type: "onPlayerReady" });
  expect(orders).toEqual([]);
  say("onPlayerReady");
  expect(orders).toEqual([["seekTo", 30], "play"]);
  say("onStateChange", { value: 1 });
  expect(film.get()).toMatchObject({ playing: true, message: "" });
  say("onStateChange", { value: 0 });
  expect(onEnded).toHaveBeenCalledOnce();
  follow("paused", 31);
  expect(orders.slice(-2)).toEqual([["seekTo", 31], "pause"]);
});

test("a fresh sample of its time brings it back to the room's second", async () => {
  const { follow, say, orders, pass } = open();
  say("onPlayerReady");
  follow("playing", 10);
  say("onStateChange", { value: 1 });
  // Forgets the orders from the start, so that only corrections are counted.
  orders.length = 0;
  await pass(4_000);
  say("onCurrentTime", { value: { currentTime: 9 } });
  // The check comes at 5_000 with a sample 1_000 ms old: it said 9, the room is at 15, so one seek
  // follows.
  await pass(1_000);
  expect(orders).toEqual([["seekTo", 15]]);
  await pass(3_000);
  // This sample is taken at 8_000 and is 2_000 ms old at the check at 10_000, too old to count
  // even though 40 is far off.
  say("onCurrentTime", { currentTime: 40 });
  await pass(2_000);
  expect(orders).toHaveLength(1);
});

test("without an answer the older page takes its place, and a retry brings the player back", async () => {
  const { film, pass, restart, say, orders } = open();
  await pass(12_000);
  // The failure only changes the state; the test starts the film again as the component does for a
  // new address.
  restart();
  expect(film.get()).toMatchObject({ fallback: true, message: expect.stringContaining("العرض البديل") });
  say("onPlayerReady");
  film.toggleMute();
  expect([film.get().ready, orders]).toEqual([false, []]);
  // The restart began a second wait, and its end brings the other message.
  await pass(12_000);
  expect(film.get().message).toContain("تعذر تأكيد");
  film.retry();
  restart();
  say("onPlayerReady");
  expect(film.get()).toMatchObject({ fallback: false, ready: true, message: "", retryCount: 1 });
});

test("it falls silent when another sound starts", () => {
  const { device, say, orders } = open();
  say("onPlayerReady");
  say("onStateChange", { value: 1 });
  expect(orders).toEqual([]);
  // Null isn't this film's own entry, so it counts as another sound.
  device.events.emit("audio-playing", null);
  expect(orders).toEqual(["pause"]);
});
