import { TOOL_IDS } from "./tools";

/** Which tools a person wants to see on this phone. Nothing else of them is kept here. */
export interface DraftPrivacy {
  enabled: boolean;
  /** ids of tools that were switched off one by one */
  disabled: string[];
}

const LONGEST = 800;

export const draftPrivacyKey = (accountId: string): string => `zorva:draft-privacy:v1:${encodeURIComponent(accountId)}`;

export const defaultDraftPrivacy = (): DraftPrivacy => ({ enabled: true, disabled: [] });
/** While nobody knows what the person has chosen. */
export const closedDraftPrivacy = (): DraftPrivacy => ({ enabled: false, disabled: [] });

/** Who never chose has the tools; a choice that can't be read switches them off. */
export function parseDraftPrivacy(stored: string | null): DraftPrivacy {
  if (stored === null) return defaultDraftPrivacy();
  if (stored.length > LONGEST) return closedDraftPrivacy();
  try {
    const { enabled, disabled } = JSON.parse(stored);
    if (typeof enabled !== "boolean" || !Array.isArray(disabled)) return closedDraftPrivacy();
    return { enabled, disabled: [...new Set(disabled.filter((id) => TOOL_IDS.has(id)))] };
  } catch {
    return closedDraftPrivacy();
  }
}
