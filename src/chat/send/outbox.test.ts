/*
 * Checks that unsent messages outlive a run of the app, stay with their chat and writer, and
 * vanish once sent. Each restart() builds a new storage and outbox over the same test device, so
 * what the second one reads has to come from the device and not from memory. Texts and files are
 * kept in different places and are read by textsOf and filesOf.
 */
import { expect, test } from "vitest";
import { createStorage } from "../../core/storage/storage";
import { createTestDevice } from "../../core/testDevice";
import { createOutbox, OUTBOX_KEY } from "./outbox";
import type { PendingMessage } from "./pending";

const chat = { scope: "dm" as const, scopeId: "a~me" };

function message(clientId: string, created_at: number, more: Partial<PendingMessage> = {}): PendingMessage {
  // The same "pending-" id that the outbox gives a restored row, so a message can be compared
  // whole after a restart.
  const row = { id: `pending-${clientId}`, clientId, text: clientId, sender: "me", name: "أنا", created_at };
  return { ...row, phase: "sending", ...more };
}
const photo = (clientId: string, at: number) => message(clientId, at, { file: new File(["x"], `${clientId}.jpg`) });

/** `restart` is the next run of the app on the same phone. */
function phone() {
  const { device, keep, cache } = createTestDevice();
  const restart = () => {
    const storage = createStorage(device);
    return { ...createOutbox(device.storage, storage), storage };
  };
  return { keep, cache, restart };
}
const names = (rows: PendingMessage[]) => rows.map(({ clientId }) => clientId);

test("what is unsent outlives the run, each chat's own and its writer's alone, oldest first", async () => {
  const { restart } = phone();
  const outbox = restart();
  outbox.saveToOutbox(chat, message("late", 2, { replyTo: "m1" }));
  outbox.saveToOutbox(chat, message("early", 1));
  outbox.saveToOutbox(chat, message("sent", 1));
  // Its time of 0 would put it first in the list if the sender weren't checked.
  outbox.saveToOutbox(chat, message("other account", 0, { sender: "b" }));
  outbox.saveToOutbox({ scope: "group", scopeId: "g" }, message("other chat", 0));
  outbox.dropFromOutbox("me", "sent");
  const rows = restart().textsOf(chat, "me");
  expect(names(rows)).toEqual(["early", "late"]);
  expect(rows[1]).toEqual(message("late", 2, { replyTo: "m1" }));
});

test("nothing waits in a chat in which all was refused", async () => {
  const { restart } = phone();
  const outbox = restart();
  for (const row of [message("text", 1), photo("photo", 2)]) {
    // A reason marks the message as refused. With an empty one it would only be paused, and its
    // chat would still be listed.
    outbox.saveToOutbox(chat, row);
    outbox.holdBack("me", row.clientId, "لا");
  }
  outbox.saveToOutbox({ scope: "group", scopeId: "g" }, message("waiting", 3));
  expect(await restart().chatsOf("me")).toEqual([{ scope: "group", scopeId: "g", page: "" }]);
});

test("a photo lies on the phone whole or not at all, and one that was sent leaves nothing there", async () => {
  const { cache, restart } = phone();
  const outbox = restart();
  outbox.saveToOutbox(chat, photo("a", 1));
  // Nothing is awaited before this, so the photo must be in the cache by the time saveToOutbox
  // returns.
  expect(cache.size).toBe(1);
  // "m" is the beginning of "me": the colon after the user id in the key keeps their files apart.
  expect([await outbox.hasFiles("me"), await outbox.hasFiles("m")]).toEqual([true, false]);
  outbox.dropFromOutbox("me", "a");
  // The outbox starts the removal without waiting for it; this read is awaited before the cache is
  // counted again.
  await outbox.filesOf(chat, "me");
  expect(cache.size).toBe(0);
});

test("files saved and dropped at the same time undo none of each other", async () => {
  const { restart } = phone();
  const outbox = restart();
  // Times fall as the names go on: a 9, b 8, c 7, d 6. With e at 1, and b and d dropped, the
  // oldest first are e, c, a.
  for (const [index, name] of ["a", "b", "c", "d"].entries()) outbox.saveToOutbox(chat, photo(name, 9 - index));
  outbox.dropFromOutbox("me", "b");
  outbox.saveToOutbox(chat, photo("e", 1));
  outbox.dropFromOutbox("me", "d");
  await outbox.filesOf(chat, "me");
  const rows = await restart().filesOf(chat, "me");
  expect(names(rows)).toEqual(["e", "c", "a"]);
  expect(rows[0]?.file?.name).toBe("e.jpg");
});

test("a file that was sent while the others were read isn't brought back", async () => {
  const { restart } = phone();
  const outbox = restart();
  outbox.saveToOutbox(chat, photo("a", 1));
  outbox.saveToOutbox(chat, photo("b", 2));
  // Not awaited yet, so that the drop falls into the middle of the reading. The outbox remembers
  // dropped ids and filters them out at the end.
  const reading = outbox.filesOf(chat, "me");
  outbox.dropFromOutbox("me", "a");
  expect(names(await reading)).toEqual(["b"]);
});

test("a damaged outbox counts as empty and takes the next message", () => {
  const { keep, restart } = phone();
  // Not valid JSON.
  keep.set(OUTBOX_KEY, "{]");
  const outbox = restart();
  expect(outbox.textsOf(chat, "me")).toEqual([]);
  outbox.saveToOutbox(chat, message("a", 1));
  // The new message is found, so saving has replaced the damaged text with a readable one.
  expect(names(outbox.textsOf(chat, "me"))).toEqual(["a"]);
});
