/*
 * Offers the Android shell's plug-ins to core, and undefined in their place when the page runs
 * elsewhere. Whether it is the shell is asked once, when the object is made.
 */
import { App } from "@capacitor/app";
import { Capacitor } from "@capacitor/core";
import type { MessageDbPlugin, Native, SecureStorePlugin } from "../device";
import { isNativeShell, nativePlugin } from "../native/shell";

/** The phone's side of the app, as far as core needs it. */
export function createNative(): Native {
  const shell = isNativeShell();
  return {
    shell,
    secureStore: shell ? secureStore() : undefined,
    messageDb: shell ? messageDb() : undefined,
    // Outside the shell, or without the plug-in, the promise resolves with undefined rather than
    // rejecting.
    appInfo: async () => (shell && Capacitor.isPluginAvailable("App") ? App.getInfo() : undefined),
  };
}

// Plain objects around the plug-ins' handles, which can't be passed through promises.

function secureStore(): SecureStorePlugin | undefined {
  // A missing plug-in passes through the `&&` below as undefined, so callers have to check for it.
  const plugin = nativePlugin<SecureStorePlugin>("ZorvaSecureStore");
  return (
    plugin && {
      // The handle is a proxy that answers to any property, `then` included, so a promise resolved
      // with it would take it for another promise. This object has only the names written here; a
      // new plug-in method has to be added by hand.
      set: (entry) => plugin.set(entry),
      get: (entry) => plugin.get(entry),
      remove: (entry) => plugin.remove(entry),
      clear: () => plugin.clear(),
      dataKey: () => plugin.dataKey(),
    }
  );
}

function messageDb(): MessageDbPlugin | undefined {
  const plugin = nativePlugin<MessageDbPlugin>("ZorvaMessageDb");
  return (
    plugin && {
      ping: () => plugin.ping(),
      read: (request) => plugin.read(request),
      apply: (change) => plugin.apply(change),
      older: (request) => plugin.older(request),
      clear: (request) => plugin.clear(request),
      wipe: () => plugin.wipe(),
    }
  );
}
