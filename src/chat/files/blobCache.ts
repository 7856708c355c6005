export const ATTACHMENT_CACHE_ITEMS = 12;
export const ATTACHMENT_CACHE_BYTES = 48 * 1024 * 1024;

/** The last files that this device uploaded: what was just sent shows without being downloaded again. */
export function createBlobCache() {
  /** the oldest first */
  const blobs = new Map<string, Blob>();

  return {
    remember(fileId: string | undefined, blob: Blob | undefined): void {
      if (!fileId || !blob || blob.size > ATTACHMENT_CACHE_BYTES / 2) return;
      blobs.delete(fileId);
      blobs.set(fileId, blob);
      let bytes = 0;
      for (const { size } of blobs.values()) bytes += size;
      for (const [oldest, { size }] of blobs) {
        if (blobs.size <= ATTACHMENT_CACHE_ITEMS && bytes <= ATTACHMENT_CACHE_BYTES) break;
        blobs.delete(oldest);
        bytes -= size;
      }
    },
    get: (fileId: string): Blob | undefined => blobs.get(fileId),
    clear: (): void => blobs.clear(),
  };
}

/** The page's own. It is emptied when the session is wiped. */
export const {
  remember: rememberAttachmentBlob,
  get: cachedAttachmentBlob,
  clear: clearAttachmentBlobs,
} = createBlobCache();
