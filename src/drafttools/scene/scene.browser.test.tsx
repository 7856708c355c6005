/*
 * Runs the picture tools in a real browser and judges them by what a person would see or get:
 * canvas pixels, buttons, alerts and the file handed to onFile. The helpers at the top make a half
 * black, half white picture, find the controls by their labels and turn places on the scene into
 * pointer events. Each test renders its own tool, and most then wait for the page to catch up, as
 * reading a file and drawing take time.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import film from "../../media/player/testFilm.webm?url";
import { show } from "../../ui/testScreen";
import { readMask } from "./mask";
import { SceneEditor } from "./SceneEditor";
import { ViewOnceTool } from "./ViewOnceTool";

// The spies sit on the shared canvas prototype and on the document, so one left in place would
// reach into the tests after it.
afterEach(() => void vi.restoreAllMocks());

/** Black on the left, white on the right. */
async function picture(width = 300, height = 200, name = "a.png"): Promise<File> {
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  const surface = canvas.getContext("2d") as CanvasRenderingContext2D;
  surface.fillStyle = "#fff";
  surface.fillRect(0, 0, width, height);
  surface.fillStyle = "#000";
  surface.fillRect(0, 0, width / 2, height);
  const png = await new Promise<Blob | null>((done) => canvas.toBlob(done, "image/png"));
  return new File([png as Blob], name, { type: "image/png" });
}

const canvas = () => page.getByRole("img", { name: "معاينة التعديل المحلي" });
const choose = (file: File) => userEvent.upload(page.getByLabelText("اختَر الوسيط"), file);
const attach = () => page.getByRole("button", { name: "راجع إرفاق النسخة" });

/** How light the scene is at a place, from 0 to 255. */
const lightAt = (x: number, y = 160): number => {
  // Red alone is enough, since the test picture has only greys. Without a context the result is
  // -1, which no pixel can have.
  const surface = (canvas().element() as HTMLCanvasElement).getContext("2d");
  return surface?.getImageData(x, y, 1, 1).data[0] ?? -1;
};

/** Draws on the scene, or touches it, in its own pixels. */
async function drag(from: [x: number, y: number], to = from): Promise<void> {
  const element = canvas().element();
  const box = element.getBoundingClientRect();
  for (const [type, [x, y]] of [
    ["pointerdown", from],
    ["pointerup", to],
  ] as const) {
    // The scene counts 480 by 320 pixels however large the page shows it. In a box 240 wide, x =
    // 60 lands 30 pixels from its left edge.
    const place = { clientX: box.left + (x * box.width) / 480, clientY: box.top + (y * box.height) / 320 };
    element.dispatchEvent(new PointerEvent(type, { ...place, bubbles: true, isPrimary: true, pointerId: 1 }));
  }
}

test("what lies around the chosen place is blurred, until the change is hidden", async () => {
  show(<SceneEditor mode="blur" onFile={vi.fn()} />);
  await choose(await picture());
  await expect.element(canvas()).toBeVisible();
  // The picture has the same 3:2 shape as the scene, so its black half ends at 480 / 2 = 240, and
  // 236 is still black but close to the edge.
  expect(lightAt(236)).toBe(0);
  // The touched place is far from the edge, so 236 falls in the blurred part, where white from
  // beyond 240 makes it lighter.
  await drag([60, 160]);
  await expect.poll(() => lightAt(236)).toBeGreaterThan(60);
  await page.getByText("أظهر التعديل").click();
  await expect.poll(() => lightAt(236)).toBe(0);
  await expect.element(attach()).toBeDisabled();
});

test("a refused file leaves the drawing as it is, another one begins anew", async () => {
  const onFile = vi.fn<(file: File) => void>();
  show(<SceneEditor mode="marks" onFile={onFile} />);
  await choose(await picture());
  await expect.element(attach()).toBeDisabled();
  // A move of 3 pixels leaves no mark to attach, while the move of 100 below does.
  await drag([300, 100], [303, 100]);
  await expect.element(attach()).toBeDisabled();
  await drag([300, 100], [400, 100]);
  await expect.element(attach()).toBeEnabled();

  await choose(new File(["x"], "a.webm", { type: "video/webm" }));
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذّر فتح الملف أو حجمه أكبر من المسموح.");
  // Attaching still works after the refusal, which shows that the earlier mark was kept.
  await attach().click();
  await vi.waitFor(() => expect(onFile).toHaveBeenCalledOnce());
  expect(onFile.mock.calls[0]?.[0].name).toBe("zorva-visual.png");

  await choose(await picture());
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  await expect.element(attach()).toBeDisabled();
});

test("a film shows its first picture, and what can't be decoded is said", async () => {
  show(<SceneEditor mode="light" onFile={vi.fn()} />);
  const type = "video/webm";
  await choose(new File([await (await fetch(film)).blob()], "a.webm", { type }));
  await expect.element(canvas()).toBeVisible();
  expect(lightAt(240)).not.toBe(0x16);
  // Here the scene goes away with the failed file, unlike the marks above, which outlive a refused
  // one.
  await choose(new File(["no film"], "b.webm", { type }));
  await expect.element(page.getByRole("alert")).toBeVisible();
  await expect.element(canvas()).not.toBeInTheDocument();
});

test("a mask is dark where its picture is, and a picture that is too wide isn't decoded", async () => {
  // One row of 20 cells: ten dark ones for the black half, ten for the white. The mask is 20 such
  // rows.
  const row = [...Array(10).fill(1), ...Array(10).fill(0)];
  expect([...((await readMask(await picture())) as Uint8Array)]).toEqual(Array(20).fill(row).flat());
  const decode = vi.spyOn(CanvasRenderingContext2D.prototype, "drawImage");
  // One pixel wider than allowed. The picture helper only fills rectangles, so it adds no
  // drawImage call to the spy.
  const wide = await picture(4_097, 2);
  await expect(readMask(wide)).rejects.toThrow("image dimensions");
  expect(decode).not.toHaveBeenCalled();
});

test("a picture that is shown once is gone when the page was left", async () => {
  show(<ViewOnceTool />);
  await userEvent.upload(page.getByLabelText("اختَر صورة لمرة واحدة"), await picture());
  await page.getByRole("button", { name: "افتح مرة واحدة" }).click();
  await expect.element(page.getByAltText("الصورة المؤقتة")).toBeVisible();
  // A test can't really leave the page, so the getter is faked first and the event sent by hand
  // after it, for a listener that reads the state.
  vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  document.dispatchEvent(new Event("visibilitychange"));
  await expect.element(page.getByText("انتهى العرض وما عاد هالاختيار قابل للفتح.")).toBeVisible();
  await expect.element(page.getByAltText("الصورة المؤقتة")).not.toBeInTheDocument();
});
