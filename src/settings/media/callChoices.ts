import type { Choice } from "../../ui/rows";
import type { NoiseMode, VideoQuality } from "./choices";

/** How the picture of a call or a shared screen may look. */
export const LEVELS: readonly Choice<VideoQuality>[] = [
  { id: "auto", title: "تلقائي", hint: "حسب قدرة الهاتف وسرعة الشبكة" },
  { id: "saver", title: "اقتصادي", hint: "صورة صغيرة بنصف البيانات تقريباً: أقل استهلاك للبيانات والبطارية" },
  { id: "low", title: "منخفضة 360p", hint: "للشبكات الضعيفة" },
  { id: "medium", title: "متوسطة 480p", hint: "واضحة على شاشة الهاتف وخفيفة على الشبكة" },
  { id: "hd", title: "عالية 720p", hint: "صورة واضحة على الشبكات الجيدة" },
  { id: "fullhd", title: "فائقة 1080p", hint: "للهواتف القوية والشبكات السريعة فقط" },
];

/** What is done to the microphone's sound. */
export const NOISE: readonly Choice<NoiseMode>[] = [
  { id: "auto", title: "تلقائي", hint: "إلغاء الصدى وعزل الضوضاء وضبط مستوى الصوت" },
  {
    id: "strong",
    title: "عزل قوي",
    hint: "للأماكن المزدحمة: يطلب عزل الصوت البشري من الهاتف إن كان يدعمه",
  },
  { id: "natural", title: "صوت طبيعي", hint: "بلا عزل ضوضاء ولا تغيير للمستوى، مع إلغاء الصدى" },
  {
    id: "music",
    title: "تسجيل موسيقى",
    hint: "بلا أي معالجة وبجودة صوت أعلى. استعمل سماعة لتجنب الصدى",
  },
  { id: "echo", title: "إلغاء الصدى فقط", hint: "يبقي الصوت كما هو ويزيل الصدى" },
  { id: "clarity", title: "وضوح الكلام", hint: "عزل الضوضاء مع إبقاء جودة الصوت عالية حتى على الشبكة الضعيفة" },
];
