/*
 * Runs MessageSync through a real NativeMessageStore, with a message database, sealing, server and
 * clock held in memory. A test sets the server's next answer through `page`, `delta` or `offline`,
 * calls the sync, then compares the view returned, the paths asked for and the rows and writes
 * that reached the database. `phone.start()` builds a new MessageSync over the same database, so
 * opening a chat through it shows what was stored and not what memory still held. The clock moves
 * only when a test changes `phone.now`, and `phone.session` is the generation that outdates work
 * begun earlier.
 */
import { describe, expect, it } from "vitest";
import type { MessageDbPlugin, RowChange, StoredState } from "../device";
import type { Message, MessagesAnswer } from "../records";
import { pageLeavesGap } from "./merge";
import { NativeMessageStore } from "./nativeStore";
import { MessageSync } from "./sync";

const MINUTE = 60_000;
const START = 1_700_000_000_000;

/** Messages number `from` to `to`, a second apart. */
const messages = (from: number, to: number, more: Partial<Message> = {}): Message[] =>
  Array.from({ length: to - from + 1 }, (_, index) => {
    const number = from + index;
    // The padding makes ids sort as text in the order of their numbers, and `numbers` can read
    // them back: 7 becomes "m0007", then 7 again.
    return { id: `m${String(number).padStart(4, "0")}`, created_at: START + number * 1000, sender: "sara", ...more };
  });
const numbers = (rows: Message[] = []) => rows.map(({ id }) => Number(id.slice(1)));
const ends = (rows: Message[] = []) => [numbers(rows)[0], numbers(rows).at(-1)];

type Row = RowChange["upsert"][number];
type Place = { at: number; id: string };
/**
 * Ties in time are settled by id, so rows have one fixed order and a place can be compared with a
 * row it names.
 */
const order = (one: Place, other: Place) => one.at - other.at || (one.id < other.id ? -1 : Number(one.id > other.id));

/** The phone's message database, in memory. */
function createMessageDb() {
  const chats = new Map<string, { rows: Row[]; state: StoredState }>();
  const writes: RowChange[] = [];
  const chatOf = ({ owner, chat }: { owner: string; chat: string }) => {
    // Both parts go into the key, so two owners never share the rows of a chat with the same name.
    const key = JSON.stringify([owner, chat]);
    if (!chats.has(key)) chats.set(key, { rows: [], state: {} });
    return chats.get(key) as { rows: Row[]; state: StoredState };
  };
  const plugin: MessageDbPlugin = {
    ping: async () => ({}),
    read: async (request) => {
      const { rows, state } = chatOf(request);
      // Rows are held oldest first, so the cut from the end gives the newest ones, still in
      // ascending order.
      return { rows: rows.slice(-request.limit), state };
    },
    async apply(change) {
      writes.push(change);
      const { replace, dropBefore, upsert, removeIds = [], removeSenders = [], clearedAt = 0, now = 0 } = change;
      const held = chatOf(change);
      // Both ends of the range belong to it, and without `toAt` it reaches up to the newest row.
      const isReplaced = (row: Row) =>
        replace !== undefined &&
        order(row, { at: replace.fromAt, id: replace.fromId }) >= 0 &&
        (replace.toAt === undefined || order(row, { at: replace.toAt, id: replace.toId ?? "" }) <= 0);
      // The order matters. Old rows go before the new ones are added, or a replaced range would
      // swallow its own replacement. Removals, clearing and expiry come after, so they also apply
      // to rows that arrive in the same change. The cut to `keep` needs sorted rows to drop the
      // oldest.
      held.rows = held.rows
        .filter((row) => !isReplaced(row) && !(dropBefore && order(row, dropBefore) < 0))
        .filter((row) => !upsert.some(({ id }) => id === row.id))
        .concat(upsert)
        .filter((row) => !removeIds.includes(row.id) && !removeSenders.includes(row.sender) && row.at > clearedAt)
        .filter((row) => !row.expires || row.expires > now)
        .sort(order)
        .slice(-change.keep);
      // Only the keys named in the change are overwritten, so a write of `syncedAt` alone leaves
      // the rest of the state as it was.
      Object.assign(held.state, change.state);
    },
    // The place itself is left out, and the rows nearest to it are the ones returned.
    older: async ({ at, id, limit, ...request }) => ({
      rows: chatOf(request)
        .rows.filter((row) => order(row, { at, id }) < 0)
        .slice(-limit),
    }),
    clear: async ({ owner, chat }) => chats.delete(JSON.stringify([owner, chat])),
    wipe: async () => chats.clear(),
  };
  return { plugin, writes, rows: () => [...chats.values()].flatMap(({ rows }) => rows) };
}

/** Says whether every value of a batch was begun before the first was done. */
function createSealing() {
  // Counts the calls now between their start and their end. `open` raises it before its first
  // await, so 300 calls started together reach 300, while calls awaited one by one never pass 1.
  let open = 0;
  const sealing = {
    mostAtOnce: 0,
    async seal(key: string, value: unknown) {
      return JSON.stringify([key, value]);
    },
    async open(key: string, body: unknown) {
      sealing.mostAtOnce = Math.max(sealing.mostAtOnce, ++open);
      await Promise.resolve();
      open--;
      const [sealedFor, value] = JSON.parse(String(body));
      // The key was sealed in with the value, so a body moved to another row opens as undefined.
      return sealedFor === key ? value : undefined;
    },
  };
  return sealing;
}

/**
 * The closures read `phone.owner`, `phone.now`, `phone.session` and `phone.answer` at each call,
 * so a test can change them under a sync that is already running.
 */
function createPhone() {
  const db = createMessageDb();
  const sealing = createSealing();
  const phone = {
    db,
    sealing,
    now: START + 10 * MINUTE,
    session: 1,
    owner: "ali",
    paths: [] as string[],
    answer: (async () => ({ messages: [] })) as (path: string) => Promise<MessagesAnswer>,
    start: () =>
      new MessageSync({
        store: new NativeMessageStore(db.plugin, () => phone.owner, sealing),
        request(path) {
          phone.paths.push(path);
          return phone.answer(path);
        },
        legacy: async () => ({ messages: [] }),
        forgetAnswer: async () => {},
        isOffline: (error) => error instanceof TypeError,
        generation: () => phone.session,
        clock: () => phone.now,
      }),
    /** Answers with a whole page. */
    page(rows: Message[], more: Partial<MessagesAnswer> = {}) {
      phone.answer = async () => ({ messages: rows, serverTime: phone.now, hasMore: true, ...more });
    },
    delta(rows: Message[], more: Partial<MessagesAnswer> = {}) {
      phone.answer = async () => ({ messages: rows, serverTime: phone.now, sync: true, ...more });
    },
    offline() {
      // `isOffline` above takes a TypeError for a lost connection; an error of another class
      // counts as a real refusal.
      phone.answer = async () => {
        throw new TypeError("Failed to fetch");
      };
    },
  };
  return phone;
}

/** A phone that has read messages 1 to 100 of a longer chat. */
async function readPhone() {
  const phone = createPhone();
  const sync = phone.start();
  phone.page(messages(1, 100));
  await sync.refresh("dm", "a b", 0);
  // Emptied in place, because the database goes on pushing to this same array. Tests then see only
  // the writes made after the first page.
  phone.db.writes.length = 0;
  return { phone, sync };
}

describe("what is asked of the server", () => {
  // The page arrived at START + 600,000 and its newest message, 100, was created at START +
  // 100,000; these are the two times in the delta query. At exactly five minutes the page is too
  // old, and the caller's own `since`, 7, is sent instead.
  it.each([
    [2, "&sync=1&afterCreated=1700000100000&since=1700000600000"],
    [4.9, "&sync=1&afterCreated=1700000100000&since=1700000600000"],
    [5, "&since=7"],
  ])("%s minutes after a page: %s", async (minutes, query) => {
    const { phone, sync } = await readPhone();
    phone.now += minutes * MINUTE;
    await sync.refresh("dm", "a b", 7);
    expect(phone.paths.at(-1)).toBe(`/messages?scope=dm&id=a%20b${query}`);
  });
});

describe("a delta", () => {
  it("brings new and edited messages and takes the hidden, blocked, cleared and expired ones away, here and on the device", async () => {
    const { phone, sync } = await readPhone();
    phone.delta(messages(101, 110, { sender: "omar" }).concat(messages(111, 111, { expires_at: phone.now + 1 })));
    await sync.refresh("dm", "a b", 0);

    // Steps past the expiry of message 111, which was set 1 ms after the first delta.
    phone.now += 10;
    phone.delta(messages(99, 99, { text: "edited" }), {
      changes: [
        { id: "m0098", kind: "hide" },
        { id: "m0097", kind: "delete" },
      ],
      blocked: ["omar"],
      cleared: START + 95_000,
    });
    const view = await sync.refresh("dm", "a b", 0);
    // Clearing up to START + 95,000 takes message 95 too, as its time equals the limit. Hiding
    // removes 98, blocking removes 101 to 110, and 111 has expired. Message 97 stays in the list,
    // since a change of kind "delete" doesn't take the row away.
    expect(numbers(view.messages)).toEqual([96, 97, 99, 100]);
    expect(view.messages[2]?.text).toBe("edited");

    const reopened = await phone.start().open("dm", "a b");
    expect(reopened?.messages).toEqual(view.messages);
  });

  it("never sets an old message that changed right above the rows held, as if nothing lay between", async () => {
    const phone = createPhone();
    const sync = phone.start();
    phone.page(messages(101, 200));
    await sync.refresh("dm", "a", 0);
    // Messages 6 to 100 aren't held, so adding 5 would make it look like the neighbour of 101.
    // Hiding 150 gives the delta a change to store without moving either end.
    phone.delta(messages(5, 5, { text: "edited" }), { changes: [{ id: "m0150", kind: "hide" }] });
    expect(ends((await sync.refresh("dm", "a", 0)).messages)).toEqual([101, 200]);
    expect(ends((await phone.start().open("dm", "a"))?.messages)).toEqual([101, 200]);
  });

  it("without news writes nothing, but the sync time every 20 seconds", async () => {
    const { phone, sync } = await readPhone();
    phone.delta(messages(100, 100), { blocked: [] });
    // Message 100 coming back unchanged is no news. The 20 seconds run from the last time written,
    // not from the last answer: the refresh at 19,999 ms writes nothing, and the one a millisecond
    // later does.
    phone.now += 19_999;
    await sync.refresh("dm", "a b", 0);
    expect(phone.db.writes).toEqual([]);
    phone.now += 1;
    await sync.refresh("dm", "a b", 0);
    expect(phone.db.writes).toEqual([
      { owner: "ali", chat: "dm:a b", keep: 500, upsert: [], now: phone.now, state: { syncedAt: phone.now } },
    ]);
  });
});

describe("a page", () => {
  // The phone holds 1 to 100 before each page. A page from 51 overlaps them, so 1 to 50 may stay;
  // one from 102 shares nothing with them. With `hasMore` false the page is the whole chat, and
  // what it lacks no longer exists.
  it.each([
    ["that follows on keeps what is older", messages(51, 150), true, [1, 150]],
    ["that leaves a gap starts again", messages(102, 201), true, [102, 201]],
    ["that is the whole chat drops what is older", messages(51, 150), false, [51, 150]],
    ["that is empty empties the chat", [], false, [undefined, undefined]],
  ])("%s", async (_, rows, hasMore, kept) => {
    const { phone, sync } = await readPhone();
    phone.now += 6 * MINUTE;
    phone.page(rows, { hasMore });
    await sync.refresh("dm", "a b", 0);
    expect(ends(phone.db.rows().map(({ id, at }) => ({ id, created_at: at })))).toEqual(kept);
    // `open` gives undefined for a chat without rows, so the empty case has no `hasMore` at all.
    expect((await sync.open("dm", "a b"))?.hasMore).toBe(kept[0] === undefined ? undefined : hasMore);
  });

  // A shared message is what proves that two stretches join: 1 to 5 and 6 to 9 count as a gap
  // while the server has more, although the numbers adjoin. Nothing lies between them when
  // `hasMore` is false, and an empty side or a page older than the rows leaves no gap either.
  it.each([
    [messages(1, 5), messages(6, 9), true, true],
    [messages(1, 5), messages(6, 9), false, false],
    [messages(1, 5), messages(5, 9), true, false],
    [messages(5, 9), messages(1, 4), true, false],
    [[], messages(6, 9), true, false],
    [messages(1, 5), [], true, false],
  ])("leaves a gap or not (%#)", (rows, page, hasMore, gap) => {
    expect(pageLeavesGap(rows, page, hasMore)).toBe(gap);
  });
});

it("opens a long chat from the device with its newest messages, unsealing them side by side", async () => {
  const { phone, sync } = await readPhone();
  phone.delta(messages(101, 450));
  await sync.refresh("dm", "a b", 0);
  const view = await phone.start().open("dm", "a b");
  // The view ends at 100 messages, 351 to 450, and the older rows still on the device make
  // `hasMore` true.
  expect([ends(view?.messages), view?.hasMore]).toEqual([[351, 450], true]);
  expect(phone.sealing.mostAtOnce).toBeGreaterThanOrEqual(300);
});

it("opens a chat at once while its refresh hangs", async () => {
  const { phone, sync } = await readPhone();
  // This request never settles, so an `open` that queued behind the refresh would hang as well.
  phone.answer = () => new Promise(() => {});
  sync.refresh("dm", "a b", 0);
  expect(ends((await sync.open("dm", "a b"))?.messages)).toEqual([1, 100]);
});

it("still offers older messages after the start of the chat was reached and the chat left", async () => {
  const phone = createPhone();
  const sync = phone.start();
  const page = messages(51, 150);
  phone.page(page);
  await sync.refresh("dm", "a", 0);
  phone.page(messages(1, 50), { hasMore: false });
  expect(await sync.older("dm", "a", page[0] as Message)).toEqual({ messages: messages(1, 50), hasMore: false });

  // The view shows 51 to 150 again, and 1 to 50 lie below it on the device. Knowing that the
  // server has nothing older must not hide them.
  expect((await sync.open("dm", "a"))?.hasMore).toBe(true);
  phone.delta([]);
  expect((await sync.refresh("dm", "a", 0)).hasMore).toBe(true);

  phone.offline();
  // The store returns 50 rows, fewer than a full page, so `hasMore` comes from the remembered
  // state: the server had said that nothing older exists.
  expect(await sync.older("dm", "a", page[0] as Message)).toEqual({
    messages: messages(1, 50),
    hasMore: false,
    offline: true,
  });
});

it("keeps no older page whose neighbours went while it was asked for: offline, the chat would have a hole", async () => {
  const { phone, sync } = await readPhone();
  phone.now += 6 * MINUTE;
  // Shares nothing with 1 to 100, so the chat starts again at 301 and message 21, asked about
  // below, is no longer held.
  phone.page(messages(301, 400));
  await sync.refresh("dm", "a b", 0);
  phone.delta(messages(401, 401));
  await sync.refresh("dm", "a b", 0);
  phone.page(messages(1, 20));
  await sync.older("dm", "a b", messages(21, 21)[0] as Message);
  phone.offline();
  const [first] = messages(301, 301);
  // Had 1 to 20 been stored, they would be returned here as if they came right before 301. With
  // nothing found, the network error is passed on.
  await expect(sync.older("dm", "a b", first as Message)).rejects.toThrow();
});

it("shows what it holds while offline, and passes every other failure on", async () => {
  const { phone, sync } = await readPhone();
  phone.offline();
  expect(await sync.refresh("dm", "a b", 0)).toMatchObject({ offline: true, messages: messages(1, 100) });
  // Being offline is forgiven only where rows are held; an unknown chat has nothing to show.
  await expect(sync.refresh("dm", "unknown", 0)).rejects.toThrow("Failed to fetch");
  phone.answer = () => Promise.reject(new Error("banned"));
  await expect(sync.refresh("dm", "a b", 0)).rejects.toThrow("banned");
  phone.delta(messages(101, 101));
  // The failures left the chat's rows and its queue usable: 101 is added, and the view of 100
  // messages now begins at 2.
  expect(ends((await sync.refresh("dm", "a b", 0)).messages)).toEqual([2, 101]);
});

it("clears a chat on the device whose row is not the one it was sealed as", async () => {
  const { phone } = await readPhone();
  const [first, second] = phone.db.rows() as [Row, Row];
  // `rows()` hands out the stored objects themselves, so this changes the database. A new start is
  // needed below, as the running sync would answer from memory.
  first.body = second.body;
  expect(await phone.start().open("dm", "a b")).toBeUndefined();
  expect(phone.db.rows()).toEqual([]);
});

it("doesn't keep a message too large to store, nor its earlier version", async () => {
  const { phone, sync } = await readPhone();
  phone.delta(messages(100, 100, { text: "x".repeat(200_000) }));
  expect((await sync.refresh("dm", "a b", 0)).messages.at(-1)?.text).toHaveLength(200_000);
  // Message 100 is missing after a restart. Leaving its earlier version would show outdated text
  // as if it were current.
  expect(ends((await phone.start().open("dm", "a b"))?.messages)).toEqual([1, 99]);
});

it("goes on without a store that failed, until the session ends", async () => {
  const { phone, sync } = await readPhone();
  const { apply } = phone.db.plugin;
  phone.db.plugin.apply = () => Promise.reject(new Error("disk full"));
  phone.delta(messages(101, 101));
  await sync.refresh("dm", "a b", 0);
  // The database works again, so the empty list of writes below shows that the sync itself stays
  // away from it. Message 101 is still in the view, because memory was updated before the write
  // failed.
  phone.db.plugin.apply = apply;
  phone.delta(messages(102, 102));
  expect(ends((await sync.refresh("dm", "a b", 0)).messages)).toEqual([3, 102]);
  expect(phone.db.writes).toEqual([]);

  phone.session++;
  await sync.wipe();
  phone.page(messages(1, 3));
  await sync.refresh("dm", "a b", 0);
  expect(phone.db.rows()).toHaveLength(3);
});

describe("when the account leaves", () => {
  async function signOut(phone: ReturnType<typeof createPhone>, sync: MessageSync) {
    // The generation rises before the wipe, so work still under way already counts as outdated and
    // can't put rows back into the emptied database.
    phone.session++;
    await sync.wipe();
    phone.owner = "omar";
  }

  /** A moment to wait for. */
  function createMoment<Value = void>() {
    let come = (_: Value) => {};
    // The promise runs its function at once, so `come` is already the real resolver when it is
    // returned.
    const comes = new Promise<Value>((resolve) => {
      come = resolve;
    });
    return { come, comes };
  }

  it("drops an answer that comes after it, and what waited behind", async () => {
    const { phone, sync } = await readPhone();
    const asked = createMoment();
    const answered = createMoment<MessagesAnswer>();
    phone.answer = () => {
      asked.come();
      return answered.comes;
    };
    // The names are caught right away, so neither rejection stays unhandled while the test waits
    // for other things. The second call queues behind the first.
    const late = sync.refresh("dm", "a b", 0).catch((error) => error.name);
    const waiting = sync.refresh("dm", "a b", 0).catch((error) => error.name);
    await asked.comes;
    await signOut(phone, sync);
    answered.come({ messages: messages(1, 100), hasMore: true, serverTime: phone.now });

    expect(await Promise.all([late, waiting])).toEqual(["AbortError", "AbortError"]);
    // One path is from `readPhone` and one from the late refresh. The waiting one failed before it
    // asked the server.
    expect(phone.paths).toHaveLength(2);
    expect(phone.db.rows()).toEqual([]);
    expect(await sync.open("dm", "a b")).toBeUndefined();
  });

  it("drops rows that are being sealed", async () => {
    const { phone, sync } = await readPhone();
    const { seal } = phone.sealing;
    const sealing = createMoment();
    const sealed = createMoment();
    // Reports that sealing has begun, then holds it until the test lets go, so the sign-out falls
    // between sealing and writing.
    phone.sealing.seal = async (key, value) => {
      sealing.come();
      await sealed.comes;
      return seal(key, value);
    };
    phone.delta(messages(101, 101));
    const refreshed = sync.refresh("dm", "a b", 0).catch((error) => error.name);
    await sealing.comes;
    await signOut(phone, sync);
    sealed.come();
    expect(await refreshed).toBe("AbortError");
    expect(phone.db.rows()).toEqual([]);
  });
});
