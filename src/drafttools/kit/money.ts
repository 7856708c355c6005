import { toAsciiDigits } from "../../core/digits";

/** as in "45,000", which is how shops write it; "0,500" is half of one */
const GROUPS = /^[1-9]\d{0,2}(?:[,٬،]\d{3})+(?=\.|$)/;

/** A typed amount in hundredths; nothing for what isn't one, or has more digits before the point. */
export function parseCents(text: string, mostDigits: number): number | undefined {
  const plain = toAsciiDigits(text).trim().replace("٫", ".");
  const amount = plain.replace(GROUPS, (whole) => whole.replace(/\D/g, ""));
  const [match, whole = "", part = ""] = /^(\d+)(?:\.(\d{1,2}))?$/.exec(amount) ?? [];
  return match && whole.length <= mostDigits ? Number(whole) * 100 + Number(part.padEnd(2, "0")) : undefined;
}

export const inMoney = (cents: number): string => (cents / 100).toFixed(2);
