import type { Pairs } from "../templates";

/** What everybody sees of it: support and the market. */
export const pairs: Pairs = Object.values(
  import.meta.glob<Pairs>("../../../admin/{kit,support,market}/**/dictionary.ts", { import: "rows", eager: true }),
).flat();
