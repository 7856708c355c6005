/*
 * Four walks through the learning tools, handed to walkThrough as one object keyed by tool. Each
 * walk takes its helpers from the argument, puts SECRET into the texts or file names it enters,
 * works the tool through its Arabic labels and waits for the result. The walks share no state with
 * each other beyond that constant.
 */
import { readFile } from "node:fs/promises";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

walkThrough<ToolsOf<"learning">>(
  {
    async forms({ fill, pick, press, shows, drafted }) {
      // The second line has the plain colon and the third a full-width one, and both must be read
      // as label and value. The heading line has no colon.
      const buffer = Buffer.from(`طلب ${SECRET}\nالاسم: ${SECRET}\nالمدينة： دمشق`);
      await pick("اختيار ملف TXT", { name: `${SECRET}.txt`, mimeType: "text/plain", buffer });
      // Spelled with a hamza, while the file has الاسم without one, so matching must look past the
      // alef's form. The draft keeps the spelling typed here.
      await fill("اسم الحقل 1", "الإسم");
      await press("أضف حقل جديد");
      await fill("اسم الحقل 2", "المدينة");
      await press("أضف حقل جديد");
      // The file has no line for this field, so it has no value to take. It is removed again
      // before the form goes into the draft.
      await fill("اسم الحقل 3", "العمر");
      await press("عاين تعبئة الحقول");
      await shows(/^العمر$/);
      await press("طبّق القيم على الاستمارة");
      await shows("انعبّت الحقول المختارة. فيك تعدّلها، وما انبعت شي.");
      await press("احذف الحقل 3");
      await press("أضف الاستمارة للمسودة");
      await drafted(`الإسم: ${SECRET}\nالمدينة: دمشق`);
    },

    async topics({ face, hear, press }) {
      await hear(`وصلت ${SECRET} مبارح`);
      await hear(`مين عنده ${SECRET}؟`);
      await press("اعمل فهرس لهالمجموعة");
      await face.getByRole("group", { name: SECRET }).getByRole("button", { name: "افتح مصدر 2" }).click();
    },

    async glossary({ face, press, shows }) {
      await face
        .getByRole("textbox", { name: "نص البند المراد شرحه" })
        .fill(`${SECRET}: التجديد التلقائي، و force majeure.`);
      await press("اشرح المصطلحات المطابقة");
      await shows(/^التجديد التلقائي$/);
      await shows(/^القوة القاهرة$/);
    },

    async lessons({ face, pick, fill, press, choose, shows }) {
      const buffer = await readFile("dev/server/seed/pictures/beach.webm");
      await pick("فيديو الدرس", { name: `${SECRET}.webm`, mimeType: "video/webm", buffer });
      await fill("خطوات مع توقيت", `00:00 ${SECRET}\n٠٠:٠١ - اخلط المكوّنات\nبعدين اخبزها`);
      await press("جهّز الدليل التفاعلي");
      await shows("أسطر بتوقيت غير صالح: 3");
      await press("روح للدقيقة 0:01");
      // An error thrown in the page rejects the evaluate call, which fails the walk. The time is
      // read once, without polling.
      await face.locator("video").evaluate((video: HTMLVideoElement) => {
        if (video.currentTime !== 1) throw new Error(`The video stands at ${video.currentTime}.`);
      });
      await choose("خلصت الخطوة 2");
      await shows("أكملت 1 من 2.");
    },
  },
  { group: true },
);
