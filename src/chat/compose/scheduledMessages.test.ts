import { expect, test } from "vitest";
import type { Api } from "../../core/server/server";
import { createScheduledMessages, type ScheduledMessage, scheduleSendPresets } from "./scheduledMessages";

const at = (hour: number, minute = 0, day = 1) => new Date(2026, 4, day, hour, minute).getTime();

test.each([
  [at(19), ["hour", "tonight", "morning"]],
  [at(19, 30), ["hour", "morning"]],
  [at(23), ["hour", "morning"]],
])("what can be chosen with one press", (now, ids) => {
  const presets = scheduleSendPresets(now);
  expect(presets.map(({ id }) => id)).toEqual(ids);
  const times = { hour: now + 3_600_000, tonight: at(21), morning: at(9, 0, 2) };
  for (const { id, at } of presets) expect(at).toBe(times[id]);
});

/** A server whose next answers are lost, after or before the request has done its work. */
function createChat() {
  const kept: ScheduledMessage[] = [];
  const fates: ("lost on the way back" | "never arrives" | "refused" | "fine")[] = [];
  let posts = 0;
  const serve = async (_: string, body?: { action: string; id: string; text: string; sendAt: number }) => {
    const fate = fates.shift() ?? "fine";
    if (fate === "never arrives") throw new TypeError("offline");
    if (fate === "refused") throw Object.assign(new Error("sent"), { status: 404 });
    if (body?.action === "create") kept.push({ id: `s${++posts}`, text: body.text, sendAt: body.sendAt, status: "" });
    if (body?.action === "cancel") kept.splice(0, kept.length, ...kept.filter(({ id }) => id !== body.id));
    if (fate === "lost on the way back") throw new TypeError("offline");
    return { scheduled: [...kept] };
  };
  const messages = createScheduledMessages(serve as Api, "dm", "a~b");
  return { messages, kept, fates };
}

test("a message whose answer was lost is found on the server, not sent twice", async () => {
  const { messages, kept, fates } = createChat();
  fates.push("lost on the way back");
  await messages.schedule("صباح الخير", at(9));
  expect(kept).toHaveLength(1);
  expect(messages.get()).toEqual(kept);

  // The same once more, on purpose.
  await messages.schedule("صباح الخير", at(9));
  expect(kept).toHaveLength(2);
});

test("when the list can't be read either, the next press looks first", async () => {
  const { messages, kept, fates } = createChat();
  fates.push("lost on the way back", "never arrives");
  await expect(messages.schedule("هلا", at(9))).rejects.toThrow("offline");
  fates.push("never arrives");
  await expect(messages.schedule("هلا", at(9))).rejects.toThrow("offline");
  await messages.schedule("هلا", at(9));
  expect(kept).toHaveLength(1);
});

test("another time, chosen after a failure, takes the place of the first", async () => {
  const { messages, kept, fates } = createChat();
  fates.push("lost on the way back", "never arrives");
  await expect(messages.schedule("هلا", at(9))).rejects.toThrow("offline");
  await messages.schedule("هلا", at(21));
  expect(kept.map(({ sendAt }) => sendAt)).toEqual([at(21)]);
});

test("a refusal is told, and a message that was taken back all the same is gone", async () => {
  const { messages, kept, fates } = createChat();
  fates.push("never arrives");
  await expect(messages.schedule("هلا", at(9))).rejects.toThrow("offline");
  expect(kept).toEqual([]);

  await messages.schedule("هلا", at(9));
  await messages.load();
  fates.push("never arrives");
  await expect(messages.cancel("s1")).rejects.toThrow("offline");
  fates.push("lost on the way back");
  expect(await messages.cancel("s1")).toBe(true);
  expect(messages.get()).toEqual([]);
  fates.push("refused");
  expect(await messages.cancel("s1")).toBe(false);
});
