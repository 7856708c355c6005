import { beforeAll, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { base64ToBytes } from "../../core/base64";
import { browserClock } from "../../core/device/browser";
import { browserMedia } from "../../core/device/browserMedia";
import type { Sender } from "../../core/device/media";
import { createLevelMeter } from "../capture/speaking";
import { writeWav } from "../sound/wav";
import { injectVoiceClip } from "./injectVoiceClip";
import { CALL_PHRASES } from "./phrases";

/**
 * The tests share this buffer. Decoding detaches the buffer it is given, so it lasts only because
 * `injectVoiceClip` decodes a copy.
 */
const hello = base64ToBytes(CALL_PHRASES.hello?.en?.ogg ?? "").buffer;

// Sound starts only after a person has touched the page.
beforeAll(() => userEvent.click(document.body));

/** A phone in a call, and how loud the other side ever heard it while its microphone was replaced. */
function talk(change: { audioBytes?: ArrayBuffer; speed?: number } = {}) {
  // A picture will do as the microphone: the code compares the track and looks at its
  // `readyState`, but never listens to it.
  const mic = browserMedia.blackPicture();
  const leaving = new AbortController();
  const sent: string[] = [];
  let loudest = 0;
  const sender = {
    track: mic as MediaStreamTrack | null,
    async replaceTrack(track: MediaStreamTrack | null) {
      sender.track = track;
      sent.push(track === mic ? "microphone" : "voice");
      if (!track || track === mic) return;
      const meter = createLevelMeter(new MediaStream([track]));
      const stop = browserClock.every(20, () => {
        loudest = Math.max(loudest, meter?.read() ?? 0);
      });
      track.addEventListener("ended", stop);
    },
  };
  const announce = vi.fn((isActive: boolean) => void sent.push(isActive ? "begins" : "ends"));
  const { signal } = leaving;
  const clip = { clock: browserClock, sender: sender as unknown as Sender, mic, audioBytes: hello, speed: 1, signal };
  const start = () => injectVoiceClip({ ...clip, lang: "en", announce, ...change });
  return { mic, sender, leaving, sent, start, loudest: () => loudest };
}

test("the other side hears the phrase, and then the microphone again", async () => {
  // A speed of 9 is held to 1.2.
  const { start, sent, loudest, sender, mic } = talk({ speed: 9 });
  await start();
  expect(sent).toEqual(["voice", "begins", "microphone", "ends"]);
  expect([sender.track, mic.readyState]).toEqual([mic, "live"]);
  expect(loudest()).toBeGreaterThan(0.1);
});

test("whoever breaks it off has the microphone back at once", async () => {
  const { start, sent, leaving } = talk();
  const playing = start();
  // Broken off any earlier, it might not have been announced yet, and then no end would be
  // announced either.
  await expect.poll(() => sent).toContain("begins");
  leaving.abort(new Error("enough"));
  await expect(playing).rejects.toThrow("enough");
  expect(sent).toEqual(["voice", "begins", "microphone", "ends"]);
});

test("what is too long, or has no microphone to stand in for, is never heard", async () => {
  // Length is judged at the slowest speed, whatever was asked for: 10 seconds count as 12.5, and
  // the notice takes them past the 14 allowed.
  const long = talk({ audioBytes: writeWav(8_000, 1, 80_000, () => 0).buffer });
  await expect(long.start()).rejects.toThrow("duration");
  const quiet = talk();
  quiet.mic.stop();
  await expect(quiet.start()).rejects.toThrow("inactive-sender");
  expect([...long.sent, ...quiet.sent]).toEqual([]);
});
