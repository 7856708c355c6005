/*
 * Checks which rows `queueOf` lets through and in what order. The builders make rows that wait, so
 * a test names just what differs.
 */
import { expect, it } from "vitest";
import type { Ticket } from "../../../core/records";
import { type AppealRow, queueOf, type ReportRow } from "./queue";

const report = (id: string, created_at: number, status = "open"): ReportRow => ({
  id,
  status,
  created_at,
  message_id: `message-${id}`,
  reason: "spam",
  target_reports: 1,
});
const appeal = (id: string, appeal_at: number | undefined, appeal_status = "pending"): AppealRow => ({
  id,
  appeal_status,
  appeal_at,
  created_at: 50,
  reason: "",
  appeal_text: "",
});
const ticket = (id: string, created_at: number, more: Partial<Ticket> = {}): Ticket => ({
  id,
  number: id,
  subject: "",
  status: "open",
  created_at,
  ...more,
});

it("holds what nobody has decided or taken, the newest first", () => {
  const queue = queueOf({
    reports: [report("r1", 30), report("closed", 90, "closed")],
    appeals: [appeal("a1", 30), appeal("a2", undefined), appeal("decided", 90, "accepted")],
    tickets: [
      ticket("t1", 40),
      ticket("taken", 90, { assigned: "dana" }),
      ticket("done", 90, { status: "closed" }),
      ticket("timeless", 0),
    ],
  });
  // "a2" has no `appeal_at`, so its `created_at` of 50 puts it before "t1" at 40. "r1" and "a1"
  // tie at 30 and stay as they were gathered, reports before appeals, since the sort is stable.
  expect(queue.map(({ row }) => row.id)).toEqual(["a2", "t1", "r1", "a1", "timeless"]);
  expect(queueOf({ tickets: [ticket("t1", 1)] })).toHaveLength(1);
});
