/*
 * Builds the text of a CV from typed fields and names those left empty. Values are tidied before
 * they are judged, so one of mere blanks counts as empty.
 */
import { tidyText } from "./compose";

export const CV_FIELDS = {
  name: "الاسم",
  role: "المجال أو الوظيفة",
  summary: "نبذة",
  experience: "الخبرة والمشاريع",
  skills: "المهارات",
  training: "الدراسة أو الدورات",
} as const;

export type CvField = keyof typeof CV_FIELDS;
type CvValues = Record<CvField, string>;

export const EMPTY_CV: CvValues = { name: "", role: "", summary: "", experience: "", skills: "", training: "" };

/**
 * The summary is not among them, so leaving it out is never reported.
 */
const WANTED = ["name", "role", "experience", "skills", "training"] as const;
/**
 * Sets the order of the sections. Name and role stand above them without a title.
 */
const TITLED = ["summary", "experience", "skills", "training"] as const;

/** Arranges what was filled in; without a name and a role there is no text yet. */
export function buildCv(values: CvValues): { text: string; missing: CvField[] } {
  const filled = (field: CvField) => tidyText(values[field]);
  const missing = WANTED.filter((field) => !filled(field));
  const [name, role] = [filled("name"), filled("role")];
  if (!name || !role) return { text: "", missing };
  const parts = TITLED.filter(filled).map((field) => `${CV_FIELDS[field]}\n${filled(field)}`);
  return { text: [name, role, ...parts].join("\n\n"), missing };
}
