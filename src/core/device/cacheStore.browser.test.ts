import { expect, it } from "vitest";
import { createCacheStore } from "./cacheStore";

it("keeps files as files, and clears what was written before", async () => {
  const cache = createCacheStore();
  await cache.put("file", new File(["wallpaper"], "sea.jpg"));
  const file = (await cache.get("file")) as File;
  expect([file.name, await file.text()]).toEqual(["sea.jpg", "wallpaper"]);
  const writing = cache.put("late", 1);
  await cache.clear();
  await writing;
  expect(await createCacheStore().keys()).toEqual([]);
});
