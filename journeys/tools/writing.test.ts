/*
 * Lets the work tools turn short notes into a letter, a reply, a quiz and a CV, and checks the
 * draft down to its line breaks, or the score. In `writing` the draft is emptied after the tool
 * has taken it, so the end result can't be the old draft.
 */
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

walkThrough<ToolsOf<"work">>({
  async writing({ write, press, shows, drafted }) {
    await write(`وصلت ملفات ${SECRET}`);
    await press("استخدم نص المسودة الحالية");
    await write("");
    await press("عاين الصياغة");
    await press("أضف للمسودة");
    await drafted(`السلام عليكم،\nوصلت ملفات ${SECRET}.`);
    await shows("انضاف النص للمسودة، ما انبعت.");
  },

  async style({ fill, choose, press, shows, drafted }) {
    await fill("أمثلة من أسلوبك", `مرحبا ${SECRET}، وصل الطرد. يعطيك العافية\nهلا، بكون عندك الخمسة. يعطيك العافية`);
    await choose("اسمح باستعمال الأمثلة هون");
    await fill("مضمون الرد", `بجيب ${SECRET} معي`);
    await press("اقترح ردّ بأسلوبي");
    await shows("ودي");
    await press("أضف للمسودة");
    // The closing is the one both examples end with; the greeting is the first one's, without the
    // name behind it.
    await drafted(`مرحبا،\nبجيب ${SECRET} معي.\nيعطيك العافية`);
  },

  async study({ fill, press, choose, shows }) {
    await fill("ملاحظات المذاكرة", `عاصمة سوريا | دمشق\nأطول نهر | الفرات\nمدينة ${SECRET} | أوغاريت`);
    await press("جهّز بطاقات المراجعة");
    await press("اكشف الجواب");
    await shows(/^دمشق$/);
    await choose("اختبار");
    await press("دمشق");
    await press("البطاقة التالية");
    // The second card asks for الفرات, so this is the wrong answer. The first and third are right,
    // which makes 2 of 3.
    await press("دمشق");
    await shows("مو صح.");
    await press("البطاقة التالية");
    await press("أوغاريت");
    await shows("صح!");
    await press("النتيجة");
    await shows("نتيجة الاختبار: 2 من 3");
  },

  async career({ fill, press, shows, drafted }) {
    await fill("الاسم", SECRET);
    await fill("المجال أو الوظيفة", "تصميم");
    await fill("المهارات", "رسم");
    await press("راجع السيرة");
    // These two fields were left empty, and the draft then goes without headings for them.
    await shows("حقول ممكن تراجعها: الخبرة والمشاريع، الدراسة أو الدورات");
    await press("أضف للمسودة");
    await drafted(`${SECRET}\n\nتصميم\n\nالمهارات\nرسم`);
    await shows("انضافت السيرة للمسودة، ما انبعت.");
  },
});
