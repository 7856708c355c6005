/*
 * Checks how quick replies are cleaned, stored, added and joined to a draft. The test device
 * stands in for the phone's storage, and its keep map lets a test plant raw text under the key of
 * an account.
 */
import { expect, test } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import {
  addQuickReply,
  appendToDraft,
  cleanQuickReplies,
  loadQuickReplies,
  removeQuickReply,
  saveQuickReplies,
} from "./keptReplies";

test("what is stored comes back as at most 20 different short texts, whatever was there", () => {
  const { device, keep } = createTestDevice();
  const read = (stored: string) => {
    keep.set("zorva.quickReplies.a b/1", stored);
    return loadQuickReplies("a b/1", device.storage);
  };
  const many = Array.from({ length: 25 }, (_, index) => `رد ${index}`);
  // The number and the empty text are dropped, and the two spellings of the first reply become one
  // after cleaning. That leaves 19 places of the 20 for the others.
  expect(read(JSON.stringify([7, " وصلت \n الآن", "وصلت الآن", "", ...many]))).toEqual([
    "وصلت الآن",
    ...many.slice(0, 19),
  ]);
  expect([read("{oops"), read('{"a":1}'), loadQuickReplies("other", device.storage)]).toEqual([[], [], []]);
  expect(saveQuickReplies("other", ["  a  "], device.storage)).toEqual(["a"]);
  expect(loadQuickReplies("other", device.storage)).toEqual(["a"]);

  // Storage that refuses to write must not make saving throw; the cleaned list still comes back.
  const full = () => {
    throw new DOMException("full", "QuotaExceededError");
  };
  expect(saveQuickReplies("other", ["b "], { ...device.storage, setItem: full })).toEqual(["b"]);
});

test("a new reply comes first; one that changes nothing gives the same list", () => {
  const list = ["وصلت"];
  expect(addQuickReply(list, " أنا \n بالطريق ")).toEqual(["أنا بالطريق", "وصلت"]);
  const full = Array.from({ length: 20 }, (_, index) => String(index));
  // toBe, not toEqual: the dialog recognises by identity that nothing was added.
  expect(addQuickReply(full, "جديد")).toBe(full);
  for (const text of ["  ", " وصلت "]) expect(addQuickReply(list, text)).toBe(list);
  expect(removeQuickReply(["a", "b"], "a")).toEqual(["b"]);
});

test("a long reply is cut to its first 500 characters, never through an emoji", () => {
  expect(cleanQuickReplies(["a".repeat(600)])).toEqual(["a".repeat(500)]);
  // The emoji takes two units, so the cut at 500 keeps its first half, which is then removed and
  // leaves 499.
  const [cut = ""] = cleanQuickReplies([`${"a".repeat(499)}😀`]);
  expect(cut).toBe("a".repeat(499));
  // Here the cut leaves a space at the end. Without it the text equals the other one, and only one
  // is kept.
  expect(cleanQuickReplies([`${"a".repeat(499)} b`, cut])).toEqual([cut]);
});

test("a reply goes behind the draft with one space, or nowhere", () => {
  expect(appendToDraft("hello  ", "ok")).toBe("hello ok");
  expect(appendToDraft(" \n", "ok")).toBe("ok");
  // 3,998 letters, a space and "ok" make 4,001, which is too long, so the draft returns with its
  // own trailing spaces.
  const draft = `${"a".repeat(3_998)}  `;
  expect(appendToDraft(draft, "ok")).toBe(draft);
});
