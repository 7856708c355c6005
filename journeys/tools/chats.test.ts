/*
 * These walks cover tools that plan, search, protect and sort what is said in a chat. Results are
 * checked where they end up: in the draft, in a downloaded file, in the browser's storage or in
 * the tool's own text. Where a tool takes its input from the draft, the walk often empties the
 * draft before the last step, so that a leftover can't pass for a result.
 */
import { readFile } from "node:fs/promises";
import { expect } from "vitest";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

walkThrough<ToolsOf<"next-chat">>({
  async f14({ fill, press, drafted, shows }) {
    await fill("موضوع الخطة", `رحلة ${SECRET}`);
    await fill("الاقتراح 1", "نطلع بكير بالباص");
    await fill("الخطوة المقترحة 1", "نحجز المقاعد");
    await fill("الاقتراح 2", `ننام ليلة ب${SECRET}`);
    // Both suggestions name the same step on purpose; the finished plan must list it only once.
    await fill("الخطوة المقترحة 2", "نحجز المقاعد");
    await press("رتّب الخطة");
    await press("أضف للمسودة فقط");
    await drafted(
      `خطة مشتركة للمراجعة: رحلة ${SECRET}\nاقتراح 1: نطلع بكير بالباص\nاقتراح 2: ننام ليلة ب${SECRET}\nخطوات مقترحة (غير مؤكدة):\n• نحجز المقاعد`,
    );
    await shows("انضاف النص للمسودة، ما انبعت.");
  },

  async f15({ page, write, choose, press, fill, pick, drafted, shows }) {
    const text = `العنوان الجديد: ${SECRET}`;
    await write(text);
    await press("اختر مسودتي الحالية");
    await fill("عبارة التشفير", `${SECRET} والقمر`);
    await choose("موافق أتابع محلياً");
    await press("شفّر النسخة");
    // The download is awaited alongside the press, since it can start before press() returns.
    const [saved] = await Promise.all([page.waitForEvent("download"), press("نزّل النسخة المشفّرة")]);
    await shows("النسخة جاهزة للتنزيل المشفّر.");
    expect(saved.suggestedFilename()).toBe("draft.zorva");

    // From here the way back is walked: the draft is empty, and the downloaded bytes are given in
    // under another file name and without a type.
    await write("");
    await choose("استرجاع نسخة");
    const buffer = await readFile(await saved.path());
    await pick("ملف نسخة مشفّرة", { name: `${SECRET}.zorva`, mimeType: "", buffer });
    // A wrong phrase must end in the general message. Afterwards only the phrase is changed; file
    // and consent stay as they were, so a failed try must not clear them.
    await fill("عبارة التشفير", "عبارة ما بتفتحها");
    await choose("موافق أتابع محلياً");
    await press("افتح النسخة المشفّرة");
    await shows("تعذّر تجهيز النسخة. تأكّد من الملف والعبارة والحساب والمحادثة.");
    await fill("عبارة التشفير", `${SECRET} والقمر`);
    await press("افتح النسخة المشفّرة");
    await press("أضف للمسودة فقط");
    await drafted(text);
  },

  async f17({ page, hear, fill, press, shows }) {
    await hear(`بعتلك لقطة من ${SECRET}`);
    // The word searched for doesn't occur in the message, which speaks of a "لقطة"; only the
    // search by synonyms can find it.
    await fill("عن شو عم تدوّر؟", "الصور");
    await press("ابحث بالمرادفات");
    await shows(`بعتلك لقطة من ${SECRET}`);
    await press("افتح نتيجة 1");
    await page.locator(".wa-flash").waitFor();
  },

  async f23({ page, choose, fill, press, shows }) {
    // Tuesday is chosen before Sunday, yet the days are kept in order as [0,2], where 0 is Sunday.
    await choose("الثلاثاء");
    await choose("الأحد");
    // The start stands at 09:00, as the saved plan shows, so an end at 08:00 comes before it and
    // is refused.
    await fill("نهاية الوقت", "08:00");
    await press("عاين أوقات التواصل");
    await shows("اختَر يوم ووقت بداية قبل النهاية، ضمن نفس اليوم.");
    await fill("نهاية الوقت", "17:30");
    await press("عاين أوقات التواصل");
    await press("احفظ الأوقات على الجهاز");
    await shows("انحفظت الخطة لهالمحادثة.");
    const kept = await page.evaluate(() => {
      const key = Object.keys(localStorage).find((key) => key.startsWith("zorva:contact-hours:v1:")) ?? "";
      return [key, localStorage.getItem(key)];
    });
    // The key names both the account and the chat, so a plan belongs to one person in one chat.
    expect(kept).toEqual([
      'zorva:contact-hours:v1:["user-sara","dm:user-layla~user-sara"]',
      '{"days":[0,2],"start":"09:00","end":"17:30"}',
    ]);
  },

  async f28({ fill, press, write, shows, face }) {
    await fill("عنوان الذكرى", `أول يوم ب${SECRET}`);
    await write(`ضعنا نص ساعة بسوق ${SECRET}`);
    await press("اختر نص المسودة الحالية");
    await press("أضف ذكرى");
    await fill("عنوان الذكرى", "العشا");
    await fill("نص الذكرى", "عند البحر");
    await press("أضف ذكرى");
    await press("الأحدث أولاً");
    await fill("ابحث بالذكريات", "سوق");
    await shows(`ضعنا نص ساعة بسوق ${SECRET}`);
    // The search leaves only the memory that has the word; it is awaited first, so the zero speaks
    // of the filtered list.
    expect(await face.getByText("عند البحر").count()).toBe(0);
  },

  async f29({ hear, press, shows }) {
    await hear(`الاجتماع صار بقاعة ${SECRET}`);
    // The second message differs by a hamza and a doubled space, and both must still fall into one
    // group.
    await hear(`الإجتماع صار  بقاعة ${SECRET}`);
    await press("راجع التكرار الظاهر");
    await shows("مجموعة 1 · 2 مرات");
    await press("صنّف كتكرار 1.2");
    await shows("عدد التصنيفات المؤقتة: 1");
  },

  async f31({ write, press, fill, drafted }) {
    await write(`موعد دكتور ${SECRET} ٢٠٢٧-٠٣-٠٨ الساعة 9:30`);
    await press("اختر نص المسودة");
    await press("استخرج معاينة قابلة للتعديل");
    await fill("ساعة الموعد", "10:00");
    await write("");
    await press("أضف للمسودة فقط");
    // The word "موعد" before the title is dropped, the date is turned into Latin digits, and the
    // hour edited by hand wins over the 9:30 that was read.
    await drafted(`مسودة موعد\nالعنوان: دكتور ${SECRET}\nالتاريخ: 2027-03-08\nالوقت: 10:00`);
  },

  async f32({ fill, press, shows }) {
    await fill("التذكير بعد كم دقيقة؟", "٢");
    await press("اضبط تذكير الرد");
    // Two minutes are 120 seconds, so 119 appears after the first second and shows that the
    // countdown runs.
    await shows("باقي 119 ثانية.");
  },
});
