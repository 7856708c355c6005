/*
 * Six of the basic tools are each used once the way a person would, with the outcome read from the
 * draft or from the tool itself. Each method belongs to one tool and takes from its argument only
 * the actions it needs. Inputs mix Arabic and Latin digits, so the reading of both is covered
 * along the way.
 */
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

const text = (name: string, ...lines: string[]) => ({
  name: `${name}.txt`,
  mimeType: "text/plain",
  buffer: Buffer.from(lines.join("\n")),
});

// The type asks for one method for each tool of the group except the four named, so a tool added
// to the group is an error here until it has a walk.
walkThrough<Exclude<ToolsOf<"base">, "audio" | "photo" | "duplicates" | "factory">>({
  async review({ write, press, drafted, shows }) {
    await write(`موعد ${SECRET} بكرا الساعة 5`);
    await press("راجع النص الحالي");
    await press("أضف للمسودة: وين اللقاء، أو شو الرابط؟");
    await drafted(`موعد ${SECRET} بكرا الساعة 5\nوين اللقاء، أو شو الرابط؟`);
    await shows("انضاف السؤال للمسودة، ما انبعت.");
  },

  async split({ fill, press, shows }) {
    await fill("المبلغ", "١٠٠");
    await fill("عدد الأشخاص", "3");
    await press("احسب الحصص");
    // 100 over 3 gives 33.33 each and leaves 0.01, which goes to one person: 33.34 + 2 × 33.33 =
    // 100.
    await shows("1 × 33.34");
    await shows("2 × 33.33");
  },

  async schedule({ page, look, hear, write, press, shows }) {
    // The received meeting is at 17:30 and the drafted one at 16:40 on the same day. They are 50
    // minutes apart, not equal, and still count as a clash.
    const line = (time: string) => `اجتماع ${SECRET}: 2027-03-08 ${time}`;
    await hear(line("17:30"));
    await write(line("16:40"));
    await press("راجع تعارض الموعد");
    await shows(line("17:30"));
    await look();
    await press("افتح الرسالة الأصلية");
    // Opening the original message must also take the tools off the page.
    await page.locator(".dt").waitFor({ state: "detached" });
  },

  async practice({ choose, fill, press, shows }) {
    await choose("مقابلة عمل");
    await fill("ردّك بالتدريب", `مرة تعطّل ${SECRET} وكان دوري رجّعه`);
    await press("تابع التدريب");
    await shows("شو كانت النتيجة؟ وفينا نفهم كيف عرفتها؟");
  },

  async handoff({ choose, fill, press, drafted }) {
    await fill("نص المشكلة", `ما بيفتح ${SECRET}`);
    await choose("ضمّن شو جرّبت");
    await fill("نص شو جرّبت", "سكّرته وفتحته");
    await press("عاين التقرير");
    await press("أضف التقرير للمسودة");
    await drafted(`تقرير للمراجعة\nالمشكلة: ما بيفتح ${SECRET}\nشو جرّبت: سكّرته وفتحته`);
  },

  async doc({ choose, pick, press, drafted, shows }) {
    await pick("ملف نصي", text(SECRET, `عقد ${SECRET}`, "التاريخ: ٢٠٢٧-٠٣-٠٨", "الوقت: 09:30"));
    await choose("التاريخ");
    await press("راجع التفاصيل المختارة");
    await press("أضف التفاصيل للمسودة");
    // Only the date was ticked, so the time 09:30 stays out of the draft, and the Arabic digits
    // come out as Latin ones.
    await drafted("التاريخ: 2027-03-08");

    await choose("مقارنة نسختين");
    await pick("ملف النسخة الأولى", text("1", SECRET, "الدفعة 300"));
    await pick("ملف النسخة الثانية", text("2", SECRET, "الدفعة 350"));
    await press("قارن النسختين");
    await shows("الدفعة 350");
  },
});
