import type { Pairs } from "./templates";

/** For languages without rows: the texts with values, and the fixed ones that look alike. */
export const pairs: Pairs = Object.values(
  import.meta.glob<Pairs>("../../**/dictionary.ts", { import: "rows", query: "?values", eager: true }),
).flat();
