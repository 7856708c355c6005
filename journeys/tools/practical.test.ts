/*
 * Walks through eight everyday helpers, from question-and-answer facts and topic lists to price
 * comparison and a local vote. The input is mostly typed as lines with fields parted by bars, and
 * each walk then waits for the outcome in the page or the draft. Lists hold a line that must be
 * left out, sorted or judged differently, so that the result shows the tool's choice.
 */
import { expect } from "vitest";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

const DAY = "2027-03-08";

walkThrough<ToolsOf<"next-assist">>({
  async f38({ fill, press, choose, shows, drafted }) {
    await fill("الحقائق المقترحة", `وين المكان؟ | مكتب ${SECRET}\nإيمتى الموعد؟ | الساعة 5`);
    await press("راجع حقائق السؤال والجواب");
    await choose("اختَر وين المكان؟");
    // Asked without the question mark that the stored question has, and it must still find the
    // answer.
    await fill("جرّب سؤالاً بالمعاينة", "وين المكان");
    await press("اسأل الحقائق المختارة");
    // SECRET goes into the pattern unescaped, so it mustn't contain characters with a special
    // meaning there. The anchors demand the answer alone, not a line that merely contains it.
    await shows(new RegExp(`^مكتب ${SECRET}$`));
    await press("أضف الحقائق المختارة للمسودة");
    await drafted(`س: وين المكان؟\nج: مكتب ${SECRET}`);
  },

  async f42({ face, fill, press, choose }) {
    for (const title of [`رحلة ${SECRET}`, "ميزانية"]) {
      await fill("موضوع جديد", title);
      await press("أضف الموضوع");
    }
    await press("أضف بنداً للموضوع 2");
    await fill("بند 1 من موضوع 2", `احجز ${SECRET}`);
    await choose("اكتمل البند 1 من موضوع 2");
    // The second topic moves up to number 1 and has to bring its name and its ticked item along.
    await press("احذف الموضوع 1");
    expect(await face.getByLabel("اسم الموضوع 1").inputValue()).toBe("ميزانية");
    expect(await face.getByLabel("اكتمل البند 1 من موضوع 1").isChecked()).toBe(true);
  },

  async f46({ fill, press, shows }) {
    // The fields are link, date, subject, value and quotation. The value is repeated in the
    // quotation, so the two agree within a line.
    const excerpt = (value: string) =>
      `https://news.example/a | ${DAY} | حضور ${SECRET} | ${value} | وصل ${value} شخص لحفل ${SECRET}`;
    await fill("موضوع الادعاء", `حضور ${SECRET}`);
    await fill("القيمة المطروحة", "١٥٠");
    await fill("تاريخ الادعاء YYYY-MM-DD", DAY);
    // 150 agrees with the claim typed as ١٥٠, and 2,500 contradicts it. The bare word has no
    // fields and is the one line left out.
    await fill("مقتطفات المصادر", [excerpt("150"), excerpt("2,500"), "سطر"].join("\n"));
    await press("قارن الادعاء بالمقتطفات");
    await shows("المقتطفات اللي أدخلتها متعارضة.");
    await shows("استُبعدت 1 أسطر بتاريخ أو موضوع أو تنسيق مختلف.");
  },

  async f60({ fill, press, shows }) {
    await fill("وسم ظاهر على الجهاز", "hdmi");
    await fill("اسم الموديل إذا معروف", SECRET);
    await press("اشرح الوسم الظاهر");
    await shows(/^واجهة لنقل الصورة والصوت/);
    await shows(SECRET);
  },

  async f61({ face, fill, press, shows }) {
    const offer = (shop: string, price: string) => `https://${shop}.example | ${SECRET} | EUR | ${price} | ${DAY}`;
    await fill("موديل المنتج للمقارنة", SECRET);
    await face.getByLabel("عملة المقارنة").selectOption("EUR");
    // The dearer offer comes first, so finding shop two at the top proves the sorting.
    await fill("العروض اللي عندك", [offer("one", "100"), offer("two", "99.99")].join("\n"));
    await press("رتّب العروض المدخلة");
    await shows("99.99 EUR");
    // textContent waits for an element but not for the right text, so the price is awaited before
    // this.
    expect(await face.locator("li").first().textContent()).toContain("https://two.example");
  },

  async f62({ fill, press, shows }) {
    await fill("نص الخطأ الظاهر", SECRET);
    await press("اعرض خطوات آمنة");
    await shows(/^ما عرفت هالرسالة/);
    // The exclamation mark isn't part of the known message and mustn't keep it from being
    // recognised.
    await fill("نص الخطأ الظاهر", "مساحة التخزين ممتلئة!");
    await press("اعرض خطوات آمنة");
    await shows("حدّد الملفات الكبيرة قبل أي إجراء.");
  },

  async f80({ face, fill, press, choose, shows }) {
    await fill("الخيار الأول", `مطعم ${SECRET}`);
    await fill("الخيار الثاني", "سينما");
    await press("افتح الاقتراع المحلي");
    // Both the option and the consent are chosen again for each vote.
    const vote = async (option: string) => {
      await choose(option);
      await choose("أوافق على احتساب اختياري بالمجموع");
      await press("احتسب الصوت بدون اسم");
    };
    // Four votes against one: five in all, and still the result is held back.
    for (const option of ["سينما", "سينما", "سينما", "سينما", `مطعم ${SECRET}`]) await vote(option);
    await press("اعرض النتيجة المجمّعة");
    await shows("الأصوات المتوافقة على المشاركة مو كافية لعرض نتيجة خاصة.");
    // Brings the count to five against two, seven in all, and now the result is given with the
    // cinema ahead.
    for (const option of [`مطعم ${SECRET}`, "سينما"]) await vote(option);
    await press("اعرض النتيجة المجمّعة");
    await shows("الاقتراح المتقدّم:");
    expect(await face.getByRole("region", { name: "النتيجة المجمّعة" }).textContent()).toContain("سينما");
  },

  async f82({ fill, press, shows }) {
    // Both friends have the skill, but the first line alone carries the sharing word in its third
    // field. The search word below is just part of the skill's name.
    await fill("مهارات الأصدقاء المصرّح بها", `${SECRET} | تصميم مواقع، طبخ | شارك\nنادر | تصميم مواقع`);
    await fill("المهارة المطلوبة", "تصميم");
    await press("ابحث بالمهارات المشتركة");
    await shows(`${SECRET}: تصميم مواقع`);
  },
});
