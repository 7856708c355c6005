/*
 * Drives createRecords with a phone whose storage is a plain object and whose account is a list of
 * sent copies. The tests open, book and restore in different orders, then compare what was stored,
 * what was sent and what the records now hold. Expected values are built with the campaign and
 * career functions that the records use themselves, so these tests are about joining and keeping
 * copies, not about how a case is scored.
 */
import { expect, test } from "vitest";
import { type StorageState, testStorage } from "../testStorage";
import { newCampaign } from "./campaign";
import { type ClosedCase, newProgress, recordResult } from "./career";
import { createRecords, type DetectiveCloudCopy } from "./records";

const CAREER = "zorva.detective.progress.v1";
const CAMPAIGN = "zorva.detective.campaign.v1";

const won: ClosedCase = { phase: "finished", role: "detective", result: "detectives-win" };

function createPhone(stored: Record<string, string> = {}, storage: StorageState = "works") {
  const sent: DetectiveCloudCopy[] = [];
  const records = createRecords({
    ...testStorage(stored, storage),
    // Cloned when it is sent: cloudCopy hands out the records' own objects, and the list must show
    // them as they were at that moment.
    saveToAccount: (copy) => sent.push(structuredClone(copy)),
  });
  return { records, sent, stored };
}

/**
 * Stages without a number get 0, so starred(3) is a campaign of full length with stars on its
 * first stage alone.
 */
const starred = (...stars: number[]) => ({
  version: 1 as const,
  stars: newCampaign().stars.map((_, i) => stars[i] ?? 0),
});
const afterWins = (count: number) => Array(count).fill(won).reduce(recordResult, newProgress());
/**
 * The copy sits under state, as restoreCloud expects it. Every case in it is a win: account(5, 1)
 * has 5 played, 5 won and one star on the first stage.
 */
const account = (wins: number, ...stars: number[]) => ({
  state: { stats: { played: wins, wins }, progress: afterWins(wins), campaign: starred(...stars) },
});

test("a closed case is kept on the phone and goes to the account at once", () => {
  const phone = createPhone();
  phone.records.openedByHost(undefined);
  expect(phone.records.book(won, 0, 2)).toEqual({ isNextOpened: true });
  // The better result is kept, 3 stars over 2, but the next stage was already open, so nothing is
  // newly opened.
  expect(phone.records.book(won, 0, 3)).toEqual({ isNextOpened: false });
  expect(phone.sent.at(-1)).toEqual(account(2, 3).state);
  expect(createPhone(phone.stored).records.cloudCopy()).toEqual(account(2, 3).state);
});

test.each(["works", "full", "refused"] as const)("a host that answers late loses nothing (storage: %s)", (storage) => {
  const phone = createPhone({}, storage);
  phone.records.book(won, 0, 3);
  expect(phone.sent).toEqual([]);
  expect(phone.records.status()).toBe(storage === "works" ? "" : "saveFail");

  // The one case that the account has not seen is added to its 10 wins, which makes 11. Stars are
  // joined stage by stage: 3 beats 1 on the first, 2 beats 0 on the second.
  phone.records.openedByHost(account(10, 1, 2));
  const joined = account(11, 3, 2).state;
  expect(phone.sent).toEqual([joined]);
  expect(phone.records.cloudCopy()).toEqual(joined);
  // The same copy holds nothing new and no case is waiting, so nothing is sent a second time.
  phone.records.openedByHost({ state: joined });
  expect(phone.sent).toHaveLength(1);
});

test("of phone and account, whatever is further along stays", () => {
  const { stats, progress, campaign } = account(7, 3).state;
  const phone = createPhone({
    "zorva.detective.stats.v1": JSON.stringify(stats),
    [CAREER]: JSON.stringify(progress),
    [CAMPAIGN]: JSON.stringify(campaign),
  });
  expect(phone.records.restoreCloud(account(5, 1))).toBe(false);
  // Only the star on the second stage is news here; the 7 wins and 3 stars of the phone outlast
  // the account's 5 and 1.
  expect(phone.records.restoreCloud(account(5, 1, 1))).toBe(true);
  expect(phone.records.cloudCopy()).toEqual(account(7, 3, 1).state);
  expect(phone.sent).toEqual([]);
});

test("an unreadable save is never written over, until the account replaces it", () => {
  const phone = createPhone({ [CAREER]: "damaged" });
  phone.records.openedByHost(undefined);
  phone.records.book(won, null, 0);
  // The win counts in memory on top of a fresh career, but one unreadable record holds back the
  // whole account copy.
  expect([phone.records.status(), phone.records.career().wins, phone.sent]).toEqual(["loadFail", 1, []]);
  expect(phone.stored[CAREER]).toBe("damaged");

  phone.records.restoreCloud(account(4));
  // The account's 4 wins and the one booked since make 5, and the damaged text may now be
  // replaced.
  expect(JSON.parse(phone.stored[CAREER] ?? "")).toEqual(afterWins(5));
});

test.each([
  ["nothing", undefined],
  ["text", { state: "[]" }],
  [
    "parts that are not valid",
    { state: { stats: { played: 1, wins: 2 }, progress: { xp: 9 }, campaign: { stars: [1] } } },
  ],
])("an account copy of %s changes nothing", (_, save) => {
  const phone = createPhone();
  expect(phone.records.restoreCloud(save)).toBe(false);
  expect(phone.stored).toEqual({});
});

test("the chapters of the game's earlier form count, and are left as they are", () => {
  const phone = createPhone({ "zorva.detective.chapters.v1": '{"unlocked":2}' });
  expect(phone.records.campaign()).toEqual(starred(1, 1, 1));
  // Loading writes nothing, so no campaign key appears beside the old one.
  expect(Object.keys(phone.stored)).toHaveLength(1);
});
