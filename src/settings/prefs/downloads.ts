import { readPrefs } from "./prefs";
import type { MediaKind } from "./rules";

const LARGEST = 12 * 1024 * 1024;

/** Web views report the connection; the standard types don't know it. */
interface Connection {
  type?: string;
  saveData?: boolean;
}

export function isMeteredConnection(): boolean {
  const connection = (navigator as Navigator & { connection?: Connection }).connection;
  return connection?.type === "cellular" || connection?.saveData === true;
}

/** Whether a media item downloads without being asked for. */
export function autoDownloadAllowed(kind: MediaKind, bytes: number): boolean {
  if (bytes > LARGEST) return false;
  const { dlMobile, dlWifi } = readPrefs();
  return (isMeteredConnection() ? dlMobile : dlWifi)[kind] ?? false;
}
