/*
 * Walks through three tools: a reminder for shared free time, a sending limit tried out over a
 * local WebRTC path, and a watch on an item's price and stock. The reminder's times are set
 * relative to the moment of the run, so the walk doesn't depend on a calendar date.
 */
import { toLocalInputValue } from "../../src/drafttools/composer/times";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

const HOUR = 3_600_000;

walkThrough<ToolsOf<"final-network">>({
  async f5({ fill, choose, press, shows }) {
    const inHours = (hours: number) => toLocalInputValue(Date.now() + hours * HOUR);
    await choose("في مكالمة فائتة بدي انتبه إلها");
    await choose("الطرف التاني وافق أستخدم وقت تفرغه هون");
    // Mine runs from one hour ago to three ahead, the other's from two ago to two ahead. They
    // overlap from -1 to +2 hours, which includes now, so the shared time has already begun.
    await fill("وقتي من", inHours(-1));
    await fill("وقتي إلى", inHours(3));
    await fill("وقت الطرف الآخر من", inHours(-2));
    await fill("وقت الطرف الآخر إلى", inHours(2));
    await press("اضبط تذكير الوقت المشترك");
    await shows("بلّش وقتكم المشترك. فيك تختار تتصل بإيدك.");
  },

  async f10({ face, choose, press, shows }) {
    await choose("متوسط");
    await press("اختبر تكيّف السقف محلياً");
    await face.getByLabel("سقف الإرسال").getByText("441").waitFor();
    await shows("تأكّد سقف WebRTC على المسار التجريبي المحلي.");
  },

  async f85({ fill, choose, press, pick, shows }) {
    await choose("اللقطات إلي أو معي إذن أستخدمها");
    await fill("اسم أو معرّف العنصر", SECRET);
    await fill("السعر بنفس العملة", "١٢٫٥");
    await press("ابدأ متابعة اللقطات");
    // Carries the same name as the watched item. Its price, 11.90, is below the typed 12.5.
    const found = { name: SECRET, price: "11.90", available: true };
    const buffer = Buffer.from(JSON.stringify(found));
    await pick("ملف لقطة JSON", { name: `${SECRET}.json`, mimeType: "application/json", buffer });
    await shows("لقطة قيد انتظار الفحص.");
    await shows("صار متوفّر");
    await shows("11.90");
  },
});
