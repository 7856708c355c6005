/*
 * Runs the scheduled messages of one chat against a small server in memory, to see what becomes of
 * a text when a request or its answer is lost. In `createChat`, `kept` is what the server has,
 * `fates` holds the outcomes of the coming requests, and `box` stands for the text box that a
 * recalled text returns to. Each `open` builds a new store on the same storage, so opening again
 * shows what outlives a closed dialog. Loading the list uses up a fate too, so the tests push
 * theirs after `open`.
 */
import { describe, expect, test } from "vitest";
import type { Api } from "../../core/server/server";
import { createTestDevice } from "../../core/testDevice";
import { createScheduledMessages, type ScheduledMessage, scheduleSendPresets } from "./scheduledMessages";

/**
 * Months count from 0, so this is May 2026, in local time like the presets.
 */
const at = (hour: number, minute = 0, day = 1) => new Date(2026, 4, day, hour, minute).getTime();

// Tonight means 21:00 and has to be more than 90 minutes away: at 19:00 it's 120, at 19:30 exactly
// 90, which isn't enough, and at 23:00 it has passed.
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

type Fate = "lost on the way back" | "never arrives" | "fine";

/** A server whose next answers are lost, after or before the request has done its work. */
function createChat() {
  const { device, pass } = createTestDevice();
  const kept: ScheduledMessage[] = [];
  const clock = { now: at(8) };
  const fates: Fate[] = [];
  const box: string[] = [];
  let posts = 0;
  const serve = async (_: string, body?: { action: string; id: string; text: string; sendAt: number }) => {
    const fate = fates.shift() ?? "fine";
    // Thrown before `kept` is touched, whereas the other loss is thrown after the change. The
    // caller sees the same error both times and has to find out from the list.
    if (fate === "never arrives") throw new TypeError("offline");
    if (body?.action === "create") kept.push({ id: `s${++posts}`, text: body.text, sendAt: body.sendAt, status: "" });
    if (body?.action === "cancel") {
      const index = kept.findIndex(({ id }) => id === body.id);
      // The one error here with a status: it's an answer, not a lost request, and the store treats
      // the two differently.
      if (index < 0) throw Object.assign(new Error("sent or taken back"), { status: 404 });
      kept.splice(index, 1);
    }
    if (fate === "lost on the way back") throw new TypeError("offline");
    // A copy, so that later changes to `kept` reach the store only through another request.
    return { scheduled: [...kept] };
  };
  /** The dialog opens, and has loaded its list. */
  async function open() {
    const deps = { api: serve as Api, storage: device.storage, now: () => clock.now };
    const messages = createScheduledMessages(deps, "dm", "a~b");
    // The box has room for one text. `push` returns the new length, so a text that was taken gives
    // true, and a box in use gives false.
    const close = messages.open((text) => box.length === 0 && box.push(text) > 0);
    await pass(0);
    return { ...messages, close };
  }
  return { open, kept, fates, box, clock, storage: device.storage };
}

test("a message whose answer was lost is found on the server, not sent twice", async () => {
  const { open, kept, fates } = createChat();
  const messages = await open();
  // The create takes this fate, and the list read after it is fine. It shows the text under an id
  // that wasn't there before, so `schedule` resolves without a second create.
  fates.push("lost on the way back");
  await messages.schedule("صباح الخير", at(9));
  expect(kept).toHaveLength(1);
  expect(messages.get()).toEqual(kept);

  // The same once more, on purpose.
  await messages.schedule("صباح الخير", at(9));
  expect(kept).toHaveLength(2);
});

test("when the list can't be read either, the next press looks first", async () => {
  const { open, kept, fates } = createChat();
  const messages = await open();
  // One fate for the create, one for the list that is read to check on it.
  fates.push("lost on the way back", "never arrives");
  await expect(messages.schedule("هلا", at(9))).rejects.toThrow("offline");
  // This press gets no further than reading the list, so nothing new is created although its
  // outcome is an error again.
  fates.push("never arrives");
  await expect(messages.schedule("هلا", at(9))).rejects.toThrow("offline");
  await messages.schedule("هلا", at(9));
  expect(kept).toHaveLength(1);
});

test("another time, chosen after a failure, takes the place of the first", async () => {
  const { open, kept, fates } = createChat();
  const messages = await open();
  fates.push("lost on the way back", "never arrives");
  await expect(messages.schedule("هلا", at(9))).rejects.toThrow("offline");
  // The list now shows the message for 9:00, which is withdrawn before the one for 21:00 is
  // created.
  await messages.schedule("هلا", at(21));
  expect(kept.map(({ sendAt }) => sendAt)).toEqual([at(21)]);
});

describe("a text that is taken back", () => {
  /** `isLeft`: the dialog closes before there is an answer. */
  async function takeBack(fates: Fate[], isLeft = false) {
    const chat = createChat();
    const message = { id: "s1", text: "هلا", sendAt: at(9), status: "" };
    chat.kept.push(message);
    const dialog = await chat.open();
    chat.fates.push(...fates);
    // `cancel` may reject when requests are lost. The tests look at the state it leaves behind, so
    // the error is dropped.
    const cancelled = dialog.cancel(message).catch(() => {});
    // The request is on its way, but its answer can't have been handled yet. Without a box to
    // return to, the text has to stay remembered in storage.
    if (isLeft) dialog.close();
    await cancelled;
    return { ...chat, dialog };
  }

  // The first fate is for the cancel, a second one for the list that is read after it.
  test.each<{ fates: Fate[] }>([
    { fates: ["fine"] },
    { fates: ["fine", "never arrives"] },
    { fates: ["lost on the way back"] },
    { fates: ["lost on the way back", "never arrives"] },
    { fates: ["never arrives"] },
    { fates: ["never arrives", "never arrives"] },
  ])("is in the box once it's gone from the list: $fates", async ({ fates }) => {
    for (const isLeft of [false, true]) {
      const { open, dialog, box, kept } = await takeBack(fates, isLeft);
      // After a closed dialog a new store takes over, which knows of the recall from storage
      // alone.
      const { get, cancel } = isLeft ? await open() : dialog;
      // The message may still be shown, because the server has it or because the list couldn't be
      // read. Then it's taken back once more; otherwise the loop has nothing to do.
      for (const message of get()) await cancel(message);
      expect([box, get(), kept]).toEqual([["هلا"], [], []]);
    }
  });

  test("waits while something else is being written", async () => {
    const { open, box } = await takeBack(["lost on the way back", "never arrives"]);
    // The full box answers false at the next opening, so the text stays remembered until there is
    // room.
    box.push("شيء آخر");
    await open();
    expect(box).toEqual(["شيء آخر"]);
    box.length = 0;
    await open();
    expect(box).toEqual(["هلا"]);
  });

  test("isn't in the box once it was due: it may have been sent, and deleted since", async () => {
    const { open, kept, box, clock } = await takeBack(["never arrives", "never arrives"]);
    kept.length = 0;
    clock.now = at(9);
    await open();
    // Turning the clock back shows that the text was forgotten at the opening before, not just
    // held back while it was due.
    clock.now = at(8);
    await open();
    expect(box).toEqual([]);
  });

  test("is in the box after a lost answer when it had failed, and on a phone that keeps nothing", async () => {
    const { open, kept, fates, box, storage } = createChat();
    // Nothing can be written to storage, so the recall has to work from this store's memory.
    storage.setItem = () => {
      throw new Error("full");
    };
    // Its time, 7:00, is past at 8:00, but a failed message hasn't gone out, so its text may still
    // return to the box.
    const message = { id: "s1", text: "هلا", sendAt: at(7), status: "failed" };
    kept.push(message);
    const { cancel } = await open();
    fates.push("lost on the way back");
    await cancel(message);
    expect(box).toEqual(["هلا"]);
  });

  test("isn't in the box when another device was faster", async () => {
    const { open, kept, box } = createChat();
    const message = { id: "s1", text: "هلا", sendAt: at(9), status: "" };
    kept.push(message);
    const { cancel, get } = await open();
    // Stands for the other device. The cancel is then answered with 404 at the first try, which
    // means that this device didn't take the text back.
    kept.length = 0;
    await cancel(message);
    expect([box, get()]).toEqual([[], []]);
  });
});
