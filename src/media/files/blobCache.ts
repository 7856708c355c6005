import type { Undo } from "../../core/events";
import { holdUrl } from "./objectUrl";

export const ATTACHMENT_CACHE_ITEMS = 12;
export const ATTACHMENT_CACHE_BYTES = 48 * 1024 * 1024;

/**
 * The last files that this device uploaded: what was just sent shows without being downloaded again. `prepare` is told
 * of each file that comes, and undone when it goes.
 */
export function createBlobCache(prepare: (blob: Blob) => Undo = () => () => {}) {
  /** the oldest first */
  const kept = new Map<string, { blob: Blob; letGo: Undo }>();

  function forget(fileId: string): void {
    kept.get(fileId)?.letGo();
    kept.delete(fileId);
  }

  return {
    remember(fileId: string | undefined, blob: Blob | undefined): void {
      if (!fileId || !blob || blob.size > ATTACHMENT_CACHE_BYTES / 2) return;
      forget(fileId);
      kept.set(fileId, { blob, letGo: prepare(blob) });
      let bytes = 0;
      for (const { blob } of kept.values()) bytes += blob.size;
      for (const [oldest, { blob }] of kept) {
        if (kept.size <= ATTACHMENT_CACHE_ITEMS && bytes <= ATTACHMENT_CACHE_BYTES) break;
        forget(oldest);
        bytes -= blob.size;
      }
    },
    get: (fileId: string): Blob | undefined => kept.get(fileId)?.blob,
    clear(): void {
      for (const fileId of [...kept.keys()]) forget(fileId);
    },
  };
}

/** Loads a picture before its message is confirmed, so that it takes the place of its preview without a flash. */
function keepReady(blob: Blob): Undo {
  if (!blob.type.startsWith("image/")) return () => {};
  const { url, letGo } = holdUrl(blob);
  const picture = new Image();
  picture.src = url;
  return () => {
    picture.removeAttribute("src");
    letGo();
  };
}

/** The page's own. It is emptied when the session is wiped. */
export const {
  remember: rememberAttachmentBlob,
  get: cachedAttachmentBlob,
  clear: clearAttachmentBlobs,
} = createBlobCache(keepReady);
