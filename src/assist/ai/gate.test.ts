/*
 * Plays made-up loudness curves to the speech gate and compares which verdicts come, and when.
 * `listen` turns a list of stretches into one reading per 50 ms, and the table gives stretches and
 * expected verdicts. A fresh gate is made for each curve, since a gate stays silent once it has
 * given its end or timeout.
 */
import { expect, it } from "vitest";
import { createSpeechGate } from "./gate";

/** Feeds a level every 50 ms from `from` to `to`, and gives what was said when. */
function listen(levels: [until: number, level: number][]) {
  const gate = createSpeechGate();
  const said: [string, number][] = [];
  for (let now = 0; now <= (levels.at(-1)?.[0] ?? 0); now += 50) {
    // A stretch holds up to and including its `until`. The clock starts at 5,000, so the gate must
    // count from its first reading: the last loud one at 2,000 plus 1,300 of silence gives the end
    // at 3,300.
    const verdict = gate.feed(levels.find(([until]) => now <= until)?.[1] ?? 0, 5_000 + now);
    if (verdict) said.push([verdict, now]);
  }
  return said;
}

it.each<[string, [number, number][], [string, number][]]>([
  [
    "a sentence ends after 1.3 s of silence",
    [
      [950, 0],
      [2_000, 0.3],
      [5_000, 0],
    ],
    [
      ["speech", 1_000],
      ["end", 3_300],
    ],
  ],
  [
    "a short breath ends nothing",
    [
      [400, 0],
      [1_000, 0.3],
      [2_000, 0],
      [3_000, 0.3],
      [9_000, 0],
    ],
    [
      ["speech", 450],
      ["end", 4_300],
    ],
  ],
  ["nobody speaks", [[12_000, 0.01]], [["timeout", 9_000]]],
  [
    "who never stops is cut off",
    [
      [400, 0],
      [40_000, 0.5],
    ],
    [
      ["speech", 450],
      ["end", 30_000],
    ],
  ],
  ["a noisy room counts as silence", [[12_000, 0.045]], [["timeout", 9_000]]],
  [
    "a voice gets through any noise",
    [
      [350, 0.2],
      [1_000, 0.16],
      [4_000, 0.1],
    ],
    [
      ["speech", 400],
      ["end", 2_300],
    ],
  ],
])("%s", (_, levels, said) => {
  expect(listen(levels)).toEqual(said);
});
