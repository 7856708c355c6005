/*
 * Drives the channels store against a small pretend server and a device whose clock and page the
 * test moves by hand. The helper open builds both, starts watching and gives out the mocks;
 * holdAnswers then keeps replies back so that a test can choose when they arrive. Most cases first
 * let the opening poll finish with pass(0), because its request would otherwise mix with those
 * they count or hold. Near the end a table checks how invitation links are read, without any
 * store.
 */
import { expect, it, vi } from "vitest";
import { ApiError, ConnectionError } from "../../core/server/answer";
import { createTestDevice } from "../../core/testDevice";
import { type Channel, createChannels } from "./createChannels";
import { channelToken } from "./link";

/**
 * The role "member" stands for a plain follower; an empty role makes a channel that was found but
 * isn't followed.
 */
const channel = (id: string, role = "member"): Channel => {
  return {
    id,
    name: id,
    description: "",
    visibility: "public",
    followerCount: 3,
    role,
    unread: 0,
    notifications: true,
  };
};

/** A server with these channels, whose answers can be held back. */
function open(...listed: Channel[]) {
  const { device, pass, show } = createTestDevice();
  const server = { listed, answer: undefined as (() => Promise<void>) | undefined };
  // What is found gets picked before the wait, so a held answer tells what the server knew when it
  // was asked, even if listed has changed since. That is how a stale answer comes about here.
  const ask = vi.fn(async (path: string, body?: { action: string; id?: string }) => {
    const { searchParams } = new URL(path, "https://app.test");
    const found = server.listed.filter(({ name }) => name.includes(searchParams.get("q") ?? ""));
    const one = server.listed.find(({ id }) => id === searchParams.get("id"));
    await server.answer?.();
    // A request with a body is an action. Following by token or creating sends no id, so both are
    // answered with "new"; a test that then opens the channel needs one of that id listed.
    if (body) return { id: body.id ?? "new" };
    if (!searchParams.has("id")) return { channels: found };
    if (!one) throw new ApiError("هذه القناة غير موجودة.", 404);
    return { channel: one, admins: [{ id: "layla", name: "ليلى", role: "owner" }] };
  });
  // The type never fits wherever a type is expected, which lets the one mock serve as both api and
  // cached. Its calls therefore count both.
  const api = ask as never;
  const [share, notify] = [vi.fn(), vi.fn()];
  const hosts = () => ["app.test"];
  const channels = createChannels({ device, server: { api, cached: api }, hosts, share, notify });
  // Watching polls at once and also marks the screen as shown, without which a channel that was
  // just followed or created wouldn't open.
  const stop = channels.watch();
  const names = () => channels.get().channels.map(({ name }) => name);
  return { channels, server, ask, share, notify, pass, show, stop, names };
}

/** Answers wait for the test, in their order. */
function holdAnswers(server: ReturnType<typeof open>["server"]) {
  const held: (() => void)[] = [];
  // Each request adds its own release, so held[0] lets the earliest one go.
  server.answer = () => new Promise((go) => held.push(go));
  return held;
}

// True means the invitation needn't be tried again: it was followed, or the server said it is
// gone. A lost connection gives false, as a later try may work.
it.each([
  [undefined, true],
  [new ApiError("رابط الدعوة غير صالح.", 404), true],
  [new ConnectionError("offline"), false],
])("an invitation that meets %s is done with: %s", async (failure, isDone) => {
  const { channels, server } = open(channel("new"));
  // The first poll has already asked by now, so the failure meets the follow request.
  if (failure) server.answer = () => Promise.reject(failure);
  expect(await channels.accept("a1".repeat(24))).toBe(isDone);
});

it("asks every ten seconds while it shows on a visible page, and redraws nothing when nothing is new", async () => {
  const { channels, ask, pass, show, stop } = open(channel("city"));
  await pass(0);
  const redraw = vi.fn();
  channels.subscribe(redraw);
  await pass(30_000);
  // One request at the start and one each at 10, 20 and 30 seconds make 4. Their answers equal
  // what the store has, so its subscribers hear nothing.
  expect([ask.mock.calls.length, redraw.mock.calls.length]).toEqual([4, 0]);
  show(false);
  await pass(60_000);
  expect(ask).toHaveBeenCalledTimes(4);
  // Showing the page again asks at once, which is the fifth request; after stop a further minute
  // brings none.
  show(true);
  stop();
  await pass(60_000);
  expect(ask).toHaveBeenCalledTimes(5);
});

it("finds what was typed last, however late the answers come", async () => {
  const { channels, server, ask, pass, names } = open(channel("city"), channel("cinema"));
  await pass(0);
  const held = holdAnswers(server);
  // "c" is asked right away. "ci" and "cin" find that request running and merely mark it outdated,
  // so "ci" is never sent.
  for (const query of ["c", "ci", "cin"]) channels.search(query);
  held[0]?.();
  await pass(0);
  // The answer for "c" is dropped and the list stays as it was, while the next request goes out
  // with "cin". With the opening poll that makes 3 in all.
  expect(names()).toEqual(["city", "cinema"]);
  held[1]?.();
  await pass(0);
  expect(names()).toEqual(["cinema"]);
  expect(ask).toHaveBeenCalledTimes(3);
});

it("shows what an action has changed, though a poll was on its way", async () => {
  const { channels, server, ask, pass } = open(channel("city"));
  await pass(0);
  channels.open(channel("city"));
  await pass(0);
  const held = holdAnswers(server);
  await pass(10_000);
  void channels.toggleNotifications();
  void channels.toggleNotifications(); // the second press finds it busy
  await pass(0);
  // The poll's list was picked before this change and still has notifications on. The action makes
  // the running load outdated, so it has to go round again.
  server.listed = [{ ...channel("city"), notifications: false }];
  // Letting one answer go can lead to another request, so this runs until none is left waiting.
  while (held.length > 0) {
    held.shift()?.();
    await pass(0);
  }
  expect(channels.get()).toMatchObject({ busy: false, open: { channel: { notifications: false } } });
  // Reads carry no body and drop out here, which leaves the actions alone.
  const posted = ask.mock.calls.flatMap(([, body]) => body ?? []);
  expect(posted).toEqual([{ action: "notifications", id: "city", enabled: false }]);
});

it("opens a followed channel at once and follows a found one first; one that is deleted closes", async () => {
  const { channels, server, ask, notify, pass } = open(channel("city"), channel("zorva", ""));
  await pass(0);
  channels.open(channel("city"));
  // No time has passed yet: the channel given is shown as it is, and its admins follow with the
  // server's answer.
  expect(channels.get().open?.channel.id).toBe("city");
  await pass(0);
  expect(channels.get().open?.admins).toHaveLength(1);
  channels.close();
  channels.open(channel("zorva", ""));
  expect(channels.get().open).toBeUndefined();
  await pass(0);
  expect(ask).toHaveBeenCalledWith("/channels", { action: "follow", id: "zorva" });
  expect(channels.get().open?.channel.id).toBe("zorva");
  // The next poll still gets its list but meets a 404 for the open channel, which closes it and
  // tells the person once. The poll after that has nothing open, succeeds and clears the error.
  server.listed = [channel("city")];
  await pass(10_000);
  expect(channels.get()).toMatchObject({ open: undefined, error: "هذه القناة غير موجودة." });
  expect(notify.mock.calls).toEqual([["هذه القناة غير موجودة."]]);
  await pass(10_000);
  expect(channels.get().error).toBe("");
});

it.each([
  ["owner", "delete"],
  ["member", "unfollow"],
])("leaves as %s by %s, and says in its place what went wrong", async (role, action) => {
  const { channels, server, ask, share, pass } = open(channel("city", role));
  channels.open(channel("city", role));
  await pass(0);
  server.answer = () => Promise.reject(new Error("لا شبكة."));
  expect(await channels.leave()).toBe("لا شبكة.");
  // The channel closes after the server has agreed, so a failed attempt leaves it open.
  expect(channels.get().open).toBeDefined();
  server.answer = undefined;
  share.mockRejectedValueOnce(new DOMException("Share canceled", "AbortError"));
  await channels.invite();
  expect(channels.get().error).toBe("");
  expect(await channels.leave()).toBe("");
  expect(ask).toHaveBeenCalledWith("/channels", { action, id: "city" });
  expect(channels.get().open).toBeUndefined();
});

it("keeps nothing of an account that has left, nor a late answer", async () => {
  const { channels, server, pass } = open(channel("city"));
  await pass(0);
  const held = holdAnswers(server);
  channels.open(channel("city"));
  // start gives back the function that ends the account's time; the second pair of brackets calls
  // it while an answer is still held.
  channels.start()();
  for (const go of held) go();
  await pass(0);
  expect(channels.get()).toMatchObject({ channels: [], open: undefined, isKnown: false });
});

/**
 * 48 lowercase hex digits, the one form that channelToken takes. In the table, capitals and 47
 * digits fail on that form, a foreign host fails before its token is looked at, and "city" is no
 * address at all.
 */
const TOKEN = "0123456789abcdef".repeat(3);
it.each([
  [`https://app.test/?channel=${TOKEN}`, TOKEN],
  [`  https://app.test/?channel=${TOKEN} `, TOKEN],
  [`https://app.test/?channel=${TOKEN.toUpperCase()}`, "رابط القناة غير صالح."],
  [`https://app.test/?channel=${TOKEN.slice(1)}`, "رابط القناة غير صالح."],
  [`https://other.test/?channel=${TOKEN}`, "استخدم رابط قناة زورفا."],
  ["city", "رابط القناة غير صالح."],
])("reads the invitation %s", (text, expected) => {
  // Gives the token or the words of the error, so one expected column serves both outcomes.
  const read = () => {
    try {
      return channelToken(text, ["app.test"]);
    } catch (error) {
      return (error as Error).message;
    }
  };
  expect(read()).toBe(expected);
});

it("creates a channel once, though the answer got lost", async () => {
  const { channels, server, ask, pass } = open(channel("city", "owner"));
  await pass(0);
  server.answer = async () => {
    server.answer = undefined;
    // The server has made the channel although its answer fails. The lookup finds it by the
    // draft's trimmed name, the owner's role and an id that wasn't listed before.
    server.listed.push({ ...channel("new", "owner"), name: "cinema" });
    throw new Error("no network");
  };
  await channels.create({ name: "cinema ", description: "", visibility: "private" });
  expect(channels.get().open?.channel.id).toBe("new");
  expect(ask.mock.calls.filter(([, body]) => body)).toHaveLength(1);
});

it("calls a channel made, though nothing comes after the word of it", async () => {
  const { channels, server, pass } = open();
  await pass(0);
  // The create request gets through and makes whatever is asked afterwards fail, both opening the
  // new channel and reloading the list. Neither failure may turn up in what create returns, or the
  // person would make the channel again.
  server.answer = async () => {
    server.answer = () => Promise.reject(new Error("late"));
  };
  expect(await channels.create({ name: "cinema", description: "", visibility: "private" })).toBe("");
});
