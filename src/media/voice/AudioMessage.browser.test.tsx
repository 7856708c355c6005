/*
 * Plays a generated WAV through `AudioMessage` in a real browser and reads the outcome from the
 * page: the shown time, the class names and the state of the audio element. The tests share one
 * recording and one set of locators, while the waveform cache and the local storage are emptied
 * before each, so that no voice is known from an earlier test.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import { writeWav } from "../sound/wav";
import "../../ui/base.css";
import { button, show } from "../../ui/testScreen";
import { AudioMessage } from "./AudioMessage";
import { voiceWaveforms } from "./waveformCache";

/** Twenty seconds, loud in the second half. */
const wav = new Blob([writeWav(8_000, 1, 160_000, (frame) => (frame < 80_000 ? 0 : 9_000 * Math.sin(frame / 3)))], {
  type: "audio/wav",
});
const url = URL.createObjectURL(wav);
const sound = { url, blob: wav, name: "voice-1.wav" };
const play = button("تشغيل الصوت");
const pause = button("إيقاف مؤقت");
const place = page.getByRole("slider", { name: "موضع التسجيل" });
const audio = () => document.querySelector("audio") as HTMLAudioElement;
const time = () => document.querySelector(".zv-time")?.textContent;

beforeEach(() => {
  voiceWaveforms.wipe();
  localStorage.clear();
});
// Sound starts only after a person has touched the page.
beforeAll(() => userEvent.click(document.body));

test("a new voice is heard once, also for the next time", async () => {
  const { host, leave } = show(<AudioMessage {...sound} voice id="7" />);
  const root = host.firstElementChild;
  // The length shows up only after a while, so it is polled here; the second showing below reads
  // it without waiting.
  await expect.poll(time).toBe("0:20");
  expect(root?.className).toBe("zv-audio is-voice is-new");
  await play.click();
  await expect.element(pause).toBeVisible();
  await expect.poll(time).toMatch(/^-0:1\d$/);
  expect(root?.className).toBe("zv-audio is-voice is-active is-playing");
  // Kept before leaving, since the page can't be searched for the element once it is gone.
  const element = audio();
  leave();
  expect(element.paused).toBe(true);

  // What it looks like is known at once now, and so is its length.
  const again = show(<AudioMessage {...sound} voice id="7" />);
  expect(time()).toBe("0:20");
  const heights = [...again.host.querySelectorAll<HTMLElement>(".zv-wave i")].map(({ style }) => style.height);
  // 44 bars span the recording: the first falls into the silent half and keeps a height of 8%, the
  // last into the loud half.
  expect([heights.length, heights[0], heights[43]]).toEqual([44, "8%", "100%"]);
  expect(again.host.firstElementChild?.className).toBe("zv-audio is-voice");
});

test("one goes through a voice by finger, by key and by tens of seconds", async () => {
  show(<AudioMessage {...sound} voice />);
  await expect.poll(time).toBe("0:20");
  // The spot lies roughly a third of the way along, so the test accepts a range and measures the
  // later steps from where it landed.
  await userEvent.click(place, { position: { x: 62, y: 10 } });
  const middle = audio().currentTime;
  expect(middle).toBeGreaterThan(5);
  expect(middle).toBeLessThan(8);
  await userEvent.keyboard("{ArrowRight}{ArrowRight}{ArrowLeft}");
  // Two steps forward and one back leave one step, which is 5 seconds.
  expect(audio().currentTime).toBeCloseTo(middle + 5, 3);
  await button("تقديم ١٠ ثوانٍ").click();
  // From at least 10 seconds, ten more would pass the end, so the position stops at 20. Twice ten
  // back then gives exactly 0, where the whole length is shown again instead of the remaining
  // time.
  expect([audio().currentTime, time()]).toEqual([20, "-0:00"]);
  await button("رجوع ١٠ ثوانٍ").click();
  await button("رجوع ١٠ ثوانٍ").click();
  expect([audio().currentTime, time()]).toEqual([0, "0:20"]);
});

test("the speed stays while it plays, unless it is given from outside", async () => {
  const { redraw } = show(<AudioMessage {...sound} />);
  await expect.poll(time).toBe("0:20");
  await button("سرعة التشغيل 1").click();
  await play.click();
  await expect.element(pause).toBeVisible();
  expect(audio().playbackRate).toBe(1.25);
  await button("سرعة التشغيل 1.25").click();
  expect(audio().playbackRate).toBe(1.5);
  redraw(<AudioMessage {...sound} speed={2} />);
  expect(audio().playbackRate).toBe(2);
});

test("a voice gives way to any other sound, and one that can't be played says so", async () => {
  const broken = new Blob(["no sound"], { type: "audio/ogg" });
  const { redraw } = show(<AudioMessage {...sound} voice />);
  // Neither `null` nor a foreign video is the element that plays here, so both must pause it.
  for (const other of [null, document.createElement("video")]) {
    await play.click();
    await expect.element(pause).toBeVisible();
    emit("audio-playing", other);
    await expect.element(play).toBeVisible();
  }
  expect(page.getByRole("alert").query()).toBeNull();
  // The new key makes a fresh component, so nothing of the voice before carries over.
  redraw(<AudioMessage key="2" url={URL.createObjectURL(broken)} blob={broken} name="song.ogg" />);
  await play.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر تشغيل هذا التسجيل");
  // A failed attempt doesn't count as heard.
  expect(document.querySelector(".is-new")).not.toBeNull();
  await expect.element(place).toBeDisabled();
});
