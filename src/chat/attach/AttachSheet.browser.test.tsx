/*
 * Drives the attach sheet in a real browser, from choosing a source to what reaches `onFile` or
 * `onData`. Each test opens a sheet with fresh spies and works it through its Arabic labels, so a
 * changed label breaks the lookups here. The photo editor is replaced by a small form that returns
 * whatever file the test has put into `editor.result`. Finding the place is held open by a spy
 * until the test answers it.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { prepareImageForUpload } from "../../media/files/prepare/image";
import { orientationExifSegment } from "../../media/files/prepare/jpeg";
import { readPrefs, updatePrefs } from "../../settings/prefs/prefs";
import { button, show } from "../../ui/testScreen";
import { encoded, pattern } from "../photo/testPhoto";
import { AttachSheet } from "./AttachSheet";

/**
 * Hoisted because `vi.mock` is moved above the imports, and its factory needs this object. Tests
 * swap `result` before they press the editor's button.
 */
const editor = vi.hoisted(() => ({ result: new File([], "") }));
vi.mock("../photo/PhotoEditor", () => ({
  // It has forms of its own, which are none of the sheet's business.
  PhotoEditor: ({ onDone }: { onDone(file: File): void }) => (
    <form
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew. The event
        // still bubbles, so a submit handler around the editor would get it as well.
        event.preventDefault();
        onDone(editor.result);
      }}
    >
      <button type="submit">تم</button>
    </form>
  ),
}));

function open(initialFile?: File, captionNeedsReview?: (text: string) => boolean) {
  const [onFile, onData, onClose] = [vi.fn(), vi.fn(), vi.fn()];
  const given = { initialFile, captionNeedsReview };
  show(<AttachSheet {...given} onData={onData} onFile={onFile} onClose={onClose} />);
  return { onFile, onData, onClose };
}
const field = (name: string) => page.getByRole("textbox", { name, exact: true });
const alert = () => page.getByRole("alert");
const send = () => button("إرسال المرفق").click();

test("a chosen photo is reviewed and handed over as wished, and the wish is remembered", async () => {
  updatePrefs({ uploadQuality: "original" });
  const { onFile, onClose } = open();
  const picker = page.getByLabelText("اختيار صور وفيديو");
  // An empty file is refused with a reason, and the next good one has to clear that reason.
  await picker.upload(new File([], "empty.jpg", { type: "image/jpeg" }));
  await expect.element(alert()).toHaveTextContent("الملف فارغ.");
  await picker.upload(new File(["jpeg"], "beach.jpg", { type: "image/jpeg" }));
  await expect.element(alert()).not.toBeInTheDocument();

  await page.getByRole("radio", { name: "عالية" }).click();
  await page.getByRole("checkbox").click();
  await page.getByRole("textbox").fill("  the sea ");
  await send();
  // One click on the checkbox gives false, so it starts out ticked. The caption arrives without
  // the spaces around it.
  const options = { quality: "hd", stripLocation: false };
  expect(onFile.mock.calls).toEqual([[expect.objectContaining({ name: "beach.jpg" }), "the sea", options]]);
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(readPrefs().uploadQuality).toBe("hd");
});

test("a document given to the sheet goes out as it is", async () => {
  const plan = new File(["plan"], "plan.pdf", { type: "application/pdf" });
  const { onFile } = open(plan);
  await expect.element(page.getByText("يُرسل هذا الملف كما هو")).toBeInTheDocument();
  await expect.element(page.getByRole("radio")).not.toBeInTheDocument();
  await send();
  // A document has no quality to choose, so its options are undefined rather than defaults.
  expect(onFile.mock.calls).toEqual([[plan, "", undefined]]);
});

test("a photo leaves its place and its camera behind unless its person wants them sent", async () => {
  const picture = await (await encoded(pattern(60, 40), "image/jpeg")).arrayBuffer();
  const notes = new TextEncoder().encode("GPS 35.51 camera");
  // A JPEG segment is a two-byte marker, then a two-byte length that counts itself. These notes
  // have 16 bytes, so the length is 18 and its high byte can stay 0. Notes beyond 253 bytes would
  // need that high byte.
  const exif = [0xff, 0xe1, 0, notes.length + 2, ...notes];
  // The first two bytes mark the start of a JPEG and have to stay in front, so both segments go in
  // right behind them.
  const photo = new File(
    [picture.slice(0, 2), Uint8Array.of(...exif), orientationExifSegment(6), picture.slice(2)],
    "me",
  );
  const { onFile } = open();
  // As some apps hand a photo over.
  await page.getByLabelText("اختيار أي ملف").upload(new File([photo], "me.jpeg", { type: "image/jpg" }));
  await send();
  const [file, , options] = onFile.mock.lastCall ?? [];
  // The sheet passes the file on with its notes still inside. They are dropped only by
  // `prepareImageForUpload`, which is why the test runs it with the options that the sheet gave.
  expect(await file.text()).toContain("GPS");
  const sent = await prepareImageForUpload(file, options);
  expect(await sent.text()).not.toMatch(/GPS|camera/);
  // `picture` was measured before the two segments went in. A result larger than that fits the
  // orientation being kept while the notes are gone.
  expect(sent.size).toBeGreaterThan(picture.byteLength);
});

test("an edited photo takes the place of the chosen one, and none goes out whose edit was lost", async () => {
  const { onFile } = open();
  const chosen = new File([await encoded(pattern(60, 40))], "me.png", { type: "image/png" });
  const choose = () => page.getByLabelText("اختيار صور وفيديو").upload(chosen);
  const edit = async (result: File) => {
    editor.result = result;
    await button("تعديل الصورة").click();
    await button("تم").click();
  };
  await choose();
  await page.getByRole("checkbox").click();
  // An empty result stands for a lost edit. Sending is then blocked altogether, so that the
  // unedited photo doesn't go out in its place.
  await edit(new File([], "me.png", { type: "image/png" }));
  await expect.element(alert()).toHaveTextContent("تعذر اعتماد الصورة المعدلة بسبب حجمها.");
  await expect.element(button("إرسال المرفق")).toBeDisabled();

  await button("كل المرفقات").click();
  await choose();
  const edited = new File(["edited"], "me-edited.png", { type: "image/png" });
  await edit(edited);
  await send();
  // The checkbox was clicked before the first edit. The photo that was chosen anew and edited goes
  // out with `stripLocation` true all the same.
  expect(onFile.mock.calls).toEqual([[edited, "", { quality: "original", stripLocation: true }]]);
});

test("a poll is put together, and waits while its person looks at the other sources", async () => {
  const { onData, onClose } = open();
  await button("استطلاع رأي").click();
  await field("سؤال الاستطلاع").fill("وين منسهر؟");
  await button("إضافة خيار").click();
  // Typed without a click into a field, so this also checks that adding an option moves the focus
  // to it.
  await userEvent.keyboard("البحر");
  // The poll had three options, with the text in the third. Removing the first moves it to the
  // second, where it must still be after a visit to the other sources.
  await button("إزالة الخيار 1").click();
  await button("كل المرفقات").click();
  await button("استطلاع رأي").click();
  await expect.element(field("خيار الاستطلاع 2")).toHaveValue("البحر");
  // The name matches as a part here, so this covers the remove button of every option: with two
  // left, none can go.
  await expect.element(page.getByRole("button", { name: "إزالة الخيار" })).not.toBeInTheDocument();

  // The space at the end doesn't make it different from the second option, so the poll is refused.
  await field("خيار الاستطلاع 1").fill("البحر ");
  await button("إرسال").click();
  await expect.element(alert()).toHaveTextContent("خيارات مختلفة");
  await field("خيار الاستطلاع 1").fill("الجبل");
  await userEvent.keyboard("{Enter}");
  expect(onData.mock.calls).toEqual([[{ type: "poll", question: "وين منسهر؟", options: ["الجبل", "البحر"] }]]);
  expect(onClose).toHaveBeenCalledTimes(1);
});

test("a place is sent once the phone has found it, or as it was moved on the map since", async () => {
  // The spy does nothing by itself, so each search stays open until `answer` calls one of its
  // callbacks.
  const search = vi.spyOn(navigator.geolocation, "getCurrentPosition").mockReturnValue();
  const answer = async (coords?: object) => {
    await vi.waitFor(() => expect(search).toHaveBeenCalled());
    const [found, failed] = search.mock.lastCall ?? [];
    // Forgets the calls but keeps the spy, so that the next `answer` waits for a new search and
    // can't reply to an old one. The callbacks are taken out before.
    search.mockClear();
    if (coords) found?.({ coords } as GeolocationPosition);
    else failed?.({ message: "off" } as GeolocationPositionError);
  };
  const { onData } = open();
  await button("الموقع").click();
  await expect.element(page.getByRole("status")).toHaveTextContent("جارٍ تحديد موقعك…");
  await answer();
  await expect.element(alert()).toHaveTextContent("تعذر تحديد موقعك.");
  await button("إرسال").click();
  await expect.element(alert()).toHaveTextContent("حدد موقعاً صحيحاً أولاً.");

  await button("العودة إلى موقعي الحالي").click();
  await answer({ latitude: 35.5, longitude: 35.75, accuracy: 20 });
  const map = page.getByRole("img", { name: "خريطة" });
  await expect.element(map).toBeInTheDocument();
  // The finger is faster than the phone: what counts is the place under the marker.
  await button("العودة إلى موقعي الحالي").click();
  await userEvent.dragAndDrop(map, map, { sourcePosition: { x: 100, y: 50 }, targetPosition: { x: 50, y: 50 } });
  // This late answer must not win: the latitude below stays 35.5 and doesn't become 1.
  await answer({ latitude: 1, longitude: 1, accuracy: 20 });
  await page.getByRole("radio", { name: "مباشر ساعة" }).click();
  await button("بدء الموقع المباشر").click();
  const [place] = onData.mock.lastCall ?? [];
  expect(place).toMatchObject({ type: "location", latitude: 35.5, label: "موقعي المباشر", live: true });
  // At zoom 16 the world is 256 * 65,536 = 16,777,216 pixels wide, so 50 pixels are about 0.00107
  // degrees. Pulling the map to the left moves the marker east, hence the plus. One pixel is about
  // 0.00002 degrees, so five decimals notice even that.
  expect(place.longitude).toBeCloseTo(35.75 + (50 * 360) / (256 * 2 ** 16), 5);
  // The accuracy belonged to the spot that the phone had found, not to one picked by hand.
  expect(place).not.toHaveProperty("accuracy");
});

test.each<[string, File, caption: string, warning: string]>([
  ["its caption", new File(["plan"], "plan.pdf", { type: "application/pdf" }), "@friend1 هلا", "تعليق المرفق يبدأ"],
  ["its first words", new File(["@friend1, hello"], "a.txt", { type: "text/plain" }), "", "الملف النصي يبدأ"],
  ["its name", new File(["1"], "zorva-to-@friend1.zip", { type: "application/zip" }), "", "اسم الملف فيه علامة"],
])("a file that is for somebody else by %s goes out after a warning only", async (_, file, caption, warning) => {
  // This check says yes only to text that begins with the mark. The name in the third row has it
  // further in, and a warning is expected there too.
  const { onFile } = open(file, (text) => text.startsWith("@friend1"));
  await page.getByRole("textbox").fill(caption);
  await send();
  await expect.element(page.getByRole("alert")).toHaveTextContent(warning);
  // Changing the caption takes the warning back, so the next send has to warn again instead of
  // going through.
  await page.getByRole("textbox").fill(`${caption}!`);
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();

  await send();
  // Going back to the caption doesn't count as consent either: the send after it is held up once
  // more, and `onFile` has still not been called.
  await page.getByRole("button", { name: "رجوع للتعليق" }).click();
  await send();
  expect(onFile).not.toHaveBeenCalled();
  await page.getByRole("button", { name: "إرسال المرفق رغم التنبيه" }).click();
  expect(onFile.mock.calls).toEqual([[file, `${caption}!`, undefined]]);
});
