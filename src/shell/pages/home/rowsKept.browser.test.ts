/*
 * Checks that the kept row count belongs to one account: entering as another one must wipe it, so
 * the new account starts with undefined and not with 3.
 */
import { expect, test } from "vitest";
import type { ServerProfile } from "../../../core/records";
import { account } from "../../../state/app";
import { keepRows, rowsKept } from "./rowsKept";

test("home expects the rows that this account had on it, and none of the last one's", () => {
  const enter = (id: string) => account.commitAnswer({ id, name: id, username: id } as ServerProfile);
  enter("sara");
  expect(rowsKept()).toBeUndefined();
  keepRows(3);
  expect(rowsKept()).toBe(3);
  enter("omar");
  expect(rowsKept()).toBeUndefined();
});
