import { toAsciiDigits } from "../../core/digits";

/** A typed amount in hundredths; nothing for what isn't one, or has more digits before the point. */
export function parseCents(text: string, mostDigits: number): number | undefined {
  const [match, whole = "", part = ""] =
    /^(\d+)(?:\.(\d{1,2}))?$/.exec(toAsciiDigits(text).trim().replace("٫", ".")) ?? [];
  return match && whole.length <= mostDigits ? Number(whole) * 100 + Number(part.padEnd(2, "0")) : undefined;
}

export const inMoney = (cents: number): string => (cents / 100).toFixed(2);
