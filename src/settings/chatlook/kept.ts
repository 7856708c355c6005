import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { createStore } from "../../core/store";
import { type ChatLookRecord, normalizeRecord } from "./look";

const storageKey = (profileId: string) => `zorva2.look.v1:${profileId}`;

const records = new Map<string, ChatLookRecord>();
const writes = createStore(0);

/** How the chats of one signed-in person look on this device. */
export function readLookRecord(profileId: string): ChatLookRecord {
  const kept = records.get(profileId) ?? normalizeRecord(readLocalJson(storageKey(profileId)));
  records.set(profileId, kept);
  return kept;
}

export function writeLookRecord(profileId: string, record: ChatLookRecord): void {
  const kept = normalizeRecord(record);
  records.set(profileId, kept);
  tryLocalJson(storageKey(profileId), kept);
  writes.set((count) => count + 1);
}

// Another tab has changed one: the next change here would undo it.
addEventListener("storage", ({ key }) => {
  const changed = [...records.keys()].find((profileId) => key === storageKey(profileId));
  if (changed === undefined) return;
  records.delete(changed);
  writes.set((count) => count + 1);
});

export const subscribeLook = writes.subscribe;
