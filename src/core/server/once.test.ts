/*
 * Plays a server that may lose a request or only its answer, and checks that `createOnce` neither
 * doubles nor forgets what is sent. `press` stands for one try of the person.
 */
import { expect, it, vi } from "vitest";
import { createOnce } from "./once";

const lost = new Error("no network");

/** A server that keeps what arrives, whether or not its answer does. */
function open() {
  const kept: string[] = [];
  // Outcomes for the coming calls, taken from the front; an empty list means success.
  const say = { sent: [] as (Error | undefined)[], found: [] as (Error | undefined)[] };
  const answer = (word?: Error) => {
    if (word) throw word;
  };
  const find = vi.fn(async () => {
    answer(say.found.shift());
    return kept[0];
  });
  const once = createOnce<string>();
  const press = (arrives = true) =>
    once(async () => {
      if (arrives) kept.push("it");
      answer(say.sent.shift());
      return "it";
    }, find).then(
      () => "done",
      () => "failed",
    );
  return { find, kept, press, say };
}

it("finds what arrived without an answer, at once or before the next try", async () => {
  const first = open();
  first.say.sent = [lost];
  expect(await first.press()).toBe("done");

  const later = open();
  later.say.sent = [lost];
  // Both the search after the first try and the one opening the second fail; the second therefore
  // sends nothing, and the third finds the item.
  later.say.found = [lost, lost];
  expect([await later.press(), await later.press(), await later.press()]).toEqual(["failed", "failed", "done"]);
  expect(later.kept).toEqual(["it"]);
});

it("sends again what hasn't arrived, and doesn't look for what was refused", async () => {
  const { find, kept, press, say } = open();
  say.sent = [lost, Object.assign(new Error("too long"), { status: 413 })];
  expect(await press(false)).toBe("failed");
  expect(await press(false)).toBe("failed");
  // Only the lost try asked; the 413 was a clear answer.
  expect(find).toHaveBeenCalledOnce();
  expect([await press(), kept]).toEqual(["done", ["it"]]);
});
