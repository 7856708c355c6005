/*
 * Clears chats on a test device with an api whose answers are held back until the test releases
 * them. That shows the mark taken from the summary before the server's, and lets the account
 * change while an answer is still due.
 */
import { expect, it } from "vitest";
import type { AppUser } from "../../core/records";
import { createStore } from "../../core/store";
import { createTestDevice } from "../../core/testDevice";
import type { Account, AccountView } from "../../state/account/account";
import type { Fresh } from "../../state/fresh/fresh";
import { createClearedChats } from "./clearedChats";

const as = (id: string) => ({ user: { id } as AppUser }) as AccountView;

it("marks a cleared chat at once, then as the server has it, for its own account only", async () => {
  const { device, pass } = createTestDevice();
  const account = createStore(as("sara"));
  const forgotten: string[] = [];
  const answers: ((answer: object) => void)[] = [];
  const clearedChats = createClearedChats({
    ...device,
    account: account as never as Account,
    forget: async (key) => forgotten.push(key),
    fresh: { get: () => ({ chats: { "dm:ali~sara": { at: 12 } } }), loadChats: async () => ({}) } as never as Fresh,
    api: () => new Promise((resolve) => answers.push(resolve as never)),
  });
  clearedChats.start();
  const server = async (answer: object) => {
    // Releases the oldest open request, then lets the code that awaits it run on.
    answers.shift()?.(answer);
    await pass(0);
  };

  device.events.emit("chat-cleared", "dm:ali~sara");
  expect(clearedChats.get()).toEqual({ "dm:ali~sara": 12 });
  expect(forgotten).toEqual(["dm:ali~sara"]);
  // The time of clearing wins over the server's clock, so the mark is 15 and not 99.
  await server({ cleared: 15, serverTime: 99 });
  expect(clearedChats.get()).toEqual({ "dm:ali~sara": 15 });

  // This group has no summary, so only the answer could mark it, and that comes after the switch
  // to Omar and is dropped.
  device.events.emit("chat-cleared", "group:g1");
  account.set(as("omar"));
  await server({ serverTime: 20 });
  expect(clearedChats.get()).toEqual({});
  account.set(as("sara"));
  expect(clearedChats.get()).toEqual({ "dm:ali~sara": 15 });
});
