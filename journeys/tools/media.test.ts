/*
 * Walks through the media tools with made files: a photo to improve, a recording to clean and to
 * turn into visible signals, and a file checked against a signed receipt. The first two end by
 * sending the result on to attachment under a fixed file name. The receipt is signed here with a
 * new key pair, so the walk holds both sides of the check.
 */
import { createHash, generateKeyPairSync, sign } from "node:crypto";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { photo, recording } from "./files";
import { SECRET, walkThrough } from "./walk";

/**
 * Loud in seconds 0 to 1 and 2 to 3, nearly silent between and after, which makes two separate
 * sounds.
 */
const talk = recording(4, (second) => (second % 2 < 1 ? 0.5 : 0.02));

walkThrough<ToolsOf<"media">>({
  async "restore-photo"({ page, face, pick, choose, press, reviewed, look }) {
    await pick("اختَر صورة للتحسين", await photo(page));
    await press("حسّن الصورة");
    await face.getByRole("img", { name: "معاينة الصورة المحسّنة" }).waitFor();
    await choose("قبل التحسين");
    await face.getByRole("img", { name: "معاينة الصورة الأصلية" }).waitFor();
    await choose("بعد التحسين");
    await look();
    await press("تابع لإرفاق النسخة المحسّنة");
    await reviewed("zorva-restored.png");
  },

  async "audio-cleanup"({ pick, press, shows, reviewed, look }) {
    await pick("ملف WAV للتنظيف", talk);
    await press("جهّز نسخة أنظف");
    await shows("استمع للصوت المنظّف");
    await look();
    await press("تابع لإرفاق النسخة المنظّفة");
    await reviewed("zorva-cleaned.wav");
  },

  async "visual-hearing"({ pick, press, shows }) {
    await pick("ملف WAV للتنبيه المرئي", talk);
    await press("اعرض المقاطع الصوتية");
    await shows("2 إشارة — اضغط لتروح لوقتها بالملف.");
    // The second loud stretch starts at 2.0 seconds. A sine with a peak of 0.5 has an effective
    // level of 0.5 / √2, about 0.354, hence 35%.
    await press("إشارة عند 2.0 ثانية · الشدة 35%");
    await shows("إشارة نشطة:");
  },

  async provenance({ pick, fill, choose, press, shows }) {
    const { privateKey, publicKey } = generateKeyPairSync("ed25519");
    const buffer = Buffer.from(`${SECRET}: صورة`);
    const sha256 = createHash("sha256").update(buffer).digest("hex");
    // The signed text is three lines: a fixed heading, the issuer and the file's digest in hex.
    // Changing one of them breaks the signature. Ed25519 takes no separate hash, so the algorithm
    // is null.
    const signed = sign(null, Buffer.from(`zorva-photo-receipt-v1\nalsham-1\n${sha256}`), privateKey);
    const receipt = { issuer: "alsham-1", sha256, signature: signed.toString("base64") };
    await pick("الملف المراد التحقق منه", { name: `${SECRET}.jpg`, mimeType: "image/jpeg", buffer });
    await fill("إيصال التوقيع بصيغة JSON", JSON.stringify(receipt));
    await fill("معرّف جهة التوقيع", "alsham-1");
    // The DER form of an Ed25519 public key ends with the 32 raw key bytes, and the field takes
    // those alone.
    await fill(
      "المفتاح العام Base64",
      publicKey.export({ type: "spki", format: "der" }).subarray(-32).toString("base64"),
    );
    await choose("تحقّقت من المفتاح العام وبثق فيه لهالجهة");
    await press("تحقّق من الإيصال");
    await shows(/^التوقيع صالح والملف مطابق/);
  },
});
