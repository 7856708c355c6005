/*
 * Checks how the stored record and unsaved edits are merged, with plain data and no screen.
 * Records go in as JSON in an "appconfig" setting, as `storedConfig` reads them, and edits are
 * laid over them with `withEdits`.
 */
import { expect, it } from "vitest";
import { addEdits, type ConfigEdits, storedConfig, withEdits } from "./config";

const stored = (appconfig?: object) =>
  storedConfig(appconfig ? [{ key: "appconfig", value: JSON.stringify(appconfig) }] : []);
/**
 * The accents of the first and the fourth preset; the first also fills in for a record without
 * colours.
 */
const [green, gold] = ["#1ea65a", "#d9a520"];

it("starts from the server's record, and keeps in it what it doesn't know", () => {
  expect(stored()).toMatchObject({ badgesShown: 2, hiddenSections: [], theme: { enabled: false, accent: green } });
  const config = stored({ disabledGames: ["chess"], canned: ["أهلاً"], later: 7, theme: { accent: gold } });
  const saved = withEdits(config, { fields: { uploads: false } });
  expect(saved).toMatchObject({ disabledGames: ["chess"], canned: ["أهلاً"], later: 7, uploads: false, arena: true });
  // Only the accent was stored, so the glow comes from the first preset, not from the gold one.
  expect(saved.theme).toMatchObject({ enabled: false, accent: gold, glow: "#22c55e" });
});

it.each<[edits: ConfigEdits[], hidden: string[]]>([
  [[{ hidden: { calls: true } }], ["groups", "watch", "calls"]],
  [[{ hidden: { groups: false } }], ["watch"]],
  [
    [{ hidden: { groups: false } }, { hidden: { groups: true } }],
    ["groups", "watch"],
  ],
  [
    [{ hidden: { calls: true } }, { hidden: { calls: false } }],
    ["groups", "watch"],
  ],
])("%j leaves %j hidden, with what somebody else has hidden meanwhile", (edits, hidden) => {
  // Hiding "groups" again in the third case must not list it twice: it is still among the kept
  // keys, so it isn't added.
  const config = stored({ hiddenSections: ["groups", "watch"] });
  expect(withEdits(config, edits.reduce(addEdits, {})).hiddenSections).toEqual(hidden);
});
