import { toAsciiDigits } from "../../core/digits";
import { LONGEST_MESSAGE } from "../../core/records";

export type SensitiveSignal = "code" | "password" | "card";

export const SENSITIVE_SIGNAL_LABELS: Record<SensitiveSignal, string> = {
  code: "رمز تحقق محتمل",
  password: "كلمة مرور محتملة",
  card: "رقم بطاقة محتمل",
};

// not translated: words that people write before a secret
const CODE = /(?:رمز التحقق|كود التحقق|رمز الدخول|(?<![\p{L}\p{N}_])otp|verification code)\s*[:：=]\s*\d{4,8}(?!\d)/iu;
// not translated: words that people write before a secret
const PASSWORD = /(?:كلمة المرور|كلمة السر|(?<![\p{L}\p{N}_])password)\s*[:：=]\s*[^\s@]{4,70}(?!\S)/iu;
/** Whole runs of 13 to 19 digits: a part of a longer one is no card. */
const CARD = /(?<![\p{L}\p{N}]|\p{N}[ -])\d(?:[ -]?\d){12,18}(?![\p{L}\p{N}]|[ -]\d)/gu;

/** What a text may give away, always in the same order. */
export function detectSensitiveSignals(text: unknown): SensitiveSignal[] {
  if (typeof text !== "string" || text.length > LONGEST_MESSAGE) return [];
  const plain = toAsciiDigits(text.normalize("NFKC"));
  const signals: SensitiveSignal[] = [];
  if (CODE.test(plain)) signals.push("code");
  if (PASSWORD.test(plain)) signals.push("password");
  const numbers = plain.match(CARD) ?? [];
  if (numbers.some((number) => luhnValid(number.replace(/[ -]/g, "")))) signals.push("card");
  return signals;
}

/** The check sum that every payment card's number passes. */
export function luhnValid(digits: string): boolean {
  const fromRight = [...digits].reverse().map(Number);
  const sum = fromRight.reduce((sum, digit, place) => {
    const value = place % 2 ? digit * 2 : digit;
    return sum + (value > 9 ? value - 9 : value);
  }, 0);
  return sum % 10 === 0 && new Set(fromRight).size > 2;
}
