/*
 * Checks which deed each release in a history is offered, how releases are sorted, and how a
 * package's facts are read. Small made-up builds stand for the server's records.
 */
import { expect, it } from "vitest";
import type { AccountRole } from "../../../core/records";
import type { AdminRelease } from "../../../state/fresh/overview";
import { historyDeed, packageProof, sortReleases } from "./release";

/**
 * Derives id and version from the build number, so 7 becomes r7 and 1.7.0. Builds are verified
 * unless the overrides, spread last, say otherwise.
 */
const build = (version_code: number, state: AdminRelease["state"], more: Partial<AdminRelease> = {}): AdminRelease => ({
  id: `r${version_code}`,
  version: `1.${version_code}.0`,
  version_code,
  state,
  verified: 1,
  ...more,
});
const active = build(7, "published", { active: true });
const stopped = build(6, "stopped");
const older = build(5, "archived");
const unchecked = build(4, "archived", { verified: 0 });

// The deeds stand in the order of the history beside them. For the owner, 6 and 5 lie below the
// active 7 and can be gone back to, while 4 must be verified first.
it.each<[says: string, role: AccountRole, history: AdminRelease[], deeds: (string | undefined)[]]>([
  [
    "the owner goes back behind what is published",
    "owner",
    [active, stopped, older, unchecked],
    [undefined, "goBack", "goBack", "verify"],
  ],
  [
    "an admin only checks files",
    "admin",
    [active, stopped, older, unchecked],
    [undefined, undefined, undefined, "verify"],
  ],
  [
    "an admin brings back only the newest that was stopped",
    "admin",
    [build(8, "stopped"), stopped],
    ["restore", undefined],
  ],
  ["the owner brings back any, while nothing is published", "owner", [stopped, older], ["restore", "restore"]],
  ["a stopped one above the published one comes back", "admin", [build(8, "stopped"), active], ["restore", undefined]],
])("%s", (_, role, history, deeds) => {
  expect(history.map((release) => historyDeed(release, history, role))).toEqual(deeds);
});

// Drafts go to their own list and rejected builds to neither. toEqual ignores undefined
// properties, so package and versionCode needn't be listed.
it("sorts releases, and reads what the server found in a package", () => {
  const sorted = sortReleases([build(9, "draft"), active, build(3, "rejected"), stopped]);
  expect(sorted.drafts.map(({ id }) => id)).toEqual(["r9"]);
  expect(sorted.history.map(({ id }) => id)).toEqual(["r7", "r6"]);
  expect(packageProof(build(1, "draft", { signer_sha256: "a,,b", apk_package: "", apk_version_code: 0 }))).toEqual({
    verified: true,
    signers: ["a", "b"],
    lineage: [],
    schemes: [],
    debuggable: false,
  });
});
