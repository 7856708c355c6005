/*
 * Renders short recorded films into a studio film in a real browser, then opens the result and
 * compares it with its sources. Pictures are compared with what `drawStudioFrame` draws from the
 * source clip at the same moment, and sounds by measuring the strength of each source's tone. The
 * source films are recorded once before the tests and shared by them, while addresses and opened
 * elements last for one test. `watchRemains` must be called before an export, because it counts
 * what is created from then on.
 */
import { beforeAll, expect, onTestFinished, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { device } from "../../core/app";
import { createMedium, hasData, releaseMedium, seek } from "../../media/player/waiting";
import { decodeSound } from "../../media/sound/decode";
import { writeWav } from "../../media/sound/wav";
import { drawStudioFrame, shadeAt } from "./look";
import {
  clipLength,
  DEFAULT_STUDIO_EDIT,
  MIN_CLIP_SECONDS,
  type StudioClip,
  type StudioEdit,
  speedOf,
} from "./project";
import { renderStudioProject, type StudioRenderRequest } from "./render";
import { recordFilm } from "./testFilm";

/**
 * Never aborted; for the calls that nothing is meant to cancel.
 */
const { signal } = new AbortController();
/**
 * Each film has a tone of its own, and the music another, so what is heard tells which source it
 * came from.
 */
const TONES = [400, 900, 1_500];
const MUSIC = 2_600;
let films: File[] = [];

beforeAll(async () => {
  // Sound starts only after a person has touched the page.
  await userEvent.click(document.body);
  const colors = ["#fff", "#fa3", "#6cf"];
  films = await Promise.all(TONES.map((hertz, index) => recordFilm(2, hertz, colors[index] as string)));
});

/**
 * The address is revoked when the running test ends, so clips have to be built inside a test and
 * can't be shared between tests.
 */
function urlOf(file: Blob): string {
  const url = URL.createObjectURL(file);
  onTestFinished(() => URL.revokeObjectURL(url));
  return url;
}

function clipOf(index: number, start: number, end: number, edit: Partial<StudioEdit> = {}): StudioClip {
  const file = films[index] as File;
  const rest = { source: urlOf(file), file, duration: 2, thumb: "" };
  return { id: index + 1, start, end, edit: { ...DEFAULT_STUDIO_EDIT, ...edit }, ...rest };
}

const request = (clips: StudioClip[], rest: Partial<StudioRenderRequest> = {}): StudioRenderRequest => ({
  clips,
  mix: 50,
  ratio: "9:16",
  small: true,
  signal,
  progress: () => {},
  ...rest,
});

async function openFilm(source: string): Promise<HTMLVideoElement> {
  const film = createMedium("video");
  onTestFinished(() => releaseMedium(film));
  film.src = source;
  await hasData(film, signal);
  return film;
}

/** A busy browser says that it is there before it shows the picture. */
async function showSecond(film: HTMLVideoElement, second: number): Promise<void> {
  await seek(film, second, signal);
  // A frame callback runs before its frame is painted, so the second one is awaited to let a paint
  // happen in between.
  for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
}

/** How far two pictures are apart, in steps of 255. */
function difference({ data: one }: ImageData, { data: other }: ImageData): number {
  // Three of four bytes are colours, hence the division by three quarters of the length. With
  // equal alpha, pictures whose colour values are all 6 apart give 6.
  const sum = one.reduce((sum, value, at) => sum + Math.abs(value - (other[at] ?? 0)), 0);
  return sum / ((one.length * 3) / 4);
}

/**
 * Every fourth byte is alpha and says nothing about light.
 */
const lightOf = ({ data }: ImageData) => data.reduce((sum, value, at) => (at % 4 === 3 ? sum : sum + value), 0);

/** How loud one tone is at that second. */
function toneAt(sound: AudioBuffer, hertz: number, second: number): number {
  // In 0.08 s the four tones make 32, 72, 120 and 208 whole waves, so a loud one adds next to
  // nothing to the measure of another.
  const samples = sound.getChannelData(0).subarray(second * sound.sampleRate, (second + 0.08) * sound.sampleRate);
  let [re, im] = [0, 0];
  for (const [index, sample] of samples.entries()) {
    const angle = (2 * Math.PI * hertz * index) / sound.sampleRate;
    re += sample * Math.cos(angle);
    im += sample * Math.sin(angle);
  }
  // Cosine and sine together make the result independent of where in its wave the tone begins. A
  // sine of amplitude 0.5 sums up to a quarter of the sample count, which gives 0.5 again.
  return (2 * Math.hypot(re, im)) / samples.length;
}

/** Everything that an export may leave behind, as it is now. */
function watchRemains() {
  // The spies still call the real functions, so the export works as usual while its elements,
  // streams and audio graphs are collected.
  const elements = vi.spyOn(document, "createElement");
  const pictures = vi.spyOn(HTMLCanvasElement.prototype, "captureStream");
  const sounds = vi.spyOn(AudioContext.prototype, "createMediaStreamDestination");
  onTestFinished(() => void vi.restoreAllMocks());
  return () => {
    const made = elements.mock.results.map(({ value }) => value).filter((one) => one instanceof HTMLMediaElement);
    // The audio nodes are unwrapped to their streams, so that both kinds of results have the same
    // shape below.
    const streams = [...pictures.mock.results, ...sounds.mock.results.map(({ value }) => ({ value: value.stream }))];
    return {
      made: made.length,
      elements: made.filter((one) => one.hasAttribute("src") || !one.paused || one.readyState > 0).length,
      tracks: streams.flatMap(({ value }) => value.getTracks()).filter(({ readyState }) => readyState === "live")
        .length,
      graphs: (sounds.mock.contexts as AudioContext[]).filter(({ state }) => state !== "closed").length,
    };
  };
}

test("the film shows what the clips show, when they show it, and sounds like them", async () => {
  // Each clip lasts one second in the film, the middle one because 1.5 s play at speed 1.5. So a
  // clip's index is also the second at which it begins, which the checks below rely on.
  const clips = [
    clipOf(0, 0.5, 1.5, { filter: "vintage", strength: 100, videoFade: 0.25, fade: 0.5 }),
    clipOf(1, 0.2, 1.7, { speed: 1.5, caption: "آخر غروب\nقبل السفر", fontSize: 13, opacity: 100 }),
    clipOf(2, 0.9, 1.9, { fit: "contain", brightness: 70, volume: 0 }),
  ];
  // One second with a whole number of waves, so it repeats without a jump. The film lasts three
  // seconds and needs it looped.
  const music = writeWav(16_000, 1, 16_000, (frame) => 8_000 * Math.sin((2 * Math.PI * MUSIC * frame) / 16_000));
  const percents: number[] = [];
  const remains = watchRemains();
  const { file, extension } = await renderStudioProject(
    request(clips, {
      soundtrack: urlOf(new Blob([music])),
      ratio: "16:9",
      progress: (percent) => percents.push(percent),
    }),
  );
  // Three clips and the music make four elements. This is polled because an audio graph closes
  // some time after it was asked to.
  await expect.poll(remains).toEqual({ made: 4, elements: 0, tracks: 0, graphs: 0 });
  expect([file.type, extension]).toEqual(["video/webm", "webm"]);
  // Equal to its sorted copy, so the progress never goes back.
  expect(percents).toEqual([...percents].sort((one, other) => one - other));
  expect(percents.at(-1)).toBe(100);

  const film = await openFilm(urlOf(file));
  expect([film.videoWidth, film.videoHeight]).toEqual([640, 360]);
  expect(Math.abs(film.duration - 3)).toBeLessThan(0.5);

  const canvas = Object.assign(document.createElement("canvas"), { width: 640, height: 360 });
  const context = canvas.getContext("2d", { willReadFrequently: true }) as CanvasRenderingContext2D;
  const read = () => context.getImageData(0, 0, canvas.width, canvas.height);
  const filmAt = async (second: number) => {
    await showSecond(film, second);
    context.drawImage(film, 0, 0);
    return read();
  };
  for (const [index, clip] of clips.entries()) {
    const source = await openFilm(clip.source);
    const clipAt = async (second: number) => {
      // From seconds of the film to seconds of the file: 0.4 s into the second clip is 0.2 + 0.4 *
      // 1.5 = 0.8.
      await showSecond(source, clip.start + second * speedOf(clip.edit));
      drawStudioFrame(context, source, clip.edit, shadeAt(second, clipLength(clip), clip.edit));
      return read();
    };
    for (const second of [0.4, 0.65]) {
      const shown = await filmAt(index + second);
      // One step of the pictures' clock makes a difference of 5 at least. A busy machine draws late.
      let least = Number.POSITIVE_INFINITY;
      // Tries the source from 0.04 s later to almost 0.3 s earlier and stops at the first match.
      // Both moments stay inside the clip with these offsets.
      for (let late = -0.04; late < 0.3 && least > 3; late += 0.02)
        least = Math.min(least, difference(shown, await clipAt(second - late)));
      expect(least, `clip ${index + 1} after ${second} s`).toBeLessThan(3);
    }
  }
  // It comes out of black.
  expect(lightOf(await filmAt(0))).toBeLessThan(0.5 * lightOf(await filmAt(0.5)));

  const sound = await decodeSound(await file.arrayBuffer(), 48_000);
  const heardAt = (second: number) => [...TONES, MUSIC].map((hertz) => toneAt(sound, hertz, second) > 0.1);
  // The first clip's sound has barely begun its fade of 0.5 s, so the music is heard alone.
  expect(heardAt(0.02)).toEqual([false, false, false, true]);
  expect(heardAt(0.5)).toEqual([true, false, false, true]);
  expect(heardAt(1.5)).toEqual([false, true, false, true]);
  // The third clip has volume 0, which must not touch the music.
  expect(heardAt(2.5)).toEqual([false, false, false, true]);
});

test("a cancelled export ends at once, a failed one as well, and nothing goes on", async () => {
  const remains = watchRemains();
  const cancelled = new AbortController();
  const halfway = vi.fn((percent: number) => {
    // Aborts from within the export's own progress call, about 0.6 s into a film of two seconds.
    if (percent >= 30) cancelled.abort(new Error("enough"));
  });
  const clips = [clipOf(0, 0, 1), clipOf(1, 0, 1)];
  await expect(renderStudioProject(request(clips, { signal: cancelled.signal, progress: halfway }))).rejects.toThrow(
    "enough",
  );
  expect(halfway.mock.lastCall?.[0]).toBeLessThan(40);
  await expect.poll(remains).toEqual({ made: 2, elements: 0, tracks: 0, graphs: 0 });

  const broken = { ...clipOf(0, 0, 1), source: urlOf(new Blob(["no film"])) };
  await expect(renderStudioProject(request([...clips, broken]))).rejects.toThrow();
  // The watcher goes on counting: two elements from the cancelled export and three from this one.
  await expect.poll(remains).toEqual({ made: 5, elements: 0, tracks: 0, graphs: 0 });
  // 0.2 s is below the shortest clip, so the project is refused before any element is made.
  await expect(renderStudioProject(request([clipOf(0, 0, 0.2)]))).rejects.toThrow();
  expect(remains().made).toBe(5);
});

test("a phone that claims to record MP4 and can't gets WebM, and is asked once", async () => {
  // With every format claimed, the first in the list is picked, which is MP4.
  vi.spyOn(device.media, "records").mockReturnValue(true);
  const { recorder } = device.media;
  const asked = vi.spyOn(device.media, "recorder").mockImplementation((stream, options) => {
    // The trial recording fails on this, which counts as an MP4 without a length, and the choice
    // falls to the other formats.
    if (options.mimeType?.startsWith("video/mp4")) throw new DOMException("no", "NotSupportedError");
    return recorder(stream, options);
  });
  onTestFinished(() => void vi.restoreAllMocks());
  // The shortest film there is: it is over before a recorder has written anything.
  for (let film = 0; film < 2; film++) {
    const { file, extension } = await renderStudioProject(request([clipOf(0, 0, MIN_CLIP_SECONDS)], { small: false }));
    expect(extension).toBe("webm");
    expect((await openFilm(urlOf(file))).videoWidth).toBeGreaterThan(360);
  }
  const trials = asked.mock.calls.filter(([, { mimeType }]) => mimeType?.startsWith("video/mp4"));
  // Two films but one trial, because the `false` it gave is kept in a variable of the render
  // module.
  expect(trials.length).toBe(1);
});
