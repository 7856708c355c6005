import type { Auth } from "firebase/auth";
import type { Clock, Identity } from "../device";
import type { Undo } from "../events";
import { pause } from "../pause";
import { ConnectionError } from "../server/answer";

const LOAD_AGAIN_MS = 2_000;

/** The service itself says that the sign-in no longer holds. Any other failure says nothing about it. */
const SIGNED_OUT_CODE = /^auth\/(user-.+|invalid-(user|refresh)-token)$/;

/**
 * The identity service's client is a chunk of its own, fetched beside the first paint: a known person sees the app
 * before anybody is asked. Without the service's settings there is none, and no sign-in.
 */
export function createIdentityService(clock: Clock, load: (() => Promise<Auth>) | undefined) {
  let auth: Auth | undefined;
  /** the latest try to fetch the client */
  let fetching: Promise<Auth> | undefined;

  const keepLoading = async (load: () => Promise<Auth>): Promise<Auth> => {
    for (;;) {
      try {
        fetching = load();
        auth = await fetching;
        return auth;
      } catch {
        await pause(clock, LOAD_AGAIN_MS);
      }
    }
  };
  const loading = load && keepLoading(load);

  /** Who is signed in, as requests and the storage need it. */
  const identity: Identity = {
    userId: () => auth?.currentUser?.uid,
    onChange(run) {
      let stop: Undo | undefined;
      let ended = false;
      void loading?.then((service) => {
        if (!ended) stop = service.onAuthStateChanged((user) => run(user?.uid));
      });
      return () => {
        ended = true;
        stop?.();
      };
    },
    async token(isRefused = false) {
      try {
        const service = await fetching;
        // Until the service has said who is signed in, a request would go out as nobody's.
        await service?.authStateReady();
        return await service?.currentUser?.getIdToken(isRefused);
      } catch (error) {
        if (SIGNED_OUT_CODE.test((error as { code?: string }).code ?? "")) return undefined;
        if (error instanceof ConnectionError) throw error;
        // Sent without a token, a request would look like one of somebody who signed out.
        throw new ConnectionError("تعذر الاتصال بخدمة الحساب. تحقق من الشبكة وأعد المحاولة.", { cause: error });
      }
    },
  };

  return {
    identity,
    /** The client, once it is there; nothing where this build is configured for none. */
    identityAuth: async (): Promise<Auth | undefined> => loading,
    /** An interactive sign-in outlives the page: every store that the service was given does. */
    async ensureIdentityPersistence(): Promise<Auth> {
      const service = await loading;
      if (!service) throw new Error("إعداد خدمة الحساب على الويب غير مكتمل. لم تُرسل أي بيانات حساب.");
      await service.authStateReady();
      return service;
    },
  };
}
