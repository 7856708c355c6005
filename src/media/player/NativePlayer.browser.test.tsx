/*
 * Runs the whole player in a real browser against a short film, and reads the outcome from the
 * video element, the reports and what is on the screen. `player` builds the element with playback
 * held back, `show` draws it, and `films` finds the video elements behind it. Loading, playing and
 * seeking finish in their own time, so those results are polled, while what must already be true
 * at once is checked directly.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import "../../ui/base.css";
import { button, show } from "../../ui/testScreen";
import { NativePlayer } from "./NativePlayer";
import type { PlaybackReport } from "./playback";
import type { NativePlayerProps } from "./player";
import { DEFAULT_WATCH_SETTINGS } from "./settings";

/** half a minute of one colour, without sound */
const FILM = new URL("./testFilm.webm", import.meta.url).href;
/**
 * The tests press play themselves, so that nothing starts before they have looked at the resting
 * state.
 */
const waiting = { ...DEFAULT_WATCH_SETTINGS, autoplay: false };

/**
 * The given props come last and replace the defaults, so a test can swap the source or the
 * settings alone.
 */
const player = (props: Partial<NativePlayerProps> = {}) => (
  <NativePlayer src={FILM} kind="video" title="film.webm" settings={waiting} {...props} />
);
/**
 * The cast promises two films for the sake of destructuring. A test that shows one player must
 * take the first alone.
 */
const films = (host: HTMLElement) => [...host.querySelectorAll("video")] as [HTMLVideoElement, HTMLVideoElement];

test("a film goes on where it was left, tells how far it came, and lets go of everything at the end", async () => {
  // Until then a page plays nothing by itself.
  await userEvent.click(document.body);
  const reports: PlaybackReport[] = [];
  const elements: unknown[] = [];
  const { host, leave } = show(
    player({
      settings: { ...DEFAULT_WATCH_SETTINGS, rate: 2 },
      startAt: 12,
      onProgress: (report) => reports.push(report),
      onElement: (element) => elements.push(element),
    }),
  );
  const [film] = films(host);
  // It starts at 12, so passing 13 proves both the jump and that it runs. At double speed that
  // takes about half a second.
  await expect.poll(() => film.currentTime).toBeGreaterThan(13);
  expect(film.playbackRate).toBe(2);
  await button("إيقاف مؤقت").click();
  await expect.element(button("تشغيل الفيديو")).toBeVisible();
  // Pausing has already sent a report, so the last one holds the place where the film stopped.
  const { position, duration } = reports.at(-1) ?? {};
  expect(position).toBeGreaterThan(13);
  expect(duration).toBeCloseTo(30, 0);

  leave();
  // Leaving reports the same place again with nothing newly watched, because the pause had already
  // told those seconds.
  expect(reports.at(-1)).toEqual({ position, duration, watchedSeconds: 0 });
  // The owner gets the element once and then null, so it keeps no hold on a film that is gone.
  expect(elements).toEqual([film, null]);
  expect(film.hasAttribute("src")).toBe(false);
});

test("one film is heard at a time, and none while a call rings", async () => {
  const { host } = show([player(), player()].map((one, key) => <div key={String(key)}>{one}</div>));
  const [first, second] = films(host);
  const isPlaying = () => [first, second].map(({ paused }) => !paused);
  // Both players rest, so two buttons carry this name and the first must be picked.
  await button("تشغيل الفيديو").first().click();
  await expect.poll(isPlaying).toEqual([true, false]);
  // The playing film's button now has another name, which leaves the second player's as the one
  // match.
  await button("تشغيل الفيديو").click();
  await expect.poll(isPlaying).toEqual([false, true]);
  // This event stands for the ringing call: both films must rest after it, whichever of them
  // played.
  emit("audio-playing", null);
  await expect.poll(isPlaying).toEqual([false, false]);
});

test("with the data saver nothing loads and nothing seems to, until it is played", async () => {
  const settings = { ...DEFAULT_WATCH_SETTINGS, dataSaver: true };
  const { host } = show(player({ settings }));
  const [film] = films(host);
  // With preload "none" the browser picks the source and then goes idle without fetching it. It
  // does so a little after the element is drawn, hence the poll.
  await expect.poll(() => film.networkState).toBe(HTMLMediaElement.NETWORK_IDLE);
  await expect.element(page.getByRole("status", { name: "جارٍ التحميل" })).not.toBeInTheDocument();
  // Zero means that not even the length is known yet.
  expect(film.readyState).toBe(0);
  await button("تشغيل الفيديو").click();
  await expect.poll(() => film.currentTime).toBeGreaterThan(0);
});

test("a start that the browser refuses is told until a later one succeeds", async () => {
  const { host } = show(player());
  const [film] = films(host);
  // One call is refused and the later ones reach the real method, so the second press truly starts
  // the film.
  vi.spyOn(film, "play").mockRejectedValueOnce(new DOMException("not now", "NotAllowedError"));
  await button("تشغيل الفيديو").click();
  const alert = page.getByRole("alert");
  await expect.element(alert).toHaveTextContent("تعذر بدء التشغيل. اضغط تشغيل مرة أخرى.");
  await button("تشغيل الفيديو").click();
  await expect.element(alert).not.toBeInTheDocument();
});

test("what can't be played says why, until another medium comes", async () => {
  const onError = vi.fn();
  // The address holds no video data, so decoding fails without any network.
  const { redraw } = show(player({ src: "data:video/mp4,none", onError }));
  await expect.element(page.getByRole("alert")).toHaveTextContent(/^هذا الجهاز لا يدعم صيغة الملف/);
  expect(onError).toHaveBeenCalledOnce();
  // The same component stays mounted and gets the good film as its source, which must clear the
  // old message.
  redraw(player({ onError }));
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});

test("a film that is taller than its place is drawn whole", async () => {
  const { host } = show(<div style={{ width: 300, height: 40 }}>{player({ fill: true })}</div>);
  const [film] = films(host);
  // The film's own size is known once its metadata is there. Before that the box could look right
  // by chance.
  await expect.poll(() => film.videoHeight).toBeGreaterThan(0);
  expect([film.clientWidth, film.clientHeight, getComputedStyle(film).objectFit]).toEqual([300, 40, "contain"]);
});

test("a finger on the film seeks when it is lifted", async () => {
  const { host } = show(player());
  const [film] = films(host);
  // Not before the player knows how long it is.
  await expect.element(page.getByRole("slider", { name: "موضع التشغيل" })).toBeEnabled();
  // The handlers sit on the element around the video, so the touches must be sent there.
  const surface = film.parentElement as HTMLElement;
  expect(getComputedStyle(surface).touchAction).toBe("none");
  const { left, top, width, height } = surface.getBoundingClientRect();
  // Places are given as shares of the width, which keeps the sums independent of the window's
  // size.
  const touch = (type: string, share: number) =>
    surface.dispatchEvent(
      new PointerEvent(type, {
        bubbles: true,
        pointerId: 1,
        clientX: left + share * width,
        clientY: top + height / 2,
      }),
    );
  // The browser knows no real pointer with this id and would throw when asked to capture it.
  surface.setPointerCapture = () => {};
  touch("pointerdown", 0.25);
  touch("pointermove", 0.75);
  // The drag has shown its target by now, but the film itself must not have moved.
  expect(film.currentTime).toBe(0);
  touch("pointerup", 0.75);
  // Half the width was crossed, and the span is the film's 30 seconds since that is less than 120:
  // 0.5 × 30 = 15.
  await expect.poll(() => film.currentTime).toBeCloseTo(15, 0);
  await expect.element(page.getByRole("slider", { name: "موضع التشغيل" })).toHaveValue("15");
});

test("a person lays subtitles over a film; other files are refused", async () => {
  const { host } = show(player());
  const picker = page.elementLocator(host.querySelector("input[type=file]") as HTMLElement);
  // It is told for less than a second.
  const isTold = new Promise<void>((resolve) => {
    // The observer is set up before the upload, since the message could come and go before a later
    // look.
    const look = () => host.textContent.includes("اختر ملف ترجمة SRT أو VTT") && resolve();
    new MutationObserver(look).observe(host, { childList: true, subtree: true });
  });
  await userEvent.upload(picker, new File(["text"], "notes.txt"));
  await isTold;
  // Eleven equal cues with short fractions: ",5" must be read as half a second and ",25" as a
  // quarter. Ten of them are expected to remain.
  const crowd = "1\n00:00:00,5 --> 00:00:09,25\nمرحبا\n\n".repeat(11);
  await userEvent.upload(picker, new File([crowd], "film.srt"));
  const [film] = films(host);
  const cues = () => [...(film.textTracks[0]?.cues ?? [])].map(({ startTime, endTime }) => [startTime, endTime]);
  await expect.poll(cues).toEqual(Array(10).fill([0.5, 9.25]));
  await button("إظهار الترجمة أو إخفاؤها").click();
  // A hidden track keeps its cues but draws none, so it can be shown again without a new file.
  expect(film.textTracks[0]?.mode).toBe("hidden");
});
