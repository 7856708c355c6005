/** The parts of the app that a theme may give an accent of their own. */
export const SECTION_ACCENT_KEYS = ["rooms", "store", "admin"] as const;
type AccentSection = (typeof SECTION_ACCENT_KEYS)[number];

const sectionOfTab: Record<string, AccentSection> = {
  voicerooms: "rooms",
  rooms: "rooms",
  market: "store",
  shop: "store",
  appstore: "store",
  alerts: "store",
  admin: "admin",
  lab: "admin",
};

export const accentSectionFor = (tab: string): AccentSection | undefined =>
  Object.hasOwn(sectionOfTab, tab) ? sectionOfTab[tab] : undefined;
