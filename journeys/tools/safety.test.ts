/*
 * Walks through three tools that look over what the user enters: a link, a threatening message and
 * a set of recordings found by their descriptions. The first two wait for the warnings their text
 * should raise. The last works with silent sounds of known length, so that one jump lies inside
 * its file and the other beyond the end.
 */
import { expect } from "vitest";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { writeWav } from "../../src/media/sound/wav";
import { SECRET, walkThrough } from "./walk";

const silence = (name: string, seconds: number) => ({
  name: `${name}.wav`,
  mimeType: "audio/wav",
  buffer: Buffer.from(writeWav(8_000, 1, seconds * 8_000, () => 0)),
});

walkThrough<ToolsOf<"safety">>({
  async "link-review"({ fill, press, shows }) {
    // The host begins with SECRET and must be shown in its xn-- form, the ASCII spelling of an
    // international name. Port 8080 isn't the default for http, which raises the second notice.
    await fill("الرابط المراد مراجعته", `http://me@${SECRET}.example:8080/a`);
    await press("راجع الرابط");
    await shows(/^xn--/);
    await shows("الرابط يستخدم منفذاً غير افتراضي.");
  },

  async "coercion-review"({ fill, press, shows }) {
    // One sentence holds both a condition and a threat to publish pictures, so two separate
    // notices are due.
    await fill("النص المراد مراجعته", `${SECRET}، إذا ما بتدفع رح أنشر صورك`);
    await press("راجع مؤشرات التهديد");
    await shows("صياغة توحي بالتهديد بنشر شيء خاص.");
    await shows("طلب مشروط بدا كأنه مرتبط بتهديد.");
  },

  async "media-search"({ face, pick, fill, press, shows }) {
    await pick("اختيار وسائط للبحث", silence(SECRET, 2), silence("b", 1));
    await fill("وصف الملف 1", `أغنية ${SECRET}`);
    // Inside the two seconds of the first file. The 5 given for the second lies past its one
    // second, so opening that one must leave the position alone.
    await fill("الثانية للملف 1", "١٫٥");
    await fill("وصف الملف 2", `صوت ${SECRET}`);
    await fill("الثانية للملف 2", "5");
    // Written without the hamza that the description has, and still expected to find it.
    await fill("كلمات البحث", "اغنية");
    await press("ابحث بالوسائط المختارة");
    await shows("الثانية المضافة: 1.5");
    await press(`عاين ${SECRET}.wav`);
    const position = () => face.locator("audio").evaluate((player: HTMLAudioElement) => player.currentTime);
    // Polled, since the player may reach the position some time after the press.
    await expect.poll(position).toBe(1.5);

    await fill("كلمات البحث", "صوت");
    await press("ابحث بالوسائط المختارة");
    await press("عاين b.wav");
    await shows("وقت الوصف خارج مدة الملف؛ ما تم الانتقال.");
  },
});
