/*
 * Checks that matches finished before the host answers are neither lost nor counted twice, with
 * storage that works and storage that refuses. A made-up phone collects the copies sent to the
 * account.
 */
import { expect, test } from "vitest";
import { type StorageState, testStorage } from "../testStorage";
import { type MatchResult, sanitize } from "./campaign";
import { createRecord, type DrawCloudCopy } from "./record";

const perfect: MatchResult = { stage: 1, difficulty: "easy", points: [4, 0], total: 4 };

function createPhone(stored: Record<string, string> = {}, storage: StorageState = "works") {
  const sent: DrawCloudCopy[] = [];
  const device = { ...testStorage(stored, storage), saveToAccount: (copy: DrawCloudCopy) => void sent.push(copy) };
  return { record: createRecord(device), sent };
}

const account = {
  stats: { played: 10, wins: 7 },
  campaign: sanitize({ stars: { 1: 2, 2: 1 }, xp: 800, matches: 9, wins: 6 }),
};

test.each(["works", "refused"] as const)(
  "a match that ends before the host answers counts on top of what the account holds (storage: %s)",
  (storage) => {
    const phone = createPhone({}, storage);
    phone.record.book(true, perfect);
    phone.record.book(false);
    // A copy sent now would lack what the account already holds, so both matches have to wait.
    expect(phone.sent).toEqual([]);
    phone.record.openedByHost(account);
    // 60 points for the match and 15 for the third star.
    const campaign = { stars: { 1: 3, 2: 1 }, xp: 875, matches: 10, wins: 7 };
    // Played goes from 10 to 12 and wins from 7 to 8. The second match has no result, so the
    // campaign gains only one.
    expect(phone.sent).toMatchObject([{ stats: { played: 12, wins: 8 }, campaign }]);
    // Getting its own copy back must not cause another save.
    phone.record.openedByHost(phone.sent[0]);
    expect(phone.sent).toHaveLength(1);
  },
);
