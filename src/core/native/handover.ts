import type { Device, KeyValue } from "../device";
import type { Undo } from "../events";
import type { LaunchTarget, SharedContent } from "../records";
import type { RuntimePlugin } from "./runtime";

const PUSH_TOKEN_KEY = "zorva2.push.token";

interface HandoverDeps {
  /** missing outside the Android shell */
  runtime?: Pick<RuntimePlugin, "pushToken" | "takeLaunchTarget" | "takeShared">;
  api(path: string, body: unknown): Promise<unknown>;
  storage: Pick<KeyValue, "getItem" | "setItem" | "removeItem">;
  page: Pick<Device["page"], "onVisibility">;
  events: Pick<Device["events"], "emit">;
  /** an address that the web view can load, for one of a file on the phone */
  fileUrl(address: string): string;
}

/** What the phone hands to the app: its push token, the notification that opened it, what was shared into it. */
export function createHandover({ runtime, api, storage, page, events, fileUrl }: HandoverDeps) {
  let registering: Promise<unknown> = Promise.resolve();

  /** `prepare` runs beside it: the phone should hold the ringtones before the first notification arrives. */
  async function registerPushToken(prepare: () => unknown): Promise<boolean> {
    if (!runtime) return false;
    prepare();
    try {
      const { token } = await runtime.pushToken();
      if (!token) return false;
      registering = api("/push", { action: "register", token }).then(() => storage.setItem(PUSH_TOKEN_KEY, token));
      await registering;
      return true;
    } catch {
      return false;
    }
  }

  /** A sign-out goes on whatever happens here. */
  async function unregisterPushToken(): Promise<void> {
    // A registration that arrives later would bring the notifications of an account that has left.
    await registering.catch(() => {});
    try {
      const token = storage.getItem(PUSH_TOKEN_KEY);
      if (!token) return;
      await api("/push", { action: "unregister", token }).catch(() => {});
      storage.removeItem(PUSH_TOKEN_KEY);
    } catch {
      // Without storage there is no token either.
    }
  }

  async function readLaunchTarget(): Promise<LaunchTarget | null> {
    try {
      const target = await runtime?.takeLaunchTarget();
      return target && (target.call || (target.scope && target.id)) ? target : null;
    } catch {
      return null;
    }
  }

  async function takeSharedContent(): Promise<SharedContent | null> {
    try {
      const { text, subject, files = [] } = (await runtime?.takeShared()) ?? {};
      const shared: SharedContent = {
        text: text || undefined,
        subject: subject || undefined,
        files: files.flatMap(({ name, mime, size, path }) =>
          path
            ? { name: name || "shared", mime: mime || "", size: Number(size) || 0, src: fileUrl(`file://${path}`) }
            : [],
        ),
      };
      return shared.text || shared.subject || shared.files.length > 0 ? shared : null;
    } catch {
      return null;
    }
  }

  /** Looks for shared content now and on every return to the app. */
  function watchSharedContent(): Undo {
    let isLooking = false;
    const look = async () => {
      if (isLooking) return;
      isLooking = true;
      const shared = await takeSharedContent();
      isLooking = false;
      if (shared) events.emit("shared", shared);
    };
    look();
    return page.onVisibility((visible) => {
      if (visible) look();
    });
  }

  return { registerPushToken, unregisterPushToken, readLaunchTarget, takeSharedContent, watchSharedContent };
}
