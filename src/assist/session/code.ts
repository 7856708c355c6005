const CODE = /^[1-9]\d{5}$/;
const MINUTE_S = 60;

/** A code as a person reads it: two groups of three digits. */
export const formatAssistCode = (code: string): string =>
  /^\d{6}$/.test(code) ? `${code.slice(0, 3)} ${code.slice(3)}` : code;

/** The six digits of what somebody typed, or nothing when that is no code. */
export function normalizeAssistCode(input: unknown): string {
  const code = String(input ?? "")
    .replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660))
    .replace(/[\s\-\u200e\u200f]/g, "");
  return CODE.test(code) ? code : "";
}

export function assistCountdown(until: number, now: number): { text: string; over: boolean; ms: number } {
  const ms = Math.max(0, until - now);
  const seconds = Math.ceil(ms / 1000);
  const text = [Math.floor(seconds / MINUTE_S), seconds % MINUTE_S]
    .map((part) => String(part).padStart(2, "0"))
    .join(":");
  return { text, over: ms === 0, ms };
}
