/*
 * Checks the line that is reported when sending fails: it tells the stage, kind, status, sizes and
 * tries, but neither the text nor the file's name.
 */
import { expect, test, vi } from "vitest";
import { reportError } from "../../core/errors/report";
import { reportSendFailure } from "./appQueue";
import type { PendingMessage } from "./pending";

vi.mock("../../core/errors/report", () => ({ reportError: vi.fn() }));

const base: PendingMessage = {
  ...{ id: "", clientId: "", text: "", sender: "", name: "", created_at: 0 },
  phase: "failed",
};

// The first row has no size at all and must give 0pct, not NaN. In the second, 1024 of 4096 bytes
// is 25pct, and totalBytes goes before the size of the empty File.
test.each<[Partial<PendingMessage>, unknown, string]>([
  [
    { stage: "posting", text: "hi" },
    new TypeError("cut off"),
    "stage=posting kind=text status=none reason=no-answer sent=0pct size=0KB tries=5 online=true",
  ],
  [
    { stage: "uploading", file: new File([""], "a.pdf"), totalBytes: 4096, sentBytes: 1024 },
    Object.assign(new Error("too large"), { status: 413 }),
    "stage=uploading kind=pdf status=413 reason=server sent=25pct size=4KB tries=5 online=true",
  ],
])("a failure is reported without what was written", (row, failure, facts) => {
  reportSendFailure({ ...base, ...row }, failure, 5, true);
  expect(reportError).toHaveBeenLastCalledWith("send", new Error(`send failed: ${facts}`));
});
