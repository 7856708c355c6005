/*
 * Works the photo editor in a real browser as a person would and compares pixels, both on its
 * canvas and in the file it hands over. `open` mounts an editor for a picture and returns the
 * means to draw, to take a digest of the canvas and to finish. The tests cover undo and redo,
 * large photos, hidden areas, texts, failures, and savings or edits that were broken off.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import "../../ui/base.css";
import { button, show } from "../../ui/testScreen";
import type { Point } from "./layers";
import { PhotoEditor } from "./PhotoEditor";
import { digestOf, encoded, frame, pattern, pixelsOf, touch } from "./testPhoto";

/** without the walk of a real pointer, which takes its time */
const press = (name: string) => (button(name).element() as HTMLElement).click();
const done = button("تم، اعتماد التعديل");

/**
 * Takes a canvas, which it encodes first, or a ready blob. It returns only when the editor has a
 * canvas, so a file that can't be read must be mounted without it.
 */
async function open(picture: HTMLCanvasElement | Blob, name = "beach.png", type = "image/png") {
  const blob = picture instanceof Blob ? picture : await encoded(picture);
  const [onDone, onClose] = [vi.fn<(file: File) => void>(), vi.fn()];
  show(<PhotoEditor file={new File([blob], name, { type })} onDone={onDone} onClose={onClose} />);
  const found = page.getByRole("dialog", { name: "تعديل الصورة" });
  await vi.waitFor(() => expect(found.element().querySelector("canvas")).toBeTruthy(), 10_000);
  const canvas = found.element().querySelector("canvas") as HTMLCanvasElement;
  return {
    onDone,
    onClose,
    canvas,
    /** Chooses a tool and moves a finger over the picture. */
    async draw(tool: string, ...points: Point[]) {
      press(tool);
      await touch(canvas, ...points);
    },
    async finish() {
      await done.click();
      // Encoding goes on after the click; the file is there once `onDone` has been called.
      await vi.waitFor(() => expect(onDone).toHaveBeenCalled(), 20_000);
      return onDone.mock.calls[0]?.[0] as File;
    },
    // Two looks are equal only if the canvas has the same pixels.
    look: async () => digestOf((await pixelsOf(canvas)).data),
  };
}
type Editor = Awaited<ReturnType<typeof open>>;

/**
 * The tap opens the text field and Enter puts the text on the picture.
 */
async function writeText({ draw }: Editor, at: Point, text: string) {
  await draw("نص", at);
  await userEvent.keyboard(`${text}{Enter}`);
  await frame();
}

/** for what moves many pixels, on a busy machine */
const PATIENCE = 90_000;

/**
 * Places are shares of the picture's width and height, from 0 to 1. One point is a tap, several
 * are a drag. Each entry has to change some pixel, as the looks after them must all differ.
 */
const drawings: [tool: string, ...points: Point[]][] = [
  ["رسم", [0.1, 0.1], [0.3, 0.3], [0.5, 0.1]],
  ["سهم", [0.9, 0.2], [0.6, 0.4]],
  ["مربع", [0.1, 0.5], [0.3, 0.7]],
  ["ملصق", [0.5, 0.5]],
  ["تمويه جزء", [0, 0.6], [0.4, 0.9]],
  ["تكسير بكسلات", [0.6, 0.6], [0.93, 0.81]],
  ["إخفاء معلومات", [0.4531, 0.5523], [0.5477, 0.6219]],
];

test("what is sent is what the editor showed, to the pixel; every drawing can be undone and redone", {
  timeout: PATIENCE,
}, async () => {
  const editor = await open(pattern(600, 450));
  await page.getByRole("radio", { name: "4:5" }).click();
  await button("تدوير لليمين").click();
  await button("قلب أفقي").click();
  await touch(editor.canvas, [0.5, 0.5], [0.5, 0.6]);
  await button("ضبط وفلاتر").click();
  await page.getByRole("radio", { name: "دافئ" }).click();
  await frame();

  // The first look already has the crop, the turns and the filter. Undoing leads back to here, not
  // to the untouched photo.
  const looks = [await editor.look()];
  await writeText(editor, [0.5, 0.3], "الجمعة 7:30 (Sara)!");
  looks.push(await editor.look());
  for (const drawing of drawings) {
    await editor.draw(...drawing);
    looks.push(await editor.look());
  }
  // One look before, one after the text and one after each drawing.
  expect(new Set(looks).size).toBe(drawings.length + 2);
  // Presses the button once for each change and collects the looks on the way. That it is disabled
  // afterwards shows that the history has no further step.
  const walk = async (step: string) => {
    const seen = [await editor.look()];
    for (const _ of looks.slice(1)) {
      press(step);
      await frame();
      seen.push(await editor.look());
    }
    await expect.element(button(step)).toBeDisabled();
    return seen;
  };
  // Reversed as a copy, because `looks` is needed in its own order below.
  expect(await walk("تراجع")).toEqual([...looks].reverse());
  expect(await walk("إعادة")).toEqual(looks);

  const file = await editor.finish();
  expect([file.name, file.type]).toEqual(["beach.png", "image/png"]);
  // PNG loses nothing, and a picture this small is shown at its full size, so canvas and file can
  // be equal to the pixel.
  expect(await digestOf((await pixelsOf(file)).data)).toBe(looks.at(-1));
});

test("a large photo is drawn once a frame, and has every drawing at the same place in its file", {
  timeout: PATIENCE,
}, async () => {
  const editor = await open(pattern(4000, 3000));
  const { canvas } = editor;
  await button("رسم").click();
  // Set only after the tool was chosen, so that it counts just the copies made during the stroke.
  const copies = vi.spyOn(CanvasRenderingContext2D.prototype, "drawImage");
  // Sends a pointer event straight to the canvas, at a share of its width and a fifth of its
  // height.
  const finger = (type: string, share: number) => {
    const { left, top, width, height } = canvas.getBoundingClientRect();
    const place = { clientX: left + share * width, clientY: top + 0.2 * height };
    canvas.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, pointerId: 1, ...place }));
  };
  finger("pointerdown", 0.1);
  // Ninety moves in ten frames must lead to ten copies, each from a canvas: the stroke is redrawn
  // once a frame, however many moves came in.
  for (let frames = 1; frames <= 10; frames++) {
    for (let moves = 1; moves <= 9; moves++) finger("pointermove", 0.1 + frames / 20 + moves / 200);
    await new Promise(requestAnimationFrame);
  }
  // The photo itself is not among them.
  expect(copies.mock.calls.map(([source]) => source instanceof HTMLCanvasElement)).toEqual(Array(10).fill(true));
  finger("pointerup", 0.7);
  copies.mockRestore();

  // The squares of what is pixelated are whole pixels in both, and so not quite the same.
  for (const drawing of drawings) if (drawing[0] !== "تكسير بكسلات") await editor.draw(...drawing);
  await writeText(editor, [0.5, 0.3], "كورنيش");
  const shown = await pixelsOf(canvas);
  const file = await editor.finish();
  const sent = await pixelsOf(file);
  expect([shown.width, shown.height, sent.width, sent.height]).toEqual([1400, 1050, 4000, 3000]);
  // Scaling changes single pixels, so small squares are compared and not digests. The file is read
  // at the canvas's size for this.
  expect(largestDifference(shown, await pixelsOf(file, 1400, 1050))).toBeLessThan(10);
  // The point lies inside the area that the last drawing hid, which goes from about 0.453 to 0.548
  // across and from 0.552 to 0.622 down.
  const [shownCover, sentCover] = [coverOf(shown, 0.5, 0.58), coverOf(sent, 0.5, 0.58)];
  // The black in the file must reach at least as far to each side as on the canvas. Rounding may
  // hide more than was shown, but not less.
  expect(shownCover.every((reach, side) => reach > 0.02 && reach <= (sentCover[side] ?? 0))).toBe(true);
});

/** between the colours of small squares of two pictures */
function largestDifference(one: ImageData, other: ImageData): number {
  // Divides 1400 by 1050 pixels into 100 by 75 whole squares.
  const edge = 14;
  const sums = new Map<number, number>();
  one.data.forEach((value, at) => {
    // Four values make a pixel: value 5 belongs to pixel 1 and is its green.
    const [x, y] = [(at >> 2) % one.width, Math.floor((at >> 2) / one.width)];
    // Each colour of a square has its own sum. Rows of squares are `one.width` numbers apart, more
    // than needed, which leaves gaps but lets no two squares meet.
    const square = (Math.floor(y / edge) * one.width + Math.floor(x / edge)) * 4 + (at % 4);
    // The sign is kept, so that differences in both directions cancel out within a square and only
    // a real shift of its colour remains.
    sums.set(square, (sums.get(square) ?? 0) + value - (other.data[at] ?? 0));
  });
  // A square has 14 * 14 pixels; dividing by that gives the mean difference of a value.
  return Math.max(...Array.from(sums.values(), Math.abs)) / edge ** 2;
}

/** How far the black around a place reaches to each side. */
function coverOf({ data, width, height }: ImageData, x: number, y: number): number[] {
  const isBlack = (column: number, row: number) => {
    const at = (row * width + column) * 4;
    return data[at] === 0 && data[at + 1] === 0 && data[at + 2] === 0;
  };
  const [column, row] = [Math.floor(x * width), Math.floor(y * height)];
  // Counts the black pixels in one direction, the first one included. It gives 0 if the place
  // itself isn't black.
  const reach = (stepX: number, stepY: number) => {
    let steps = 0;
    while (isBlack(column + stepX * steps, row + stepY * steps)) steps++;
    return steps;
  };
  // In a picture 10 wide with columns 3 to 7 black, x 0.5 is column 5. Three steps to the right
  // end at 0.8, which is 0.3 away; three to the left end at 0.3, which is 0.2 away.
  return [
    (column + reach(1, 0)) / width - x,
    x - (column + 1 - reach(-1, 0)) / width,
    (row + reach(0, 1)) / height - y,
    y - (row + 1 - reach(0, -1)) / height,
  ];
}

test("what hides fixes the picture under it, and comes back only where it was", async () => {
  const editor = await open(pattern(600, 400));
  await page.getByRole("radio", { name: "1:1" }).click();
  const cropped = await editor.look();
  await editor.draw("إخفاء معلومات", [0.2, 0.2], [0.4, 0.4]);
  await button("قص وتدوير").click();
  // Taken with the crop tool open, to show below that a drag there no longer moves the picture.
  const covered = await editor.look();
  await expect.element(page.getByText("لحماية موضع الإخفاء")).toBeVisible();
  await expect.element(page.getByRole("radio")).not.toBeInTheDocument();
  await touch(editor.canvas, [0.5, 0.5], [0.9, 0.5]);
  expect(await editor.look()).toBe(covered);

  // Without the hidden area the crop can be changed again, and its choice is still there.
  await button("تراجع").click();
  await expect.element(page.getByRole("radio", { name: "1:1" })).toBeChecked();
  await frame();
  expect(await editor.look()).toBe(cropped);
  await expect.element(button("إعادة")).toBeEnabled();
  // Moving the crop drops the undone step, so the hidden area can't return over another part of
  // the picture.
  await touch(editor.canvas, [0.5, 0.5], [0.6, 0.5]);
  await expect.element(button("إعادة")).toBeDisabled();
  await button("إعادة القص والتدوير").click();
  await expect.element(page.getByRole("radio", { name: "الأصل" })).toBeChecked();
});

test("a text stands where the last tap was; a tap with a tool that wants a drag leaves nothing", async () => {
  const editor = await open(pattern(600, 400));
  const before = await editor.look();
  const field = page.getByRole("textbox", { name: "النص على الصورة" });
  await editor.draw("نص", [0.2, 0.3]);
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard("old");
  // A text that is still being typed blocks finishing.
  await expect.element(done).toBeDisabled();
  // A second tap moves the field and drops what was typed in it.
  await touch(editor.canvas, [0.7, 0.8]);
  await expect.element(field).toHaveFocus();
  await expect.element(field).toHaveValue("");
  // Blanks alone close the field and add no text.
  await userEvent.keyboard("  {Enter}");
  await expect.element(field).not.toBeInTheDocument();
  await touch(editor.canvas, [0.7, 0.8]);
  // With the field open, "back" closes only the field and not the editor.
  emit("back");
  await expect.element(field).not.toBeInTheDocument();
  expect(editor.onClose).not.toHaveBeenCalled();
  // The pen and the sticker are left out, since a tap is enough for them.
  for (const [tool] of drawings) if (tool !== "رسم" && tool !== "ملصق") await editor.draw(tool, [0.5, 0.5]);
  await expect.element(button("تراجع")).toBeDisabled();
  expect(await editor.look()).toBe(before);

  await editor.draw("نص", [0.7, 0.8]);
  await userEvent.keyboard("new");
  await button("إضافة").click();
  await frame();
  const { data } = await pixelsOf(editor.canvas);
  const { data: plain } = await pixelsOf(pattern(600, 400));
  // The first value that differs from the bare picture, or -1 if there is none, which fails below
  // as well.
  const changed = data.findIndex((value, at) => value !== plain[at]);
  // Four values a pixel and 600 pixels a row turn the index into a row. It must lie beyond row
  // 280, near the tap at 320, so nothing was left at the earlier tap.
  expect(changed / 4 / 600).toBeGreaterThan(0.7 * 400);
});

test("a picture that can't be read says so; one that can't be saved can be tried again", async () => {
  const other = { onDone: vi.fn(), onClose: vi.fn() };
  const broken = new File(["no picture"], "broken.jpg", { type: "image/jpeg" });
  const { redraw, leave } = show(<PhotoEditor file={broken} {...other} />);
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر فتح هذه الصورة للتعديل.");
  await expect.element(done).toBeDisabled();
  // The same editor gets another file, and the message about the first must go.
  redraw(<PhotoEditor file={new File([await encoded(pattern(9, 9))], "good.png")} {...other} />);
  await expect.element(done).toBeEnabled();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  leave();

  const editor = await open(pattern(60, 40), "me.v2.webp", "image/webp");
  await editor.draw("ملصق", [0.5, 0.5]);
  const look = await editor.look();
  // `toBlob` gives null when a picture can't be encoded. Only the first call fails, so the second
  // attempt goes through.
  vi.spyOn(HTMLCanvasElement.prototype, "toBlob").mockImplementationOnce((give) => give(null));
  await done.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر حفظ التعديل. الصورة الأصلية لم تتغير.");
  // The failure leaves the drawing on the canvas.
  expect(await editor.look()).toBe(look);
  const file = await editor.finish();
  // A WebP picture is saved as JPEG. Only the last ending is replaced: "me.v2" remains.
  expect([file.name, file.type]).toEqual(["me.v2.jpg", "image/jpeg"]);
  expect(editor.onClose).not.toHaveBeenCalled();
});

test("a saving that was given up brings nothing later", async () => {
  const editor = await open(pattern(60, 40));
  let encodeNow = () => {};
  // The real method, kept before the spy takes its place.
  const { toBlob } = HTMLCanvasElement.prototype;
  const encoding = vi.spyOn(HTMLCanvasElement.prototype, "toBlob");
  // Holds the first encoding back until `encodeNow` is called. A `function` is needed here to
  // receive the canvas as `this`.
  encoding.mockImplementationOnce(function (this: HTMLCanvasElement, ...wishes) {
    encodeNow = () => toBlob.apply(this, wishes);
  });
  await done.click();
  await vi.waitFor(() => expect(encoding).toHaveBeenCalled());
  await button("إلغاء التعديل").click();
  expect(editor.onClose).toHaveBeenCalledTimes(1);
  // Makes the next file differ from the one that was given up.
  await editor.draw("ملصق", [0.5, 0.5]);
  // The old encoding ends only now. `finish` takes the first file that `onDone` ever got, so a
  // late result would be noticed by its missing sticker.
  encodeNow();
  const file = await editor.finish();
  expect(await digestOf((await pixelsOf(file)).data)).toBe(await editor.look());
});

test("an edit that something else took away goes on where it was; one that was put away begins anew", async () => {
  // All three editors get this same file object.
  const file = new File([await encoded(pattern(60, 40))], "beach.png", { type: "image/png" });
  const undo = button("تراجع");
  const edit = async () => {
    const { leave } = show(<PhotoEditor file={file} onDone={() => {}} onClose={() => {}} />);
    await vi.waitFor(() => expect(document.querySelector("canvas")).toBeTruthy(), 10_000);
    return leave;
  };
  const leaveFirst = await edit();
  press("ملصق");
  await touch(document.querySelector("canvas") as HTMLCanvasElement, [0.5, 0.5]);
  await expect.element(undo).toBeEnabled();
  // Unmounted without cancelling: the sticker must still be there to undo in the next editor.
  leaveFirst();

  const leaveSecond = await edit();
  await expect.element(undo).toBeEnabled();
  // Cancelling puts the edit away, so the third editor has nothing to undo.
  press("إلغاء التعديل");
  leaveSecond();
  await edit();
  await expect.element(undo).toBeDisabled();
});
