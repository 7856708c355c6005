/*
 * A table of texts with the signals that each should raise, in groups for codes, passwords and
 * cards, and then the limit on length. Many rows differ from a hit in one point, such as a digit
 * too few or a letter too close.
 */
import { expect, test } from "vitest";
import { detectSensitiveSignals } from "./sensitiveSignals";

/**
 * Passes the check sum; the row that ends in 6468 has one digit changed and fails.
 */
const CARD = "4539 1488 0343 6467";

// The zeros and the fives with fours pass the check sum too, but have one and two different digits
// where three are needed. The last row names its secrets in reverse, to show that the order of
// signals is fixed.
test.each<[string, string[]]>([
  ["رمز التحقق: ٤٨٢٩١٣", ["code"]],
  ["كود التحقق ＝ ۴۸۲۹", ["code"]],
  ["رمز الدخول：12345678.", ["code"]],
  ["OTP=1234", ["code"]],
  ["your Verification Code : 1234", ["code"]],
  ["otp: 123", []],
  ["otp: 123456789", []],
  ["otp 1234", []],
  ["hotp: 1234", []],
  ["my_otp: 1234", []],
  ["الرمز: 1234", []],

  ["password: sunshine", ["password"]],
  ["كلمة السر = زهرة١", ["password"]],
  ["PASSWORD:\nabcd", ["password"]],
  ["password: abc", []],
  ["password: me@home", []],
  [`password: ${"a".repeat(71)}`, []],
  ["mypassword: sunshine", []],
  ["كلمةpassword: sunshine", []],
  ["نسيت كلمة السر", []],

  [CARD, ["card"]],
  ["بطاقتي 4539-1488-0343-6467، احفظها", ["card"]],
  ["٤٥٣٩١٤٨٨٠٣٤٣٦٤٦٧", ["card"]],
  ["4539 1488 0343 6468", []],
  ["0000 0000 0000 0000", []],
  ["5555 5555 5555 4444", []],
  ["453914880343", []],
  ["45391488034364670000", []],
  [`1234 ${CARD}`, []],
  [`${CARD} 1234`, []],
  [`x${CARD}`, []],
  [`${CARD}ر`, []],
  ["4539  1488 0343 6467", []],

  [`${CARD} password: ${"x".repeat(9)} otp: 4829`, ["code", "password", "card"]],
])("%s", (text, signals) => expect(detectSensitiveSignals(text)).toEqual(signals));

test("a text that is too long to be sent is not looked at", () => {
  // The padding alone makes the difference: the code is in the first nine characters both times.
  expect(detectSensitiveSignals("otp: 1234".padEnd(4_000))).toEqual(["code"]);
  expect(detectSensitiveSignals("otp: 1234".padEnd(4_001))).toEqual([]);
});
