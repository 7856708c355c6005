/*
 * Walks through three tools for films read from disk: two playing side by side, a studio preview
 * with a picture filter, and a cut made from a written order. State is read from the video
 * elements themselves, such as paused, duration and the computed filter, and polled where it
 * changes some time after a press.
 */
import { expect } from "vitest";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { film } from "./files";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"final-video">>({
  async f34({ face, pick, press, choose, look }) {
    await pick("اختَر فيديو 1", await film("souk"));
    await pick("اختَر فيديو 2", await film("harbour"));
    const films = face.locator("video");
    // play() returns a promise that settles once playback has begun, so both films are running
    // when this is done.
    await films.evaluateAll((films) => Promise.all(films.map((film) => (film as HTMLVideoElement).play())));
    const playing = () => films.evaluateAll((films) => films.map((film) => !(film as HTMLVideoElement).paused));
    expect(await playing()).toEqual([true, true]);
    await look();
    await press("بدّل ترتيب الفيديوهين");
    await choose("أظهر الفيديو 2");
    // Swapping the order mustn't stop the films. Hiding the second pauses it, though its element
    // stays in the page and is still counted.
    await expect.poll(playing).toEqual([true, false]);
    await press("أزل الفيديو 1");
  },

  async f36({ face, pick, choose, shows }) {
    await pick("اختَر ملف للاستوديو", await film("rooftop"));
    await shows("عم تشوف الأصل");
    await choose("طبّق التحسين بالمعاينة");
    await face.getByLabel("إضاءة الاستوديو").fill("150");
    await shows("عم تشوف النسخة المحسّنة");
    const filter = () => face.locator("video").evaluate((film) => getComputedStyle(film).filter);
    // The slider's 150 is a percentage, so it becomes 1.5. The contrast comes with the improvement
    // and isn't set here.
    await expect.poll(filter).toBe("brightness(1.5) contrast(1.08)");
  },

  async f72({ face, pick, fill, press, shows, reviewed, look }) {
    await pick("اختَر فيديو للقص", await film("souk"));
    // The start is written in Arabic digits with their own decimal mark. From 1.2 to 3 leaves a
    // cut of 1.8 seconds.
    await fill("أمر القص المكتوب", "قص من ١٫٢ إلى ٣ ثواني");
    await press("فسّر أمر القص");
    await shows("المقطع المحدد: 1.20–3.00 ثانية.");
    await press("جهّز نسخة WebM");
    const cut = face.getByLabel("نسخة الفيديو المقصوصة");
    // With 0 as precision, a difference below half a second passes, as a recorded cut needn't be
    // exact. The duration isn't a number until the film's data has loaded, hence the polling.
    await expect.poll(() => cut.evaluate((film) => (film as HTMLVideoElement).duration)).toBeCloseTo(1.8, 0);
    await look();
    await press("راجع إرفاق المقطع المقصوص");
    await reviewed("zorva-cut.webm");
  },
});
