import { useEffect, useState } from "react";
import { localKeys, localRead, localWrite } from "../../core/app";
import type { Undo } from "../../core/events";
import { subscribeLook, writeLookRecord } from "./kept";
import { type ChatLookRecord, isFileWall } from "./look";

/** A photo or video from the phone, ready to be shown. */
export interface WallFile {
  url: string;
  video: boolean;
}

const keyStart = (profileId: string) => `wall:${profileId}:`;
export const wallFileKey = (profileId: string, owner: string): string => keyStart(profileId) + owner;

/**
 * Saves a record that changed for one chat key or for "all". A chat that has no photo or video of its own any more loses the stored file first: without
 * a wallpaper it would show it again. Tickets keep theirs, which never stand in the record.
 */
export async function saveLook(profileId: string, record: ChatLookRecord, scope: string): Promise<void> {
  const owners = scope === "all" ? await storedOwners(profileId) : [scope];
  const unused = owners.filter(
    (owner) => !owner.startsWith("ticket:") && !isFileWall((owner === "all" ? record.all : record.chats[owner])?.wall),
  );
  await Promise.all(unused.map((owner) => localWrite(wallFileKey(profileId, owner), null)));
  writeLookRecord(profileId, record);
}

/** False when the phone has no room for the file; what was there before stays. */
export async function storeWallFile(key: string, file: File): Promise<boolean> {
  await localWrite(key, file);
  // The cache swallows its failures, and an older file may still lie there.
  const kept = await localRead(key);
  return kept instanceof Blob && isSameFile(kept, file);
}

async function storedOwners(profileId: string): Promise<string[]> {
  const start = keyStart(profileId);
  return (await localKeys(start)).map((key) => key.slice(start.length));
}

/** The file under a key of the local cache, read again whenever a look was saved. */
export function useStoredWallFile(key?: string): WallFile | null {
  const [found, setFound] = useState<{ key: string; file: WallFile | null }>();
  useEffect(() => (key ? followWallFile(key, (file) => setFound({ key, file })) : undefined), [key]);
  return found && found.key === key ? found.file : null;
}

function followWallFile(key: string, show: (file: WallFile | null) => void): Undo {
  let held: { blob: Blob; url: string } | undefined;
  let newest = 0;
  const release = () => held && URL.revokeObjectURL(held.url);

  async function read() {
    const turn = ++newest;
    const stored = await localRead(key);
    if (turn !== newest) return;
    const blob = stored instanceof Blob ? stored : undefined;
    if (held && blob && isSameFile(held.blob, blob)) return;
    release();
    held = blob && { blob, url: URL.createObjectURL(blob) };
    show(held ? { url: held.url, video: held.blob.type.startsWith("video/") } : null);
  }

  void read();
  const stop = subscribeLook(() => void read());
  return () => {
    newest = -1;
    stop();
    release();
  };
}

/** The cache gives a new object at each reading; an unchanged picture must not blink. */
function isSameFile(one: Blob, other: Blob): boolean {
  const mark = (blob: Blob) =>
    [blob.size, blob.type, blob instanceof File && `${blob.lastModified} ${blob.name}`].join();
  return mark(one) === mark(other);
}
