import type { Pairs } from "../templates";

/** What the first page needs: the frame, home and the chat list. */
export const pairs: Pairs = Object.values(
  import.meta.glob<Pairs>(
    [
      "../../../{core,ui}/**/dictionary.ts",
      "../../../chat/list/dictionary.ts",
      "../../../shell/{,frame/,pages/home/,start/}dictionary.ts",
    ],
    { import: "rows", eager: true },
  ),
).flat();
