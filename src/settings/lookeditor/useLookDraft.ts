/*
 * Keeps an unsaved look for one chat, for all chats or for the app, and writes it out on `save`.
 * Edits and picks live in state beside the stored record, and whatever wasn't touched falls back
 * to the stored values. The sections read the draft and call `change` or one of the pickers;
 * `save` then stores a picked file, the record and the app's own settings, in that order. A reset
 * is stored at once, without a `save`.
 */
import { useEffect, useState, useSyncExternalStore } from "react";
import { readLookRecord, subscribeLook } from "../chatlook/kept";
import { type LookSettings, normalizeLook } from "../chatlook/look";
import { type PaintedLook, paintLook } from "../chatlook/paint";
import { saveLook, storeWallFile, useStoredWallFile, type WallFile, wallFileKey } from "../chatlook/wallFiles";
import { readPrefs, updatePrefs } from "../prefs/prefs";
import type { Theme } from "../themes/theme";
import { fileRefusal, type LookScope, storedLook, withDraft, withoutLook } from "./draft";

/** What was picked beside the look itself. */
interface Picked {
  file?: File;
  theme?: Theme;
  textSize?: number;
}

export interface LookDraft {
  scope: LookScope;
  look: LookSettings;
  /** as the chat will be drawn */
  painted: PaintedLook;
  file: WallFile | null;
  /** the app's theme, or the one picked in its place */
  theme: Theme;
  textSize: number;
  /** all chats have a wallpaper that this one may hide */
  hasCommonWall: boolean;
  change(patch: Partial<LookSettings>): void;
  pickFile(kind: "photo" | "video", file: File): void;
  pickTheme(theme: Theme): void;
  pickTextSize(percent: number): void;
}

interface Wishes {
  profileId: string;
  chatKey: string;
  theme: Theme;
  onTheme(theme: Theme): void;
  onNotify(text: string): void;
  onClose(): void;
}

const SAVED: Record<LookScope, string> = {
  chat: "حُفظ مظهر هذه المحادثة.",
  all: "حُفظ المظهر لكل المحادثات.",
  app: "حُفظ المظهر للتطبيق كله.",
};

/** A look in the making. Nothing outside the screen changes before it is saved. */
export function useLookDraft({ profileId, chatKey, theme, onTheme, onNotify, onClose }: Wishes) {
  const record = useSyncExternalStore(subscribeLook, () => readLookRecord(profileId));
  const chatFile = useStoredWallFile(wallFileKey(profileId, chatKey));
  const commonFile = useStoredWallFile(wallFileKey(profileId, "all"));
  const [scope, setScope] = useState<LookScope>("chat");
  // Undefined until the first change, so that the look follows the record; from then on it is a
  // whole look, not a patch.
  const [edited, setEdited] = useState<LookSettings>();
  const [picked, setPicked] = useState<Picked>({});
  const [error, setError] = useState("");
  const [busy, setBusy] = useState(false);
  const pickedFile = useFileUrl(picked.file);

  const stored = storedLook(record, scope, chatKey, chatFile);
  const look = edited ?? stored;
  // A chat without a wall of its own shows the common file.
  const storedFile = scope === "chat" && look.wall ? chatFile : commonFile;
  // JSON leaves out undefined, so a font that was set and then taken back to undefined is no
  // change. A pick always counts, even of the theme already in use.
  const isChanged = Object.keys(picked).length > 0 || JSON.stringify(look) !== JSON.stringify(stored);

  const startAgain = () => {
    setEdited(undefined);
    setPicked({});
    setError("");
  };
  // The patch is laid over the look of this render. Fields that change together belong in one
  // call, as a second call before the next render would undo the first.
  const change = (patch: Partial<LookSettings>) => {
    setEdited(normalizeLook({ ...look, ...patch }));
    setError("");
    // Another wallpaper drops the file that was picked for the last one.
    if ("wall" in patch) setPicked(({ file: _, ...rest }) => rest);
  };
  const pick = (part: Picked) => {
    setPicked((now) => ({ ...now, ...part }));
    setError("");
  };

  // For painting, a chat's settings lie over those of all chats. While a picked file has no URL
  // yet, `file` is null, so the stored picture isn't shown in its place.
  const draft: LookDraft = {
    scope,
    look,
    painted: paintLook(scope === "chat" ? { ...record.all, ...look } : look),
    file: picked.file ? pickedFile : storedFile,
    theme: picked.theme ?? theme,
    textSize: picked.textSize ?? readPrefs().textSize,
    hasCommonWall: scope === "chat" && record.all.wall !== undefined,
    change,
    // The order counts: a `change` of the wall drops the picked file, so the new one must be added
    // after it. A refused file leaves the draft as it was.
    pickFile(kind, file) {
      const refusal = fileRefusal(kind, file);
      if (refusal) return setError(refusal);
      change({ wall: { kind } });
      pick({ file });
    },
    pickTheme: (next) => pick({ theme: next }),
    pickTextSize: (textSize) => pick({ textSize }),
  };

  const save = async () => {
    const owner = scope === "chat" ? chatKey : "all";
    setBusy(true);
    // First the file: the open chat looks for it as soon as the record changes.
    const isKept = !picked.file || (await storeWallFile(wallFileKey(profileId, owner), picked.file));
    // Stops before the record is touched. The draft stays, so a person can try again.
    if (!isKept) {
      setBusy(false);
      return setError("لا توجد مساحة كافية على الهاتف لحفظ هذه الخلفية. أفرغ بعض المساحة أو اختر ملفاً أصغر.");
    }
    // The record is read afresh, because it may have changed while the file was being stored.
    await saveLook(profileId, withDraft(readLookRecord(profileId), scope, chatKey, look), owner);
    if (picked.theme) onTheme(picked.theme);
    if (picked.textSize) updatePrefs({ textSize: picked.textSize });
    onNotify(SAVED[scope]);
    onClose();
  };

  const reset = async () => {
    setBusy(true);
    const owner = scope === "chat" ? chatKey : "all";
    await saveLook(profileId, withoutLook(readLookRecord(profileId), scope, chatKey), owner);
    startAgain();
    setBusy(false);
    onNotify(scope === "chat" ? "عادت هذه المحادثة إلى مظهر كل المحادثات." : "عادت كل المحادثات إلى مظهر الثيم.");
  };

  // Edits start from the settings of one scope and would be wrong in another, so they are dropped.
  const chooseScope = (next: LookScope) => {
    setScope(next);
    startAgain();
  };
  return { draft, error, canSave: isChanged && !busy, busy, chooseScope, save, reset };
}

function useFileUrl(file: File | undefined): WallFile | null {
  const [made, setMade] = useState<WallFile & { of: File }>();
  useEffect(() => {
    if (!file) return;
    const url = URL.createObjectURL(file);
    setMade({ of: file, url, video: file.type.startsWith("video/") });
    // Runs when the file changes or the screen closes; without it the browser would hold on to the
    // file.
    return () => URL.revokeObjectURL(url);
  }, [file]);
  // In the first render with a new file the state still has the last file's URL, which is about to
  // be revoked. `of` tells them apart.
  return made && made.of === file ? made : null;
}
