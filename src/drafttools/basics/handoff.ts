export const HANDOFF_SECTIONS = [
  { id: "problem", label: "المشكلة", longest: 600 },
  { id: "steps", label: "شو جرّبت", longest: 600 },
  { id: "result", label: "النتيجة", longest: 600 },
  { id: "device", label: "الجهاز أو إصدار التطبيق", longest: 160 },
] as const;

export type HandoffSectionId = (typeof HANDOFF_SECTIONS)[number]["id"];
export type HandoffTexts = Partial<Record<HandoffSectionId, string>>;

/** The report on a problem as it goes into the draft; nothing while an included part is empty or too long. */
export function buildHandoffReport(texts: HandoffTexts, included: readonly HandoffSectionId[]): string | undefined {
  const parts = HANDOFF_SECTIONS.filter(({ id }) => id === "problem" || included.includes(id));
  const lines = parts.map(({ id, label, longest }) => ({ label, longest, text: (texts[id] ?? "").trim() }));
  if (!lines.every(({ text, longest }) => text && text.length <= longest)) return undefined;
  return ["تقرير للمراجعة", ...lines.map(({ label, text }) => `${label}: ${text}`)].join("\n");
}
