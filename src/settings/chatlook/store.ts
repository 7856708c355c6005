import { createStore } from "../../core/store";
import { type ChatLookRecord, normalizeRecord } from "./look";

const storageKey = (profileId: string) => `zorva2.look.v1:${profileId}`;

const records = new Map<string, ChatLookRecord>();
const writes = createStore(0);

/** How the chats of one signed-in person look on this device. */
export function readLookRecord(profileId: string): ChatLookRecord {
  const kept = records.get(profileId) ?? normalizeRecord(storedRecord(profileId));
  records.set(profileId, kept);
  return kept;
}

function storedRecord(profileId: string): unknown {
  try {
    return JSON.parse(localStorage.getItem(storageKey(profileId)) ?? "null");
  } catch {
    return null;
  }
}

export function writeLookRecord(profileId: string, record: ChatLookRecord): void {
  const kept = normalizeRecord(record);
  records.set(profileId, kept);
  try {
    localStorage.setItem(storageKey(profileId), JSON.stringify(kept));
  } catch {
    // A full phone keeps the look until the next start.
  }
  writes.set((count) => count + 1);
}

export const subscribeLook = writes.subscribe;
