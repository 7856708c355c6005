export type Tone = "formal" | "friendly" | "apology" | "neutral";
export type WritingLanguage = "shami" | "formal" | "en";

export const TONE_LABELS: Readonly<Record<Tone, string>> = {
  // the mark \u200f, which nobody sees, tells a tone from what is official: other languages have two words
  formal: "رسمي\u200f",
  friendly: "ودي",
  apology: "اعتذار",
  neutral: "محايد",
};

export const MAX_DETAILS = 1_400;

/** What a message of a tone begins with, and how it ends. */
const FRAMES: Record<WritingLanguage, Record<Exclude<Tone, "neutral">, { opening: string[]; closing: string }>> = {
  shami: {
    formal: { opening: ["السلام عليكم،"], closing: "مع التحية،" },
    friendly: { opening: ["مرحبا،"], closing: "شكراً إلك." },
    apology: { opening: ["مرحبا،", "بعتذر عن اللي صار."], closing: "شكراً إنك سمعتني." },
  },
  formal: {
    formal: { opening: ["السلام عليكم،"], closing: "مع التحية،" },
    friendly: { opening: ["مرحباً،"], closing: "شكرًا لك." },
    apology: { opening: ["مرحباً،", "أعتذر عمّا حدث."], closing: "شكرًا على إتاحة المجال للتوضيح." },
  },
  en: {
    formal: { opening: ["Hello,"], closing: "Kind regards," },
    friendly: { opening: ["Hi,"], closing: "Thanks!" },
    apology: { opening: ["Hello,", "I’m sorry about this."], closing: "Thank you for hearing me out." },
  },
};

export const tidyText = (text: string): string =>
  text
    .trim()
    .replace(/[ \t]+/g, " ")
    .replace(/ +(?=[،؛.!؟])/g, "")
    .replace(/\n{3,}/g, "\n\n");

const ENDED = /(?:[\p{P}\p{So}\p{Sk}]\ufe0f?|\u20e3|https?:\/\/\S+)$/u;

/** A line that ends in punctuation, an emoji or a link stays as it is. */
export const endSentence = (line: string): string => (ENDED.test(line) ? line : `${line}.`);

/** Puts what somebody has to say between a greeting and a closing. Nothing of it is made up. */
export function composeMessage(facts: string, tone: Tone, language: WritingLanguage, short: boolean): string {
  const text = tidyText(facts);
  if (!text || text.length > MAX_DETAILS) return "";
  const lines = text
    .split("\n")
    .filter((line) => line.trim())
    .map((line) => endSentence(line.trim()));
  if (tone === "neutral") return lines.join("\n");
  const { opening, closing } = FRAMES[language][tone];
  return [...opening, ...lines, ...(short ? [] : [closing])].join("\n");
}
