import { parseWhole } from "../../core/digits";
import { parseCents } from "../kit/money";

/** Everybody pays `base` cents, and `remainder` of the people one cent more. */
export interface Split {
  count: number;
  base: number;
  remainder: number;
  total: number;
}

/** Divides an amount among people to the cent; nothing for what is no amount, or for fewer than two or more than 50. */
export function splitAmount(amount: string, people: string): Split | undefined {
  const total = parseCents(amount, 8);
  const count = parseWhole(people);
  if (!total || !(count >= 2 && count <= 50)) return undefined;
  return { count, base: Math.floor(total / count), remainder: total % count, total };
}
