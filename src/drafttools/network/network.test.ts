import { expect, it, test } from "vitest";
import { adaptSendCap, applySendCap, LINKS, parseRequest, readSendStats, statisticsOf } from "./bitrate";
import { examine, handIn, isWaiting, parsePriceCents, readSnapshotFile, startWatch } from "./snapshots";
import { commonFreeWindow, parseLocalDateTime } from "./window";

// Columns are link, request, last cap and new cap, in kbit/s. Weak gives 400 * 0.5 = 200 and fair
// 700 * 0.63 = 441, while good could carry 1,404 and is held to the 900 asked for. A fall from 900
// to 200 comes at once, but a rise is 15% at most: 229 * 1.15 = 263.35, cut to 263.
test.each<[keyof typeof LINKS, number, number | undefined, number | undefined]>([
  ["weak", 900, undefined, 200],
  ["fair", 900, undefined, 441],
  ["good", 900, undefined, 900],
  ["good", 900, 200, 229],
  ["good", 900, 229, 263],
  ["weak", 900, 900, 200],
  ["good", 9, undefined, undefined],
  ["good", 900, 0, undefined],
])("on a %s link, %s kbit/s after %s become %s", (link, request, previous, cap) => {
  // Compared with undefined, so that a last cap of 0 gets through and is refused.
  const last = previous === undefined ? undefined : previous * 1_000;
  expect(adaptSendCap(LINKS[link], request * 1_000, last)).toBe(cap && cap * 1_000);
});

// Two to four whole digits count, Arabic ones too, and the result must lie between 10,000 and
// 5,000,000 bits a second.
test.each([
  ["10", 10_000],
  ["٩٠٠", 900_000],
  ["5000", 5_000_000],
  ["5001", undefined],
  ["9", undefined],
  ["9.5", undefined],
])("%s kbit/s can be asked for: %s", (text, bps) => expect(parseRequest(text)).toBe(bps));

it("reads a link out of the statistics of the video that is sent", () => {
  const statistics = statisticsOf(LINKS.fair);
  expect(readSendStats(statistics)).toEqual(LINKS.fair);
  // An entry with the same id replaces the first one in the map, so one link of the chain changes
  // and the rest stays.
  const change = (id: string, changes: object) =>
    readSendStats(new Map([...statistics, [id, { ...statistics.get(id), ...changes }]]));
  expect(change("out", { kind: "audio" })).toBeUndefined();
  expect(change("pair", { state: "waiting" })).toBeUndefined();
  // The made-up remote entry has no round trip to fall back on.
  expect(change("pair", { currentRoundTripTime: undefined })).toBeUndefined();
  expect(change("remote", { fractionLost: 1.1 })).toBeUndefined();
});

it("caps the one encoding that a sender has, and believes only what it says then", async () => {
  const senderOf = (encodings: RTCRtpEncodingParameters[], obeys = true) => ({
    // Hands out a copy, as changes must not count before setParameters. A sender that doesn't obey
    // therefore still reports no cap.
    getParameters: () => ({ encodings: structuredClone(encodings) }) as RTCRtpSendParameters,
    async setParameters(parameters: RTCRtpSendParameters) {
      if (obeys) encodings = parameters.encodings;
    },
  });
  expect(await applySendCap(senderOf([{}]), 200_000)).toBe(true);
  expect(await applySendCap(senderOf([{}], false), 200_000)).toBe(false);
  await expect(applySendCap(senderOf([]), 200_000)).rejects.toThrow("no-encoding");
  await expect(applySendCap(senderOf([{}, {}]), 200_000)).rejects.toThrow("unsupported-encodings");
  // One below the lowest rate of 1,000 bits a second.
  await expect(applySendCap(senderOf([{}]), 999)).rejects.toThrow("invalid-rate");
});

const MINUTE = 60_000;
const NOW = 1_700_000_000_000;
/**
 * Start and end in minutes from NOW; negative ones have passed.
 */
const free = (start: number, end: number) => ({ start: NOW + start * MINUTE, end: NOW + end * MINUTE });
// The common time never begins before NOW, so -60 and -90 become 0. Lasting 59 seconds is too
// short, and an end before its start or a NaN gives nothing.
test.each([
  [free(-60, 10), free(-90, 30), free(0, 10)],
  [free(5, 60), free(20, 90), free(20, 60)],
  [free(-60, 0), free(-90, 30), undefined],
  [free(-60, 59 / 60), free(-60, 30), undefined],
  [free(30, 5), free(-60, 60), undefined],
  [{ start: Number.NaN, end: NOW + MINUTE }, free(-60, 60), undefined],
])("%j and %j share %j", (one, other, common) => expect(commonFreeWindow(one, other, NOW)).toEqual(common));

it("takes no date that isn't in the calendar", () => {
  // Date by itself could roll this over into March.
  expect(parseLocalDateTime("2027-02-30T10:00")).toBeNaN();
  // Months count from 0 here, so 2 is March.
  expect(parseLocalDateTime("2027-03-08T10:00")).toBe(new Date(2027, 2, 8, 10).getTime());
});

// Up to seven digits and two decimals, with a point or the Arabic decimal sign. A comma is
// refused.
test.each([
  [" ١٢٫٥ ", 1_250],
  ["5.5", 550],
  ["9999999", 999_999_900],
  ["0.05", 5],
  ["1.234", undefined],
  ["12345678", undefined],
  ["1,5", undefined],
  ["", undefined],
])("%j costs %s cents", (text, cents) => expect(parsePriceCents(text)).toBe(cents));

it("looks at one snapshot after the other, and tells what has changed", () => {
  let watch = startWatch(" ساعة ", { price: 1_250, available: false, at: NOW });
  // The very same object comes back when nothing waits.
  expect(examine(watch)).toBe(watch);
  watch = handIn(watch, { price: 1_190, available: true, at: NOW - MINUTE });
  expect(isWaiting(watch)).toBe(true);
  watch = examine(watch);
  expect(watch).toMatchObject({ name: "ساعة", count: 1 });
  expect(watch.changes.map(({ text, prices }) => [text, prices])).toEqual([
    ["تغيّر السعر:", [1_250, 1_190]],
    ["صار متوفّر", undefined],
  ]);
  // Nine more price changes follow the two changes above. The list keeps the newest eight, latest
  // first, so the price of 1 has already dropped out.
  for (let price = 1; price <= 9; price++) watch = examine(handIn(watch, { price, available: true, at: NOW }));
  expect(watch.changes.map(({ prices }) => prices?.[1])).toEqual([9, 8, 7, 6, 5, 4, 3, 2]);
});

// The price must be text and the availability a real boolean. The ending may be in capitals,
// spaces around the name don't matter, and the long note makes the file too big.
test.each([
  [{ name: " ساعة ", price: "١٢٫٥", available: true }, "s.JSON", true],
  [{ name: "ساعة", price: 12.5, available: true }, "s.json", false],
  [{ name: "خاتم", price: "12.5", available: true }, "s.json", false],
  [{ name: "ساعة", price: "12.5", available: "yes" }, "s.json", false],
  [{ name: "ساعة", price: "12.5", available: true }, "s.txt", false],
  [{ name: "ساعة", price: "12.5", available: true, note: "x".repeat(2_400) }, "s.json", false],
  [null, "s.json", false],
])("%j in %s can be used: %s", async (content, name, isFine) => {
  const reading = readSnapshotFile(new File([JSON.stringify(content)], name), "ساعة");
  // The price comes back as written, Arabic digits included; turning it into cents is left to
  // parsePriceCents.
  if (isFine) expect(await reading).toEqual({ price: content?.price, available: true });
  else await expect(reading).rejects.toThrow("unsupported");
});
