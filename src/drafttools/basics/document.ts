import { toAsciiDigits } from "../../core/digits";
import { isCalendarDate } from "../kit/dates";
import { DOC_TEXT_LIMIT } from "../kit/textFile";

export type DetailKind = "date" | "time";

export const DOC_DETAIL_LABELS: Record<DetailKind, string> = { date: "التاريخ", time: "الوقت" };

/** Whole lines that name a date or a time. */
export const DOC_DETAIL_PATTERNS: Record<DetailKind, RegExp> = {
  date: /^(?:موعد|التاريخ|تاريخ الموعد|date) *[:：] *(\d{4}-\d{2}-\d{2})$/i,
  time: /^(?:الوقت|وقت الموعد|الساعة|time) *[:：] *((?:[01]\d|2[0-3]):[0-5]\d)$/i,
};

export interface DocDetails {
  /** for the draft */
  message: string;
  /** labels of what the document doesn't say, or says in two ways */
  missing: string[];
}

/** Picks out of a document what is to be shared, in the order in which it was asked for. */
export function extractDocDetails(text: string, kinds: readonly DetailKind[]): DocDetails {
  if (text.length > DOC_TEXT_LIMIT) return { message: "", missing: [] };
  const lines = toAsciiDigits(text).split(/\r?\n/);
  const found = kinds.map((kind) => {
    const values = new Set(lines.flatMap((line) => DOC_DETAIL_PATTERNS[kind].exec(line.trim())?.[1] ?? []));
    const [value = ""] = values;
    const isClear = values.size === 1 && (kind !== "date" || isCalendarDate(value));
    return { label: DOC_DETAIL_LABELS[kind], value: isClear ? value : undefined };
  });
  return {
    message: found.flatMap(({ label, value }) => (value ? `${label}: ${value}` : [])).join("\n"),
    missing: found.flatMap(({ label, value }) => (value ? [] : label)),
  };
}

interface NumberedLine {
  /** from 1 */
  line: number;
  text: string;
}

export interface Hunk {
  before: NumberedLine[];
  after: NumberedLine[];
  kind: keyof typeof DIFF_KIND_LABELS;
}

export const DIFF_KIND_LABELS = { added: "إضافة", removed: "حذف", changed: "تعديل" };

const MAX_LINES = 350;

/** Where two versions differ; nothing when one is empty or too long. */
export function diffLines(first: string, second: string): Hunk[] | undefined {
  const [before, after] = [linesOf(first), linesOf(second)];
  if (!before || !after) return undefined;
  const common = commonLengths(before, after);
  const width = after.length + 1;
  const hunks: Omit<Hunk, "kind">[] = [];
  let open: Omit<Hunk, "kind"> | undefined;
  let [i, j] = [0, 0];
  while (i < before.length || j < after.length) {
    if (i < before.length && j < after.length && before[i] === after[j]) {
      open = undefined;
      i++;
      j++;
      continue;
    }
    if (!open) {
      open = { before: [], after: [] };
      hunks.push(open);
    }
    const isRemoved =
      j === after.length ||
      (i < before.length && (common[(i + 1) * width + j] ?? 0) >= (common[i * width + j + 1] ?? 0));
    if (isRemoved) open.before.push({ line: i + 1, text: before[i++] ?? "" });
    else open.after.push({ line: j + 1, text: after[j++] ?? "" });
  }
  return hunks.map((hunk) => ({ ...hunk, kind: kindOf(hunk) }));
}

function linesOf(text: string): string[] | undefined {
  if (!text.trim() || text.length > DOC_TEXT_LIMIT) return undefined;
  const lines = text.split(/\r\n|\r|\n/);
  return lines.length > MAX_LINES ? undefined : lines;
}

/** For each pair of places, how many lines both versions still have in common from there on. */
function commonLengths(before: string[], after: string[]): Uint16Array {
  const width = after.length + 1;
  const common = new Uint16Array((before.length + 1) * width);
  for (let i = before.length - 1; i >= 0; i--)
    for (let j = after.length - 1; j >= 0; j--) {
      const [below, beside] = [common[(i + 1) * width + j] ?? 0, common[i * width + j + 1] ?? 0];
      common[i * width + j] =
        before[i] === after[j] ? 1 + (common[(i + 1) * width + j + 1] ?? 0) : Math.max(below, beside);
    }
  return common;
}

const kindOf = ({ before, after }: Omit<Hunk, "kind">): Hunk["kind"] =>
  before.length === 0 ? "added" : after.length === 0 ? "removed" : "changed";
