/*
 * Checks in a real browser how the kept loudness is read and when cues are started. Each test
 * writes its own setting or replaces the clock, and undoes that when it finishes.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { fxSound, openSound } from "./cues";

function keepSetting(kept: string) {
  localStorage.setItem("zorva2.fx.sound", kept);
  onTestFinished(() => localStorage.removeItem("zorva2.fx.sound"));
}

// A volume of 7 is clamped to 1, but an `on` that is no boolean discards the whole setting, so its
// volume of 1 becomes 0.6.
test.each([
  ['{"on":false,"volume":0.4}', { on: false, volume: 0.4 }],
  ['{"on":true,"volume":7}', { on: true, volume: 1 }],
  ['{"on":"yes","volume":1}', { on: true, volume: 0.6 }],
  ["{", { on: true, volume: 0.6 }],
])("reads the loudness of effects from %s", (kept, sound) => {
  keepSetting(kept);
  expect(fxSound()).toEqual(sound);
});

test.each(['{"on":true,"volume":0}', '{"on":false,"volume":1}'])("opens no sound at %s", (kept) => {
  keepSetting(kept);
  expect(openSound([{ at: 0, file: "synth:royal" }], "/entrances/sfx/")).toBeUndefined();
});

test("a cue waits for its time, one that is late plays at once, and a lost one is left out", async () => {
  // Records the starting times without playing anything.
  const start = vi.spyOn(AudioBufferSourceNode.prototype, "start").mockReturnValue();
  const now = vi.spyOn(performance, "now").mockReturnValue(10_000);
  onTestFinished(() => {
    vi.restoreAllMocks();
  });
  const cues = [
    { at: 0.9, file: "door.ogg" },
    { at: 4, file: "synth:crystal" },
    { at: 1, file: "lost.ogg" },
  ];
  const sound = openSound(cues, "/entrances/sfx/");
  sound?.start();
  // Set before any buffer's callback can run, so both cues find 1.3 s already gone.
  now.mockReturnValue(11_300);
  await expect.poll(() => start.mock.calls.length).toBe(2);
  // Buffers become ready in any order, hence the sorting.
  const [first = 0, second = 0] = start.mock.calls.map(([at]) => at ?? 0).sort((one, other) => one - other);
  // A busy machine is late with both.
  expect(first).toBeLessThan(2);
  // The door, due at 0.9, starts at once; the crystal still waits 4 - 1.3 = 2.7 s.
  expect(second - first).toBeGreaterThan(1.5);
  sound?.close();
});
