/*
 * Walks through the picture tools: viewing once, covering areas by drawing, clicking on a spot, a
 * slide show, a film frame and a solid built from three outlines. The pictures are drawn in the
 * running page, so a walk needs its page before it can pick a file. Edits are made with the mouse
 * on the preview, and the walks that produce an attachment finish through the shared attach
 * helper.
 */
import { expect } from "vitest";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { film, photo, shadow } from "./files";
import { type OpenTool, walkThrough } from "./walk";

interface Place {
  x: number;
  y: number;
}

const preview = ({ face }: OpenTool) => face.getByRole("img", { name: "معاينة التعديل المحلي" });

/**
 * Drags from the preview onto itself. Both places are measured from its top left corner in shown
 * pixels, not in those of the picture.
 */
const draw = (tool: OpenTool, sourcePosition: Place, targetPosition: Place) =>
  preview(tool).dragTo(preview(tool), { sourcePosition, targetPosition });

/**
 * The last part of f12, f26, f44 and f51, to be called once the edit is done. Each ends with the
 * same file name.
 */
async function attach({ press, reviewed, look }: OpenTool): Promise<void> {
  await look();
  await press("راجع إرفاق النسخة");
  await reviewed("zorva-visual.png");
}

walkThrough<ToolsOf<"next-visual">>({
  async f11({ page, face, pick, press, shows, look }) {
    await pick("اختَر صورة لمرة واحدة", await photo(page));
    await press("افتح مرة واحدة");
    await face.getByRole("img", { name: "الصورة المؤقتة" }).waitFor();
    await look();
    await press("أنه العرض");
    await shows("انتهى العرض وما عاد هالاختيار قابل للفتح.");
  },

  async f12(tool) {
    await tool.pick("اختَر الوسيط", await photo(tool.page));
    // Runs up and to the left, so the area must also come out right when the end lies before the
    // start.
    await draw(tool, { x: 60, y: 90 }, { x: 40, y: 50 });
    await tool.face.getByLabel("الشكل").selectOption({ label: "دائرة" });
    await draw(tool, { x: 120, y: 30 }, { x: 160, y: 90 });
    // This third stroke is there to be undone. The first two remain.
    await draw(tool, { x: 20, y: 20 }, { x: 40, y: 40 });
    await tool.press("تراجع عن الرسم");
    await attach(tool);
  },

  async f26(tool) {
    await tool.pick("اختَر الوسيط", await photo(tool.page));
    await preview(tool).click({ position: { x: 160, y: 76 } });
    await attach(tool);
  },

  async f40({ face, choose }) {
    await face.getByLabel("تدوير المجسم").fill("-35");
    await choose("الهوائي");
    await choose("الهوائي");
  },

  async f44(tool) {
    await tool.pick("اختَر الوسيط", await photo(tool.page));
    await preview(tool).click({ position: { x: 60, y: 80 } });
    await attach(tool);
  },

  async f50({ page, face, pick, press, shows }) {
    // Wide, tall and square, so the show has to cope with changing proportions.
    const pictures = [await photo(page), await photo(page, 400, 600), await photo(page, 300, 300)];
    // photo gives every picture the same name, so a number in front tells them apart.
    await pick("اختَر صور المونتاج", ...pictures.map((file, at) => ({ ...file, name: `${at + 1} ${file.name}` })));
    await press("قدّم الصورة 3");
    await shows("صورة 1 من 3");
    await press("اعرض الصورة 2");
    await shows("صورة 2 من 3");
    // Starts from picture 2, moves on to 3 and stops there. The button getting its first name back
    // shows that the show has ended.
    await press("شغّل المونتاج");
    await shows("صورة 3 من 3");
    await face.getByRole("button", { name: "شغّل المونتاج" }).waitFor();
  },

  async f51(tool) {
    await tool.pick("اختَر الوسيط", await film("souk"));
    await tool.fill("الثانية", "٣٫٥");
    await tool.face.getByLabel("الإضاءة").fill("150");
    await attach(tool);
  },

  async f98({ page, pick, press, shows }) {
    // Three equal centred squares, seen from the front, above and the side, leave a cube. Its 1000
    // cells are 10 along each edge.
    await pick("قناع أمامي XY", await shadow(page));
    await pick("قناع علوي XZ", await shadow(page));
    await pick("قناع جانبي YZ", await shadow(page));
    await press("ابنِ المجسم");
    await shows("خلايا المجسم: 1000");
    // The wait starts before the press, or the download could begin unnoticed. It is awaited after
    // it, since awaiting it here would block the press.
    const saving = page.waitForEvent("download");
    await press("نزّل المجسم OBJ");
    expect((await saving).suggestedFilename()).toBe("zorva-hull.obj");
  },
});
