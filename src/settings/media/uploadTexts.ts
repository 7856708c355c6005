/*
 * Holds the Arabic title and hint for each upload quality; the Record type makes a missing quality
 * a compile error.
 */
import type { UploadQuality } from "./choices";

export const UPLOAD_QUALITY_TEXT: Record<UploadQuality, { title: string; hint: string }> = {
  original: { title: "الأصلية", hint: "إرسال بالجودة الكاملة دون ضغط" },
  hd: { title: "عالية (HD)", hint: "جودة مرتفعة بحجم أقل" },
  standard: { title: "عادية", hint: "توازن بين الجودة والحجم" },
  saver: { title: "موفرة للبيانات", hint: "جودة مناسبة لأقل استهلاك للبيانات" },
};
