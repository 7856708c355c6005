/*
 * Browser tests that open the full-screen viewer on an album of five messages and drive it by key,
 * button, pointer and back event. The download mock looks up the requested id in the album and
 * draws a picture of the listed type, or gives bytes that are no film for the video. The list of
 * requested ids shows what was fetched and in which order; a file loaded once must not appear in
 * it again. The export mock saves unless a test says otherwise.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import "../../ui/base.css";
import type { FileMessage } from "../../media/files/facts";
import { useStepBack } from "../../ui/layers";
import { button, show } from "../../ui/testScreen";
import { MediaViewer } from "./MediaViewer";
import type { MediaViewerProps } from "./ViewerScreen";

const world = vi.hoisted(() => ({ download: vi.fn(), export: vi.fn() }));
vi.mock("../../core/app", async (original) => ({ ...(await original<object>()), privateFile: world.download }));
vi.mock("../../media/files/exportAttachment", () => ({ exportAttachment: world.export }));

/**
 * The file name comes from the type, so "two" with image/jpeg becomes two.jpeg. There is no
 * created_at, which is why the facts below end without a date.
 */
const item = (id: string, type = "image/png"): FileMessage => {
  return { id, file_id: id, file_name: `${id}.${type.split("/")[1]}`, file_mime: type, file_size: 2_048, name: "سارة" };
};
const album = [item("one"), item("two", "image/jpeg"), item("film", "video/webm"), item("four"), item("five")];
/**
 * The blob has to be of the type asked for, because the viewer offers copying only for a PNG.
 */
const drawn = async (type: string) => {
  const canvas = Object.assign(document.createElement("canvas"), { width: 40, height: 60 });
  return new Promise<Blob | null>((done) => canvas.toBlob(done, type));
};
const asked = () => world.download.mock.calls.map(([path]) => (path as string).replace("/api/file/", ""));
const title = () => page.getByRole("heading", { level: 1 });

beforeEach(() => {
  world.download.mockReset().mockImplementation(async (path: string) => {
    // The slash keeps an id from matching the tail of a longer one. A path outside the album gives
    // an empty type, for which toBlob draws a PNG.
    const { file_mime = "" } = album.find(({ id }) => path.endsWith(`/${id}`)) ?? {};
    return file_mime === "video/webm" ? new Blob(["no film"], { type: file_mime }) : drawn(file_mime as string);
  });
  world.export.mockReset().mockResolvedValue({ status: "saved" });
});

const open = (props: Partial<MediaViewerProps> = {}) =>
  show(<MediaViewer items={album} onClose={() => {}} {...props} />);

test("one moves through an album by button, key and finger; only what is near is fetched", async () => {
  const { redraw } = open();
  await expect.element(title()).toHaveTextContent("1 من 5");
  await expect.element(page.getByAltText("one.png")).toBeVisible();
  // The first photo is shown and the second is fetched ahead as its neighbour.
  expect(asked()).toEqual(["one", "two"]);

  await userEvent.keyboard("{ArrowLeft}");
  await expect.element(title()).toHaveTextContent("2 من 5");
  // The film waits until it is shown.
  expect(asked()).toEqual(["one", "two"]);
  await userEvent.keyboard("{ArrowRight}");
  await expect.element(button("السابق")).not.toBeInTheDocument();

  // The finger's events go to the element around the picture.
  const picture = (await page.getByAltText("one.png").findElement()).parentElement as HTMLElement;
  // With any other value the browser could take the drag for scrolling and cancel the pointer.
  expect(getComputedStyle(picture).touchAction).toBe("none");
  // No true pointer has the id 7, so the browser's own method would throw for these made-up
  // events.
  picture.setPointerCapture = () => {};
  // A drag of 80 pixels to the left, from 200 to 120, has to lead from the first photo to the
  // second.
  for (const [type, clientX] of [
    ["pointerdown", 200],
    ["pointermove", 120],
    ["pointerup", 120],
  ] as const)
    picture.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerId: 7, clientX, clientY: 300 }));
  await expect.element(title()).toHaveTextContent("2 من 5");
  await button("التالي").click();
  await expect.element(title()).toHaveTextContent("3 من 5");
  // Place 3 shows the film, which is fetched now, and its neighbour "four" is fetched ahead. "two"
  // was there already, and "five" is still too far away.
  expect(asked()).toEqual(["one", "two", "film", "four"]);

  // A start beyond the end is brought back to the last place: 99 becomes index 4, shown as 5 of 5.
  redraw(<MediaViewer key="late" items={album} start={99} onClose={() => {}} />);
  await expect.element(title()).toHaveTextContent("5 من 5");
  redraw(<MediaViewer key="none" items={[]} onClose={() => {}} />);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

/** A chat, and a message in it that the viewer was opened from. */
function Chat({ onLeave, onPress, onClose }: Record<"onLeave" | "onPress" | "onClose", () => void>) {
  // The chat has its own step back underneath the viewer's, so the test can tell which of the two
  // was taken.
  useStepBack(true, onLeave);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it stands for a message
    // biome-ignore lint/a11y/useKeyWithClickEvents: it stands for a message
    <div onClick={onPress} onPointerDown={onPress}>
      <MediaViewer items={album} onClose={onClose} />
    </div>
  );
}

test("a step back closes the viewer and not what it was opened from; touches stay in it", async () => {
  const [onLeave, onPress, onClose] = [vi.fn(), vi.fn(), vi.fn()];
  show(<Chat {...{ onLeave, onPress, onClose }} />);
  // React passes events up through the components, so this press would reach the chat's div if the
  // viewer did not stop it.
  await page.getByAltText("one.png").click();
  emit("back");
  await userEvent.keyboard("{Escape}");
  await button("رجوع").click();
  // One call each for the back event, Escape and the button. The mock doesn't take the viewer
  // away, so all three meet the same open one.
  expect(onClose).toHaveBeenCalledTimes(3);
  expect(onLeave).not.toHaveBeenCalled();
  expect(onPress).not.toHaveBeenCalled();
});

test("a photo is saved, shared and explained, and the next one starts afresh", async () => {
  open();
  const note = (text: string) => expect.element(page.getByText(text)).toBeVisible();
  await button("تنزيل").click();
  await note("تم الحفظ على جهازك.");
  world.export.mockResolvedValueOnce({ status: "shared" });
  await button("مشاركة").click();
  await note("فُتحت المشاركة.");
  expect(world.export.mock.calls.map(([message, blob, action]) => [message.id, blob.type, action])).toEqual([
    ["one", "image/png", "save"],
    ["one", "image/png", "share"],
  ]);
  // The export fails while the photo is loaded, so the error appears as a note and the picture
  // stays.
  world.export.mockRejectedValueOnce(new Error("disk full"));
  await button("تنزيل").click();
  await note("disk full");
  await expect.element(button("نسخ")).toBeVisible();
  await button("معلومات").click();
  const facts = page.getByRole("region", { name: "معلومات الملف" });
  // The labels and values run together as one text: name, kind, size and sender. The 2,048 bytes
  // read as 2.0 KB.
  await expect.element(facts).toHaveTextContent("الاسمone.pngالنوعصورةالحجم2.0 ك.بالمرسلسارة");

  // Moving on has to close the facts and drop the error; the copy button goes too, since the
  // second photo is a JPEG.
  await button("التالي").click();
  await expect.element(facts).not.toBeInTheDocument();
  await expect.element(page.getByText("disk full")).not.toBeInTheDocument();
  await expect.element(page.getByAltText("two.jpeg")).toBeVisible();
  await expect.element(button("نسخ")).not.toBeInTheDocument();
});

test("what can't be loaded is told and tried again; the caller's own file needs no download", async () => {
  world.download.mockRejectedValueOnce(new Error("no right to it"));
  // With a single photo there are no neighbours to fetch, so both requests counted below are for
  // the same file: the failed one and the retry.
  const { redraw } = open({ items: album.slice(0, 1) });
  await expect.element(page.getByRole("alert")).toHaveTextContent("no right to it");
  await button("إعادة المحاولة").click();
  await expect.element(page.getByAltText("one.png")).toBeVisible();
  expect(asked()).toEqual(["one", "one"]);

  const blob = (await drawn("image/png")) as Blob;
  const url = URL.createObjectURL(blob);
  // The id has to equal the item's file_id, or the viewer would download the file itself.
  const preloaded = { id: "four", blob, url };
  redraw(<MediaViewer key="own" items={album.slice(3, 4)} preloaded={preloaded} onClose={() => {}} />);
  await expect.element(page.getByAltText("four.png")).toHaveAttribute("src", url);
  // A single item has no place to count, so the heading is its file name.
  await expect.element(title()).toHaveTextContent("four.png");
  redraw(null);
  // A revoked URL can't be fetched. That it still answers after the viewer has gone shows that the
  // viewer left the caller's file alone.
  expect((await fetch(url)).ok).toBe(true);
  expect(asked()).toEqual(["one", "one"]);
});
