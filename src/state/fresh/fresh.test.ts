/*
 * Runs the account's lists against requests that stay open until the test answers them by path, so
 * that late, refused and offline answers can be put in any order. `phone` holds the user id and
 * the clock that the code under test reads, and `become` and `pass` change them in the middle of a
 * load. The cases cover switching accounts, painting from kept copies, keeping unchanged records,
 * the clock offset and reloading after a change.
 */
import { expect, it, vi } from "vitest";
import type { ChatSummary, Person } from "../../core/records";
import { ApiError } from "../../core/server/answer";
import { createFresh, type Fresh } from "./fresh";

const chat = (id: string, part: Partial<ChatSummary> = {}): ChatSummary => ({
  scope: "dm",
  id,
  at: 1,
  text: "",
  unread: 0,
  ...part,
});
const person = (id: string): Person => ({ id, name: id });

/** The lists of one phone; every request and every read of the phone's own copies waits to be answered. */
function phone() {
  // One resolver per name: a second request under the same name replaces the first, which can then
  // no longer be answered.
  const waiting = new Map<string, (answer?: object | Error) => void>();
  const wait = (name: string) =>
    new Promise<never>((resolve, reject) =>
      waiting.set(name, (answer) => (answer instanceof Error ? reject(answer) : resolve(answer as never))),
    );
  let userId = "sara";
  let now = 1000;
  const onConfig = vi.fn();
  const onRole = vi.fn();
  const fresh = createFresh({
    now: () => now,
    api: wait,
    cached: wait,
    // The prefix keeps a read of the device's copy apart from a request for the same path, so each
    // is answered on its own.
    kept: (path) => wait(`kept ${path}`),
    userId: () => userId,
    onConfig,
    onRole,
  });
  // The entry is deleted before the wait, so a follow-up request that the answer sets off under
  // the same name stays registered. The timeout lets the promise continuations run before the test
  // looks at the result.
  const answer = async (name: string, body?: object | Error) => {
    waiting.get(name)?.(body);
    waiting.delete(name);
    await new Promise((resume) => setTimeout(resume));
  };
  // The id changes first, since `switchAccount` remembers it to notice a later switch.
  const become = (id: string) => {
    userId = id;
    return fresh.switchAccount();
  };
  const pass = (ms: number) => {
    now += ms;
  };
  return { fresh, answer, become, pass, onConfig, onRole };
}

it.each<[keyof Fresh & `load${string}`, string, object]>([
  ["loadSocial", "/social", { friends: [person("ali")], requests: [], pending: [] }],
  ["loadChats", "/chats", { chats: [chat("ali~sara")], folders: [{ id: "f1", name: "Family" }] }],
  ["loadGroups", "/groups", { groups: [{ id: "g1", name: "Friends" }] }],
  ["loadDashboard", "/dashboard", { unread: { dm: 3 } }],
  ["loadFeatures", "/features", { audio: true, video: true, adminLab: true, role: "owner" }],
  ["loadAdmin", "/admin", { summary: { users: 3 } }],
])("%s takes an answer over, unless another account is there by then", async (load, path, body) => {
  const { fresh, answer, become, onRole } = phone();
  const empty = fresh.get();
  void fresh[load]();
  await answer(path, body);
  expect(fresh.get()).not.toEqual(empty);

  // No await is needed: `switchAccount` empties the view before it waits for the kept lists.
  void become("omar");
  expect(fresh.get()).toEqual(empty);
  // Asked for as omar and answered as rana, so `load` drops it. The mock is cleared because the
  // features row reported its role in the first round.
  void fresh[load]();
  void become("rana");
  onRole.mockClear();
  await answer(path, body);
  expect(fresh.get()).toEqual(empty);
  expect(onRole).not.toHaveBeenCalled();
});

it("paints the lists of the phone first, all at once, and never over newer ones", async () => {
  const { fresh, answer, become } = phone();
  void become("sara");
  void fresh.loadChats();
  await answer("/chats", { chats: [chat("new")], folders: [] });
  // The server's chats are already listed, so this older copy must be passed over.
  await answer("kept /chats", { chats: [chat("old")], folders: [] });
  await answer("kept /social", { friends: [person("ali")], requests: [], pending: [] });
  await answer("kept /dashboard", { unread: { dm: 3 } });
  expect(fresh.get()).toMatchObject({ social: { friends: [] }, dashboard: undefined });
  // The last of the four kept reads; until it ends nothing is painted. It finds no copy, so groups
  // stay unlisted, and `socialSince` stays 0 because a kept graph counts as offline.
  await answer("kept /groups");
  expect(fresh.get()).toMatchObject({
    social: { friends: [{ id: "ali" }] },
    socialSince: 0,
    dashboard: { unread: { dm: 3 } },
    listed: { chats: true, social: true, groups: false },
  });
  expect(Object.keys(fresh.get().chats)).toEqual(["dm:new"]);
});

it("tells nobody of an answer without news, and keeps the record of every row that is the same", async () => {
  const { fresh, answer } = phone();
  const poll = async (...chats: ChatSummary[]) => {
    void fresh.loadChats();
    await answer("/chats", { chats, folders: [] });
    return fresh.get().chats;
  };
  const first = await poll(chat("ali"), chat("omar"));
  const heard = vi.fn();
  fresh.subscribe(heard);
  await poll(chat("ali"), chat("omar"));
  expect(heard).not.toHaveBeenCalled();
  // Only omar's row differs, so ali's must be the very same object, which `toBe` checks by
  // identity.
  const next = await poll(chat("ali"), chat("omar", { unread: 1 }));
  expect(heard).toHaveBeenCalledOnce();
  expect(next["dm:ali"]).toBe(first["dm:ali"]);
});

it("knows since when the people are the server's own", async () => {
  const { fresh, answer } = phone();
  const since = async (part: object) => {
    void fresh.loadSocial();
    await answer("/social", { friends: [], requests: [], pending: [], ...part });
    return fresh.get().socialSince;
  };
  // An offline answer is shown but doesn't count as the server's own; the next one sets the
  // phone's time, 1000.
  expect(await since({ offline: true })).toBe(0);
  expect(await since({})).toBe(1000);
});

it("lets go of everybody's addresses when the panel is refused, but not when the network is gone", async () => {
  const { fresh, answer } = phone();
  const load = async (body: object | Error) => {
    // Turns a rejection into its message, so the test can see that `loadAdmin` still throws after
    // it has dealt with the failure.
    const loading = fresh.loadAdmin().catch((error: Error) => error.message);
    await answer("/admin", body);
    return loading;
  };
  const row = (id: string, seen_at = 1) => ({ id, name: id, active: true, seen_at });
  await load({ users: [row("ali"), row("omar")] });
  const [ali] = fresh.get().admin?.users ?? [];
  await load({ users: [row("ali"), row("omar", 2)] });
  expect(fresh.get().admin?.users?.[0]).toBe(ali);
  expect(await load(new Error("down"))).toBe("down");
  expect(fresh.get().admin?.users).toHaveLength(2);
  // Only a 401 or 403 empties the panel; the plain error before it left both rows in place.
  expect(await load(new ApiError("لا", 403))).toBe("لا");
  expect(fresh.get().admin).toBeUndefined();
});

it("keeps the last configuration when the next one doesn't come", async () => {
  const { fresh, answer, onConfig } = phone();
  const load = async (body: object | Error) => {
    const loading = fresh.reloadConfig();
    await answer("/config", body);
    return loading;
  };
  await load({ serverTime: 4000, minBuild: 5 });
  // Asked and answered at 1000, so the offset is 4000 - 1000 = 3000. `serverTime` is taken out of
  // the kept configuration.
  expect(fresh.get()).toMatchObject({ config: { minBuild: 5 }, clockOffset: 3000 });
  expect(await load(new Error("down"))).toBeUndefined();
  expect(fresh.get().config).toEqual({ minBuild: 5 });
  expect(onConfig).toHaveBeenCalledOnce();
});

it("knows the server's clock, and takes a slow answer for no other one", async () => {
  const { fresh, answer, pass } = phone();
  const load = async (serverTime: number, ms: number) => {
    const loading = fresh.reloadConfig();
    pass(ms);
    await answer("/config", { serverTime });
    await loading;
    return fresh.get().clockOffset;
  };
  // Asked at 1000 and answered at 10000, the offset lies between -8500 and 500, so 0 still fits
  // and stays.
  expect(await load(1_500, 9_000)).toBe(0);
  expect(await load(70_000, 0)).toBe(60_000);
  // The range is now 60000 to 69000. The known 60000 fits, where taking the middle would have
  // moved the clock to 64500.
  expect(await load(79_000, 9_000)).toBe(60_000);
});

it("reads the chats again after a change, which is done though they don't come, and passes a refusal on", async () => {
  const { fresh, answer } = phone();
  const saving = fresh.saveChatPrefs("dm", "ali", { pinned: true });
  // The change and the reload after it use the same path, so the first answer ends the change and
  // the second brings the list.
  await answer("/chats", {});
  await answer("/chats", { chats: [chat("ali", { pinnedAt: 5 })] });
  await saving;
  expect(fresh.get().chats["dm:ali"]?.pinnedAt).toBe(5);
  const made = fresh.folderAction({ action: "folder.create", name: "x" });
  await answer("/chats", {});
  // The reload fails, yet `made` resolves: `showDone` asks once more without waiting, and the next
  // answer serves that request.
  await answer("/chats", new Error("late"));
  await made;
  await answer("/chats", { folders: [{ id: "1", name: "x" }] });
  expect(fresh.get().folders).toHaveLength(1);
  // The expectation is attached before the answer, so the rejection already has a handler when it
  // comes. Here the change itself fails, so no reload follows.
  const refused = expect(fresh.folderAction({ action: "folder.create", name: "x" })).rejects.toThrow("full");
  await answer("/chats", new Error("full"));
  await refused;
});
