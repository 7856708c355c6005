/*
 * Checks the rules for sent photos, for the filming level of a device, for bitrates, for judging
 * the network and for tuning Opus. The tables give the inputs first and the expected result last,
 * and the functions run without a camera or a connection.
 */
import { expect, test } from "vitest";
import { audioBitrateFor, tuneOpusSdp } from "./audio";
import { createNetworkLevel, typeChanged } from "./network";
import { imageSendPlan, isStrongDevice, isWeakDevice, videoProfileFor, worthRecompressing } from "./presets";
import { dataSaverLimits, senderLimits } from "./senders";

// The longer side sets the scale: 4000 cut to 1920 is a factor of 0.48, so 3000 becomes 1440. At
// 20,000 × 3 the short side would come to 0.192 and is kept at 1. A small photo of 300 KB stays as
// it is, but one of 600 KB is compressed at the same size. A PNG, the original quality and a width
// of 0 leave the photo alone.
test.each([
  ["standard", "image/jpeg", 2_000_000, 3000, 4000, { compress: true, width: 1440, height: 1920, quality: 0.82 }],
  ["hd", "image/jpeg", 2_000_000, 3000, 4000, { compress: true, width: 1920, height: 2560, quality: 0.9 }],
  ["standard", "image/jpeg", 300 * 1024, 1200, 900, { compress: false, width: 1200, height: 900, quality: 1 }],
  ["standard", "image/jpeg", 600 * 1024, 1200, 900, { compress: true, width: 1200, height: 900, quality: 0.82 }],
  ["saver", "image/jpeg", 900_000, 20_000, 3, { compress: true, width: 1280, height: 1, quality: 0.7 }],
  ["saver", "image/png", 9_000_000, 3000, 4000, { compress: false, width: 3000, height: 4000, quality: 1 }],
  ["original", "image/jpeg", 9_000_000, 3000, 4000, { compress: false, width: 3000, height: 4000, quality: 1 }],
  ["saver", "image/jpeg", 9_000_000, 0, 4000, { compress: false, width: 0, height: 4000, quality: 1 }],
] as const)("a photo sent as %s: %s of %i bytes, %i × %i", (quality, type, bytes, width, height, plan) => {
  expect(imageSendPlan(quality, type, bytes, width, height)).toEqual(plan);
});

test("a photo that hardly shrank is sent as it was", () => {
  // Of 1000 bytes, 940 is saving enough and 960 is not. A result of 0 bytes is never used, however
  // small.
  expect([0, 940, 960].map((bytes) => worthRecompressing(1000, bytes))).toEqual([false, true, false]);
});

// One low clue is enough: 2 of memory with 8 cores films no better than 8 of memory with 4 cores.
// A device that gives no clues isn't held back.
test.each([
  [{ deviceMemory: 4, hardwareConcurrency: 8 }, "standard", "hd"],
  [{ deviceMemory: 2, hardwareConcurrency: 8 }, "saver", "standard"],
  [{ deviceMemory: 8, hardwareConcurrency: 4 }, "saver", "standard"],
  [{}, "hd", "fullhd"],
])("a device with %o films in %s by itself and in %s at best", (clues, auto, best) => {
  const device = { weak: isWeakDevice(clues), strong: isStrongDevice(clues) };
  expect(videoProfileFor("auto", device)).toBe(auto);
  expect(videoProfileFor("fullhd", device)).toBe(best);
  expect(videoProfileFor("low", device)).toBe("saver");
});

test("the data saver takes its share, music keeps its sound", () => {
  const saved = dataSaverLimits(senderLimits("fair", "hd"));
  expect(saved).toEqual({
    video: { maxBitrate: 495_000, maxFramerate: 12, scale: 1.5 },
    audio: { maxBitrate: 24_000 },
  });
  // All three start from the 24_000 that the data saver leaves. Music ignores it, clarity raises
  // it to its floor and "auto" takes it as it is.
  expect(audioBitrateFor("music", 24_000)).toBe(96_000);
  expect(audioBitrateFor("clarity", 24_000)).toBe(40_000);
  expect(audioBitrateFor("auto", 24_000)).toBe(24_000);
});

// null means that the level stays. Going up takes three better reports in a row and moves one
// step: the "fair" in the first row starts the count again, and three times "good" lifts "poor"
// only to "fair". Going down happens at the first report.
test.each([
  ["fair", "good good fair good good good", [null, null, null, null, null, "good"]],
  ["poor", "good good good", [null, null, "fair"]],
  ["good", "poor fair fair fair", ["poor", null, null, "fair"]],
] as const)("a network at %s that reports %s", (initial, reports, results) => {
  const level = createNetworkLevel(initial);
  // The level remembers earlier reports, so they must be given in order to one and the same
  // object.
  expect(reports.split(" ").map((report) => level.next(report as typeof initial))).toEqual(results);
});

test("only a change between two known networks counts", () => {
  expect(typeChanged("wifi", "cellular")).toBe(true);
  expect(typeChanged("", "wifi") || typeChanged("wifi", "") || typeChanged("wifi", "wifi")).toBe(false);
});

/**
 * Written out instead of taken from `OPUS_PROFILES`, so that a change to the profile shows up as a
 * failing test.
 */
const room =
  "minptime=10;useinbandfec=1;usedtx=1;stereo=0;sprop-stereo=0;maxaveragebitrate=24000;maxplaybackrate=48000;cbr=0";
/**
 * Ends every line with CRLF, as SDP does.
 */
const sdp = (...lines: string[]) => lines.map((line) => `${line}\r\n`).join("");

// In the first case the video's packet time of 60 doesn't stop the audio from getting 20. In the
// second the line for 111 is replaced where it stands, the one for 11 stays, and "OPUS" in
// capitals is still found. The third has no line ending at all, so the new line brings its own.
test.each([
  [
    "a missing line is added with a packet time",
    sdp("v=0", "m=audio 9 X 111", "a=rtpmap:111 opus/48000/2", "a=mid:0", "m=video 9 X 96", "a=ptime:60"),
    sdp(
      "v=0",
      "m=audio 9 X 111",
      "a=rtpmap:111 opus/48000/2",
      `a=fmtp:111 ${room}`,
      "a=ptime:20",
      "a=mid:0",
      "m=video 9 X 96",
      "a=ptime:60",
    ),
  ],
  [
    "a line that is there is replaced and the packet time kept",
    sdp(
      "m=audio 9 X 9 111",
      "a=ptime:60",
      "a=fmtp:11 x=1",
      "a=rtpmap:111 OPUS/48000/2",
      "a=rtcp-fb:111 nack",
      "a=fmtp:111 minptime=3",
      "a=mid:0",
    ),
    sdp(
      "m=audio 9 X 9 111",
      "a=ptime:60",
      "a=fmtp:11 x=1",
      "a=rtpmap:111 OPUS/48000/2",
      "a=rtcp-fb:111 nack",
      `a=fmtp:111 ${room}`,
      "a=mid:0",
    ),
  ],
  ["no media section, no packet time", "a=rtpmap:111 opus/48000/2", `a=rtpmap:111 opus/48000/2\r\na=fmtp:111 ${room}`],
  ["no Opus, no change", sdp("m=audio 9 X 8", "a=rtpmap:8 PCMA/8000"), sdp("m=audio 9 X 8", "a=rtpmap:8 PCMA/8000")],
])("tuning an offer: %s", (_, offered, tuned) => {
  expect(tuneOpusSdp(offered, "room")).toBe(tuned);
});
