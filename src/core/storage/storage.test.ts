/*
 * Exercises the device storage against an in-memory phone: sealing and opening values, naming the
 * owner, and clearing what one account leaves before another comes. Tests write through
 * `createStorage` and then look at the raw `cache`, `keep` and `secureStore.entries` maps, so they
 * can tell what lies on the device from what `localRead` gives back. Several storages built on one
 * device stand for several tabs or launches, since they share those maps but not their in-memory
 * state. Order matters throughout: many cases start a write, let something overtake it, and then
 * await the slow one.
 */
import { describe, expect, it, vi } from "vitest";
import { createTestDevice, createTestSecureStore } from "../testDevice";
import { isPlainJson } from "./seal";
import { createStorage, OWN } from "./storage";

/**
 * The `undefined` keeps the default network answer. Both `shell` and a secure store are given
 * because sealing needs the store and the wipe of the native rows returns early without the shell.
 * The same `secureStore` object is returned, so a test can look into what the storage uses.
 */
function sealingPhone() {
  const secureStore = createTestSecureStore();
  const test = createTestDevice(undefined, { shell: true, secureStore });
  return { ...test, secureStore, storage: createStorage(test.device) };
}

/**
 * Wraps the number 1 in that many arrays: `nested(2)` is `[[1]]`. The two cases below pin the
 * depth limit, with 13 levels accepted and 14 refused.
 */
const nested = (levels: number): unknown => (levels ? [nested(levels - 1)] : 1);

// The refused values would not come back from JSON as they went in: NaN turns into null, a Date
// into a text, and a key holding undefined vanishes. `write` stores such values as they are
// instead of sealing them, so a wrong true here would lose data.
it.each([
  ["a text", true],
  [null, true],
  [{ a: [1, { b: false }] }, true],
  [nested(13), true],
  [nested(14), false],
  [Number.NaN, false],
  [{ at: new Date() }, false],
  [{ gone: undefined }, false],
  [[() => 1], false],
  [new Blob(["x"]), false],
  [new Uint8Array(2), false],
])("knows what survives as JSON: %o is %s", (value, plain) => {
  expect(isPlainJson(value)).toBe(plain);
});

describe("sealed values", () => {
  it("open under their own key only, and never look the same twice", async () => {
    const { storage } = sealingPhone();
    const value = { text: "مرحباً", many: "x".repeat(100_000) };
    const sealed = await storage.sealValue("k", value);
    expect(sealed).toMatch(/^zorva-enc:1:[\w+/]+=*$/);
    expect(await storage.sealValue("k", value)).not.toBe(sealed);
    expect(await storage.openSealedValue("k", sealed)).toEqual(value);
    // The key name is bound to the sealed text, so a value moved to another key can't be opened
    // there.
    expect(await storage.openSealedValue("j", sealed)).toBeUndefined();
    expect(await storage.openSealedValue("k", `${sealed}!`)).toBeUndefined();
    // A text with another version number is handed back untouched, not as undefined, so a value in
    // a format this code doesn't know isn't mistaken for a missing one.
    expect(await storage.openSealedValue("k", "zorva-enc:2:later")).toBe("zorva-enc:2:later");
  });

  it("are kept in the clear where the phone can't seal, but message rows never are", async () => {
    const test = createTestDevice();
    const storage = createStorage(test.device);
    await storage.localWrite("k", { a: 1 });
    expect(test.cache.get("k")).toEqual({ a: 1 });
    // The cache may fall back to clear values, but `rowSealing.seal` checks the secure store first
    // and throws, because `sealValue` alone would hand the row back unsealed.
    await expect(storage.rowSealing.seal("k", 1)).rejects.toThrow("sealing unavailable");
  });

  it("stand in the order of the writes, whichever is sealed first", async () => {
    const { storage } = sealingPhone();
    let goOn = () => {};
    const wait = new Promise<void>((resolve) => (goOn = resolve));
    // Holds up the first encryption alone. The inner call reaches the real `encrypt`, since the
    // one-time mock is used up by then.
    vi.spyOn(crypto.subtle, "encrypt").mockImplementationOnce(async (...sealing) => {
      await wait;
      return crypto.subtle.encrypt(...sealing);
    });
    const slow = storage.localWrite("chat", ["a long list"]);
    // This later write finishes while the list still waits. When `goOn` releases the list, its
    // entry in `writes` is no longer the newest, so it is dropped and null stays.
    await storage.localWrite("chat", null);
    goOn();
    await slow;
    expect(await storage.localRead("chat")).toBeNull();
  });

  it("replace what was stored before, but not what was written meanwhile", async () => {
    const { storage, cache } = sealingPhone();
    const file = new Blob(["wallpaper"]);
    // Set straight into the cache, past the storage, so `writes` knows none of these keys: a clear
    // value, a Blob that isn't JSON, a text of another sealed version, and one about to be
    // replaced.
    cache.set("old", { a: 1 }).set("file", file).set("later", "zorva-enc:2:x").set("fresh", "stale");
    const sealing = storage.sealLegacyCache();
    // Runs while the sealing pass is still waiting for the secure store. `localWrite` notes the
    // key in `writes` at once, which makes the pass leave "fresh" alone instead of putting "stale"
    // back.
    await storage.localWrite("fresh", "new");
    await sealing;
    expect(cache.get("old")).toMatch(/^zorva-enc:1:/);
    expect(await storage.localRead("old")).toEqual({ a: 1 });
    expect(await storage.localRead("fresh")).toBe("new");
    expect(cache.get("file")).toBe(file);
    expect(cache.get("later")).toBe("zorva-enc:2:x");
  });
});

it("names the owner after the session, then the identity service, then nobody", () => {
  const { device, phone } = createTestDevice();
  const storage = createStorage(device);
  expect(storage.deviceOwner()).toBe("guest");
  phone.user = "sara";
  expect(storage.snapshotKey("room", "7")).toBe("sara:snap:room:7");
  storage.setSessionIdentity("omar");
  expect(storage.deviceOwner()).toBe("omar");
  // An empty identity ends the session's claim to the name, and the identity service's user counts
  // again.
  storage.setSessionIdentity("");
  expect(storage.deviceOwner()).toBe("sara");
});

describe("the wipe", () => {
  it("leaves nothing, whatever one part does, and sealing goes on with a new key", async () => {
    const { storage, cache, secureStore, device } = sealingPhone();
    const wiped: string[] = [];
    // The wipe calls nothing else of the message database, so the cast lets one method stand for
    // it.
    device.native.messageDb = { wipe: async () => void wiped.push("rows") } as never;
    storage.onSessionWipe(() => {
      wiped.push("first");
      // A throw from one hook must not stop the hooks after it or the clearing of the stores,
      // hence "second" and "rows" in the expected list.
      throw new Error("broken");
    });
    storage.onSessionWipe(() => wiped.push("second"));
    await storage.localWrite("sara:/chats", [1]);
    secureStore.entries.set("sign-in", "sara");
    const sealed = await storage.sealValue("k", 1);
    await storage.wipeLocalSession();
    expect(wiped).toEqual(["first", "second", "rows"]);
    expect(cache.size + secureStore.entries.size).toBe(0);
    // Clearing the secure store also replaced the data key, so a sealed text that survived
    // elsewhere can't be opened any more, while new values seal and open with the new key.
    expect(await storage.openSealedValue("k", sealed)).toBeUndefined();
    expect(await storage.openSealedValue("k", await storage.sealValue("k", 2))).toBe(2);
  });

  it("drops what began before it, and what the screens of the old account still write during it", async () => {
    const { storage, cache } = sealingPhone();
    storage.setSessionIdentity("sara");
    const began = storage.generation();
    // Hooks run in the middle of the wipe, so this write stands for a screen that saves its state
    // as it closes. It must not land in the emptied cache.
    storage.onSessionWipe(() => storage.localWrite("sara:snap", "last words"));
    const slow = storage.localWrite("sara:/chats", [1]);
    await storage.wipeLocalSession();
    await slow;
    // Passing `began` marks the value as fetched before the wipe. The generation has moved on, so
    // `localWrite` returns without touching the cache; the write below takes the current
    // generation and is kept.
    await storage.localWrite("sara:/social", [2], began);
    expect([...cache.keys()]).toEqual([]);
    await storage.localWrite("guest:/config", 3);
    expect([...cache.keys()]).toEqual(["guest:/config"]);
  });

  it("comes before another account, in whatever way the last one has left, and in one tab alone", async () => {
    const { device, keep, secureStore } = sealingPhone();
    // Every call makes a new storage on the same device, as a reload or a second tab would. The
    // owner is noted in `keep`, which they share.
    const open = (account: string) => {
      const storage = createStorage(device);
      storage.setSessionIdentity(account);
      return storage;
    };
    const sara = open("sara");
    await sara.localWrite("assistant:draft", "a secret");
    keep.set(`${OWN}draft`, "another");
    for (const game of ["draw", "kingdoms", "detective"]) keep.set(`zorva.${game}.campaign.v1`, "won");
    secureStore.entries.set("sign-in", "omar");
    sara.setSessionIdentity("");
    // The same account after a sign-out finds its draft, its own keys and the games, because the
    // noted owner still matches.
    expect(await open("sara").localRead("assistant:draft")).toBe("a secret");
    expect(keep.get(`${OWN}draft`)).toBe("another");
    expect([...keep.values()].filter((value) => value === "won")).toHaveLength(3);

    const omar = open("omar");
    // Read without awaiting: the key-value entries are removed while the identity is being set,
    // before the asynchronous clearing of the cache ends.
    expect(keep.get(`${OWN}draft`)).toBeUndefined();
    expect([...keep.values()]).not.toContain("won");
    expect(await omar.localRead("assistant:draft")).toBeUndefined();
    await omar.localWrite("assistant:draft", "his own");
    // The first tab hears of the change last. It compares with the owner noted on the device,
    // already "omar", and not with its own memory of "sara"; otherwise it would clear what he has
    // just written.
    sara.setSessionIdentity("omar");
    expect(await sara.localRead("assistant:draft")).toBe("his own");
    // A change of account leaves the secure store alone, since the new sign-in may already be in
    // it. `wipeLocalSession` does clear it.
    expect(secureStore.entries.get("sign-in")).toBe("omar");
  });

  it("takes the last account's games once, and not the new one's at every start where the cache can't be emptied", () => {
    const { device, keep } = createTestDevice();
    // The owner is noted anew only after the cache was emptied, so here it stays "sara" for good,
    // and each start as "omar" tries the clearing again.
    device.cache.clear = () => Promise.reject(new Error("broken"));
    const open = (account: string) => createStorage(device).setSessionIdentity(account);
    open("sara");
    open("omar");
    keep.set("zorva.draw.stats.v1", "his own");
    // The player was noted as "omar" when the games were first taken, so this start keeps them
    // although the owner still reads "sara". Opening as "sara" then differs from the player and
    // takes them.
    open("omar");
    expect(keep.get("zorva.draw.stats.v1")).toBe("his own");
    open("sara");
    expect(keep.get("zorva.draw.stats.v1")).toBeUndefined();
  });

  it("isn't needed for an answer to miss its account: another identity is enough", () => {
    const { device, phone } = createTestDevice();
    const storage = createStorage(device);
    const guest = storage.generation();
    phone.user = "sara";
    const sara = storage.generation();
    expect(sara).not.toBe(guest);
    storage.setSessionIdentity("sara");
    // The session now names the same account as the identity service did, so answers already under
    // way for "sara" remain valid.
    expect(storage.generation()).toBe(sara);
    storage.setSessionIdentity("souad", "sara");
    expect(storage.generation()).toBeGreaterThan(sara);
    phone.user = "omar";
    // NaN equals nothing, itself included. While the service's user contradicts the one given with
    // the session, the check in `localWrite` therefore refuses every write, even one that began a
    // moment ago.
    expect(storage.generation()).toBeNaN();
  });
});
