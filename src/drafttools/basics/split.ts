import { toAsciiDigits } from "../composer/digits";

/** Everybody pays `base` cents, and `remainder` of the people one cent more. */
export interface Split {
  count: number;
  base: number;
  remainder: number;
  total: number;
}

const AMOUNT = /^(\d{1,8})(?:\.(\d{1,2}))?$/;

/** Divides an amount among people to the cent; nothing for what is no amount, or for fewer than two or more than 50. */
export function splitAmount(amount: string, people: string): Split | undefined {
  const [match, whole, decimals = ""] = AMOUNT.exec(toAsciiDigits(amount).trim().replace("٫", ".")) ?? [];
  const heads = toAsciiDigits(people).trim();
  const count = /^\d{1,2}$/.test(heads) ? Number(heads) : 0;
  const total = Number(whole) * 100 + Number(decimals.padEnd(2, "0"));
  if (!match || total === 0 || count < 2 || count > 50) return undefined;
  return { count, base: Math.floor(total / count), remainder: total % count, total };
}
