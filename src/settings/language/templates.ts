/** Each Arabic text with its translation. It is empty where the server has to be asked for it. */
export type Pairs = readonly (readonly [source: string, target: string])[];

/** One text with values: "{} رسائل" as a pattern, and the translation to fill. */
export interface TemplateRule {
  source: string;
  pattern: RegExp;
  target: string;
  /** length of the source's own text: of two rules that match, the one that says more wins */
  weight: number;
  /** its last value may be anything to the end */
  isOpen: boolean;
}

export type Lookup = (text: string) => string | undefined;

const VALUE = "{}";
const MAX_VALUES = 3;
const JOINER = " · ";
const LIST = "، ";
/** What ends as a sentence is no value: the server's "رسائل كثيرة. انتظر قليلاً." isn't "رسائل {}". */
const SENTENCE = /[\u0620-\u0652]\.$/;

export function compileTemplates(pairs: Pairs): TemplateRule[] {
  const rules: TemplateRule[] = [];
  for (const [source, target] of pairs) {
    const pieces = source.split(VALUE);
    const values = pieces.length - 1;
    const weight = pieces.join("").trim().length;
    if (values < 1 || values > MAX_VALUES || weight < 2 || (target && !hasSameValues(source, target))) continue;
    const pattern = new RegExp(`^${pieces.map(escapePattern).join("([^]+?)")}$`);
    rules.push({ source, pattern, target, weight, isOpen: pieces.at(-1) === "" });
  }
  return rules.sort((one, other) => other.weight - one.weight);
}

/** Whether a text could be taken for one with values. */
export const looksFilled = (rules: readonly TemplateRule[], text: string): boolean =>
  text.includes(JOINER) || rules.some(({ pattern }) => pattern.test(text));

/** A translation that has lost one can't be filled. */
export function hasSameValues(source: string, target: string): boolean {
  return source.split(VALUE).length === target.split(VALUE).length;
}

/** `isTitle`: the server's sentences don't stand there, but names may end as one: "محادثة سارة ع." */
export function applyTemplates(
  rules: readonly TemplateRule[],
  text: string,
  lookup: Lookup,
  isTitle = false,
): string | undefined {
  const isSentence = !isTitle && SENTENCE.test(text);
  for (const { source, pattern, target, isOpen } of rules) {
    if (isSentence && isOpen) continue;
    const values = pattern.exec(text)?.slice(1);
    if (values) return (target || lookup(source))?.replaceAll(VALUE, () => fill(values.shift() ?? "", lookup));
  }
  return translateParts(text, lookup, JOINER);
}

/** The whole text first, the templates after. */
export function withTemplates(rules: readonly TemplateRule[], lookup: Lookup): Lookup {
  return (text) => lookup(text) ?? applyTemplates(rules, text, lookup);
}

function translateParts(text: string, lookup: Lookup, separator: string, joiner = separator): string | undefined {
  if (!text.includes(separator)) return undefined;
  const parts = text.split(separator);
  const translated = parts.map((part) => lookup(part.trim()));
  if (translated.every((part) => part === undefined)) return undefined;
  return parts.map((part, index) => translated[index] ?? part).join(joiner);
}

function fill(value: string, lookup: Lookup): string {
  return lookup(value.trim()) ?? translateParts(value, lookup, LIST, ", ") ?? value;
}

function escapePattern(text: string): string {
  return text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
}
