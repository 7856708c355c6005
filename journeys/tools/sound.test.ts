/*
 * Walks through the sound tools with computed recordings whose loud and quiet parts lie at known
 * times. Most prepare a version, wait for its player and send it on to attachment under a name
 * that tells what was done. The others mark steps, look for signals or replay a chosen part, and
 * there the known times are what the results are checked against.
 */
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { recording } from "./files";
import { SECRET, walkThrough } from "./walk";

/**
 * In each of the three seconds, 0.6 loud and 0.4 nearly silent, so there are pauses with a low
 * level to work on.
 */
const talk = recording(3, (second) => (second % 1 < 0.6 ? 0.4 : 0.02));
/** With one sample that stands out, as after a scratch. */
const scratched = recording(2, (second) => (second === 1 ? 40 : 0.01));
/**
 * For five thousandths of a second after the first second, the level is 400 times full scale.
 * Elsewhere it is a quiet 0.1.
 */
const overdriven = recording(2, (second) => (second > 1 && second < 1.005 ? 400 : 0.1));

walkThrough<ToolsOf<"next-audio">>({
  async f16({ pick, face, press, shows, reviewed, look }) {
    await pick("اختَر التسجيل", talk);
    await face.getByLabel("درجة التخفيف").selectOption("قوي");
    await press("جهّز المعاينة");
    await shows("اسمع النسخة");
    await look();
    await press("تابع لإرفاق النسخة");
    await reviewed("zorva-noise-reduced.wav");
  },

  async f41({ pick, press, shows }) {
    await pick("اختَر التسجيل", scratched);
    await press("جهّز المعاينة");
    // At 8000 frames a second, the level's test for exactly 1 holds for frame 8000 alone, so one
    // sample stands out and one is repaired.
    await shows("عينات تصلّحت: 1");
    await press("نزّل نسخة WAV");
  },

  async f45({ pick, choose, press, shows, reviewed, look }) {
    await pick("اختَر التسجيل", talk);
    await choose("التسجيل مأذون إلي أعدّله، ورح وضّح إن الصوت معدّل");
    await press("جهّز المعاينة");
    await shows("اسمع النسخة");
    await look();
    await press("تابع لإرفاق النسخة");
    await reviewed("zorva-voice-effect-modified.wav");
  },

  async f22({ page, face, pick, fill, press }) {
    await pick("اختَر تسجيل الخطوات", talk);
    // Entered with the later time first. The second is in Arabic digits and stands for 0.5.
    for (const [time, step] of [
      ["2", `سكّر الغاز ${SECRET}`],
      ["٠٫٥", "حطّ المي"],
    ] as const) {
      await fill("التوقيت بالثواني", time);
      await fill("نص الخطوة", step);
      await press("أضف الخطوة");
    }
    await press(`2.00 ث · سكّر الغاز ${SECRET}`);
    await press("خذ وقت المؤشّر");
    // Pressing the step moved the recording to 2 seconds, and the field must take that over with
    // three decimals. It may fill after the press, so it is waited for.
    await page.waitForFunction(
      (field) => (field as HTMLInputElement).value === "2.000",
      await face.getByLabel("التوقيت بالثواني").elementHandle(),
    );
    await press("احذف الخطوة 1");
  },

  async f39({ pick, press, shows }) {
    await pick("اختَر ملف الفحص", overdriven);
    await press("افحص الإشارات");
    await shows(/^الأصالة غير محسومة — \d+ إشارة/);
    // The overdriven stretch lies between 1.000 and 1.005 seconds. The pattern leaves the last two
    // digits open, as the exact start reported may vary a little.
    await shows(/تشبّع المستوى · قناة 1 · 1\.0\d\d ث/);
  },

  async f64({ pick, press, shows, reviewed, look }) {
    await pick("المسار الأول WAV", talk);
    // Two seconds against three, so the mix must cope with tracks of unequal length.
    await pick("المسار الثاني WAV", recording(2));
    await press("جهّز مزج ستيريو");
    await shows("اسمع النسخة");
    await look();
    await press("تابع لإرفاق النسخة");
    await reviewed("zorva-stereo-mix.wav");
  },

  async f76({ face, pick, press, shows, reviewed, look }) {
    await pick("المسار الأول WAV", talk);
    // undefined keeps the default level while the rate changes. 16,000 against 8,000 has to be
    // refused, and the same sound at the common rate is then accepted.
    await pick("المسار الثاني WAV", recording(2, undefined, 16_000));
    await press("جهّز معاينة التركيز");
    await shows("تأكّد إن معدل عيّنة الملفّين نفسه.");
    await pick("المسار الثاني WAV", recording(2));
    await face.getByLabel("الصوت بالمقدّمة").selectOption("المسار الثاني");
    await press("جهّز معاينة التركيز");
    await shows("اسمع النسخة");
    await look();
    await press("تابع لإرفاق النسخة");
    await reviewed("zorva-foreground.wav");
  },

  async f81({ pick, choose, fill, press, shows }) {
    // The way out for somebody without a recording: it offers a sentence asking the other person
    // to repeat. The tool still takes a recording afterwards.
    await press("ما عندي تسجيل متاح");
    await shows(/ممكن تعيد آخر جملة؟/);
    await pick("التسجيل الأصلي المتاح", talk);
    await choose("عندي إذن بإعادة سماع المقطع");
    await fill("بداية المقطع بالثواني", "1");
    // From 1 to 2.5 seconds, inside the three seconds of the recording.
    await fill("نهاية المقطع بالثواني", "2.5");
    await press("اسمع المقطع المحدّد");
    await shows("اسمع النسخة");
  },
});
