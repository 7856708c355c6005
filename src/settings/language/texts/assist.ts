/*
 * Joins the rows of every dictionary under `assist`, loaded eagerly.
 */
import type { Pairs } from "../templates";

export const pairs: Pairs = Object.values(
  import.meta.glob<Pairs>("../../../assist/**/dictionary.ts", { import: "rows", eager: true }),
).flat();
