import type { RemoteAppConfig } from "./records";
import { createStore, keepIfSame, useStore } from "./store";

const DEFAULTS: RemoteAppConfig = {
  announcement: { enabled: false, kind: "info", title: "", text: "", link: "" },
  disabledGames: [],
  uploads: true,
  arena: true,
  watch: true,
  newAccounts: true,
  supportNote: "",
  theme: { enabled: false, accent: "", accent2: "", bg: "", panel: "", edge: "", glow: "" },
  hiddenSections: [],
  badgesShown: 2,
};

/** What the staff switched for everybody, as the last answer of the server's configuration has it. */
export const remoteAppConfig = createStore(DEFAULTS);

export const setRemoteAppConfig = (app?: Partial<RemoteAppConfig>): void =>
  remoteAppConfig.set((before) => keepIfSame(before, readAppConfig(app)));

/** Nothing is missing in it, and what nobody here knows stays. */
export function readAppConfig(app: Partial<RemoteAppConfig> = {}): RemoteAppConfig {
  const badgesShown = Number(app.badgesShown);
  return {
    ...DEFAULTS,
    ...app,
    announcement: { ...DEFAULTS.announcement, ...app.announcement },
    theme: { ...DEFAULTS.theme, ...app.theme },
    hiddenSections: Array.isArray(app.hiddenSections) ? app.hiddenSections : [],
    badgesShown: [1, 2, 3].includes(badgesShown) ? badgesShown : DEFAULTS.badgesShown,
  };
}

/** Redraws its component only when the selected part changes. */
export function useRemoteAppConfig(): RemoteAppConfig;
export function useRemoteAppConfig<Part>(select: (config: RemoteAppConfig) => Part): Part;
export function useRemoteAppConfig(select: (config: RemoteAppConfig) => unknown = (config) => config): unknown {
  return useStore(remoteAppConfig, select);
}

/** The look that the staff set for everybody, when they did. */
export function adminTheme({ theme: { enabled, accent, accent2, bg, panel, edge, glow } }: RemoteAppConfig) {
  return enabled ? { id: "online-theme", name: "مظهر الإدارة", accent, accent2, bg, panel, edge, glow } : undefined;
}
