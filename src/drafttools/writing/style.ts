/*
 * Tells from two to five examples how somebody writes, and words a reply to match. `readStyle`
 * settles tone, closing and length by counting over the examples. `styleReply` leaves greeting and
 * text to `composeMessage` and appends the closing that was found, if its script suits the reply.
 */
import { fold } from "../kit/fold";
import { composeMessage, type Tone, type WritingLanguage } from "./compose";

/**
 * The first entry that ends at least two examples wins. Unlike the tones, closings are compared as
 * typed, without folding.
 */
const STYLE_CLOSINGS = [
  "مع التحية،",
  "مع التحية",
  "مع خالص التقدير",
  "يعطيك العافية",
  "شكراً إلك",
  "تحياتي",
  "Kind regards,",
  "Thanks!",
] as const;

/** How somebody writes, as far as a few examples show it. */
export interface Style {
  tone: Exclude<Tone, "apology">;
  closing: (typeof STYLE_CLOSINGS)[number] | "";
  long: boolean;
}

const LONGEST_EXAMPLE = 400;
const LONG_TEXT = 110;

/**
 * Matched against folded text, so words added here need lower case and a bare alef.
 */
const FORMAL = /^(?:السلام عليكم|تحية طيبة|السيد|dear\b)|مع خالص التقدير|kind regards/;
const FRIENDLY = /^(?:مرحبا|هلا|هاي|اهلا|hi\b)|يعطيك العافية|شكرا الك/;

/**
 * Formal is asked first and wins where an example shows both.
 */
function toneOf(example: string): Style["tone"] {
  const plain = fold(example, { alef: "أإآ" });
  return FORMAL.test(plain) ? "formal" : FRIENDLY.test(plain) ? "friendly" : "neutral";
}

/** Null for what is no two to five different examples. */
export function readStyle(lines: readonly string[]): Style | null {
  const examples = lines.map((line) => line.trim());
  const isReadable = lines.length >= 2 && lines.length <= 5 && lines.every(({ length }) => length <= LONGEST_EXAMPLE);
  if (!isReadable || new Set(examples).size < 2) return null;

  const tones = examples.map(toneOf);
  const count = (tone: Tone) => tones.filter((one) => one === tone).length;
  const order: Style["tone"][] = ["formal", "friendly", "neutral"];
  // A tie for the first place gives neutral: counts of 1, 1 and 0 name no winner, 2, 1 and 0 do.
  const [first = "neutral", second = "neutral"] = order.sort((a, b) => count(b) - count(a));
  // Long takes more than half of the examples: 2 of 3 pass with 4 > 3, 1 of 2 fails with 2 > 2.
  return {
    tone: count(first) > count(second) ? first : "neutral",
    closing: STYLE_CLOSINGS.find((closing) => examples.filter((one) => one.endsWith(closing)).length >= 2) ?? "",
    long: examples.filter(({ length }) => length > LONG_TEXT).length * 2 > examples.length,
  };
}

/** A reply as its writer would word it. A closing in another script than the reply stays away. */
export function styleReply(content: string, { tone, closing, long }: Style, language: WritingLanguage): string {
  const text = composeMessage(content, tone, language, !long || closing !== "");
  // Both patterns need at least one character, so an empty closing never fits.
  const fits = language === "en" ? /^[ -~]+$/.test(closing) : /\p{Script=Arabic}/u.test(closing);
  return text && fits ? `${text}\n${closing}` : text;
}
