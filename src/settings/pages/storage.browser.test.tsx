/*
 * Drives the storage page in a real browser and checks what its controls do to browser storage and
 * the saved preferences.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { readPrefs, updatePrefs } from "../prefs/prefs";
import { StorageSettings } from "./StorageSettings";

test("clearing deletes the temporary files and nothing else", async () => {
  // A mark to look for at the end, showing that clearing leaves the preferences in localStorage
  // alone.
  updatePrefs({ noise: "music" });
  sessionStorage.setItem("draft", "1");
  await caches.open("pictures");
  const onNotify = vi.fn();
  show(<StorageSettings onNotify={onNotify} />);
  await userEvent.click(page.getByRole("button", { name: "مسح المؤقت" }));
  // The notice comes after the deletion, so the checks below must wait for it.
  await vi.waitFor(() => expect(onNotify).toHaveBeenCalledWith("تم مسح الملفات المؤقتة."), 10_000);
  expect([sessionStorage.length, await caches.keys()]).toEqual([0, []]);
  expect(localStorage.getItem("zorva2.prefs.v1")).toContain('"noise":"music"');
});

test("a kind that downloads by itself is chosen for each connection", async () => {
  const { dlMobile, dlWifi } = readPrefs();
  show(<StorageSettings onNotify={() => {}} />);
  // The first match belongs to mobile data, which the page draws before Wi-Fi.
  await userEvent.click(page.getByRole("switch", { name: "الفيديو" }).first());
  expect(readPrefs()).toMatchObject({ dlMobile: { ...dlMobile, video: !dlMobile.video }, dlWifi });
});
