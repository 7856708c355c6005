import { messagesPath, splitChatRef } from "../../core/chatRef";
import type { CacheStore } from "../../core/device";
import type { MessageSync } from "../../core/messages/sync";
import type { Message } from "../../core/records";
import type { Storage } from "../../core/storage/storage";
import { living } from "./history";

interface Kept {
  messages: Message[];
  pinned?: Message[];
}

/**
 * What has disappeared leaves all that the phone keeps of these chats: nobody may open them again. `now` is the
 * server's time.
 */
export async function dropExpired(
  storage: Pick<Storage, "deviceOwner" | "generation" | "localRead" | "localWrite" | "snapshotKey">,
  store: Pick<MessageSync, "dropExpired">,
  cache: Pick<CacheStore, "keys">,
  chats: string[],
  now: number,
): Promise<void> {
  const began = storage.generation();
  // Of most chats nothing is kept: to look into each would cost a phone seconds.
  const places = new Set(await cache.keys().catch(() => []));
  for (const chat of chats) {
    const [scope, id] = splitChatRef(chat) ?? [];
    if (!scope || !id) continue;
    await store.dropExpired(scope, id, now);
    for (const place of [storage.snapshotKey(scope, id), `${storage.deviceOwner()}:${messagesPath(scope, id)}`]) {
      const kept = places.has(place) ? await storage.localRead<Kept>(place) : undefined;
      if (!Array.isArray(kept?.messages)) continue;
      const [messages, pinned] = [living(kept.messages, now), living(kept.pinned ?? [], now)];
      const isWhole = messages.length === kept.messages.length && pinned.length === (kept.pinned?.length ?? 0);
      if (!isWhole) await storage.localWrite(place, { ...kept, messages, pinned }, began);
    }
  }
}
