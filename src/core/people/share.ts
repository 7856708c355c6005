import type { SharePlugin } from "@capacitor/share";
import { nativePlugin } from "../native/shell";

export async function copyText(text: string, notify: (notice: string) => void): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
    notify("نُسخ.");
  } catch {
    notify("تعذر النسخ. اضغط مطولاً على النص لنسخه.");
  }
}

/** The phone's share sheet or the browser's; nothing where there is neither. */
export function shareSheet(): ((data: ShareData) => Promise<unknown>) | undefined {
  const plugin = nativePlugin<SharePlugin>("Share");
  if (plugin) return ({ title, text, url }) => plugin.share({ title, text, url, dialogTitle: title });
  if ("share" in navigator) return (data) => navigator.share(data);
}

type ShareOutcome = "shared" | "cancelled" | "unavailable";

/** One share sheet at a time for a screen. */
export function createShareOnce() {
  let isOpen = false;
  return async (data: ShareData, share?: (data: ShareData) => Promise<unknown>): Promise<ShareOutcome> => {
    if (isOpen) return "cancelled";
    if (!share) return "unavailable";
    isOpen = true;
    try {
      await share(data);
      return "shared";
    } catch (error) {
      return wasCancelled(error) ? "cancelled" : "unavailable";
    } finally {
      isOpen = false;
    }
  };
}

/** The phone's share sheet has no error of its own for backing out, only a message. */
export function wasCancelled(error: unknown): boolean {
  const { name, message } = (error ?? {}) as Partial<Error>;
  return name === "AbortError" || /^((share|sharing) )?cancell?ed$/i.test(String(message).trim());
}
