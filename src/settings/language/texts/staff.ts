/*
 * Joins the dictionary rows of admin's `kit`, `panel` and `lab`.
 */
import type { Pairs } from "../templates";

export const pairs: Pairs = Object.values(
  import.meta.glob<Pairs>("../../../admin/{kit,panel,lab}/**/dictionary.ts", { import: "rows", eager: true }),
).flat();
