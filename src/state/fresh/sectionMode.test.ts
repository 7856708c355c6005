/*
 * Checks that only "off" and "hidden" come through `sectionMode`, while another mode, an unlisted
 * section or missing input gives "on".
 */
import { expect, it } from "vitest";
import type { AccountFeatures } from "../../core/records";
import { sectionMode } from "./sectionMode";

/**
 * `statuses` has no entry here, and one row relies on that.
 */
const sections = { rooms: "hidden", groups: "off", ai: "testers", assist: "on" } as AccountFeatures["sections"];

it.each([
  [sections, "rooms", "hidden"],
  [sections, "groups", "off"],
  [sections, "ai", "on"],
  [sections, "statuses", "on"],
  [sections, undefined, "on"],
  [undefined, "rooms", "on"],
])("in %j the section %j is %s", (given, section, mode) => {
  expect(sectionMode(given, section)).toBe(mode);
});
