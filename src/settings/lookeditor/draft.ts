import { applyLookPatch, type ChatLookRecord, type LookSettings, lookOf, normalizeLook } from "../chatlook/look";

/** What is changed: one chat, all of them, or all of them together with the app's own theme and text size. */
export type LookScope = "chat" | "all" | "app";

/** The settings that a scope has now; editing starts from them. */
export function storedLook(
  record: ChatLookRecord,
  scope: LookScope,
  chatKey: string,
  chatFile: { video: boolean } | null,
): LookSettings {
  if (scope !== "chat") return record.all;
  const own = record.chats[chatKey] ?? {};
  if (!chatFile || own.wall || record.all.wall) return own;
  // The chat shows a picture that was kept without settings. Saving anything else must not lose it.
  const { wall, dim } = lookOf(record, chatKey, chatFile);
  return normalizeLook({ ...own, wall, dim });
}

/** The record once the draft is saved. */
export function withDraft(
  record: ChatLookRecord,
  scope: LookScope,
  chatKey: string,
  draft: LookSettings,
): ChatLookRecord {
  if (scope === "chat") return { ...record, chats: { ...record.chats, [chatKey]: draft } };
  return applyLookPatch({ ...record, all: {} }, "all", chatKey, draft);
}

/** The record once the scope was reset. */
export function withoutLook(record: ChatLookRecord, scope: LookScope, chatKey: string): ChatLookRecord {
  return scope === "chat" ? withDraft(record, scope, chatKey, {}) : { all: {}, chats: {} };
}

const MB = 1024 * 1024;
export const PHOTO_WALL_MAX = 12 * MB;
export const VIDEO_WALL_MAX = 25 * MB;

/** Why a picked file can't be a wallpaper. */
export function fileRefusal(kind: "photo" | "video", { type, size }: Pick<File, "type" | "size">): string | undefined {
  if (kind === "photo") {
    if (!type.startsWith("image/")) return "اختر صورة.";
    return size > PHOTO_WALL_MAX ? "الصورة أكبر من 12MB." : undefined;
  }
  if (!type.startsWith("video/")) return "اختر مقطع فيديو.";
  return size > VIDEO_WALL_MAX ? "المقطع أكبر من 25MB. اختر مقطعاً أقصر." : undefined;
}
