/*
 * Plays what the voice tools make, and passes two sound files on to the review before sending. The
 * walks run with `engine: true`, and the two labs in f7 are given CODE before they translate or
 * speak. `plays` waits for a player by its name, so it comes after the press that makes the sound.
 */
import { CODE } from "../../dev/speech/engine";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { type OpenTool, SECRET, walkThrough } from "./walk";

/** The player with this name really plays. */
async function plays({ face }: OpenTool, name: string): Promise<void> {
  // The time has to begin with a minus, such as -0:03, which it does once the sound runs. A click
  // that starts nothing leaves this waiting until it times out.
  const player = face.getByRole("group", { name: `رسالة صوتية ${name}` });
  await player.getByLabel("تشغيل الصوت").click();
  await player.getByText(/^-0:/).waitFor();
}

walkThrough<ToolsOf<"final-voice">>(
  {
    async f1(tool) {
      const { write, press, fill, shows } = tool;
      await write(SECRET);
      await press("استعمل نص المسودة");
      await press("معاينة رد مكتوب صوتياً");
      // SECRET comes from the draft and isn't among the phrases the tool knows, so it is refused
      // until a known phrase replaces it.
      await shows("هالنص غير مدعوم. اختَر من العبارات الموجودة، ما في اتصال بخدمة خارجية.");
      await fill("نص الرد المكتوب", "شكرا لك");
      await press("معاينة رد مكتوب صوتياً");
      await plays(tool, "شغّل صوت الرد المحلي");
    },

    async f7(tool) {
      const { face, write, fill, choose, press, shows, drafted, reviewed, look } = tool;
      await write(SECRET);
      await fill("النص المطلوب ترجمته", "مرحبا، كيف حالك؟");
      await press("ترجم وعاين الصوت");
      // The dictionary misses this longer phrase, so the walk goes on to the lab. Further down the
      // single word مرحبا is found and becomes Hello.
      await shows("ما لقيت هالعبارة للقاموس المحلي.");
      await face.getByText("ترجمة نص حر عربي إلى إنجليزي (مختبر محلي)").click();
      await fill("رمز مختبر الترجمة المحلية", CODE);
      await choose("بوافق على ترجمة النص على نفس الكمبيوتر");
      await press("ترجم النص العربي محلياً");
      await press("عاين صوت الترجمة الإنجليزية بعد المراجعة");
      await plays(tool, "معاينة صوت الترجمة الإنجليزية التجريبية");

      await face.getByText("نطق ترجمة راجعتها بنفسك (مختبر محلي)").click();
      await fill("الترجمة المراجَعة", "Hello");
      await fill("رمز جلسة الصوت المحلية", CODE);
      await choose("راجعت النص وبوافق على توليد صوت اصطناعي له");
      await press("ولّد صوت النص المراجَع محلياً");
      await plays(tool, "اسمع صوت النص المراجَع");

      await fill("النص المطلوب ترجمته", "مرحبا");
      await press("ترجم وعاين الصوت");
      await choose("أسرع");
      await plays(tool, "اسمع الترجمة المحلية");
      await press("أضف الترجمة للمسودة");
      await drafted(`${SECRET}\nHello.`);
      // Has to come before the last press: that one closes the drawer, and walkOne's own look then
      // finds no face to take a picture of.
      await look();
      await press("تابع لإرفاق الترجمة بصوت اصطناعي");
      await reviewed("zorva-synthetic-translation-en.wav");
    },

    async f13(tool) {
      const { face, press, reviewed, look } = tool;
      await face.getByLabel("لغة الصوت المحلي").selectOption("الفرنسية");
      await face.getByLabel("أمثلة عبارات مدعومة").selectOption("Au revoir.");
      await press("معاينة رسالة ناطقة");
      await plays(tool, "اسمع الرسالة الاصطناعية");
      await look();
      await press("مرّر الملف الصوتي للإرفاق");
      await reviewed("zorva-synthetic-voice.ogg");
    },

    async f19(tool) {
      await tool.face.getByLabel("أمثلة عبارات مدعومة").selectOption("مع السلامة.");
      await tool.press("قراءة مختارة بصوت");
      await plays(tool, "اسمع النص المختار");
    },

    async f74(tool) {
      const { face, fill, press, shows } = tool;
      await face.getByLabel("سبب الاتصال").selectOption("عنده سؤال");
      await fill("تفاصيل إضافية للعرض النصي فقط", SECRET);
      await press("عاين التحية والملخّص المسموع");
      await shows("المتصل عنده سؤال.");
      await shows(SECRET);
      await plays(tool, "اسمع وقت المعاودة");
    },
  },
  { engine: true },
);
