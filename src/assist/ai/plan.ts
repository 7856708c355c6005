import type { LevelId } from "./choices";

/** What the person's plan allows on one day; a negative limit is none. */
export interface AssistantPlan {
  label: string;
  levels: string[];
  limits: { chat: number; image: number };
  used: { chat: number; image: number };
}

/** Until the server has said, nothing is locked. */
export const isAllowed = (plan: AssistantPlan | undefined, level: LevelId) => !plan || plan.levels.includes(level);

/** What is left of today, in a few words each. */
export function planTexts({ label, limits, used }: AssistantPlan): string[] {
  const left = (what: "chat" | "image") => Math.max(0, limits[what] - used[what]);
  const pictures = limits.image === 0 ? "بلا صور" : limits.image > 0 && `صور ${left("image")}`;
  const questions = limits.chat < 0 ? "بلا حدود" : `المتبقي اليوم ${left("chat")}`;
  return [`باقة ${label}`, questions, pictures].filter((text) => text !== false);
}
