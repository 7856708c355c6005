/*
 * Runs the chat search on a test clock with an api that the test answers, to pin down when it
 * asks, whose answer counts and when the list follows the text.
 */
import { expect, it } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createChatSearch, LETTERS_REST_MS, SEARCH_AFTER_MS } from "./search";

it("asks once the typing rests, and takes only the latest text's answer", async () => {
  const { device, pass } = createTestDevice();
  const asked = new Map<string, (found: string[] | Error) => void>();
  const search = createChatSearch({
    clock: device.clock,
    // Each request stays open until the test calls the function kept under its path, so answers
    // can come in any order.
    api: (path) =>
      new Promise((resolve, reject) =>
        asked.set(path, (found) =>
          found instanceof Error ? reject(found) : resolve({ results: found.map((id) => ({ id })) } as never),
        ),
      ),
  });
  const found = () => search.get().results.map(({ id }) => id);
  const type = async (text: string) => {
    search.type(text);
    await pass(SEARCH_AFTER_MS);
  };

  // Replaced before the rest is over, so it is never asked for. The text after it is asked for
  // without its outer spaces.
  search.type("البح");
  await type(" البحر ");
  expect([...asked.keys()]).toEqual([`/chats?q=${encodeURIComponent("البحر")}`]);

  await type("قهوة");
  const [sea, coffee] = asked.values();
  // The newer request is answered first; the late answer to the older text must not replace it.
  coffee?.(["coffee"]);
  sea?.(["sea"]);
  await pass(0);
  expect(found()).toEqual(["coffee"]);

  // A single letter empties the results at once and sends nothing, so two requests remain the
  // total.
  search.type("ق");
  expect(found()).toEqual([]);
  await pass(SEARCH_AFTER_MS);
  expect(asked.size).toBe(2);

  await type("مفاتيح");
  // A failure ends the search with no results and leaves the query as typed.
  [...asked.values()].at(-1)?.(new Error("no network"));
  await pass(0);
  expect(search.get()).toEqual({ query: "مفاتيح", sought: "مفاتيح", results: [], searching: false });
});

it("lets the list follow once the letters rest, and at once when the field is emptied", async () => {
  const { device, pass } = createTestDevice();
  const search = createChatSearch({ clock: device.clock, api: async () => ({}) as never });
  const seen = new Set<string>();
  search.subscribe(() => seen.add(search.get().sought));
  for (const text of ["ق", "قه", "قهوة"]) {
    search.type(text);
    // Half a rest between letters starts the wait anew each time, so only the last text is ever
    // sought.
    await pass(LETTERS_REST_MS / 2);
  }
  await pass(LETTERS_REST_MS);
  search.type("قهو");
  search.type("");
  // Would bring out "قهو" if emptying the field had left its wait running.
  await pass(LETTERS_REST_MS);
  expect([...seen]).toEqual(["", "قهوة"]);
  // The set holds each text once and cannot show the return to empty, hence this check.
  expect(search.get().sought).toBe("");
});
