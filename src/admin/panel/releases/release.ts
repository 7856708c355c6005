/*
 * Holds the rules of the release desk as pure functions: which list a release belongs to, which
 * single deed an earlier one allows, and what its stored fields say about the package. The
 * components draw the results.
 */
import type { AccountRole } from "../../../core/records";
import type { AdminRelease } from "../../../state/fresh/overview";

export const RELEASE_STATE_LABELS: Record<string, string> = {
  draft: "مسودة",
  published: "منشور",
  stopped: "موقوف",
  archived: "سابق",
  rejected: "مرفوض",
};

const HISTORY: readonly AdminRelease["state"][] = ["published", "archived", "stopped"];

/** The releases as the desk shows them, each list in the server's order. */
export function sortReleases(releases: readonly AdminRelease[]) {
  // The active release is found by its flag and the lists by state, so a published active one
  // appears in history too.
  return {
    active: releases.find(({ active }) => active),
    drafts: releases.filter(({ state }) => state === "draft"),
    history: releases.filter(({ state }) => HISTORY.includes(state)),
  };
}

export type HistoryDeed = "verify" | "goBack" | "restore";

/** What can be done with an earlier release, if anything. */
export function historyDeed(
  release: AdminRelease,
  history: readonly AdminRelease[],
  role: AccountRole | undefined,
): HistoryDeed | undefined {
  if (release.active) return undefined;
  // Comes before the role is looked at: an unverified build can't be gone back to or restored,
  // whoever asks.
  if (release.verified !== 1) return "verify";
  const build = Number(release.version_code);
  const active = history.find((other) => other.active);
  const isOwner = role === "owner";
  if (active && isOwner && build < Number(active.version_code)) return "goBack";
  // Only a strictly higher build number counts as newer, so the release doesn't rule itself out.
  // With 8 and 6 both stopped, an admin may restore 8 but not 6; the owner may restore either.
  const isNewest = !history.some((other) => Number(other.version_code) > build);
  return isOwner || (release.state === "stopped" && isNewest) ? "restore" : undefined;
}

/** What the server's check of a package has found. */
export interface PackageFacts {
  verified: boolean;
  package?: string | undefined;
  versionCode?: number | undefined;
  signers: string[];
  lineage: string[];
  schemes: string[];
  debuggable: boolean;
}

/**
 * A missing list gives an empty array, and blank pieces are dropped: "a,,b" gives a and b.
 */
const pieces = (list = "") => list.split(",").filter(Boolean);

/**
 * Stored flags count only when they are exactly 1, and a build number of 0 is read as unknown.
 */
export const packageProof = (release: AdminRelease): PackageFacts => ({
  verified: release.verified === 1,
  package: release.apk_package || undefined,
  versionCode: release.apk_version_code || undefined,
  signers: pieces(release.signer_sha256),
  lineage: pieces(release.signer_lineage),
  schemes: pieces(release.signature_schemes),
  debuggable: release.apk_debuggable === 1,
});
