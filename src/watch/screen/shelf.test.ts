/*
 * Checks the favourites of the shelf against answers that come late and against a refused change.
 * The fake library holds back each list of favourites until the test releases it, which makes the
 * order of events exact.
 */
import { expect, test, vi } from "vitest";
import { itemFromLink, type WatchMediaItem } from "../items/item";
import type { WatchLibrary } from "../library/entry";
import { createShelf } from "./shelf";

const item = itemFromLink("https://films.example/a.mp4") as WatchMediaItem;

test("an answer that was on its way doesn't take back the star that was set meanwhile", async () => {
  const answers: ((links: string[]) => void)[] = [];
  const notify = vi.fn();
  const library = {
    overview: async () => ({ recent: [] }),
    favorites: () => new Promise((resolve) => answers.push((links) => resolve(links.map((url) => ({ url }))))),
    addFavorite: vi.fn(async () => {}),
  };
  const { load, favoriteUrls, toggleFavorite } = createShelf(library as unknown as WatchLibrary, notify);
  const first = load();
  answers[0]?.([]);
  await first;
  // This second request is still open when the star is set.
  const late = load();
  await toggleFavorite(item);
  answers[1]?.([]);
  // The outdated empty answer isn't taken; it leads to a third request instead.
  await vi.waitFor(() => expect(answers).toHaveLength(3));
  expect(favoriteUrls.get().answer).toEqual([item.url]);
  answers[2]?.([item.url, "https://films.example/b.mp4"]);
  await late;
  // The third answer was asked for after the change, so it may replace the list.
  expect(favoriteUrls.get().answer).toHaveLength(2);

  library.addFavorite.mockRejectedValueOnce(new Error("المفضلة ممتلئة."));
  // Another link, since the first one is saved already and would be removed.
  await toggleFavorite({ ...item, url: "https://films.example/c.mp4" });
  expect(notify).toHaveBeenLastCalledWith("المفضلة ممتلئة.", "bad");
});
