import type { MarketApp } from "./market";

/** An app of the community's store, as a test needs it. */
export const testApp = (part: Partial<MarketApp>): MarketApp => ({
  id: part.name ?? "",
  name: "",
  kind: "app",
  category: "",
  description: "",
  store: "community",
  size: 1,
  downloads: 0,
  hasIcon: false,
  updatedAt: 1,
  access: "public",
  review: "approved",
  state: "published",
  ...part,
});
