/*
 * Checks the rules for PINs without a browser: which texts count as one, how waits grow, how the
 * hash is made and how damaged records are read. Time is passed in as a plain number, so no clock
 * is mocked.
 */
import { pbkdf2Sync } from "node:crypto";
import { expect, test } from "vitest";
import { afterWrongPin, hashLockPin, isLockPin, type LockFailures, parseLock, waitSeconds } from "./pin";

// Arabic digits fail because the pattern names 0 to 9, and a trailing line break fails because the
// end anchor allows none.
test.each([
  ["1234", true],
  ["123456", true],
  ["123", false],
  ["1234567", false],
  ["12a4", false],
  ["١٢٣٤", false],
  ["1234\n", false],
])("takes %j as a PIN: %s", (text, isPin) => {
  expect(isLockPin(text)).toBe(isPin);
});

test("every fifth wrong PIN closes the pad, each time for twice as long", () => {
  const waits: Record<number, number> = {};
  let failures: LockFailures = { count: 0, until: 0 };
  let now = 0;
  for (let count = 1; count <= 20; count++) {
    // Each attempt waits until the block has ended, so the waits don't overlap.
    now = Math.max(now, failures.until);
    failures = afterWrongPin(failures, now);
    const wait = waitSeconds(failures, now);
    if (wait > 0) waits[count] = wait;
  }
  expect(waits).toEqual({ 5: 30, 10: 60, 15: 120, 20: 240 });
  // Waits are rounded up to whole seconds: after 239,999 ms one millisecond is left, which still
  // shows as 1.
  expect([1, 239_999, 240_000].map((passed) => waitSeconds(failures, now + passed))).toEqual([240, 1, 0]);
});

test("a wrong PIN of another tab, checked at the same time, doesn't open the pad again", () => {
  // The block ends at 31,000. The sixth failure sets none of its own and must keep that end.
  const fifth = afterWrongPin({ count: 4, until: 0 }, 1_000);
  expect(waitSeconds(afterWrongPin(fifth, 1_000), 1_000)).toBe(30);
});

test("keeps no PIN but its slow hash, as any other implementation makes it", async () => {
  const salt = "000102030405060708090a0b0c0d0eff";
  // The rounds are written out here, since a changed number would make PINs that are already
  // stored fail.
  const expected = pbkdf2Sync("0420", Buffer.from(salt, "hex"), 120_000, 32, "sha256").toString("hex");
  expect(await hashLockPin("0420", salt)).toBe(expected);
});

// A missing length becomes 4, a length of 9 is cut to 6, and a delay that is no number becomes 0.
test.each([
  [null, null],
  ["{", null],
  ["null", null],
  ['{"salt":"a"}', null],
  ['{"salt":"a","hash":"b"}', { salt: "a", hash: "b", after: 0, len: 4 }],
  ['{"salt":"a","hash":"b","after":"x","len":9}', { salt: "a", hash: "b", after: 0, len: 6 }],
])("reads the stored lock %j", (text, lock) => {
  expect(parseLock(text)).toEqual(lock);
});
