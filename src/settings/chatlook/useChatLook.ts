import { useMemo, useSyncExternalStore } from "react";
import { readLookRecord, subscribeLook } from "./kept";
import { lookOf, wallFileOwner } from "./look";
import { type PaintedLook, paintLook } from "./paint";
import { useStoredWallFile, type WallFile, wallFileKey } from "./wallFiles";

/** How one chat looks: spread `lookProps(painted)` on its root and draw `ChatWall` as its first child. */
export function useChatLook(profileId: string, chatKey: string): { painted: PaintedLook; file: WallFile | null } {
  const record = useSyncExternalStore(subscribeLook, () => readLookRecord(profileId));
  const owner = wallFileOwner(record, chatKey);
  const file = useStoredWallFile(owner && wallFileKey(profileId, owner));
  const painted = useMemo(() => paintLook(lookOf(record, chatKey, file)), [record, chatKey, file]);
  return { painted, file };
}
