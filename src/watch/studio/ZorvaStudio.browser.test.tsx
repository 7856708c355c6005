/*
 * Drives the whole studio in a real browser by the roles and names that a person meets. A film
 * recorded once beforehand is what the tests upload. open() mounts the studio and tracks the
 * object addresses that are still held, so that a test can tell whether files are released as well
 * as what is on the screen. The last test needs no page and checks only the choice of a recording
 * format.
 */
import { beforeAll, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import { restartPage } from "../../core/restart";
import "../../ui/base.css";
import { button, show } from "../../ui/testScreen";
import { chooseStudioFormat, pickStudioFormat, STUDIO_FORMATS } from "./recording";
import { recordFilm } from "./testFilm";
import { ZorvaStudio } from "./ZorvaStudio";

let film: File;
beforeAll(async () => {
  // Sound starts only after a person has touched the page.
  await userEvent.click(document.body);
  film = await recordFilm(1, 440, "#fff");
});

/**
 * A locator looks for its element at each use, so it can be made before there is a page.
 */
const alert = page.getByRole("alert");
/**
 * This counts at once and doesn't wait, so it belongs after an awaited step that has settled the
 * page.
 */
const clips = () => document.querySelectorAll(".zs-clip").length;
const choose = (...files: File[]) => userEvent.upload(page.getByLabelText("Choose a video"), files);
const slide = (name: string, value: number) => page.getByRole("slider", { name, exact: true }).fill(String(value));

/** Opens the studio in English. `urls` are the addresses of files that are still held. */
function open() {
  const urls = new Set<string>();
  // The real functions are taken before the spies replace them; otherwise each spy would end up
  // calling itself.
  const { createObjectURL, revokeObjectURL } = URL;
  vi.spyOn(URL, "createObjectURL").mockImplementation((file) => {
    const url = createObjectURL.call(URL, file);
    urls.add(url);
    return url;
  });
  vi.spyOn(URL, "revokeObjectURL").mockImplementation((url) => {
    urls.delete(url);
    revokeObjectURL.call(URL, url);
  });
  // This runs when the test fails, too. It also undoes spies that a test sets later, such as the
  // one on play that is left in place by the test of another page.
  onTestFinished(() => void vi.restoreAllMocks());
  const onBack = vi.fn();
  return { ...show(<ZorvaStudio lang="en-GB" onBack={onBack} />), urls, onBack };
}

test("films come in together or not at all", async () => {
  const { urls, leave } = open();
  await expect.element(button("Export")).toBeDisabled();
  // The broken file lies between two good ones, so the films before and after it must be given up
  // with it, and their addresses released.
  await choose(film, new File(["no film"], "broken.mp4", { type: "video/mp4" }), film);
  await expect.element(alert).toHaveTextContent("Choose a video up to 250 MB and 3 minutes.");
  expect([clips(), urls.size]).toEqual([0, 0]);

  await choose(film, film);
  await expect.element(button("Export")).toBeEnabled();
  await expect.element(alert).not.toBeInTheDocument();
  // The same file chosen twice makes two clips, each with its own address.
  expect([clips(), urls.size]).toEqual([2, 2]);
  // Two clips and five more would make seven, one above the limit that the message names.
  await choose(film, film, film, film, film);
  await expect.element(alert).toHaveTextContent("Up to six clips, 400 MB of sources and a three-minute output.");
  leave();
  expect(urls.size).toBe(0);
});

test("a clip is split, and its file stays as long as a part of it", async () => {
  const { urls } = open();
  await choose(film);
  const split = button("Split at playhead");
  // The playhead still stands at the start, where a cut would leave nothing before it.
  await expect.element(split).toBeDisabled();
  await slide("Playback position", 0.6);
  await split.click();
  expect(clips()).toBe(2);
  // After a split the later part is the selected one, and it starts where the playhead stood.
  await expect.element(page.getByRole("button", { name: /^2 · clock/ })).toHaveAttribute("aria-pressed", "true");
  await button("Trim").click();
  await expect.element(page.getByRole("slider", { name: "Trim start" })).toHaveValue("0.6");

  await button("Remove clip").click();
  // The first part still uses the file, so its address stays although a clip is gone.
  expect([clips(), urls.size]).toEqual([1, 1]);
  await expect.element(page.getByRole("slider", { name: "Trim end" })).toHaveValue("0.6");
  // A reset gives the remaining part more than its side of the cut: its end moves away from 0.6.
  await button("Reset edits").click();
  await expect.element(page.getByRole("slider", { name: "Trim end" })).not.toHaveValue("0.6");
  await button("Remove clip").click();
  await expect.element(page.getByRole("heading", { name: "Start with a video from your gallery" })).toBeVisible();
  expect(urls.size).toBe(0);
});

test("the preview plays what is kept, and makes way for other sounds", async () => {
  open();
  await choose(film);
  await button("Trim").click();
  await slide("Trim end", 0.5);
  const video = document.querySelector("video") as HTMLVideoElement;
  await button("Play").click();
  await expect.element(button("Pause")).toBeVisible();
  // Nobody presses Pause here: the button turns back by itself when the kept part ends.
  await expect.element(button("Play")).toBeVisible();
  // Playback may stop a little after the cut but not before it, hence the 0.2 seconds of room.
  expect(video.currentTime).toBeGreaterThanOrEqual(0.5);
  expect(video.currentTime).toBeLessThan(0.7);

  await button("Speed").click();
  await page.getByRole("radio", { name: "0.5×" }).click();
  await button("Play").click();
  await expect.element(button("Pause")).toBeVisible();
  // Sound that starts elsewhere must pause the preview and leave its chosen speed alone.
  emit("audio-playing", null);
  await expect.element(button("Play")).toBeVisible();
  expect([video.paused, video.playbackRate]).toEqual([true, 0.5]);
});

test("a film is exported, cancelled or saved, and no longer the right one after a change", async () => {
  const { urls, onBack, leave } = open();
  await choose(film);
  await button("Frame").click();
  await page.getByRole("radio", { name: "Light" }).click();
  const hide = () => {
    // Only the first reading gives "hidden"; after that the page counts as visible again, so the
    // next steps aren't disturbed.
    vi.spyOn(document, "visibilityState", "get").mockReturnValueOnce("hidden");
    document.dispatchEvent(new Event("visibilitychange"));
  };
  const awake = vi.spyOn(navigator.wakeLock, "request");
  // A film that stands still isn't done before it is cancelled.
  const play = vi.spyOn(HTMLMediaElement.prototype, "play").mockResolvedValue();
  // Both ways of ending an export must bring the desk back without an alert and let go of the wake
  // lock.
  for (const cancel of [() => button("Cancel export").click(), hide]) {
    await button("Export").click();
    await expect.element(page.getByRole("progressbar")).toBeVisible();
    await expect.element(button("Export")).toBeDisabled();
    await cancel();
    await expect.element(button("Export")).toBeEnabled();
    await expect.element(alert).not.toBeInTheDocument();
    // The spy still makes the real request, so its latest result is a promise of the lock. The
    // release may come a moment later, which is why it is polled.
    const lit: WakeLockSentinel = await awake.mock.results.at(-1)?.value;
    await expect.poll(() => lit.released).toBe(true);
  }
  // From here on films really play, so that the next export can come to its end.
  play.mockRestore();
  // Hiding the page was the last round, and its message is a status and not an alert.
  await expect.element(page.getByRole("status")).toHaveTextContent("The export stopped when you left the app.");

  await button("Export").click();
  const line = page.getByRole("status");
  await expect.element(line).toHaveTextContent("Exporting.");
  await expect.element(line).toHaveFocus();
  const link = page.getByRole("link", { name: "Save video · WebM" });
  await expect.element(link).toHaveAttribute("download", "zorva-studio.webm");
  // It is told where the focus is.
  expect(document.activeElement).toBe(link.element().parentElement);
  // One address is the source's and one the finished film's. Changing the fit drops the finished
  // film, and one address is left.
  expect(urls.size).toBe(2);
  await page.getByRole("radio", { name: "Fit" }).click();
  await expect.element(link).not.toBeInTheDocument();
  expect(urls.size).toBe(1);

  expect(restartPage(() => {})).toBe(false);
  await button("Back").click();
  await button("Keep editing").click();
  expect(onBack).not.toHaveBeenCalled();
  // The back event has to ask the same question as the button, and only a yes calls onBack.
  emit("back");
  await button("Leave").click();
  expect(onBack).toHaveBeenCalledOnce();
  leave();
  expect(urls.size).toBe(0);
});

test("another page takes nothing away: an export goes on, and the project is found as it was", async () => {
  const { redraw, urls, onBack } = open();
  const studio = (isShown: boolean) => <ZorvaStudio lang="en" isShown={isShown} onBack={onBack} />;
  await choose(film);
  await button("Frame").click();
  await page.getByRole("radio", { name: "Light" }).click();
  // A film that stands still isn't done before it is looked at again.
  vi.spyOn(HTMLMediaElement.prototype, "play").mockResolvedValue();
  await button("Export").click();
  await expect.element(page.getByRole("progressbar")).toBeVisible();
  await button("Back").click();
  redraw(studio(false));
  // The dialog that Back opened goes away unanswered with the screen, while the source's address
  // is still held.
  expect([document.querySelector(".zv-layer"), emit("back"), urls.size]).toEqual([null, true, 1]);
  redraw(studio(true));
  await button("Cancel export").click();
  // Frame isn't pressed again: the chosen tool has outlived the screen along with the edit.
  await expect.element(page.getByRole("radio", { name: "Light" })).toBeChecked();
  expect(onBack).not.toHaveBeenCalled();
});

test("it speaks three languages, whatever the page's", async () => {
  const { redraw } = open();
  // French isn't among the three languages and gets Arabic, with its direction.
  const titles = { "en-GB": ["Zorva Studio", "ltr"], tr: ["Zorva Stüdyo", "ltr"], fr: ["استوديو زورفا", "rtl"] };
  for (const [lang, [title, direction]] of Object.entries(titles)) {
    redraw(<ZorvaStudio lang={lang} onBack={() => {}} />);
    const studio = page.getByRole("region", { name: title });
    await expect.element(studio).toHaveAttribute("dir", direction);
  }
});

test("the film's format is the best that the phone can record, and one that tells its length", async () => {
  const [mp4, vp9, vp8] = STUDIO_FORMATS.map(({ type }) => type) as [string, string, string, string];
  // Each case gives the types that can be recorded, whether a recording tells its length, and the
  // expected type. MP4 without a length gives way to VP9 but is still taken when there is nothing
  // else.
  const cases: [string[], boolean, string | undefined][] = [
    [[mp4, vp9], true, mp4],
    [[mp4, vp9], false, vp9],
    [[mp4], false, mp4],
    [[vp8], true, vp8],
    [[], true, undefined],
  ];
  for (const [known, tellsLength, type] of cases) {
    // The answers come from the case alone, so the result doesn't depend on the browser that runs
    // the test.
    const records = (type = "") => known.includes(type);
    expect((await chooseStudioFormat(async () => tellsLength, records))?.type).toBe(type);
  }
  expect(pickStudioFormat(() => true)?.extension).toBe("mp4");
});
