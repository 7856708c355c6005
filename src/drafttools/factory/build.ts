/*
 * Turns the text a person filled in into a whole HTML page, or into the reason there can be none.
 * buildFactoryTool finds the template, checks the title and calls the entry of CONTENTS under the
 * same id. A string from that entry is an error message, while an object goes to toolPage together
 * with the id as `kind`, by which the page's script picks its tool.
 */
import { toAsciiDigits } from "../../core/digits";
import { escapeHtml, toolPage } from "./page";
import { FACTORY_TEMPLATES, type TemplateId } from "./templates";

/** by the key of the field */
export type Values = Partial<Record<string, string>>;

type Built = { html: string } | { error: string };

const MAX_TITLE = 80;
/**
 * People, tasks, agenda items and columns beyond their limit are dropped without a word, and an
 * item's minutes are lowered to theirs. Too many slots or too long a title are refused with an
 * error.
 */
const MAX_PEOPLE = 50;
const MAX_TASKS = 100;
const MAX_ITEMS = 40;
const MAX_ITEM_MINUTES = 600;
const MAX_COLUMNS = 8;
const MAX_SLOTS = 100;

/** What a page is told about its tool, every text escaped; or why there can be none. */
type Content = object | string;

const CONTENTS: Record<TemplateId, (values: Values) => Content> = {
  expense({ people }) {
    // A missing or unusable number arrives as undefined and so becomes weight 1, an equal share.
    const shares = weighted(people, MAX_PEOPLE).map(({ name, number = 1 }) => ({ name, weight: number }));
    return shares.length < 2 ? "أدخل شخصين على الأقل." : { people: shares };
  },

  tasks({ items }) {
    const tasks = linesOf(items, MAX_TASKS).map(escapeHtml);
    return tasks.length === 0 ? "أضف بنداً واحداً على الأقل." : { items: tasks };
  },

  slots(values) {
    const [start, end] = [parseClock(values.start ?? ""), parseClock(values.end ?? "")];
    if (start === undefined || end === undefined) return "صيغة الوقت HH:MM.";
    // An empty field becomes 0 here and is refused by the range check below.
    const minutes = Number(toAsciiDigits(values.minutes ?? "").trim());
    if (!Number.isInteger(minutes) || minutes < 5 || minutes > 240) return "طول الفترة بين 5 و240 دقيقة.";
    // Checked before the loop, so the list can't grow long: 00:00 to 23:59 in steps of 5 would be
    // 287.8 slots.
    if (end <= start || (end - start) / minutes > MAX_SLOTS) return "النهاية بعد البداية وبعدد فترات معقول.";
    const slots: string[] = [];
    // Only whole slots count: 9:00 to 12:00 by 50 gives three, and the last 30 minutes are left
    // over.
    for (let from = start; from + minutes <= end; from += minutes)
      slots.push(`${formatClock(from)} - ${formatClock(from + minutes)}`);
    return slots.length === 0 ? "ما في فترات ضمن المدى." : { slots };
  },

  orders(values) {
    const columns = partsOf(values.columns, "|", MAX_COLUMNS).map(escapeHtml);
    return columns.length < 2 ? "عمودان على الأقل، وآخر عمود رقمي." : { columns };
  },

  agenda(values) {
    const items = weighted(values.items, MAX_ITEMS).map(({ name, number = 0 }) => ({
      name,
      minutes: Math.min(number, MAX_ITEM_MINUTES),
    }));
    return items.length === 0 ? "أضف بنداً واحداً على الأقل." : { items };
  },
};

/** Makes the page of a tool from what the person has filled in. */
export function buildFactoryTool(id: string, values: Values): Built {
  const template = FACTORY_TEMPLATES.find((one) => one.id === id);
  if (!template) return { error: "قالب غير معروف." };
  if ((values.title ?? "").length > MAX_TITLE) return { error: "العنوان طويل." };
  const content = CONTENTS[template.id](values);
  if (typeof content === "string") return { error: content };
  // A blank title falls back to the template's. It is passed on unescaped because toolPage escapes
  // it.
  return { html: toolPage(values.title?.trim() || template.title, { kind: template.id, ...content }) };
}

/**
 * Blank parts go before the cut, so empty lines don't use up the limit.
 */
const partsOf = (text = "", separator: string | RegExp, most: number): string[] =>
  text
    .split(separator)
    .map((part) => part.trim())
    .filter(Boolean)
    .slice(0, most);

const linesOf = (text: string | undefined, most: number) => partsOf(text, /\r?\n/, most);

/** Lines of a name and, behind "|", a number above 0. */
const weighted = (text: string | undefined, most: number) =>
  linesOf(text, most).flatMap((line) => {
    const [name = "", written = ""] = line.split("|").map((part) => part.trim());
    // "٢٫٥" becomes 2.5. Text that is no number gives NaN, which fails the test above 0 and counts
    // as undefined, as do 0 and negatives.
    const number = Number(toAsciiDigits(written).replace("٫", "."));
    return name ? [{ name: escapeHtml(name), number: written && number > 0 ? number : undefined }] : [];
  });

/** Minutes since midnight. */
export function parseClock(text: string): number | undefined {
  // "9:05" gives 545. "24:00" doesn't match, so the empty array leaves hours undefined.
  const [, hours, minutes] = /^([01]?\d|2[0-3]):([0-5]\d)$/.exec(toAsciiDigits(text).trim()) ?? [];
  return hours === undefined ? undefined : Number(hours) * 60 + Number(minutes);
}

const two = (value: number) => String(value).padStart(2, "0");

export const formatClock = (minutes: number): string => `${two(Math.floor(minutes / 60))}:${two(minutes % 60)}`;
