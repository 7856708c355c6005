/*
 * Puts texts into the wording tools and compares the advice or the finished draft with the exact
 * words expected. All walks but f35 put SECRET into what they type or hear, so at the end
 * walkThrough can tell whether a request carried it.
 */
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

walkThrough<ToolsOf<"next-text">>({
  async f2({ fill, choose, press, shows, drafted }) {
    await fill("المستلِم المقصود", SECRET);
    // A period long past, so the tool has to say that it isn't now. The apology can be added all
    // the same.
    await fill("بداية الانشغال", "2020-03-08T09:00");
    await fill("نهاية الانشغال", "2020-03-08T17:30");
    await choose("راجعت المستلِم والفترة");
    await press("راجع اعتذار الانشغال");
    await shows("خارج فترة الانشغال حالياً");
    await press("أضف للمسودة");
    await drafted("مرحبا، بعتذر إني مشغول هلق وما بقدر ردّ. برجع بردّ أول ما أقدر.");
  },

  async f6({ face, write, press, shows, drafted }) {
    await write(`شفت ${SECRET}؟ رد فوراً. والمطعم على راحتك.`);
    await press("استعمل نص المسودة");
    // The tool has taken its copy. With the draft empty, the text checked at the end can't be a
    // leftover.
    await write("");
    await press("راجع نبرة النص");
    const phrase = face.getByRole("combobox", { name: "عبارة للمراجعة" });
    await phrase.selectOption("على راحتك");
    await shows("تقصد إنك موافق، ولا بدك نرجع نحكي بالموضوع؟");
    // The phrase chosen last is the one rewritten; على راحتك was merely looked at and stays as it
    // was.
    await phrase.selectOption("رد فوراً");
    await press("أضف للمسودة");
    await drafted(`شفت ${SECRET}؟ إذا بتقدر، ردّ عليّ بأقرب وقت. والمطعم على راحتك.`);
  },

  async f8({ fill, press, shows }) {
    await fill("نص طلب الدفع أو الرسالة", `${SECRET}: حوّل المبلغ فوراً http://203.0.113.9/pay`);
    await press("افحص إشارات الاحتيال");
    await shows("الرابط فيه عنوان رقمي بدل اسم موقع.");
    await shows("طلب دفع مع ضغط للاستعجال.");
  },

  async f24({ face, hear, press, choose, shows }) {
    // `hear` returns once the message is in the chat, so the list made next can hold it. Its two
    // questions make `1 من 2` after one is ticked.
    await hear(`وصلت ${SECRET}؟ ومين بيستلمها؟`);
    await press("اعرض الرسائل الظاهرة للاختيار");
    await face.getByRole("combobox", { name: "رسالة للمراجعة" }).selectOption(`وصلت ${SECRET}؟ ومين بيستلمها؟`);
    await press("استخرج الأسئلة المحددة");
    await choose("ومين بيستلمها؟");
    await shows("راجعت 1 من 2");
    await press("ارجع للرسالة الأصلية");
  },

  async f25({ fill, press, shows }) {
    await fill("نص المصطلحات", `${SECRET} بدها نسخة احتياطية قبل التحديث`);
    await press("فسّر المصطلحات");
    await shows("نسخة تانية من بياناتك");
    await shows(/^التحديث$/);
  },

  async f35({ fill, press, shows, drafted }) {
    await fill("التعبير الشامي", "«على راسي»");
    await press("فسّر التعبير وترجمه");
    await shows("تعبير احترام أو قبول طلب بلطف.");
    await press("أضف للمسودة");
    await drafted("Of course, happy to.");
  },

  async f43({ face, fill, press, shows }) {
    await fill("النص اللي بدك تعرضه", `الخلاصة: ${SECRET} جاهزة\nأهلا\n# شو ضل\nالتوصيل`);
    await press("خلاصة الكاتب");
    await face.getByText(`${SECRET} جاهزة`, { exact: true }).waitFor();
    await press("خط أكبر");
    await press("قسّم حسب العناوين");
    // Lines ahead of the first `#` heading get a section of their own, named المقدمة.
    await shows(/^المقدمة$/);
    await shows(/^التوصيل$/);
  },

  async f49({ fill, choose, press, drafted }) {
    await fill("منظور الطرف الأول", `${SECRET} إلنا\nالأجار عليّ`);
    await choose("الطرف الأول وافق على عرض نقاطه");
    await fill("منظور الطرف الثاني", `${SECRET} إلنا`);
    await choose("الطرف الثاني وافق على عرض نقاطه");
    await press("راجع نقاط الطرفين");
    await choose("الأول راجع المسودة");
    await choose("الثاني راجع المسودة");
    await press("أضف للمسودة");
    // A line that both sides wrote moves to the shared part and leaves their own. The second side
    // wrote nothing else, so its part holds the sentence for no points.
    await drafted(
      [
        `نقاط مشتركة بالنص\n- ${SECRET} إلنا`,
        "نقاط الطرف الأول للنقاش\n- الأجار عليّ",
        "نقاط الطرف الثاني للنقاش\nما في نقاط بهذا القسم",
      ].join("\n\n"),
    );
  },
});
