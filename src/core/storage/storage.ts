import type { Device } from "../device";
import { readLocalJson, tryLocalJson } from "./localJson";
import { createSealing, isPlainJson, isSealed } from "./seal";
import { createSession } from "./session";

export type Storage = ReturnType<typeof createStorage>;

/** Whose things lie on the device. */
const OWNER_KEY = "zorva.owner";
/** What stands under such a key in the key-value storage goes with its account, too, whatever of the app is loaded. */
export const OWN = "zorva.own.";
/** What the games keep, under keys of their own. It waits for its player, through a sign-out too. */
const GAMES = ["zorva.draw.", "zorva.kingdoms.", "zorva.detective."];
/**
 * Whose games these are, once another account has come. It is noted at once: where the cache can't be emptied, the owner
 * never is. Open games begin anew when it changes.
 */
const PLAYER_KEY = "zorva.player";

/** What the app keeps on the device for the account that is signed in, and the wipe of it all. */
export function createStorage(device: Device) {
  const { cache, native, storage: keyValue } = device;
  const sealing = createSealing(device);
  const session = createSession(device);
  const { deviceOwner, generation } = session;
  const wipes: (() => unknown)[] = [];
  /** by key: the newest write of this run */
  const writes = new Map<string, object>();

  async function localRead<Value = unknown>(key: string): Promise<Value | undefined> {
    try {
      return (await sealing.openSealedValue(key, await cache.get(key))) as Value | undefined;
    } catch {
      return undefined;
    }
  }

  async function write(key: string, value: unknown, wanted: () => boolean): Promise<void> {
    try {
      const stored = isPlainJson(value) ? await sealing.sealValue(key, value) : value;
      if (wanted()) await cache.put(key, stored);
    } catch {
      // The cache is a convenience: what isn't kept is fetched again.
    }
  }

  /** `began` is the generation in which the value was fetched. */
  function localWrite(key: string, value: unknown, began: number = generation()): Promise<void> {
    if (began !== generation()) return Promise.resolve();
    const latest = {};
    writes.set(key, latest);
    // A short value is sealed sooner than the long one that it replaces.
    return write(key, value, () => began === generation() && writes.get(key) === latest);
  }

  /** Leaves no key behind, as a write of nothing would. */
  function localRemove(key: string, began: number = generation()): Promise<void> {
    if (began !== generation()) return Promise.resolve();
    writes.set(key, {});
    return cache.remove(key).catch(() => {});
  }

  /** Every key that begins so. */
  async function localKeys(start: string): Promise<string[]> {
    const keys = await cache.keys().catch(() => []);
    return keys.flatMap((key) => (typeof key === "string" && key.startsWith(start) ? key : []));
  }

  /** Seals what was stored before the phone could seal. */
  async function sealLegacyCache(): Promise<void> {
    if (!(await sealing.secureStoreUsable())) return;
    const began = generation();
    try {
      for (const key of await cache.keys()) {
        if (typeof key !== "string" || writes.has(key)) continue;
        const value = await cache.get(key);
        if (value === undefined || isSealed(value) || !isPlainJson(value)) continue;
        // A newer value may have been written since this one was read.
        await write(key, value, () => began === generation() && !writes.has(key));
      }
    } catch {
      // The next launch goes on from here.
    }
  }

  async function wipeNativeMessageStore(): Promise<void> {
    if (!native.shell) return;
    await native.messageDb?.wipe().catch(() => {
      // The rows stay sealed with a key that the next step forgets.
    });
  }

  function forget(starts: string[]): void {
    try {
      for (const key of keyValue.keys()) if (starts.some((start) => key.startsWith(start))) keyValue.removeItem(key);
    } catch {
      // The phone refuses its storage: nobody else reads it either.
    }
  }

  /** Everything but the secure store, where a new sign-in may lie already. False when the cache couldn't be emptied. */
  async function clearAll(): Promise<boolean> {
    for (const wipe of wipes) {
      try {
        Promise.resolve(wipe()).catch(() => {});
      } catch {
        // One part's trouble keeps no other part's data.
      }
    }
    forget([OWN]);
    const [emptied] = await Promise.allSettled([cache.clear(), wipeNativeMessageStore()]);
    return emptied.status === "fulfilled";
  }

  const wipeLocalSession = (): Promise<void> =>
    session.withoutSession(async () => {
      await clearAll();
      await sealing.clearSecureStore();
    });

  // In whatever way the last account has left, the next one meets nothing of it. Whose things these are is asked of the
  // device: this page may be the last to hear of a change, when they are the new one's. The stores answer in the order
  // in which they are asked, so that all that starts after this finds them empty.
  session.whileSignedIn((account) => {
    const owner = readLocalJson(OWNER_KEY, keyValue);
    const own = () => tryLocalJson(OWNER_KEY, account, keyValue);
    const player = readLocalJson(PLAYER_KEY, keyValue) ?? owner;
    if (player && player !== account) {
      // A game would join them with what the new account holds, and send that there.
      forget(GAMES);
      tryLocalJson(PLAYER_KEY, account, keyValue);
    }
    if (!owner) own();
    else if (owner !== account) {
      session.noteWipe();
      // What is left is cleared at the next start.
      void clearAll().then((isEmpty) => isEmpty && own());
    }
    return () => {};
  });

  return {
    ...sealing,
    ...session,
    snapshotKey: (kind: string, id: string) => `${deviceOwner()}:snap:${kind}:${id}`,
    localRead,
    localWrite,
    localRemove,
    localKeys,
    sealLegacyCache,
    /** For what is stored. What runs for an account ends with `whileSignedIn`. */
    onSessionWipe(run: () => unknown): void {
      wipes.push(run);
    },
    wipeLocalSession,
    wipeNativeMessageStore,
    /** Seals the rows of the native message database, which never holds any in the clear. */
    rowSealing: {
      async seal(key: string, value: unknown): Promise<string> {
        if (!(await sealing.secureStoreUsable())) throw new Error("sealing unavailable");
        return (await sealing.sealValue(key, value)) as string;
      },
      open: sealing.openSealedValue,
    },
  };
}
