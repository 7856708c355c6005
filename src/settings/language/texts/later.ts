import type { Pairs } from "../templates";

/** All that the first page does without, but for the families that have a file here. */
export const pairs: Pairs = Object.values(
  import.meta.glob<Pairs>(
    [
      "../../../**/dictionary.ts",
      "!../../../{core,ui}/**/dictionary.ts",
      "!../../../chat/list/dictionary.ts",
      "!../../../shell/{,frame/,pages/home/,start/}dictionary.ts",
      "!../../../{watch,assist,admin}/**/dictionary.ts",
    ],
    { import: "rows", eager: true },
  ),
).flat();
