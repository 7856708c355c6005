import type { AccountFeatures } from "../../core/records";

/** What the staff made of a section: "off" still shows it, but it doesn't open. */
export function sectionMode(
  sections: AccountFeatures["sections"],
  section: string | undefined,
): "on" | "off" | "hidden" {
  const mode = section && sections?.[section];
  return mode === "off" || mode === "hidden" ? mode : "on";
}
