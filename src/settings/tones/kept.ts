import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { DEFAULT_TONES, type TonePrefs } from "./tones";

const STORAGE_KEY = "zorva2.tones.v1";

const isRecord = (value: unknown): value is Record<string, never> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

export function readTonePrefs(): TonePrefs {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? "null");
    if (!isRecord(stored)) return DEFAULT_TONES;
    const { people, titles } = stored;
    return {
      ...DEFAULT_TONES,
      ...stored,
      people: isRecord(people) ? people : {},
      titles: isRecord(titles) ? titles : {},
    };
  } catch {
    return DEFAULT_TONES;
  }
}

/** Keeps the choices and hands them to the phone, which rings also while the app is closed. */
export async function saveTonePrefs(prefs: TonePrefs): Promise<void> {
  const json = JSON.stringify(prefs);
  try {
    localStorage.setItem(STORAGE_KEY, json);
  } catch {
    // The phone still gets them.
  }
  if (isNativeShell()) await ZorvaRuntime.setTonePrefs({ json });
}

export const resendTonePrefs = (): Promise<void> =>
  saveTonePrefs(readTonePrefs()).catch(() => {
    // It rings as before.
  });
