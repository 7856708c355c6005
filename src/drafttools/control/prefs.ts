/*
 * Turns whatever is stored for an account's assistant into a complete set of settings, taking the
 * defaults for any part that doesn't hold up.
 */
import type { KeyValue } from "../../core/device";

export interface AssistantPrefs {
  enabled: boolean;
  density: "normal" | "compact";
  tone: "levantine" | "formal";
}

export const DEFAULT_PREFS: AssistantPrefs = { enabled: false, density: "normal", tone: "levantine" };
const LONGEST = 250;

export const assistantPrefsKey = (accountId: string): string =>
  `zorva:assistant-prefs:v1:${encodeURIComponent(accountId)}`;

export function readAssistantPrefs(accountId: string, storage: Pick<KeyValue, "getItem">): AssistantPrefs {
  try {
    // With no entry the text is empty and JSON.parse throws; a stored "null" parses, but taking it
    // apart throws. Both end in the catch.
    const stored = storage.getItem(assistantPrefsKey(accountId)) ?? "";
    if (stored.length >= LONGEST) return DEFAULT_PREFS;
    const { enabled, density, tone } = JSON.parse(stored);
    return {
      enabled: enabled === true,
      density: density === "compact" ? density : "normal",
      tone: tone === "formal" ? tone : "levantine",
    };
  } catch {
    // Nothing was kept, or it can't be read.
    return DEFAULT_PREFS;
  }
}
