/*
 * Three tools that take files: one hides a stretch of a recording, one covers parts of a picture,
 * one finds files with equal content. The first two end with the changed copy being handed on for
 * attaching under a new name, while the third only reports. The inputs are made in code, so no
 * files need to be kept for them.
 */
import { photo, recording } from "./files";
import { SECRET, walkThrough } from "./walk";

const text = (name: string, content: string) => ({
  name: `${SECRET} ${name}.txt`,
  mimeType: "text/plain",
  buffer: Buffer.from(content),
});

walkThrough<"audio" | "photo" | "duplicates">({
  async audio({ pick, choose, fill, press, reviewed, look }) {
    await pick("تسجيل WAV", recording(3));
    await choose("تفعيل الحجب الاختياري");
    await fill("بداية الحجب بالثواني", "1.5");
    // The end is typed with Arabic digits and the Arabic decimal sign: 2.25, which lies within the
    // three seconds of the recording.
    await fill("نهاية الحجب بالثواني", "٢٫٢٥");
    await press("عاين نسخة محجوبة");
    await look();
    await press("متابعة بالنسخة المحجوبة للإرفاق");
    await reviewed("zorva-redacted.wav");
  },

  async photo({ page, face, pick, press, shows, reviewed, look }) {
    await pick("صورة للتغطية", await photo(page));
    const picture = face.getByRole("img", { name: "معاينة الصورة مع مناطق التغطية" });
    const drag = async (fromX: number, fromY: number, toX: number, toY: number) => {
      // The mouse works in coordinates of the visible window, so the picture is scrolled into view
      // before its box is measured.
      await picture.scrollIntoViewIfNeeded();
      const box = await picture.boundingBox();
      if (!box) throw new Error("the picture isn't there");
      await page.mouse.move(box.x + fromX, box.y + fromY);
      await page.mouse.down();
      await page.mouse.move(box.x + toX, box.y + toY, { steps: 4 });
      await page.mouse.up();
    };
    await drag(20, 20, 90, 60);
    // This drag runs up and to the left, from (180, 90) to (120, 50), and must count as an area
    // like the first.
    await drag(180, 90, 120, 50);
    await shows("المناطق المغطّاة: 2");
    await press("تراجع عن آخر تغطية");
    await shows("المناطق المغطّاة: 1");
    await look();
    await press("تابع لإرفاق النسخة المغطّاة");
    await reviewed("zorva-covered.png");
  },

  async duplicates({ pick, press, shows }) {
    // Files 1 and 3 hold the same text under different names, so the match must come from the
    // content.
    await pick("اختيار ملفات للمقارنة", text("1", "عقد"), text("2", "رسالة"), text("3", "عقد"));
    await shows("عدد الملفات المختارة: 3");
    await press("افحص التكرار");
    await shows("مجموعة متطابقة 1");
    await shows(`${SECRET} 3.txt`);
  },
});
