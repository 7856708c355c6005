export interface Viewpoint {
  proposal: string;
  step: string;
}

/** Brings several proposals into one text; nothing without a topic or with fewer than two of them. */
export function buildSharedPlan(topic: string, viewpoints: Viewpoint[]): string | undefined {
  const voiced = viewpoints.filter(({ proposal }) => proposal.trim());
  if (!topic.trim() || voiced.length < 2) return undefined;
  const steps = new Set(voiced.map(({ step }) => step.trim()).filter(Boolean));
  return [
    `خطة مشتركة للمراجعة: ${topic.trim()}`,
    ...voiced.map(({ proposal }, at) => `اقتراح ${at + 1}: ${proposal.trim()}`),
    ...(steps.size > 0 ? ["خطوات مقترحة (غير مؤكدة):"] : []),
    ...Array.from(steps, (step) => `• ${step}`),
  ].join("\n");
}
