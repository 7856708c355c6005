import { device } from "../../core/app";
import { hex } from "../../core/bytes";
import { toAsciiDigits } from "../../core/digits";
import { stretchCode } from "../../settings/lock/pin";

const ROUNDS = 100_000;

export const randomHex = (bytes = 18): string => hex(device.randomBytes(bytes));

export const deriveCodeHash = (code: string, salt: string): Promise<string> =>
  stretchCode(code, new TextEncoder().encode(salt), ROUNDS);

/** The six digits that somebody has typed, on whatever keyboard; nothing for any other code. */
export function readCode(text: string): string | undefined {
  const code = toAsciiDigits(text);
  return /^\d{6}$/.test(code) ? code : undefined;
}
