/*
 * Runs the cache store against the browser's real database, then against a faked one that stays
 * silent. In the second test the clock is turned by hand, so that no real seconds pass.
 */
import { expect, it, onTestFinished, vi } from "vitest";
import { browserClock } from "./browser";
import { createCacheStore } from "./cacheStore";

it("keeps files as files, and clears what was written before", async () => {
  const cache = createCacheStore(browserClock);
  await cache.put("file", new File(["wallpaper"], "sea.jpg"));
  const file = (await cache.get("file")) as File;
  expect([file.name, await file.text()]).toEqual(["sea.jpg", "wallpaper"]);
  // Not awaited on purpose: the transaction of `clear` is made after this one and has to wait for
  // it, so the late value goes too.
  const writing = cache.put("late", 1);
  await cache.clear();
  await writing;
  // A second store opens its own connection and so reads what the database really holds.
  expect(await createCacheStore(browserClock).keys()).toEqual([]);
});

it("is waited for once where it doesn't answer, and never again until it does", async () => {
  const request = { result: { close: vi.fn() }, onsuccess() {} };
  const open = vi.spyOn(indexedDB, "open").mockReturnValue(request as unknown as IDBOpenDBRequest);
  onTestFinished(() => open.mockRestore());
  let turn = () => {};
  const stop = vi.fn();
  const cache = createCacheStore({
    every(_, run) {
      turn = run;
      return stop;
    },
  });
  // The timer is set before the call first waits, so `turn` is already the store's own when the
  // loop starts.
  const first = cache.get("chats").catch(({ name }) => name);
  for (let second = 0; second < 5; second++) turn();
  expect(await first).toBe("TimeoutError");
  await expect(cache.put("chats", 1)).rejects.toThrow();
  expect([open.mock.calls.length, stop.mock.calls.length]).toEqual([1, 1]);
  // The store has replaced this handler with its own. The late answer makes it close the database
  // and forget the failed opening, so the next call opens anew.
  request.onsuccess();
  expect(request.result.close).toHaveBeenCalled();
  open.mockRestore();
  await cache.put("chats", 1);
  expect(await cache.get("chats")).toBe(1);
});
