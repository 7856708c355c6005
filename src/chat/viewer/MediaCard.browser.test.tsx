/*
 * Browser tests that put attachment cards on the screen and check what they show, download, open
 * and export. The server download, the export and the shell check are mocks kept in one shared
 * object, and window.open is a spy; the tests steer these and read their calls. Before each test
 * the mocks return to their defaults, a photo that downloads and an export that saves, so a test
 * states only what differs. Several tests hold an answer back to look at the card between the tap
 * and the arrival.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { emit } from "../../core/events";
import "../../ui/base.css";
import { clearAttachmentBlobs, rememberAttachmentBlob } from "../../media/files/blobCache";
import type { FileMessage } from "../../media/files/facts";
import film from "../../media/player/testFilm.webm?url";
import { silentWav } from "../../media/sound/wav";
import { show } from "../../ui/testScreen";
import { MediaCard } from "./MediaCard";

/**
 * vi.mock calls are lifted above the imports, so the object their factories use has to be lifted
 * too; a plain const would not be initialised yet.
 */
const world = vi.hoisted(() => ({ isShell: false, download: vi.fn(), export: vi.fn() }));
vi.mock("../../core/app", async (original) => ({
  ...(await original<object>()),
  privateFile: world.download,
  serverOrigin: "https://zorva.test",
}));
vi.mock("../../core/native/shell", async (original) => ({
  ...(await original<object>()),
  // Read at each call, so a test can switch from browser to shell halfway through.
  isNativeShell: () => world.isShell,
}));
vi.mock("../../media/files/exportAttachment", () => ({ exportAttachment: world.export }));

const message = (id: string, name: string, type: string, size = 1_000): FileMessage => {
  return { id, file_id: id, file_name: name, file_mime: type, file_size: size };
};
/**
 * A blank canvas gives a JPEG that the browser can decode, made once for all tests. toBlob may
 * answer null, hence the casts to Blob further down.
 */
const photo = await new Promise<Blob | null>((done) => {
  const canvas = document.createElement("canvas");
  canvas.toBlob(done, "image/jpeg");
});
/** An answer of the server that the test gives. */
function answerLater() {
  // The promise runs its function at once, so give is already the resolver when it is returned.
  // Only the next download is held back; a further one would get the default photo and show up in
  // the call count.
  let give = (_blob: Blob) => {};
  const answer = new Promise<Blob>((resolve) => {
    give = resolve;
  });
  world.download.mockReturnValueOnce(answer);
  return give;
}

/**
 * The null set before each test keeps tabs from opening. It is also what a browser returns for a
 * window opened with noopener.
 */
const open = vi.spyOn(window, "open");

beforeEach(() => {
  open.mockReset().mockReturnValue(null);
  // Ids such as "p" and "b" recur between tests, and a blob remembered under one of them could
  // spare a download that a test counts.
  clearAttachmentBlobs();
  world.isShell = false;
  world.download.mockReset().mockResolvedValue(photo);
  world.export.mockReset().mockResolvedValue({ status: "saved" });
});

// The box is 400 pixels high. The large photo of 13 MB is in view but too big to load unasked; the
// near one starts more than 500 pixels down, out of view but close; the far one lies beyond 1,000.
test("a photo loads by itself when it comes near the screen, unless it is large", async () => {
  const card = (id: string, size?: number) => (
    <MediaCard key={id} message={message(id, `${id}.jpg`, "image/jpeg", size)} />
  );
  const { host } = show(
    <div style={{ height: 400, overflow: "auto" }}>
      {card("large", 13 * 1024 * 1024)}
      <div style={{ height: 500 }} />
      {card("near")}
      <div style={{ height: 500 }} />
      {card("far")}
    </div>,
  );
  await expect.element(page.getByAltText("near.jpg")).toBeInTheDocument();
  // Comparing the whole list of calls shows two things at once: the large photo was not asked for,
  // and the far one not yet.
  expect(world.download.mock.calls).toEqual([["/api/file/near"]]);
  host.firstElementChild?.scrollTo(0, 700);
  await expect.element(page.getByAltText("far.jpg")).toBeInTheDocument();
  expect(world.download).toHaveBeenCalledTimes(2);
});

test("a photo that found no network comes by itself once there is one", async () => {
  // Only the first download fails. The second gets the default photo, and nothing but the online
  // event may start it.
  world.download.mockRejectedValueOnce(new Error("no network"));
  show(<MediaCard message={message("p", "beach.jpg", "image/jpeg")} />);
  await expect.element(page.getByRole("alert")).toHaveTextContent("no network");
  dispatchEvent(new Event("online"));
  await expect.element(page.getByAltText("beach.jpg")).toBeInTheDocument();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});

// Both taps fall into the time of waiting. They have to share the one pending download, and the
// viewer opens when that is answered.
test("a photo tapped while it loads opens once it is there, from one download", async () => {
  const answer = answerLater();
  show(<MediaCard message={message("p", "beach.jpg", "image/jpeg")} />);
  const button = page.getByRole("button", { name: "عرض الصورة beach.jpg" });
  await button.click();
  await button.click();
  expect(world.download).toHaveBeenCalledTimes(1);
  answer(photo as Blob);
  await expect.element(page.getByRole("dialog", { name: "beach.jpg" })).toBeVisible();
  await page.getByRole("button", { name: "رجوع" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a voice is played where it was offered, with the face of whoever sent it to a group", async () => {
  const answer = answerLater();
  const voice = message("v", "voice-1.ogg", "audio/ogg");
  const { host } = show(<MediaCard message={voice} senderName="Sara" senderPhoto="/api/avatar/sara" />);
  // No such picture is there, and without one the face is drawn another way.
  host.addEventListener("error", (event) => event.stopPropagation(), true);
  // Measured while the answer is held back, so this is the height of the placeholder. The player
  // that replaces it must have the same height, or the messages around it would jump.
  const { height = 0 } = host.querySelector(".zv-audio")?.getBoundingClientRect() ?? {};
  answer(new Blob(["sound"], { type: "audio/ogg" }));
  await expect.element(page.getByRole("group", { name: "رسالة صوتية voice-1.ogg" })).toBeVisible();
  expect(host.querySelector(".zv-audio")?.getBoundingClientRect().height).toBe(height);
  const face = () => host.querySelector<HTMLImageElement>(".zv-who img")?.src;
  await expect.poll(face).toBe("https://zorva.test/api/avatar/sara");
});

test("a film that fills the screen makes room for a call", async () => {
  // It has to be a film that the browser can play, since the card swaps an unplayable one for a
  // document line and there would be no video element left.
  world.download.mockResolvedValue(await (await fetch(film)).blob());
  const { host } = show(<MediaCard message={message("c", "clip.webm", "video/webm")} />);
  await page.getByRole("button", { name: "تشغيل الفيديو clip.webm" }).click();
  await expect.element(page.getByLabelText("clip.webm")).toBeVisible();
  // The full screen is only pretended: the getter names the card's video, and the spy on
  // exitFullscreen records the attempt to leave.
  const shown = vi.spyOn(document, "fullscreenElement", "get").mockReturnValue(host.querySelector("video"));
  const leave = vi.spyOn(document, "exitFullscreen").mockResolvedValue();
  // Another element that starts to play is no reason to leave the full screen. The null sent
  // afterwards stands for the call, and only that one may end it.
  emit("audio-playing", document.createElement("audio"));
  expect(leave).not.toHaveBeenCalled();
  emit("audio-playing", null);
  expect(leave).toHaveBeenCalledOnce();
  shown.mockRestore();
  leave.mockRestore();
});

// The two rows reach the same end by different ways: plain text makes the video element fail,
// while a WAV loads its metadata without an error but has a picture width of 0. The card then
// offers the document line with its save button.
test.each([
  ["nothing", "film"],
  ["the sound alone", silentWav(8_000, 1, 8_000)],
])("a film of which this device can play %s can be saved for another app", async (_, film) => {
  world.download.mockResolvedValue(new Blob([film], { type: "video/quicktime" }));
  show(<MediaCard message={message("c", "trip.mov", "video/quicktime")} />);
  await page.getByRole("button", { name: "تشغيل الفيديو trip.mov" }).click();
  await page.getByRole("button", { name: "حفظ" }).click();
  await expect.poll(() => world.export.mock.lastCall?.[2]).toBe("save");
});

// The blob is remembered before the card is drawn, so the card finds it at hand.
test("what this device has just sent shows without a download", async () => {
  rememberAttachmentBlob("mine", photo as Blob);
  show(<MediaCard own message={message("mine", "mine.jpg", "image/jpeg")} />);
  await expect.element(page.getByAltText("mine.jpg")).toBeInTheDocument();
  expect(world.download).not.toHaveBeenCalled();
});

// The message and the blob both claim to be HTML and only the name says PDF. A blob URL belongs to
// the app's own origin, so markup opened as HTML could run its script there.
test("a PDF opens as nothing but a PDF, whatever its sender calls it; the phone saves it", async () => {
  world.download.mockResolvedValue(new Blob(["<script>steal()</script>"], { type: "text/html" }));
  const card = <MediaCard key="1" message={message("b", "bill.pdf", "text/html")} />;
  const { redraw } = show(card);
  await page.getByRole("button", { name: "فتح bill.pdf" }).click();
  await expect.poll(() => open.mock.calls.length).toBe(1);
  const [url, target, features] = open.mock.calls[0] ?? [];
  // Fetching a blob URL reports the blob's type as Content-Type, which shows how a tab would treat
  // it without opening one.
  const opened = await fetch(url as string);
  expect(opened.headers.get("Content-Type")).toBe("application/pdf");
  expect([target, features]).toEqual(["_blank", "noopener"]);

  world.isShell = true;
  // The new key makes a new card instead of redrawing the old one. The count of window.open stays
  // at 1 because the shell exports the file.
  redraw(<MediaCard key="2" message={message("b", "bill.pdf", "text/html")} />);
  await page.getByRole("button", { name: "فتح bill.pdf" }).click();
  await expect.poll(() => world.export.mock.calls.length).toBe(1);
  expect(open).toHaveBeenCalledTimes(1);
});

test("a PDF that came long after the tap waits for another one", async () => {
  // Browsers allow a new tab only for a short time after a tap. One false answer plays a download
  // that outlasted it; the tap on the second button is then judged by the browser's true state.
  vi.spyOn(navigator.userActivation, "isActive", "get").mockReturnValueOnce(false);
  show(<MediaCard message={message("b", "bill.pdf", "application/pdf")} />);
  await page.getByRole("button", { name: "فتح bill.pdf" }).click();
  const goOn = page.getByRole("button", { name: "الملف جاهز، تابع" });
  await expect.element(goOn).toBeVisible();
  expect(open).not.toHaveBeenCalled();
  await goOn.click();
  await expect.poll(() => open.mock.calls.length).toBe(1);
  await expect.element(goOn).not.toBeInTheDocument();
});

test("a failed download is told and tried again; a share that the person closes is no failure", async () => {
  // The first download is refused, the second brings a web page in place of the text, and the
  // third falls back to the default and succeeds.
  world.download
    .mockRejectedValueOnce(new Error("no right to it"))
    .mockResolvedValueOnce(new Blob(["<h1>Free WiFi</h1>"], { type: "text/html" }));
  show(<MediaCard message={message("d", "plan.txt", "text/plain")} />);
  const share = page.getByRole("button", { name: "مشاركة" });
  await share.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("no right to it");
  // A public network's own page is not the file.
  await share.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر الاتصال");

  // AbortError is what the browser's share function reports when the person closes its sheet, so
  // the card must show no alert for it.
  world.export.mockRejectedValueOnce(new DOMException("closed", "AbortError"));
  await share.click();
  await expect.poll(() => world.export.mock.calls.length).toBe(1);
  await expect.element(share).toBeEnabled();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();

  world.export.mockRejectedValueOnce(new Error("disk full"));
  await page.getByRole("button", { name: "حفظ" }).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("disk full");
  // Four taps on share and one on save, but three downloads: after the third the card holds the
  // file and exports from that.
  expect(world.download).toHaveBeenCalledTimes(3);
});

test("a card that left keeps nothing of what arrives later", async () => {
  // An object URL keeps its blob in memory until it is revoked, and a card that has left would no
  // longer revoke one made afterwards.
  const made = vi.spyOn(URL, "createObjectURL");
  const answer = answerLater();
  const { leave } = show(<MediaCard message={message("v", "clip.mp4", "video/mp4")} />);
  await page.getByRole("button", { name: "تشغيل الفيديو clip.mp4" }).click();
  leave();
  answer(photo as Blob);
  // The timer fires after the waiting promise callbacks have run. Without it the check would pass
  // before the late answer was handled at all.
  await new Promise((resume) => setTimeout(resume));
  expect(made).not.toHaveBeenCalled();
});
