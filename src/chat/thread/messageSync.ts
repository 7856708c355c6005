/*
 * Hands out one shared `MessageSync`, wiring it to the device's store, the server and the clock on
 * the first call.
 */
import type { Device } from "../../core/device";
import { openNativeMessageStore } from "../../core/messages/nativeStore";
import { MessageSync } from "../../core/messages/sync";
import { isNetworkFailure } from "../../core/server/answer";
import type { Server } from "../../core/server/server";
import type { Storage } from "../../core/storage/storage";

/** The one synchroniser of all chats, made when the first one opens and anew for each account. */
export function createChatStore(
  device: Device,
  storage: Pick<
    Storage,
    "deviceOwner" | "generation" | "localWrite" | "whileSignedIn" | "rowSealing" | "secureStoreUsable"
  >,
  server: Pick<Server, "api" | "cached">,
): () => Promise<MessageSync> {
  // Holds the promise, not its result, so calls that come while the store is still opening share
  // it instead of opening a second one.
  let made: Promise<MessageSync> | undefined;

  async function make(): Promise<MessageSync> {
    // A store that can't be opened isn't fatal: the synchroniser is made with `store` undefined.
    const store = await openNativeMessageStore(device, storage).catch(() => undefined);
    return new MessageSync({
      store,
      request: (path) => server.api(path),
      legacy: (path, key) => server.cached(path, key),
      forgetAnswer: (key) => storage.localWrite(`${storage.deviceOwner()}:${key}`, null),
      isOffline: (error) => !device.network.online() || isNetworkFailure(error),
      generation: storage.generation,
      clock: device.clock.now,
    });
  }

  // The inner function forgets the synchroniser, so the next call makes a new one.
  storage.whileSignedIn(() => () => {
    made = undefined;
  });

  return () => {
    made ??= make();
    return made;
  };
}
