/*
 * Checks how `ChatAvatar` loads, swaps, releases and retries pictures. Downloads are replaced by
 * promises that a test settles by hand through `downloads`, so it decides the order in which files
 * arrive.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { emit } from "../core/events";
import { ChatAvatar } from "./ChatAvatar";
import { show } from "./testScreen";

/**
 * `vi.mock` is moved above the imports, so the map that its factory uses must be hoisted too.
 */
const downloads = vi.hoisted(() => new Map<string, (file: Blob | Promise<Blob>) => void>());
vi.mock("../core/app", () => ({
  serverOrigin: "https://server.example",
  privateFile: (path: string) => new Promise<Blob>((resolve) => downloads.set(path, resolve)),
}));

beforeEach(() => downloads.clear());

const dot = new Blob(['<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>'], { type: "image/svg+xml" });

test("a group never shows another group's picture, and lets its own go", async () => {
  const made = vi.spyOn(URL, "createObjectURL");
  const revoked = vi.spyOn(URL, "revokeObjectURL");
  // `avatarId` wins over `avatar_id`, so "new" is asked for and "old" never is.
  const { host, redraw, leave } = show(<ChatAvatar group person={{ avatarId: "new", avatar_id: "old" }} />);
  redraw(<ChatAvatar group person={{ avatar_id: "two" }} />);
  expect([...downloads.keys()]).toEqual(["/api/file/new", "/api/file/two"]);
  // This file arrives after the group has changed to "two". It must be dropped before an object
  // address is made for it, hence the single call expected below.
  downloads.get("/api/file/new")?.(dot);
  downloads.get("/api/file/two")?.(dot);
  await vi.waitUntil(() => host.querySelector("img"));
  expect(made).toHaveBeenCalledOnce();
  redraw(<ChatAvatar group person={{}} />);
  expect(host.querySelector("img")).toBeNull();
  leave();
  // The one address is revoked when the picture goes; unmounting afterwards must not revoke it a
  // second time.
  expect(revoked.mock.calls).toEqual([[made.mock.results[0]?.value]]);
});

test("a group's picture that met no network comes with it", async () => {
  const { host } = show(<ChatAvatar group person={{ avatarId: "one" }} />);
  // Resolving with a rejected promise makes the download itself fail.
  downloads.get("/api/file/one")?.(Promise.reject(new Error("offline")));
  downloads.clear();
  // The event is sent again on each poll, since the component may not be listening yet at the
  // first one. The map was emptied, so an entry in it proves a new request.
  await vi.waitUntil(() => dispatchEvent(new Event("online")) && downloads.size > 0);
  downloads.get("/api/file/one")?.(dot);
  await vi.waitUntil(() => host.querySelector("img"));
});

test("a picture that can't be shown gives way to the silhouette until the connection is back or there is another", async () => {
  const { host, redraw } = show(<ChatAvatar person={{ avatarUrl: "data:image/png,broken", frame: "gold" }} />);
  await vi.waitUntil(() => host.querySelector(".v2-silhouette"));
  expect(host.querySelector("[data-frame=gold]")).not.toBeNull();
  const triedAgain = vi.fn();
  // Error events of an image don't bubble, so the host hears them only while capturing. A second
  // failure shows that the picture was tried again.
  host.addEventListener("error", triedAgain, { capture: true });
  await vi.waitUntil(() => emit("live-state", true) && triedAgain.mock.calls.length > 0);
  redraw(<ChatAvatar person={{ avatarUrl: "/api/avatar/1?v=2" }} />);
  expect(host.querySelector("img")?.src).toBe("https://server.example/api/avatar/1?v=2");
});
