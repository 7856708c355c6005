/**
 * Lists the bubble shapes with their labels and gives each its corner radii. The shape type is
 * derived from the ids, so a new shape won't compile without radii.
 */
export const BUBBLE_SHAPES = [
  { id: "tail", label: "بذيل" },
  { id: "round", label: "دائرية" },
  { id: "soft", label: "ناعمة" },
  { id: "square", label: "مربعة" },
] as const;
export type BubbleShape = (typeof BUBBLE_SHAPES)[number]["id"];

/** Corners of received and of sent bubbles. */
export const BUBBLE_RADII: Record<BubbleShape, { inc: string; out: string }> = {
  tail: { inc: "13px 13px 13px 4px", out: "13px 13px 4px 13px" },
  round: { inc: "20px", out: "20px" },
  soft: { inc: "12px", out: "12px" },
  square: { inc: "4px", out: "4px" },
};
