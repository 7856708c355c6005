/*
 * Checks the rules of the update offer, the progress, the speed, the texts and the reports with
 * fixed inputs. The functions under test are pure and take the time as an argument, so no clock or
 * phone is needed.
 */
import { describe, expect, it } from "vitest";
import type { UpdateProgress } from "../../core/native/runtime";
import type { Release } from "../../core/records";
import { downloadingFlow, IDLE_UPDATE_FLOW, reduceUpdateProgress, type UpdateFlow, updateErrorInfo } from "./flow";
import { type OfferFacts, updateOffer } from "./offer";
import { buildUpdateReport } from "./report";
import { addSpeedSample, downloadedText, EMPTY_SPEED, secondsLeft, speedText, timeLeftText } from "./speed";

/**
 * Its version code is one above the build 120 that the offer cases assume.
 */
const release: Release = { id: "r", version: "2.1", version_code: 121, url: "", sha256: "", size: 1000 };

// Both limits are tested from each side. With now at 500, a mandatory_at of 500 already counts and
// 501 doesn't; a minBuild of 121 forces the update and 120 doesn't. An up-to-date build gets
// “none” even below minBuild, while a refusal counts without any release.
it.each<[Partial<OfferFacts>, string]>([
  [{}, "optional"],
  [{ release: { ...release, required: true } }, "mandatory"],
  [{ minBuild: 121 }, "mandatory"],
  [{ minBuild: 120 }, "optional"],
  [{ release: { ...release, mandatory_at: 500 } }, "mandatory"],
  [{ release: { ...release, mandatory_at: 501 } }, "optional"],
  [{ installed: 121, minBuild: 200 }, "none"],
  [{ installed: 0 }, "none"],
  [{ native: false }, "none"],
  [{ release: null, native: false, refused: true }, "mandatory"],
])("offers %o as %s", (facts, offer) => {
  // The facts come last in the spread, so a case names only what differs.
  expect(updateOffer({ release, installed: 120, native: true, now: 500, refused: false, ...facts })).toBe(offer);
});

describe("the progress", () => {
  // The 10 of 40 bytes show whether counts are carried over when an event brings none.
  const at = (phase: UpdateFlow["phase"], percent: number): UpdateFlow => ({ phase, percent, received: 10, total: 40 });
  const loading = at("download", 40);
  // Each case holds a name, the flow before, the event and the fields expected after it.
  const cases: [string, UpdateFlow, Partial<UpdateProgress>, Partial<UpdateFlow>][] = [
    ["never shrinks without byte counts", loading, { percent: 35 }, { phase: "download", percent: 40 }],
    ["ends in the check", loading, { percent: 100 }, { phase: "verify", percent: 100, received: 10 }],
    ["follows byte counts back", loading, { percent: 30, received: 3.9, total: 13 }, { percent: 30, received: 3 }],
    ["waits for the check with them", loading, { percent: 100, received: 40 }, { phase: "download", percent: 100 }],
    ["stands while nothing is known", loading, { percent: -1 }, loading],
    ["starts again unknown", at("waiting", 40), { percent: -1 }, { phase: "download", percent: -1 }],
    [
      "counts interruptions",
      loading,
      { state: "waiting", percent: -1 },
      { phase: "waiting", percent: 40, failures: 1 },
    ],
    ["checks", loading, { state: "verifying", percent: 3 }, { phase: "verify", percent: 100 }],
  ];
  it.each(cases)("%s", (_, flow, event, next) => {
    // toMatchObject compares only the fields that a case names.
    expect(reduceUpdateProgress(flow, { state: "downloading", percent: 0, ...event })).toMatchObject(next);
  });

  it.each([
    [100, 100, 100],
    [999, 1000, 99],
    [0, 0, 0],
  ])("goes on from %i of %i bytes at %i%%", (received, total, percent) => {
    expect(downloadingFlow({ ...IDLE_UPDATE_FLOW, received, total }).percent).toBe(percent);
  });
});

it("measures the speed over the last seconds", () => {
  const sample = (speed: typeof EMPTY_SPEED, at: number, received: number) => addSpeedSample(speed, at, received);
  // Only 500 ms lie between these samples, less than the minimum span, so the speed is still 0.
  let speed = sample(sample(EMPTY_SPEED, 0, 0), 500, 900);
  expect(speed.bps).toBe(0);
  speed = sample(speed, 1000, 2000);
  expect(speed.bps).toBe(2000);
  // toBe asks for the very same object: a second sample at the same moment is dropped.
  expect(sample(speed, 1000, 5000)).toBe(speed);
  expect(sample(speed, 1400, 1000)).toEqual({ samples: [{ at: 1400, received: 1000 }], bps: 0 });
  // 6001 ms after the last sample is just outside the window, so measuring starts again.
  expect(sample(speed, 7001, 9000).bps).toBe(0);
  // At 6600 the samples of 0 and 500 have left the window. The oldest is now 2000 bytes at 1000,
  // which leaves 4500 bytes over 5600 ms.
  expect(sample(speed, 6600, 6500).bps).toBeCloseTo((4500 * 1000) / 5600);
});

it("says how much is there and how long it takes", () => {
  const plain = (bytes: number) => `${bytes} B`;
  // At one byte per second this would take over a day, so no time is given.
  expect(secondsLeft(100_000_000, 1)).toBeNull();
  expect(secondsLeft(10, 3)).toBe(4);
  expect([59, 3700, 3600, null].map((seconds) => timeLeftText(seconds, "ar"))).toEqual([
    "أقل من دقيقة",
    "1 س 2 د",
    "1 س",
    "",
  ]);
  expect(timeLeftText(3700, "en")).toBe("1 h 2 min");
  // “fr” has no units of its own and gets the English ones.
  expect([speedText(1.6, plain, "fr"), speedText(0, plain, "ar")]).toEqual(["2 B/s", ""]);
  // The 12 bytes received are capped at the total of 10, which comes from the parameter as the
  // flow has none.
  expect(downloadedText({ phase: "download", percent: 1, received: 12 }, plain, 10)).toBe("نُزّل 10 B من 10 B");
  expect(downloadedText({ phase: "error", percent: 1, received: 0 }, plain, 10)).toBe("");
});

it("reports what went wrong in the server's words", () => {
  const report = { kind: "error" as const, releaseId: " r ", build: 120.5 };
  expect(buildUpdateReport({ ...report, reason: "Network ", detail: "no\r\nroute" })).toEqual({
    kind: "error",
    release: "r",
    build: 120,
    reason: "network",
    detail: "no route",
  });
  expect(buildUpdateReport({ ...report, reason: "timeout" })).toMatchObject({ reason: "unknown", detail: "" });
  expect(buildUpdateReport({ ...report, releaseId: " " })).toBeNull();
  // Without a code the kind comes from data, and a blank message gives way to the general
  // sentence.
  expect(updateErrorInfo({ data: { kind: "size" }, message: " " })).toEqual({
    kind: "size",
    message: "تعذر تنزيل التحديث. حاول مرة أخرى.",
  });
});
