/*
 * One long journey through the studio: a film is cut and exported with the network off, the page
 * is led elsewhere meanwhile, and the saved file is then taken in again as a second clip. The
 * network is cut once the studio stands open and isn't restored, so all that follows has to work
 * on the device. The small helpers find controls by their exact names.
 */
import { readFile } from "node:fs/promises";
import { expect, test } from "vitest";
import { createWorld } from "./world";

const FILM = "src/media/player/testFilm.webm";

test("Sara cuts a film, saves it without any network although a link leads her away, and can go on with what she saved", async () => {
  const { open, connect } = await createWorld();
  const sara = await open("sara");
  const button = (name: string) => sara.getByRole("button", { name, exact: true });
  const clips = sara.locator(".zs-clip");
  const choose = (file: Parameters<typeof clips.setInputFiles>[0]) => sara.getByLabel("اختَر فيديو").setInputFiles(file);
  const openStudio = async () => {
    await sara.getByRole("navigation").getByRole("button", { name: "المزيد" }).click();
    await sara.getByRole("button", { name: "استوديو زورفا" }).click();
  };
  await openStudio();
  await sara.getByText("مونتاج على جهازك").waitFor();
  await connect(sara, false);

  await choose(FILM);
  await expect.poll(() => clips.count()).toBe(1);
  await button("قصّ").click();
  await sara.getByRole("slider", { name: "نهاية القصّ" }).fill("1.5");
  // A busy machine records no second of a large picture.
  await button("إطار").click();
  await sara.getByRole("radio", { name: "خفيفة" }).click();
  await button("تصدير").click();
  // The link is followed by an event inside the page, straight after the export was started; no
  // reload takes place, which would end the work in hand.
  await sara.evaluate(() => {
    const detail = { url: `${location.origin}/?friend=layla` };
    dispatchEvent(new CustomEvent("zorva:watch-link", { detail }));
  });
  await button("إغلاق النافذة").click();
  await openStudio();
  // The wait for the download begins together with the click, so a quick one isn't missed.
  const [saved] = await Promise.all([sara.waitForEvent("download"), sara.getByRole("link", { name: /^احفظ/ }).click()]);
  expect(saved.suggestedFilename()).toBe("zorva-studio.webm");

  // Playwright keeps a download under a name of its own, so the bytes are read and handed over
  // with a fitting name and type.
  await choose({ name: "mine.webm", mimeType: "video/webm", buffer: await readFile(await saved.path()) });
  // Two clips, not one: the first is still there after she left the studio and came back.
  await expect.poll(() => clips.count()).toBe(2);
  await sara.getByText("/ 00:01").waitFor();

  await button("رجوع").click();
  await button("اطلع").click();
  await sara.getByRole("heading", { name: "استكشف" }).waitFor();
});
