/*
 * Renders a small chat section in a real page and checks that it follows the saved look through
 * the hook, the file cache, localStorage and the storage event. The rendering tests change the
 * saved state from outside React, then wait for the wallpaper layer to appear, empty or vanish.
 * Records and files outlive a test, so the cleanup has to empty them for the next one.
 */
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { localRead, localWrite } from "../../core/app";
import { ChatWall } from "./ChatWall";
import { readLookRecord, writeLookRecord } from "./kept";
import { lookProps } from "./paint";
import { useChatLook } from "./useChatLook";
import { saveLook, wallFileKey } from "./wallFiles";

const me = "sara";
const chat = "dm:sara~omar";
const photo = (name: string) => new File([name], name, { type: "image/png", lastModified: 1 });
const photoWall = { wall: { kind: "photo" } } as const;

function Chat() {
  const { painted, file } = useChatLook(me, chat);
  return (
    <section {...lookProps(painted)}>
      <ChatWall painted={painted} file={file} still />
    </section>
  );
}

let root: Root;
const host = document.body.appendChild(document.createElement("div"));
const wall = () => host.querySelector(".zv-wall");

beforeEach(() => {
  root = createRoot(host);
});
afterEach(async () => {
  root.unmount();
  // An empty record also replaces the copy kept in memory, which clearing localStorage alone would
  // leave.
  await saveLook(me, { all: {}, chats: {} }, "all");
});

test("a saved photo shows in the open chat and is gone for good when it is taken away", async () => {
  root.render(<Chat />);
  // The file goes in first: saving the look is what makes the mounted hook read the cache again.
  await localWrite(wallFileKey(me, chat), photo("one.png"));
  await saveLook(me, { all: {}, chats: { [chat]: photoWall } }, chat);
  await vi.waitUntil(() => wall());

  await saveLook(me, { all: {}, chats: {} }, chat);
  expect(await localRead(wallFileKey(me, chat))).toBeNull();
  await vi.waitUntil(() => !wall());
});

test("a reset of all chats forgets their photos and leaves tickets alone", async () => {
  const ticket = wallFileKey(me, "ticket:1");
  for (const owner of [chat, "group:1", "all"]) await localWrite(wallFileKey(me, owner), photo("one.png"));
  await localWrite(ticket, photo("ticket.png"));
  await localWrite(wallFileKey("omar", chat), photo("his.png"));
  // The direct chat has no wall of its own here, so its file goes, while "group:1" and "all" still
  // name a photo and keep theirs.
  await saveLook(me, { all: photoWall, chats: { "group:1": photoWall } }, "all");
  expect(await localRead(wallFileKey(me, chat))).toBeNull();
  expect(await localRead(wallFileKey(me, "group:1"))).toBeInstanceOf(File);

  await saveLook(me, { all: {}, chats: {} }, "all");
  for (const owner of ["group:1", "all"]) expect(await localRead(wallFileKey(me, owner))).toBeNull();
  expect(await localRead(ticket)).toBeInstanceOf(File);
  expect(await localRead(wallFileKey("omar", chat))).toBeInstanceOf(File);
});

test("a wallpaper whose picture is missing leaves the page's ground", async () => {
  writeLookRecord(me, { all: { wall: { kind: "lib", id: "w31" } }, chats: {} });
  root.render(<Chat />);
  await vi.waitUntil(() => wall()?.firstElementChild);
  wall()?.firstElementChild?.dispatchEvent(new Event("error"));
  await vi.waitUntil(() => wall()?.childElementCount === 0);
  // The ground comes from the settings, not from the loaded picture: w31 isn't marked dark and no
  // dim is set, so it is "light".
  expect(host.querySelector("section")?.dataset.wall).toBe("light");
});

test("an unreadable record is an empty one", () => {
  // This profile must not have been read before, or the record in memory would be returned
  // instead.
  localStorage.setItem("zorva2.look.v1:broken", "{");
  expect(readLookRecord("broken")).toEqual({ all: {}, chats: {} });
});

test("what another tab has chosen shows in the open chat", async () => {
  const key = `zorva2.look.v1:${me}`;
  root.render(<Chat />);
  await vi.waitUntil(() => host.querySelector("section"));
  localStorage.setItem(key, JSON.stringify({ all: { wall: { kind: "lib", id: "w31" } } }));
  // Browsers send this event only to other documents, so it is made by hand. The listener ignores
  // profiles that haven't been read yet; rendering the chat has read this one.
  dispatchEvent(new StorageEvent("storage", { key }));
  await vi.waitUntil(() => wall());
});
