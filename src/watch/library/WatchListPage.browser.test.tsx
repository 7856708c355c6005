/*
 * Runs WatchListPage in a browser with made-up entries. It checks what stands in for a lost
 * picture, and that a long list draws only a part, can be searched and opens with what was found.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import "../../ui/base.css";
import { show } from "../../ui/testScreen";
import type { WatchLibraryEntry } from "./entry";
import { WatchListPage } from "./WatchListPage";

/**
 * The index goes into link, title and picture, so no two entries are alike; the picture is a data
 * URL and needs no network.
 */
const entry = (index: number): WatchLibraryEntry => ({
  url: `https://films.example/${index}.webm`,
  title: `film ${index}`,
  thumb: `data:image/gif;base64,R0lGODlhAQABAAAAACw=#${index}`,
  provider: "direct",
  kind: "video",
  position: 0,
  duration: 60,
  watchedSeconds: 0,
});

const titles = () => [...document.querySelectorAll(".wp-row b")].map(({ textContent }) => textContent);

test("a film whose picture is gone shows the sign of films", async () => {
  // This can't be drawn as an image, so the img fails and its fallback must appear.
  const load = async () => [{ ...entry(0), thumb: "data:image/webp,gone" }];
  show(<WatchListPage title="سجل المشاهدة" subtitle="" empty="" load={load} onOpen={vi.fn()} onRemove={vi.fn()} />);
  await expect.poll(() => document.querySelector(".wp-thumb > svg")).not.toBeNull();
  expect(document.images).toHaveLength(0);
});

test("a long history draws what is near, finds any of it, and plays on from there", async () => {
  const entries = Array.from({ length: 300 }, (_, index) => entry(index));
  const onOpen = vi.fn();
  const list = { title: "سجل المشاهدة", subtitle: "", empty: "", load: async () => entries, onOpen };
  show(<WatchListPage {...list} onRemove={async () => {}} />);
  await expect.element(page.getByText("film 0", { exact: true })).toBeVisible();
  // Of 300 entries only those near the view may be in the page.
  expect(document.images.length).toBeLessThan(40);

  await userEvent.fill(page.getByLabelText("بحث"), "FILM 29");
  // 29 and 290 to 299 make 11; the capitals show that case doesn't count.
  await expect.poll(() => titles().length).toBe(11);
  await userEvent.click(page.getByText("film 299"));
  // The second argument holds the 11 found, in their order, not all 300.
  expect(onOpen.mock.calls[0]).toEqual([
    entries[299],
    [29, ...Array.from({ length: 10 }, (_, i) => 290 + i)].map(entry),
  ]);
});
