/** A count as every badge shows it: nothing for none, "99+" above 99. */
export function shortCount(count: number): string {
  if (count === 0) return "";
  return count > 99 ? "99+" : String(count);
}
