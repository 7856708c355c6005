export type LevelId = "fast" | "smart" | "deep" | "code";

interface AssistantLevel {
  id: LevelId;
  label: string;
  hint: string;
}

export const ASSISTANT_LEVELS: readonly AssistantLevel[] = [
  { id: "fast", label: "سريع", hint: "إجابات قصيرة وفورية" },
  { id: "smart", label: "ذكي", hint: "الأفضل لمعظم الأسئلة" },
  { id: "deep", label: "عميق", hint: "تفكير أطول وشرح مفصّل" },
  { id: "code", label: "برمجة", hint: "أكواد وإصلاح أخطاء" },
];

export const IMAGE_STYLES = [
  ["", "بلا نمط"],
  ["photo", "صورة واقعية"],
  ["cinematic", "سينمائي"],
  ["anime", "أنمي"],
  ["painting", "لوحة زيتية"],
  ["watercolor", "ألوان مائية"],
  ["3d", "ثلاثي الأبعاد"],
  ["pixel", "بكسل"],
  ["sketch", "رسم بالقلم"],
  ["logo", "أيقونة"],
] as const;

export type ImageStyle = (typeof IMAGE_STYLES)[number][0];

/** `shape`: how wide and how high its sign is */
export const IMAGE_SIZES = [
  { id: "square", label: "مربعة", shape: [1, 1] },
  { id: "wide", label: "عريضة", shape: [1.5, 0.9] },
  { id: "tall", label: "طولية", shape: [0.8, 1.25] },
] as const;

export type ImageSize = (typeof IMAGE_SIZES)[number]["id"];

export interface Starter {
  label: string;
  /** "…" stands for what only the person knows. */
  prompt: string;
  /** A text of the person's own is to follow on the next line. */
  takesText?: true;
}

export const STARTER_PROMPTS: readonly Starter[] = [
  { label: "اكتب رسالة", prompt: "اكتب لي رسالة قصيرة ولطيفة إلى: … أقول فيها: …" },
  { label: "رد على رسالة", prompt: "ساعدني أرد على هذه الرسالة بأسلوب مهذب وواضح:", takesText: true },
  { label: "خطط يومي", prompt: "رتّب لي يومي اليوم بأوقات واقعية واستراحات. عندي: …" },
  { label: "لخّص نصاً", prompt: "لخّص لي هذا النص في نقاط قصيرة:", takesText: true },
  {
    label: "صحّح كتابتي",
    prompt: "صحّح الأخطاء في هذا النص وحسّن صياغته دون تغيير معناه:",
    takesText: true,
  },
];
