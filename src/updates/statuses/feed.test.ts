/*
 * Checks the status feed against a mocked api: when subscribers are told, what survives a failure,
 * and which answers are dropped. Each test opens its own feed, so no seen ids or load numbers pass
 * between them.
 */
import { expect, it, vi } from "vitest";
import { createStatusFeed } from "./feed";
import type { StatusFeed, StatusItem } from "./status";

/**
 * Always unseen, so a closed ring in these tests can come from the feed's own memory alone.
 */
const item = (id: string): StatusItem => ({ id, kind: "text", text: id, created_at: 0, seen: false });
const answer = (...ids: string[]): StatusFeed => ({
  mine: [],
  people: [{ user: { id: "omar", name: "عمر" }, items: ids.map(item), allSeen: false }],
});

function open() {
  const api = vi.fn();
  const feed = createStatusFeed({ api });
  return { api, feed, load: feed.load, ids: () => feed.get().people[0]?.items.map(({ id }) => id) };
}

// Each call builds new objects, so the silent second load shows that answers are compared by
// content.
it("redraws nothing when nothing is new, and keeps what it has when the server fails", async () => {
  const { api, feed, load, ids } = open();
  api.mockImplementation(async () => answer("a"));
  await load();
  const redraw = vi.fn();
  feed.subscribe(redraw);
  await load();
  expect(redraw).not.toHaveBeenCalled();
  api.mockRejectedValueOnce(new Error());
  await load();
  expect([feed.get().error, ids()]).toEqual(["تعذر تحميل الحالات.", ["a"]]);
  await load();
  expect(feed.get().error).toBe("");
});

it("closes a ring as soon as all is seen, whatever an answer says that set out before", async () => {
  const { api, feed, load } = open();
  api.mockImplementation(async () => answer("a", "b"));
  await load();
  const isSeen = () => feed.get().people[0]?.allSeen;
  feed.see(item("a"));
  expect(isSeen()).toBe(false);
  // The view of "b" fails, yet the ring stays closed: see marks it before the request and ignores
  // the failure.
  api.mockRejectedValueOnce(new Error());
  feed.see(item("b"));
  expect(isSeen()).toBe(true);
  expect(api).toHaveBeenLastCalledWith("/statuses", { action: "view", id: "b" });
  await load();
  expect(isSeen()).toBe(true);
});

it("takes no answer that is older than the last one, or meant for who has left", async () => {
  const { api, feed, load, ids } = open();
  // Holds the resolvers, so the test can answer in any order it likes.
  const answers: ((answer: StatusFeed) => void)[] = [];
  api.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const loads = [load(), load(), load()];
  answers[1]?.(answer("new"));
  await loads[1];
  // Load 1 answers after load 2 was taken, and 1 < 2 drops it.
  answers[0]?.(answer("old"));
  await loads[0];
  expect(ids()).toEqual(["new"]);
  // start returns its undo, called here at once. Load 3 is the newest, but the set of seen ids was
  // replaced, so its answer is dropped too.
  feed.start()();
  answers[2]?.(answer("secret"));
  await loads[2];
  expect(feed.get()).toEqual({ mine: [], people: [], isKnown: false, error: "" });
});
