/*
 * Answers two kinds of question from fixed tables: what a port label means, and what to try when a
 * phone misbehaves. A port label is normalised and looked up as a key, while a phone message is
 * compared with known ones after both went through matchKey. What isn't in the tables gives
 * undefined; there is no nearest guess.
 */
import { matchKey } from "./fields";

const PORT_LABELS: Readonly<Record<string, string>> = {
  HDMI: "واجهة لنقل الصورة والصوت رقمياً؛ الوسم لحاله ما بيحدّد الإصدار أو الدقّة.",
  USB: "واجهة للبيانات وقد تُستخدم لتغذية الأجهزة؛ الوسم ما بيحدّد الموصل أو القدرة.",
  ETHERNET: "إشارة لاتصال شبكي سلكي؛ الوسم ما بيحدّد السرعة.",
  NFC: "إشارة لتقنية اتصال قريبة المدى؛ ما بتقول شو الخدمات المفعّلة بهالجهاز.",
  BLUETOOTH: "إشارة لاتصال لاسلكي؛ الوسم ما بيحدّد الإصدار أو مدى التغطية.",
};

/** What the label beside a device's port means. */
export function explainPortLabel(label: string): string | undefined {
  // NFKC turns full-width letters into plain ones, so "ＨＤＭＩ" finds "HDMI". Keys of PORT_LABELS
  // have to stay in upper case to be found.
  const key = label.normalize("NFKC").trim().toUpperCase();
  return Object.hasOwn(PORT_LABELS, key) ? PORT_LABELS[key] : undefined;
}

export type PhoneTrouble = keyof typeof PHONE_STEPS;

const PHONE_STEPS = {
  connection: [
    "تأكد إن وضع الطيران مطفّى.",
    "جرّب تفتح تطبيق ثاني لتعرف إذا المشكلة بالاتصال أو بالتطبيق.",
    "جرّب الانتقال بين الواي فاي والبيانات إذا هالشي مناسب لخطة الإنترنت عندك.",
  ],
  storage: [
    "افتح إعدادات الهاتف وابحث عن مساحة التخزين.",
    "حدّد الملفات الكبيرة قبل أي إجراء.",
    "اعمل نسخة من الملفات المهمة قبل التفكير بحذف شي.",
  ],
  frozen: [
    "إذا التطبيق عم يصدّر أو يحفظ ملف، أعطه وقت يكمل.",
    "احفظ شغلك إذا فيك؛ الإغلاق ممكن يضيّع التعديلات غير المحفوظة.",
    "إذا ظل معلّق، أغلقه وافتحه مرة ثانية.",
  ],
} as const;

/**
 * Closing marks are cut from the typed message but not from these, so an entry that ends in "!",
 * "." or "؟" would never match.
 */
const PHONE_MESSAGES: readonly (readonly [message: string, kind: PhoneTrouble])[] = [
  ["no internet", "connection"],
  ["لا يوجد اتصال", "connection"],
  ["storage full", "storage"],
  ["مساحة التخزين ممتلئة", "storage"],
  ["app not responding", "frozen"],
  ["التطبيق لا يستجيب", "frozen"],
];

/** What to try, by the kind of trouble or else by what the phone says. */
export function phoneSteps(kind: PhoneTrouble | undefined, message: string): readonly string[] | undefined {
  const said = matchKey(message)
    .replace(/[!.؟]+$/, "")
    .trim();
  // A given kind wins, and the message then isn't looked at.
  const trouble = kind ?? PHONE_MESSAGES.find(([known]) => matchKey(known) === said)?.[1];
  return trouble && PHONE_STEPS[trouble];
}
