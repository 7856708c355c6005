/*
 * Checks that partial or malformed settings are filled up with defaults, and that equal settings
 * keep the same object.
 */
import { expect, it } from "vitest";
import type { RemoteAppConfig } from "./records";
import { adminTheme, remoteAppConfig, setRemoteAppConfig } from "./remoteConfig";

const set = (app: unknown) => {
  setRemoteAppConfig(app as Partial<RemoteAppConfig>);
  return remoteAppConfig.get();
};

it.each([
  [{ badgesShown: "3" }, { badgesShown: 3 }],
  [{ badgesShown: 5 }, { badgesShown: 2 }],
  [{ hiddenSections: "calls" }, { hiddenSections: [] }],
  [{ announcement: { enabled: true } }, { announcement: { enabled: true, kind: "info", text: "" } }],
  [undefined, { badgesShown: 2, uploads: true }],
])("%j reads %j", (app, config) => {
  expect(set(app)).toMatchObject(config);
});

it("forgets the staff's look with the next answer, and stays the same value while nothing changed", () => {
  expect(adminTheme(set({ theme: { enabled: true, accent: "#112233" } }))).toMatchObject({ accent: "#112233" });
  // Each answer is read over the defaults, not over the settings before, so a theme left out is
  // switched off again.
  const config = set({ supportNote: "x" });
  expect(adminTheme(config)).toBeUndefined();
  expect(set({ supportNote: "x" })).toBe(config);
});
