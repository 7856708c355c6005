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

/** A number is all of its digits: "150" stands neither in "1500" nor in "150,000". */
export function excerptMentions(excerpt: string, value: string): boolean {
  const wanted = matchKey(value).replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  return new RegExp(`(?<!\\d[.,٫٬]?(?=\\d))${wanted}(?!(?<=\\d)[.,٫٬]?\\d)`, "u").test(matchKey(excerpt));
}

/** Compares a claim with what was quoted on the same subject and day. */
export function compareClaim(topic: string, value: string, date: string, excerpts: string): ClaimResult {
  const [day, about, claimed] = [validDate(date), matchKey(topic), matchKey(value)];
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
    const key = JSON.stringify([source, matchKey(seen), matchKey(quote), kind]);
    const relation = kind === PLAN ? "context" : matchKey(seen) === claimed ? "match" : "conflict";
    if (!evidence.has(key)) evidence.set(key, { source, date: day, value: seen, quote, relation });
  }
  return { status: judge([...evidence.values()]), evidence: [...evidence.values()], skipped };
}

function judge(evidence: Evidence[]): ClaimResult["status"] {
  const relations = new Set(evidence.map(({ relation }) => relation));
  if (relations.has("match")) return relations.has("conflict") ? "disagree" : "match";
  return relations.has("conflict") ? "differs" : "insufficient";
}
