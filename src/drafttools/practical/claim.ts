import { cleanField, matchKey, readRecords, validDate, validHttpsSource } from "./fields";

export interface Evidence {
  source: string;
  date: string;
  value: string;
  quote: string;
  /** what was only planned neither confirms nor denies */
  relation: "match" | "conflict" | "context";
}

export interface ClaimResult {
  status: "invalid" | "disagree" | "match" | "differs" | "insufficient";
  evidence: Evidence[];
  /** lines that say nothing about this claim */
  skipped: number;
}

const MAX_EXCERPTS = 12;
const REPORT = "تقرير";
const PLAN = "خطة";

const NUMBER = /\d+(?:[.,٫٬]\d+)*/g;
/** Each finds the whole part and the fraction. Dots part thousands only where they can't begin a fraction. */
const WAYS_TO_WRITE = [
  /^([1-9]\d{0,2}(?:[,٬]\d{3})+)(?:[.٫](\d+))?$/, // 15,000 and 15,000.5
  /^([1-9]\d{0,2}(?:\.\d{3})+),(\d+)$/, // 15.000,5
  /^([1-9]\d{0,2}(?:\.\d{3}){2,})$/, // 2.500.000
  /^(\d+)[.,٫](\d+)$/, // 12.5
];

/** A value as it is compared with others: one number is written in many ways. */
const valueKey = (text: string): string => matchKey(text).replace(NUMBER, plainNumber);

function plainNumber(written: string): string {
  const parts = WAYS_TO_WRITE.map((way) => way.exec(written)).find(Boolean);
  if (!parts) return written;
  const [, whole = "", fraction = ""] = parts;
  const digits = fraction.replace(/0+$/, "");
  return whole.replace(/\D/g, "") + (digits && `.${digits}`);
}

/** A number is all of its digits: "150" stands neither in "1500" nor in "150,000". */
export function excerptMentions(excerpt: string, value: string): boolean {
  const wanted = valueKey(value).replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  return new RegExp(`(?<!\\d[.,٫٬]?(?=\\d))${wanted}(?!(?<=\\d)[.,٫٬]?\\d)`, "u").test(valueKey(excerpt));
}

/** Compares a claim with what was quoted on the same subject and day. */
export function compareClaim(topic: string, value: string, date: string, excerpts: string): ClaimResult {
  const [day, about, claimed] = [validDate(date), matchKey(topic), valueKey(value)];
  if (!claimed || !day || !cleanField(topic, 120) || !cleanField(value, 160))
    return { status: "invalid", evidence: [], skipped: 0 };

  const evidence = new Map<string, Evidence>();
  let skipped = 0;
  for (const fields of readRecords(excerpts, MAX_EXCERPTS)) {
    const [address = "", on = "", subject = "", found = "", words = "", kind = REPORT, ...more] = fields;
    const source = validHttpsSource(address, true);
    const [seen, quote] = [cleanField(found, 160), cleanField(words, 400)];
    const isOnClaim = validDate(on) === day && matchKey(subject) === about;
    const isKnownKind = (kind === REPORT || kind === PLAN) && more.length === 0;
    if (!source || !isOnClaim || !isKnownKind || !seen || !quote || !excerptMentions(quote, seen)) {
      skipped++;
      continue;
    }
    const key = JSON.stringify([source, valueKey(seen), matchKey(quote), kind]);
    const relation = kind === PLAN ? "context" : valueKey(seen) === claimed ? "match" : "conflict";
    if (!evidence.has(key)) evidence.set(key, { source, date: day, value: seen, quote, relation });
  }
  return { status: judge([...evidence.values()]), evidence: [...evidence.values()], skipped };
}

function judge(evidence: Evidence[]): ClaimResult["status"] {
  const relations = new Set(evidence.map(({ relation }) => relation));
  if (relations.has("match")) return relations.has("conflict") ? "disagree" : "match";
  return relations.has("conflict") ? "differs" : "insufficient";
}
