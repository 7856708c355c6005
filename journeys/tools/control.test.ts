/*
 * These tools act only within limits that the user has set or agreed to: time windows, a private
 * reference, kept preferences, allowed links and words to be hidden. Most walks give the input,
 * tick the consent, press the button and read the answer. The walk for f84 needs two pages at
 * once, as its channel links pages of the same browser.
 */
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

walkThrough<ToolsOf<"next-control">>({
  async f18({ fill, choose, press, shows }) {
    await fill("نافذة المستلم من", "2027-03-08T16:00");
    await fill("نافذة المستلم إلى", "2027-03-08T19:30");
    // The proposed time equals the window's end and is refused: the end itself no longer belongs
    // to the window. 17:15 lies inside and passes.
    await fill("وقت التسليم المقترح", "2027-03-08T19:30");
    await choose("المستلم وافق على استخدام هالنافذة");
    await press("تحقّق من وقت التسليم");
    await shows("الوقت المقترح خارج النافذة المسموحة.");
    await fill("وقت التسليم المقترح", "2027-03-08T17:15");
    await press("تحقّق من وقت التسليم");
    await shows("الوقت المقترح ضمن النافذة المسموحة. ما انبعت شي.");
  },

  async f37({ fill, choose, press, shows }) {
    // Each line is one entry, with the question before the arrow and the answer after it. It is
    // asked below without its question mark and must be found all the same.
    await fill("المرجع الخاص", `وين المكتب؟ => بشارع ${SECRET}\nرقم الطلب => ٤٨٢`);
    await choose("بسمح باستخدام هالمرجع بس");
    await fill("سؤالك أثناء المكالمة", "وين المكتب");
    await press("اعرض جواباً خاصاً");
    await shows(`بشارع ${SECRET}`);
  },

  async f75({ fill, choose, press, shows }) {
    await fill("الطرف الأول من", "2027-03-08T16:00");
    await fill("الطرف الأول إلى", "2027-03-08T19:30");
    await choose("وافق الطرف الأول");
    await fill("الطرف الثاني من", "2027-03-08T18:00");
    await fill("الطرف الثاني إلى", "2027-03-08T22:00");
    await choose("وافق الطرف الثاني");
    await fill("مدة اللقاء بالدقائق", "٤٥");
    await press("اقترح وقت مشترك");
    await shows("اقتراح بلا حجز:");
    // The windows share 18:00 to 19:30, and 45 minutes from the earliest moment end at 18:45. The
    // pattern allows a clock of 12 or 24 hours and either kind of digits, as the format depends on
    // the locale.
    await shows(/(18|۱۸|6|۶):(45|۴۵)/);
  },

  async f83({ choose, press, shows }) {
    await choose("تفعيل ذاكرة التفضيلات");
    await choose("فصحى");
    await choose("مدمج");
    await press("تذكّر اختياراتي");
    await shows("انحفظت التفضيلات على الجهاز.");
    // The greeting is in formal Arabic, so the chosen style already shapes the text.
    await shows("مرحباً، كيف يمكنني مساعدتك؟");
  },

  async f84({ again, fill, choose, press, shows }) {
    const link = "https://news.example.org/story";
    const other = await again();
    // Both pages join with the same code and the same list of links before anything is shared; a
    // page that joins later could miss what was sent.
    for (const tab of [{ fill, choose, press, shows }, other]) {
      await tab.fill("رمز جلسة متفق عليه", "friday-news");
      await tab.fill("روابط عامة مسموحة", `https://example.org/about\n${link}`);
      await tab.choose("بوافق على القناة المحلية وهالروابط");
      await tab.press("انضم للقناة المحلية");
      await tab.shows("القناة المحلية جاهزة.");
    }
    await other.fill("رابط عام للمشاركة", link);
    await other.press("شارك الرابط المراجَع");
    await other.shows("انعرض نص الرابط على القناة المحلية، بلا فتح الموقع.");
    // The link was shared from the other page and is looked for in this one, so it must have
    // crossed the channel.
    await shows(link);
    await other.page.close();
  },

  async f93({ write, press, shows, drafted }) {
    await write(`الحجز باسم ${SECRET}، رقمها 0933 555 014\nكلمة السر: ${SECRET}`);
    await press("استخدم نص المسودة المختار");
    await press("عاين النسخة المحجوبة");
    // The two places are the phone number and the password. The name in the first line is the same
    // word as the password and stays, so hiding goes by the place and not by the word.
    await shows("المواضع المحجوبة: 2");
    await press("استبدل المسودة بالنص المحجوب");
    await drafted(`الحجز باسم ${SECRET}، رقمها ［محجوب］\nكلمة السر: ［محجوب］`);
  },
});
