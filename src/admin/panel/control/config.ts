import type { Announcement, RemoteAppConfig, StaffTheme } from "../../../core/records";
import { readAppConfig } from "../../../core/remoteConfig";
import type { AdminSetting } from "../../../state/fresh/overview";
import { settingValue } from "../../kit/texts";
import { THEME_PRESETS } from "./tables";

/** The whole record as the server holds it. What no control here edits stays in it and goes back unchanged. */
export function storedConfig(settings: readonly AdminSetting[]): RemoteAppConfig {
  const stored = settingValue<Partial<RemoteAppConfig>>(settings, "appconfig") ?? {};
  const theme = { enabled: false, ...THEME_PRESETS[0]?.[1], ...stored.theme } as StaffTheme;
  return readAppConfig({ canned: [], storePrices: {}, ...stored, theme });
}

/** What somebody has changed and not saved yet. */
export interface ConfigEdits {
  fields?: Partial<Pick<RemoteAppConfig, "badgesShown" | "supportNote" | "watch" | "uploads" | "newAccounts">>;
  theme?: Partial<StaffTheme>;
  announcement?: Partial<Announcement>;
  /** by the section's key */
  hidden?: Record<string, boolean>;
}

/** Later edits lie over earlier ones. */
export const addEdits = (edits: ConfigEdits, more: ConfigEdits): ConfigEdits => ({
  fields: { ...edits.fields, ...more.fields },
  theme: { ...edits.theme, ...more.theme },
  announcement: { ...edits.announcement, ...more.announcement },
  hidden: { ...edits.hidden, ...more.hidden },
});

/** What the record doesn't say yet. Set back by hand it is no change: a colleague's own stays. */
export function openEdits(config: RemoteAppConfig, edits: ConfigEdits): ConfigEdits | undefined {
  const { theme, announcement, hiddenSections } = config;
  const hidden = Object.entries(edits.hidden ?? {}).filter(([key, isOn]) => isOn !== hiddenSections.includes(key));
  const open = {
    fields: unlike(edits.fields, config),
    theme: unlike(edits.theme, theme),
    announcement: unlike(edits.announcement, announcement),
    hidden: Object.fromEntries(hidden),
  };
  return Object.values(open).some((part) => Object.keys(part).length > 0) ? open : undefined;
}

function unlike<Part extends object>(part: Partial<Part> = {}, now: Part): Partial<Part> {
  const entries = Object.entries(part).filter(([key, value]) => value !== now[key as keyof Part]);
  return Object.fromEntries(entries) as Partial<Part>;
}

/** What others change meanwhile stays, but for what was edited here. */
export function withEdits(config: RemoteAppConfig, { fields, theme, announcement, hidden = {} }: ConfigEdits) {
  const kept = config.hiddenSections.filter((key) => hidden[key] !== false);
  const added = Object.keys(hidden).filter((key) => hidden[key] && !kept.includes(key));
  return {
    ...config,
    ...fields,
    theme: { ...config.theme, ...theme },
    announcement: { ...config.announcement, ...announcement },
    hiddenSections: [...kept, ...added],
  };
}
