/*
 * Holds one account's draft privacy in React state and mirrors it in localStorage under a key made
 * from the account id. The store is read on mount, `change` writes to it, and the storage event
 * brings in what other tabs wrote.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { tryLocalJson } from "../../core/storage/localJson";
import { closedDraftPrivacy, type DraftPrivacy, draftPrivacyKey, parseDraftPrivacy } from "../registry/privacy";

function read(key: string): DraftPrivacy {
  try {
    return parseDraftPrivacy(localStorage.getItem(key));
  } catch {
    return closedDraftPrivacy();
  }
}

/** Which tools the person wants, in all tabs alike. `onChanged` hears of every change, wherever it was made. */
export function usePrivacy(accountId: string, onChanged: () => void) {
  const key = draftPrivacyKey(accountId);
  const [privacy, setPrivacy] = useState(() => read(key));
  const [isKept, setKept] = useState(true);

  const hear = useEffectEvent((event: StorageEvent) => {
    // A null key means the whole storage was cleared; its null `newValue` goes through the parser
    // like any other.
    if (event.key !== null && event.key !== key) return;
    setPrivacy(parseDraftPrivacy(event.newValue));
    onChanged();
  });
  useEffect(() => {
    const listen = (event: StorageEvent) => hear(event);
    addEventListener("storage", listen);
    return () => removeEventListener("storage", listen);
  }, []);

  const change = (next: DraftPrivacy) => {
    setPrivacy(next);
    setKept(tryLocalJson(key, next));
    // The browser sends no storage event to the tab that wrote, so this tab is told here.
    onChanged();
  };
  return { privacy, isKept, change };
}
