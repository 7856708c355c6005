import type { Device } from "../device";

const ID_KEY = "zorva-device";
const NAME_LENGTH = 40;

/** The id of this installation; empty where the phone keeps nothing. */
export function installationId({ storage, uuid }: Pick<Device, "storage" | "uuid">): string {
  try {
    const kept = storage.getItem(ID_KEY);
    if (kept) return kept;
    const id = uuid();
    storage.setItem(ID_KEY, id);
    return id;
  } catch {
    return "";
  }
}

/** The phone's model, or the kind of computer. */
export function deviceName(userAgent: string): string {
  const model = /Android [^;)]+; (.+?)(?: Build|\))/.exec(userAgent)?.[1];
  // A header carries no other characters.
  if (model)
    return model
      .replace(/[^\x20-\x7e]/g, "")
      .trim()
      .slice(0, NAME_LENGTH);
  if (/iPhone|iPad/.test(userAgent)) return "iPhone";
  if (userAgent.includes("Windows")) return "Windows";
  return userAgent.includes("Mac") ? "Mac" : "Browser";
}
