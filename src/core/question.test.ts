/*
 * Checks which answers a question takes when they arrive out of order, after a change made here,
 * after the account changed or after forgetting. `createAsked` records each ask in `waiting`, so
 * the index there is the order of asking. A test settles them in whatever order it needs and then
 * looks at what the question holds.
 */
import { expect, it, vi } from "vitest";
import { createQuestion } from "./question";

/** Answers come when the test gives them, in any order. */
function createAsked() {
  const waiting: { answer(value: string[]): Promise<void>; fail(text: string): Promise<void> }[] = [];
  // A timer fires after the pending promise steps, so `load` has dealt with the answer by then.
  const settled = () => new Promise<void>((resume) => setTimeout(resume));
  const ask = () =>
    new Promise<string[]>((resolve, reject) => {
      waiting.push({
        answer(value) {
          resolve(value);
          return settled();
        },
        fail(text) {
          reject(new Error(text));
          return settled();
        },
      });
    });
  return { ask, waiting };
}

it("takes the latest answer, whatever comes late", async () => {
  const { ask, waiting } = createAsked();
  const question = createQuestion(ask);
  for (let time = 0; time < 3; time++) void question.load();
  // Taking the second ask's answer makes the first one stale. The third is the latest, so its
  // failure shows, beside the answer already held.
  await waiting[1]?.answer(["second"]);
  await waiting[0]?.answer(["first"]);
  expect(question.get()).toEqual({ answer: ["second"], error: "" });
  await waiting[2]?.fail("offline");
  expect(question.get()).toEqual({ answer: ["second"], error: "offline" });

  const redraw = vi.fn();
  void question.load();
  await waiting[3]?.answer(["second"]);
  expect(question.get().error).toBe("");
  question.subscribe(redraw);
  void question.load();
  await waiting[4]?.answer(["second"]);
  // The answer is equal and there is no error left to clear, so the state stays the same object.
  expect(redraw).not.toHaveBeenCalled();
});

it("never undoes one's own deed with an answer that was asked for before", async () => {
  const { ask, waiting } = createAsked();
  const question = createQuestion(ask);
  void question.load();
  await waiting[0]?.answer(["a", "b"]);
  void question.load();
  question.change((names) => names.filter((name) => name !== "a"));
  await waiting[1]?.answer(["a", "b"]);
  // The second ask came before the change, so its answer is dropped and `load` asks a third time
  // by itself.
  expect([question.get().answer, waiting.length]).toEqual([["b"], 3]);
  await waiting[2]?.answer(["b", "c"]);
  expect(question.get().answer).toEqual(["b", "c"]);
});

it("keeps nothing for an account that has left, nor what was forgotten", async () => {
  const { ask, waiting } = createAsked();
  let account = "sara";
  const question = createQuestion(ask, { whose: () => account });
  void question.load();
  // `load` noted "sara" as the owner when it asked, so the answer no longer matches.
  account = "omar";
  await waiting[0]?.answer(["of sara"]);
  expect(question.get().answer).toBeUndefined();

  void question.load();
  question.forget();
  await waiting[1]?.answer(["too late"]);
  expect(question.get().answer).toBeUndefined();
});
