import { initializeApp } from "firebase/app";
import {
  type Auth,
  browserLocalPersistence,
  connectAuthEmulator,
  indexedDBLocalPersistence,
  initializeAuth,
  type Persistence,
} from "firebase/auth";
import type { Device, Identity, SecureStorePlugin } from "../device";
import { ConnectionError } from "../server/answer";
import type { Site } from "../site";
import type { Storage } from "../storage/storage";

/** Who is signed in, as requests and the storage need it. */
export function identityOf(auth: () => Auth | undefined): Identity {
  return {
    userId: () => auth()?.currentUser?.uid,
    async token() {
      try {
        // Until the service has said who is signed in, a request would go out as nobody's.
        await auth()?.authStateReady();
        return await auth()?.currentUser?.getIdToken();
      } catch (error) {
        // Sent without a token, a request would look like one of somebody who signed out.
        if ((error as { code?: string }).code === "auth/network-request-failed")
          throw new ConnectionError("تعذر الاتصال بخدمة الحساب. تحقق من الشبكة وأعد المحاولة.", { cause: error });
        return undefined;
      }
    },
  };
}

/**
 * Sets the identity service up, when this build is configured for one. The window that chooses an account brings an
 * outside script along, so it is handed to the sign-in call and not to this instance.
 */
export function createIdentityAuth({ identity, identityEmulator }: Site, device: Device, storage: Storage) {
  const { shell, secureStore } = device.native;
  const configured = identity.apiKey && identity.authDomain && identity.projectId && identity.appId;
  const identityAuth = configured ? setUp() : undefined;

  function setUp(): Auth {
    const browserStores = [indexedDBLocalPersistence, browserLocalPersistence];
    const auth = initializeAuth(initializeApp(identity), {
      persistence: shell
        ? [secureStorePersistence(secureStore, storage.secureStoreUsable), ...browserStores]
        : browserStores,
    });
    if (identityEmulator) connectAuthEmulator(auth, identityEmulator, { disableWarnings: true });
    auth.languageCode = "ar";
    return auth;
  }

  /** An interactive sign-in outlives the page: every store that the service was given does. */
  async function ensureIdentityPersistence(): Promise<void> {
    if (!identityAuth) throw new Error("إعداد خدمة الحساب على الويب غير مكتمل. لم تُرسل أي بيانات حساب.");
    await identityAuth.authStateReady();
  }

  return { identityAuth, ensureIdentityPersistence };
}

/** Keeps the sign-in in the phone's secure store. The identity service makes the instance itself. */
function secureStorePersistence(store: SecureStorePlugin | undefined, usable: () => Promise<boolean>): Persistence {
  class SecureStorePersistence {
    static readonly type = "LOCAL";
    readonly type = "LOCAL";
    readonly _shouldAllowMigration = true;

    _isAvailable(): Promise<boolean> {
      return usable();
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
