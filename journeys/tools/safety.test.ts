import { expect } from "vitest";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

/** Two seconds of silence. */
function silence(): Buffer {
  const sound = Buffer.alloc(44 + 32_000);
  sound.write("RIFF", 0);
  sound.writeUInt32LE(sound.length - 8, 4);
  sound.write("WAVEfmt ", 8);
  sound.writeUInt32LE(16, 16);
  sound.writeUInt16LE(1, 20);
  sound.writeUInt16LE(1, 22);
  sound.writeUInt32LE(8_000, 24);
  sound.writeUInt32LE(16_000, 28);
  sound.writeUInt16LE(2, 32);
  sound.writeUInt16LE(16, 34);
  sound.write("data", 36);
  sound.writeUInt32LE(32_000, 40);
  return sound;
}

walkThrough<ToolsOf<"safety">>({
  async "link-review"({ fill, press, shows }) {
    await fill("الرابط المراد مراجعته", `http://me@${SECRET}.example:8080/a`);
    await press("راجع الرابط");
    await shows(/^xn--/);
    await shows("الرابط يستخدم منفذاً غير افتراضي.");
  },

  async "coercion-review"({ fill, press, shows }) {
    await fill("النص المراد مراجعته", `${SECRET}، إذا ما بتدفع رح أنشر صورك`);
    await press("راجع مؤشرات التهديد");
    await shows("صياغة توحي بالتهديد بنشر شيء خاص.");
    await shows("طلب مشروط بدا كأنه مرتبط بتهديد.");
  },

  async "media-search"({ face, pick, fill, press, shows }) {
    const sound = { mimeType: "audio/wav", buffer: silence() };
    await pick("اختيار وسائط للبحث", { ...sound, name: `${SECRET}.wav` }, { ...sound, name: "b.wav" });
    await fill("وصف الملف 1", `أغنية ${SECRET}`);
    await fill("الثانية للملف 1", "١٫٥");
    await fill("وصف الملف 2", `صوت ${SECRET}`);
    await fill("كلمات البحث", "اغنية");
    await press("ابحث بالوسائط المختارة");
    await shows("الثانية المضافة: 1.5");
    await press(`عاين ${SECRET}.wav`);
    const position = () => face.locator("audio").evaluate((player: HTMLAudioElement) => player.currentTime);
    await expect.poll(position).toBe(1.5);
  },
});
