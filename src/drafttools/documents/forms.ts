import { DOC_TEXT_LIMIT } from "../kit/textFile";
import { foldDocText } from "./folded";

export interface FormField {
  id: number;
  label: string;
  value: string;
}

export interface FormMatch {
  /** the one value that was found for a field, by its id */
  hits: Map<number, string>;
  /** the names of the fields with no value, or with several */
  review: string[];
}

export const MAX_FIELDS = 8;
export const MAX_LABEL = 65;

const NAME = /^[\p{L}\p{N} ]+$/u;
const FILLED_LINE = /^\s*([^:：]{1,70})[:：]\s*(\S.{0,199}?)\s*$/u;

/** Looks in a document for lines like "الاسم: سارة"; nothing for names that can't be told apart. */
export function matchFormFields(documentText: string, fields: readonly FormField[]): FormMatch | undefined {
  if (!documentText.trim() || documentText.length > DOC_TEXT_LIMIT) return;
  if (fields.length === 0 || fields.length > MAX_FIELDS) return;
  const names = fields.map(({ label }) => foldDocText(label));
  if (!names.every((name) => NAME.test(name)) || new Set(names).size < names.length) return;
  if (fields.some(({ label }) => label.length > MAX_LABEL)) return;

  const found = new Map(names.map((name) => [name, new Set<string>()]));
  for (const line of documentText.split(/\r?\n/)) {
    const [, name = "", value = ""] = FILLED_LINE.exec(line) ?? [];
    if (value) found.get(foldDocText(name))?.add(value);
  }
  const match: FormMatch = { hits: new Map(), review: [] };
  for (const [at, { id, label }] of fields.entries()) {
    const [value, ...others] = found.get(names[at] ?? "") ?? [];
    if (value !== undefined && others.length === 0) match.hits.set(id, value);
    else match.review.push(label.trim());
  }
  return match;
}

/** What was filled in, one field a line. */
export const writeForm = (fields: readonly FormField[]): string =>
  fields
    .map(({ label, value }) => [label.trim(), value.trim()])
    .filter(([label, value]) => label && value)
    .map((pair) => pair.join(": "))
    .join("\n");
