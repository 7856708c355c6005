/*
 * Checks the price and glyph helpers and, above all, the keys that keep a repeated gift from being
 * paid twice. A counter stands in for the random ids, so the number in a key tells whether it was
 * reused or newly made.
 */
import { expect, it } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { canAffordGift, createGiftKeys, giftGlyph } from "./gifts";

it("knows what a gift costs and how it is drawn", () => {
  // Ten at 5 coins cost 50: having exactly that much is enough.
  expect([49, 50].map((coins) => canAffordGift(coins, { price: 5 }, 10))).toEqual([false, true]);
  // "constructor" exists on any plain object by inheritance, so it shows that only own keys count
  // as looks.
  const looks = [{ look: "crown" }, { look: "carpet" }, { look: "constructor" }, undefined];
  expect(looks.map(giftGlyph)).toEqual(["♛", "🎁", "🎁", "🎁"]);
});

it("names what is tried again alike, and every other gift anew", async () => {
  const { device, pass } = createTestDevice();
  let made = 0;
  // A second call begins with empty memory but the same storage, like a page that is loaded again.
  const open = () => createGiftKeys({ ...device, uuid: () => `ab-${++made}` });
  let keys = open();
  const heart = ["sara", "heart", 1] as const;
  expect(keys.keyFor(...heart)).toBe("ab1");
  expect(keys.keyFor("omar", "heart", 1)).toBe("ab2");
  expect(keys.keyFor("sara", "heart", 5)).toBe("ab3");
  expect(keys.keyFor("sara", "star", 1)).toBe("ab4");
  // It may have arrived the first time: it must not be paid twice, whatever was tried between, and however often the page began.
  keys = open();
  expect(keys.keyFor(...heart)).toBe("ab1");
  keys.sent(...heart);
  expect(keys.keyFor(...heart)).toBe("ab5");
  // An hour is beyond the ten minutes for which a wish keeps its key, so "ab5" lapses although it
  // was never sent.
  await pass(3_600_000);
  expect(keys.keyFor(...heart)).toBe("ab6");
});

it("names what is tried again alike on a phone that keeps nothing, too, and for the next account anew", () => {
  const { device } = createTestDevice();
  // Refusing to write forces the keys into memory, which forget then empties.
  const setItem = () => {
    throw new Error("full");
  };
  let made = 0;
  const keys = createGiftKeys({ ...device, storage: { ...device.storage, setItem }, uuid: () => `ab-${++made}` });
  const heart = ["sara", "heart", 1] as const;
  expect([keys.keyFor(...heart), keys.keyFor(...heart)]).toEqual(["ab1", "ab1"]);
  keys.sent(...heart);
  expect(keys.keyFor(...heart)).toBe("ab2");
  keys.forget();
  expect(keys.keyFor(...heart)).toBe("ab3");
});
