/*
 * Runs a simulated town in which one person receives a lasting and a disappearing message, closes
 * the chat and reloads, then reads everything the phone keeps before and after the expiry.
 */
import { expect, test } from "vitest";
import { createSimulatedTown } from "../../../dev/sim/town";
import { createPerson } from "../../../dev/storm/phone";

const HOUR = 3_600_000;

test.each([true, false])(
  "a message that has disappeared leaves a phone on which nobody opens its chat",
  async (shell) => {
    const town = createSimulatedTown({ seed: 1, people: ["sara", "ahmad"] });
    const { advance, clock, server } = town;
    const sara = createPerson(town, "sara", { shell });
    const chat = { scope: "dm", scopeId: "user-ahmad~user-sara" } as const;
    const tell = (body: object) =>
      server.control({ call: { as: "ahmad", path: "/messages", body: { ...chat, ...body } } });
    tell({ text: "يبقى" });
    // Comes between the two texts, so that only the second one is under the timer.
    tell({ action: "disappear", seconds: 3_600 });
    const { id } = tell({ text: "سر" }) as { id: string };
    tell({ action: "pin", id });
    sara.openChat(chat.scope, chat.scopeId);
    await advance(5_000);
    sara.closeChat();
    sara.reload();

    const { storage } = sara.app;
    const { cache, native } = sara.phone.device;
    const owner = storage.deviceOwner();
    /** all that is kept, as text */
    const kept = async () => {
      const read = async (key: IDBValidKey) => storage.localRead(String(key));
      // Without a native message database there are no rows to read, and the cache alone is
      // checked.
      const { rows, state } =
        (await native.messageDb?.read({ owner, chat: "dm:user-ahmad~user-sara", limit: 9 })) ?? {};
      // Sealed rows show their text only once opened, each under the name made of owner, chat and
      // row id.
      const sealed = await Promise.all([
        ...(rows ?? []).map((row) => storage.rowSealing.open(`row:${owner}:dm:${chat.scopeId}:${row.id}`, row.body)),
        storage.rowSealing.open(`meta:${owner}:dm:${chat.scopeId}`, state?.meta),
      ]);
      return JSON.stringify([await Promise.all((await cache.keys()).map(read)), sealed]);
    };
    // Proves that the text was kept at all; otherwise its absence later would mean nothing.
    expect(await kept()).toContain("سر");
    // Two hours are well past the timer of 3,600 seconds.
    await advance(2 * HOUR);
    await sara.app.chats.dropExpired(["dm:user-ahmad~user-sara"], clock.now());
    expect(await kept()).not.toContain("سر");
    expect(await kept()).toContain("يبقى");
  },
);
