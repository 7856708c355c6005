/**
 * Turns the outcome of an update attempt into a small record of bounded length. Input is unknown
 * and gets normalised: an unusable build becomes 0, an unlisted reason “unknown”. Only a missing
 * or blank release id yields null.
 */
export const UPDATE_ERROR_REASONS = [
  "network",
  "storage",
  "integrity",
  "size",
  "refused",
  "cancelled",
  "rejected",
  "permission",
  "unknown",
] as const;
export const UPDATE_DETAIL_MAX = 160;
const RELEASE_ID_MAX = 60;
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is taken out
const CONTROLS = /[\u0000-\u001f\u007f]+/g;

export type UpdateReportKind = "start" | "ready" | "error";

interface ReportFields {
  kind: UpdateReportKind;
  releaseId: unknown;
  build: unknown;
  reason?: unknown;
  detail?: unknown;
}

/** How an attempt went, for the staff; nothing for a release without an id. */
export function buildUpdateReport({ kind, releaseId, build, reason, detail }: ReportFields) {
  const release = typeof releaseId === "string" ? releaseId.trim().slice(0, RELEASE_ID_MAX) : "";
  if (!release) return null;
  const report = {
    kind,
    release,
    build: typeof build === "number" && build > 0 && build < Infinity ? Math.floor(build) : 0,
  };
  if (kind !== "error") return report;
  const given = String(reason ?? "")
    .trim()
    .toLowerCase();
  // “Network ” is found as “network”, while “timeout” becomes “unknown”. A run of control
  // characters turns into one space before trimming and cutting, so a detail stays on one line.
  return {
    ...report,
    reason: UPDATE_ERROR_REASONS.find((known) => known === given) ?? "unknown",
    detail: String(detail ?? "")
      .replace(CONTROLS, " ")
      .trim()
      .slice(0, UPDATE_DETAIL_MAX),
  };
}
