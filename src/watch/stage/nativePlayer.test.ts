/*
 * Runs createNativePlayer against a phone made of plain functions, to check detection, the wait
 * for closing, and refusals. A test starts a play, waits until the plugin has been asked, and then
 * fires the closed event by hand. The listener set shows whether a play has cleaned up after
 * itself.
 */
import { expect, test } from "vitest";
import { playerEngines } from "../links/caps";
import { createNativePlayer, nativePlayerErrorText, type ZorvaPlayerPlugin } from "./nativePlayer";

/**
 * Whatever a test passes in part replaces the working method of that name.
 */
function createPhone(part: Partial<ZorvaPlayerPlugin> = {}) {
  let asked = 0;
  let starts: number[] = [];
  const listeners = new Set<Parameters<ZorvaPlayerPlugin["addListener"]>[1]>();
  const plugin: ZorvaPlayerPlugin = {
    async available() {
      asked++;
      return { available: true };
    },
    async play({ startMs }) {
      starts = [...starts, startMs];
    },
    async addListener(_, run) {
      listeners.add(run);
      return { remove: async () => void listeners.delete(run) };
    },
    ...part,
  };
  const close = (event: object) => {
    for (const run of [...listeners]) run(event);
  };
  // Counts and starts are handed out as functions, since a plain value would stay as it was at
  // this moment.
  return { player: createNativePlayer({ plugin }), close, listeners, asked: () => asked, starts: () => starts };
}

test("the phone is asked once whether it has the player", async () => {
  const phone = createPhone();
  expect(await Promise.all([phone.player.detect(), phone.player.detect()])).toEqual([true, true]);
  expect([phone.asked(), playerEngines.media3]).toEqual([1, true]);

  const broken = createPhone({ available: () => Promise.reject(new Error("no player")) });
  expect(await broken.player.detect()).toBe(false);
  expect(playerEngines.media3).toBe(false);
  // The failed answer is remembered, so play refuses before it adds a listener.
  await expect(broken.player.play({ url: "", title: "", startMs: 0 })).rejects.toThrow("غير متوفر");
});

test("a play lasts until the player is closed, and tells where it stood", async () => {
  const phone = createPhone();
  const played = phone.player.play({ url: "https://films.example/a.mkv", title: "", startMs: 1500.9 });
  // The play first awaits detection and its listener; an event fired before that would be heard by
  // nobody, and the play would never end.
  await expect.poll(phone.starts).toEqual([1500]);
  // The missing position becomes 0, 9000.4 is cut to 9000, 1 counts as ended, and 3.7 is cut to 3.
  phone.close({ durationMs: 9000.4, ended: 1, error: 3.7 });
  expect(await played).toEqual({ positionMs: 0, durationMs: 9000, ended: true, error: 3 });
  expect(phone.listeners.size).toBe(0);
});

test("a refusal is told in words, and leaves no listener behind", async () => {
  const phone = createPhone({ play: () => Promise.reject(new Error("Player ALREADY OPEN")) });
  await expect(phone.player.play({ url: "", title: "", startMs: Number.NaN })).rejects.toThrow("المشغل مفتوح بالفعل.");
  expect(phone.listeners.size).toBe(0);
  expect(nativePlayerErrorText("Address not accepted")).toContain("HTTPS");
});
