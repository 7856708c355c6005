import { deleteApp, initializeApp } from "firebase/app";
import {
  type Auth,
  browserLocalPersistence,
  connectAuthEmulator,
  indexedDBLocalPersistence,
  initializeAuth,
  type Persistence,
} from "firebase/auth";
import type { Device, SecureStorePlugin } from "../device";
import { ConnectionError } from "../server/answer";
import type { Site } from "../site";

/**
 * Sets the identity service up. The window that chooses an account brings an outside script along, so it is handed to
 * the sign-in call and not to this instance.
 */
export async function createIdentityClient(
  { identity, identityEmulator }: Site,
  { native: { shell, secureStore }, cache }: Pick<Device, "native" | "cache">,
  secureStoreUsable: () => Promise<boolean>,
): Promise<Auth> {
  const isSilent = await cache.get("").then(
    () => false,
    ({ name }) => name === "TimeoutError",
  );
  // The sign-in lies in the browser's database: without its answer, everybody would look signed out.
  if (isSilent && !(await secureStoreUsable()))
    throw new ConnectionError("التخزين على هذا الجهاز لا يستجيب. أغلق المتصفح أو التطبيق تماماً ثم افتحه من جديد.");
  // The client would wait for it in more than one place.
  if (isSilent) Object.defineProperty(window, "indexedDB", { value: undefined });
  const browserStores = [indexedDBLocalPersistence, browserLocalPersistence];
  const stores = shell ? [secureStorePersistence(secureStore, secureStoreUsable), ...browserStores] : browserStores;
  let renew: Renew | undefined;
  const persistence = stores.map((store) =>
    withRenewal(store, (next) => {
      renew = next;
    }),
  );
  const start = () => {
    const auth = initializeAuth(initializeApp(identity), { persistence });
    if (identityEmulator) connectAuthEmulator(auth, identityEmulator, { disableWarnings: true });
    auth.languageCode = "ar";
    return auth;
  };
  const auth = start();
  await auth.authStateReady();
  if (auth.currentUser || !renew) return auth;
  // The client goes by the phone's clock. Where that was put back, it shows its service a token that is over, is refused,
  // and forgets the sign-in: that one gets a second try with a new token.
  await renew();
  await deleteApp(auth.app);
  return start();
}

/** Keeps the sign-in once more, with a token that counts as over. */
type Renew = () => Promise<void>;

interface KeptUser {
  uid: string;
  stsTokenManager: { expirationTime?: number };
}

interface UserStore {
  _get(key: string): Promise<KeptUser | null>;
  _set(key: string, user: KeptUser): Promise<void>;
}

/**
 * `hear` is told of each sign-in that the store gives. The client keeps the user anew at each start and with each token;
 * where the store refuses, as on a full phone, the client would sign out whom it holds.
 */
function withRenewal(store: Persistence, hear: (renew: Renew) => void): Persistence {
  class Renewing extends (store as unknown as new () => UserStore) {
    override async _get(key: string): Promise<KeptUser | null> {
      const user = await super._get(key);
      if (user?.stsTokenManager)
        hear(() => this._set(key, { ...user, stsTokenManager: { ...user.stsTokenManager, expirationTime: 0 } }));
      return user;
    }
    override async _set(key: string, user: KeptUser): Promise<void> {
      try {
        await super._set(key, user);
      } catch (error) {
        if ((await super._get(key))?.uid !== user.uid) throw error;
      }
    }
  }
  return Renewing as unknown as Persistence;
}

/** Keeps the sign-in in the phone's secure store. The identity service makes the instance itself. */
function secureStorePersistence(store: SecureStorePlugin | undefined, usable: () => Promise<boolean>): Persistence {
  class SecureStorePersistence {
    static readonly type = "LOCAL";
    readonly type = "LOCAL";
    /** Whoever can't write there can't be moved from there either. */
    _shouldAllowMigration = false;

    async _isAvailable(): Promise<boolean> {
      this._shouldAllowMigration = await usable();
      return this._shouldAllowMigration;
    }
    async _set(key: string, value: unknown): Promise<void> {
      await store?.set({ key, value: JSON.stringify(value) });
    }
    async _get(key: string): Promise<unknown> {
      const entry = await store?.get({ key });
      try {
        return entry?.value ? JSON.parse(entry.value) : null;
      } catch {
        return null;
      }
    }
    async _remove(key: string): Promise<void> {
      await store?.remove({ key });
    }
    /** No one else writes to the store, so there is nothing to hear. */
    _addListener(): void {}
    _removeListener(): void {}
  }
  return SecureStorePersistence;
}
