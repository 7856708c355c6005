/*
 * Holds the catalogue of templates and finds those that fit a description. Each entry is plain
 * data: the form is drawn from its fields, while its id selects both the code that checks the
 * input and the tool that runs in the page. A new template therefore needs its counterparts in
 * CONTENTS and in the page's script.
 */
import { fold } from "../kit/fold";

export interface TemplateField {
  /**
   * The typed text is stored under this key, and the builder reads it by the same name. Renaming
   * it here alone would make the builder find the field empty.
   */
  key: string;
  label: string;
  type: "text" | "lines" | "number";
  /**
   * Shown as a placeholder only. It is never used as a value, so a field left alone counts as
   * empty.
   */
  hint?: string;
}

export type TemplateId = "expense" | "tasks" | "slots" | "orders" | "agenda";

export interface Template {
  id: TemplateId;
  title: string;
  summary: string;
  /** by which a description finds it */
  keywords: string[];
  fields: TemplateField[];
}

/**
 * The order matters: it is that of the full list of buttons, and it settles ties between
 * suggestions.
 */
export const FACTORY_TEMPLATES: readonly Template[] = [
  {
    id: "expense",
    title: "حاسبة مصاريف مشتركة",
    summary: "تقسيم مبلغ على أشخاص بحصص متساوية أو بأوزان.",
    keywords: ["مصاريف", "مصروف", "تقسيم", "فلوس", "حساب", "دين", "split", "expense"],
    fields: [
      { key: "title", label: "عنوان الحساب", type: "text" },
      {
        key: "people",
        label: "الأشخاص (سطر لكل اسم، وبعد | وزن اختياري)",
        type: "lines",
        hint: "سمر\nنادر|2",
      },
    ],
  },
  {
    id: "tasks",
    title: "قائمة مهام",
    summary: "بنود تتحقّق منها مع عدّاد للمنجز.",
    keywords: ["مهام", "مهمة", "قائمة", "todo", "checklist", "تنظيم"],
    fields: [
      { key: "title", label: "عنوان القائمة", type: "text" },
      { key: "items", label: "البنود (سطر لكل بند)", type: "lines" },
    ],
  },
  {
    id: "slots",
    title: "مواعيد حجز",
    summary: "توليد فترات زمنية بين بداية ونهاية بطول ثابت، كل فترة تُحجز.",
    keywords: ["حجز", "حجوزات", "مواعيد", "فترات", "booking", "appointment", "اجتماع"],
    fields: [
      { key: "title", label: "عنوان الجدول", type: "text" },
      { key: "start", label: "من الساعة (HH:MM)", type: "text", hint: "09:00" },
      { key: "end", label: "إلى الساعة (HH:MM)", type: "text", hint: "12:00" },
      { key: "minutes", label: "طول الفترة بالدقائق", type: "number" },
    ],
  },
  {
    id: "orders",
    title: "سجل طلبات بجدول وإجمالي",
    summary: "جدول تدخل فيه صفوفاً وتُجمَع آخر خانة رقمية.",
    keywords: ["طلبات", "طلب", "جدول", "سجل", "مبيعات", "order", "table", "فاتورة"],
    fields: [
      { key: "title", label: "عنوان الجدول", type: "text" },
      { key: "columns", label: "الأعمدة (افصل بـ |، آخر عمود رقمي)", type: "text", hint: "الصنف | الكمية | السعر" },
    ],
  },
  {
    id: "agenda",
    title: "منظّم اجتماع",
    summary: "بنود أجندة بوقت لكل بند ومجموع المدة.",
    keywords: ["اجتماع", "أجندة", "اجندة", "بنود", "meeting", "agenda", "تنظيم"],
    fields: [
      { key: "title", label: "عنوان الاجتماع", type: "text" },
      { key: "items", label: "البنود (سطر لكل بند، وبعد | دقائق)", type: "lines", hint: "الافتتاح|5\nالعرض|20" },
    ],
  },
];

/** What may be meant by a description, best first. */
export function matchTemplates(description: string): Template[] {
  const wanted = fold(description, { alef: "أإآ", spaces: "ends" });
  // Counts keywords found anywhere in the text, even inside a longer word: "للتنظيم" is a hit for
  // "تنظيم".
  const hits = ({ keywords }: Template) => keywords.filter((word) => wanted.includes(word.toLowerCase())).length;
  // filter makes a new array, so sorting leaves the catalogue as it is. Equal counts keep its
  // order: "اجتماع" hits slots and agenda once each, and slots comes first.
  return FACTORY_TEMPLATES.filter((template) => hits(template) > 0).sort((one, other) => hits(other) - hits(one));
}
