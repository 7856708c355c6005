// not translated: what stands in place of a secret
export const REDACTION_MASK = "［محجوب］";

export const REDACTION_LABELS = {
  email: "البريد الإلكتروني",
  digits: "تسلسلات أرقام طويلة",
  labeled: "كلمة مرور أو رمز مسبوق بتسمية",
};
export type RedactionCategory = keyof typeof REDACTION_LABELS;

export interface Redaction {
  value: string;
  count: number;
}

export const MAX_TEXT = 4_000;

// Contacts and web pages put spaces that don't break between the parts of a number.
const SPACE = "[^\\S\\r\\n]";
const DIGIT = "[\\d\\u0660-\\u0669\\u06f0-\\u06f9]";
const BETWEEN = `(?:${SPACE}?[()]${SPACE}?|[.-]|${SPACE})`;
const LABEL = "كلم[ةه] (?:المرور|السر)|رمز التحقق|باسوو?رد|password|passcode|otp";

/** In this order: what stands behind a label goes first, with all that it holds. */
const PATTERNS: [RedactionCategory, RegExp][] = [
  ["labeled", new RegExp(`(?<=(?:${LABEL})${SPACE}*[:=]${SPACE}*)\\S.*`, "gi")],
  ["email", /(?<![\w.+-])[\w.+-]+@[\w-]+(?:\.[\w-]+)+/g],
  ["digits", new RegExp(`(?<![\\p{L}\\p{N}])[+＋]?${DIGIT}(?:${BETWEEN}?${DIGIT}){6,}(?![\\p{L}\\p{N}])`, "gu")],
];

/** Puts the mask in place of what one doesn't want to show. */
export function redactDraft(text: string, categories: readonly RedactionCategory[]): Redaction | undefined {
  if (text.length > MAX_TEXT) return undefined;
  let count = 0;
  const mask = () => {
    count++;
    return REDACTION_MASK;
  };
  const value = PATTERNS.reduce(
    (held, [category, pattern]) => (categories.includes(category) ? held.replace(pattern, mask) : held),
    text,
  );
  return { value, count };
}
