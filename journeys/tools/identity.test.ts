/*
 * Walks through four tools that hide, compare, connect and verify: a preview locked by a code, two
 * records compared, a room shared by two pages, and a signed call session. The room walk drives
 * both sides, carrying the invitation from the host's page to the guest. The session walk gets its
 * key, pin and signature from signCall, which makes a new pair on each call.
 */
import { createHash, type webcrypto } from "node:crypto";
import { expect } from "vitest";
import { callProofMessage } from "../../src/drafttools/identity/callProof";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

const DOT = "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==";
/**
 * Each picture has the same bytes whatever its name, which is what lets the two records below
 * match byte for byte.
 */
const picture = (name: string) => ({ name, mimeType: "image/png", buffer: Buffer.from(DOT, "base64") });

walkThrough<ToolsOf<"final-sec">>({
  async f3({ face, write, press, pick, fill, shows }) {
    await write(`موعدي عند ${SECRET}`);
    await press("انسخ المسودة لهالمعاينة");
    await pick("صورة للمعاينة الخاصة", picture(`${SECRET}.png`));
    await face.getByAltText("معاينة الصورة الخاصة").waitFor();
    // Set in Arabic digits and later entered as 482015, so both ways of writing must count as the
    // same code.
    await fill("رمز إخفاء من ست خانات", "٤٨٢٠١٥");
    await press("اخفِ المعاينات");
    await shows("المعاينات مخفية الآن.");
    // Hiding must take the picture and the text out of the page, not just cover them. count()
    // doesn't wait, so the message is awaited first.
    expect(await face.locator("img, textarea").count()).toBe(0);

    // A wrong code is tried first, and the right one must still open the previews after it, with
    // picture and text restored.
    await fill("رمز فتح المعاينة", "111111");
    await press("افتح المعاينات");
    await shows("الرمز غير مطابق.");
    await fill("رمز فتح المعاينة", "482015");
    await press("افتح المعاينات");
    await face.getByAltText("معاينة الصورة الخاصة").waitFor();
    expect(await face.getByLabel("نص للمعاينة الخاصة").inputValue()).toBe(`موعدي عند ${SECRET}`);
  },

  async f20({ fill, pick, choose, press, shows }) {
    await fill("اسم السجل 1", `أحمد ${SECRET}`);
    // Differs from the first name in the alef's hamza and in a doubled space, yet both must match
    // as written names.
    await fill("اسم السجل 2", `احمد  ${SECRET}`);
    await pick("صورة السجل 1", picture(`${SECRET}.png`));
    await pick("صورة السجل 2", picture("2.png"));
    await choose("عندي إذن لمقارنة هالسجلّين");
    await press("قارن السجلّين على الجهاز");
    await shows("الأسماء بتتطابق كتابياً.");
    await shows("الملفّين متطابقين بايت ببايت بحسب البصمة.");
  },

  async f33({ face, again, choose, press, fill, shows }) {
    await choose("أوافق على فتح غرفة محلية مؤقتة");
    await choose("خمس دقائق");
    await press("أنشئ دعوة مؤقتة");
    // The code exists once the invitation has been made, so it is read from the field at this
    // point and typed in on the guest's side.
    const invitation = await face.getByLabel("رمز الدعوة المؤقتة").inputValue();

    // The guest has helpers and a page of its own, while the plain helpers go on working on the
    // host's page.
    const guest = await again();
    await guest.choose("أوافق على فتح غرفة محلية مؤقتة");
    await guest.fill("رمز الدعوة", invitation);
    await guest.press("اقبل الدعوة المحلية");
    await guest.fill("رسالة مؤقتة", `وصلت ${SECRET}؟`);
    await guest.press("ابعث داخل الغرفة المحلية");
    await shows(`وصلت ${SECRET}؟`);
    await fill("رسالة مؤقتة", `إي، شايفك «ب» بس ${SECRET}`);
    await press("ابعث داخل الغرفة المحلية");
    await guest.shows(`إي، شايفك «ب» بس ${SECRET}`);
    await fill("رسالة مؤقتة", "اتفقنا");
    await guest.page.close();
  },

  async f59({ fill, press, shows }) {
    const { session, publicKey, pin, signature } = await signCall();
    await fill("جلسة متوقعة JSON", JSON.stringify(session));
    // A list of keys as second argument sets the order in which stringify writes them. The values
    // stay equal while the text differs, so a comparison of the two texts would fail.
    await fill("جلسة موقّعة JSON", JSON.stringify(session, Object.keys(session).reverse()));
    await fill("مفتاح عام مثبت JWK", JSON.stringify(publicKey));
    await fill("بصمة المفتاح المثبتة SHA-256", pin);
    await fill("توقيع P-256 بالصيغة الست عشرية", signature);
    await press("تحقّق من برهان الجلسة");
    await shows("التوقيع مطابق للمفتاح المثبت ولتحدّي الجلسة المتوقع.");
  },
});

async function signCall() {
  const { subtle } = crypto;
  // One object serves both calls: generating the key needs the curve, signing needs the hash.
  const algorithm = { name: "ECDSA", namedCurve: "P-256", hash: "SHA-256" };
  const keys = (await subtle.generateKey(algorithm, true, ["sign", "verify"])) as webcrypto.CryptoKeyPair;
  const session = {
    caller: "sara",
    recipient: "layla",
    callId: "call-1",
    challenge: "c".repeat(22),
    expiresAt: Date.now() + 50_000,
  };
  // Signs the bytes from the app's own callProofMessage, so the layout isn't repeated here. Web
  // Crypto returns the two halves of a P-256 signature side by side, 64 bytes, which make 128 hex
  // digits.
  const signature = await subtle.sign(algorithm, keys.privateKey, callProofMessage(session));
  // Keeps the four members that describe the point and drops the others that the export adds, such
  // as key_ops.
  const { kty, crv, x, y } = await subtle.exportKey("jwk", keys.publicKey);
  // The pin is the SHA-256 of this binary form of the key, not of the JWK text.
  const spki = await subtle.exportKey("spki", keys.publicKey);
  return {
    session,
    publicKey: { kty, crv, x, y },
    pin: createHash("sha256").update(Buffer.from(spki)).digest("hex"),
    signature: Buffer.from(signature).toString("hex"),
  };
}
