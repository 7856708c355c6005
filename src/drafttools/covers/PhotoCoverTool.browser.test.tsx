/*
 * Runs the photo tool in a real browser, from upload through dragging to the file handed on, and
 * then counts the colours in that file. The photo is plain white, so whatever else turns up was
 * painted by the tool.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { drawPng } from "../kit/canvas";
import { PhotoCoverTool } from "./PhotoCoverTool";

/**
 * Counts the pixels of each colour, under keys like "255 255 255 255" for red, green, blue and
 * alpha.
 */
async function colorsOf(file: File): Promise<Record<string, number>> {
  const picture = await createImageBitmap(file);
  const surface = new OffscreenCanvas(picture.width, picture.height).getContext("2d");
  surface?.drawImage(picture, 0, 0);
  const { data } = surface?.getImageData(0, 0, picture.width, picture.height) ?? { data: [] };
  const counts: Record<string, number> = {};
  for (let at = 0; at < data.length; at += 4) {
    const color = data.slice(at, at + 4).join(" ");
    counts[color] = (counts[color] ?? 0) + 1;
  }
  return counts;
}

test("nothing of what was covered shines through in the copy", async () => {
  const photo = await drawPng("a.png", 60, 40, (surface) => {
    surface.fillStyle = "white";
    surface.fillRect(0, 0, 60, 40);
  });
  const onFile = vi.fn<(file: File) => void>();
  show(<PhotoCoverTool onFile={onFile} />);
  await userEvent.upload(page.getByLabelText("صورة للتغطية"), photo);

  // Drawn larger than it is, so that the finger stands between its pixels.
  const picture = page.getByRole("img", { name: "معاينة الصورة مع مناطق التغطية" });
  await expect.element(picture).toBeVisible();
  const { width } = picture.element().getBoundingClientRect();
  const at = (pixel: number) => (pixel * width) / 60;
  const drag = (from: number, to: number) =>
    userEvent.dragAndDrop(picture, picture, {
      sourcePosition: { x: at(from), y: at(from) },
      targetPosition: { x: at(to), y: at(to) },
    });
  // From 10.5 to 20.5 touches pixels 10 to 20, which makes 11 each way. The second drag is one
  // pixel long, under the smallest side of two, so the count stays at 1.
  await drag(10.5, 20.5);
  await drag(30, 31);
  await expect.element(page.getByRole("status")).toHaveTextContent("المناطق المغطّاة: 1");
  await page.getByRole("button", { name: "تابع لإرفاق النسخة المغطّاة" }).click();

  await expect.poll(() => onFile.mock.calls.length).toBe(1);
  const [copy] = onFile.mock.lastCall as [File];
  expect(copy.name).toBe("zorva-covered.png");
  // Just two colours, both opaque: a blended edge or the half-transparent tint of a drag would add
  // a third.
  expect(await colorsOf(copy)).toEqual({ "22 22 26 255": 11 * 11, "255 255 255 255": 60 * 40 - 11 * 11 });
});
