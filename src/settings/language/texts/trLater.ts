import type { Pairs } from "../builtIn";

/** All that the first page does without. */
export const pairs: Pairs = Object.values(
  import.meta.glob<Pairs>(
    [
      "../../../**/dictionary.ts",
      "!../../../{core,ui}/**/dictionary.ts",
      "!../../../chat/list/dictionary.ts",
      "!../../../shell/{,frame/,pages/,start/}dictionary.ts",
    ],
    { import: "rows", eager: true, query: "?tr" },
  ),
).flat();
