/*
 * Draws the row of a file being sent and the row of a call in a real browser, and checks what a
 * person can see and press. The file's cases are told apart by the props alone, the call's by
 * outcome, direction and mode. The call row is also pressed, to see which event leaves it, and
 * measured with large letters.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { listen } from "../../core/events";
import type { CallLogPayload } from "../../core/records";
import { show } from "../../ui/testScreen";
import { CallLogBubble } from "./CallLogBubble";
import { PendingAttachment } from "./PendingAttachment";

/**
 * The test fills in the file and these two callbacks itself; the table only says with booleans
 * whether they are given.
 */
type PendingProps = Omit<Parameters<typeof PendingAttachment>[0], "file" | "onCancel" | "onPause">;

/**
 * Shared by the cases and never checked for calls: here it matters only whether a callback is
 * present, since that decides which buttons are drawn.
 */
const [cancel, pause, go] = [vi.fn(), vi.fn(), vi.fn()];
const CANCEL = "إلغاء الإرسال";

// The last two columns are the buttons' labels in order and the bar's value, where an empty list
// means no bar at all. 1 of 4 bytes gives 25, and posting gives 99 without any byte counts. A
// failed file without onRetry shows no button, not even the one for cancelling.
test.each<[string, PendingProps & { cancel?: boolean; pause?: boolean }, buttons: string[], percent: string[]]>([
  ["waits", { stage: "waiting", cancel: true }, [CANCEL], ["0"]],
  [
    "uploads",
    { stage: "uploading", sent: 1, total: 4, cancel: true, pause: true },
    ["إيقاف الرفع مؤقتاً", CANCEL],
    ["25"],
  ],
  ["is posted", { stage: "posting" }, [], ["99"]],
  [
    "rests",
    { stage: "uploading", sent: 2, total: 4, paused: true, onResume: go, cancel: true },
    ["متابعة الرفع من البداية", CANCEL],
    ["50"],
  ],
  ["rests halfway", { stage: "uploading", paused: true, resumes: true, onResume: go }, ["متابعة الرفع"], ["0"]],
  ["failed", { stage: "uploading", failed: true, onRetry: go, cancel: true }, ["إعادة المحاولة", CANCEL], []],
  ["failed and can't try again yet", { stage: "uploading", failed: true, cancel: true }, [], []],
])("a file that %s offers what applies", (_, { cancel: canCancel, pause: canPause, ...props }, buttons, percent) => {
  // Spreading false or undefined adds nothing, so a callback that isn't wanted is absent from the
  // props.
  const { host } = show(
    <PendingAttachment
      file={new File(["1234"], "plan.pdf")}
      {...props}
      {...(canCancel && { onCancel: cancel })}
      {...(canPause && { onPause: pause })}
    />,
  );
  // querySelectorAll keeps document order, so the comparison also fixes the order of the buttons.
  const all = (selector: string, attribute: string) =>
    [...host.querySelectorAll(selector)].map((element) => element.getAttribute(attribute));
  expect(all("button", "aria-label")).toEqual(buttons);
  expect(all("[role=progressbar]", "aria-valuenow")).toEqual(percent);
  expect(host.querySelector("[role=status]") !== null).toBe(!props.failed);
});

// Text wider than its box makes scrollWidth larger than clientWidth, so equal widths mean the
// words stay within their own column beside the button.
test("beside large letters the button of a call lies on no word", () => {
  const payload: CallLogPayload = { type: "call", mode: "audio", outcome: "declined" };
  const { host } = show(
    <div style={{ width: 330, fontSize: 30 }}>
      <CallLogBubble message={{ id: "7", created_at: 0, payload }} own peer={{ id: "sara", name: "سارة" }} />
    </div>,
  );
  const words = host.querySelector(".zv-call-text");
  expect(words?.scrollWidth).toBe(words?.clientWidth);
});

type Call = Partial<Omit<CallLogPayload, "type">>;

// The tone is the end of an `is-` class, and the button text is completed with the peer's name.
// The same outcome reads differently by direction: a declined call is "warn" for the caller and
// "muted" for the one who declined. The third case has no outcome and reads as unanswered.
test.each<[Call, own: boolean, heading: string, tone: string, button: string]>([
  [{ outcome: "completed", duration: 65 }, true, "مكالمة صوتية صادرة", "ok", "اتصال"],
  [{ outcome: "completed", mode: "video" }, false, "مكالمة فيديو واردة", "ok", "اتصال"],
  [{ mode: "video" }, true, "مكالمة فيديو لم يُرد عليها", "warn", "إعادة الاتصال"],
  [{ outcome: "missed" }, false, "مكالمة صوتية فائتة", "bad", "اتصال"],
  [{ outcome: "declined" }, true, "رفض المكالمة", "warn", "إعادة الاتصال"],
  [{ outcome: "declined" }, false, "رفضت المكالمة", "muted", "اتصال"],
  [{ outcome: "busy" }, true, "سارة مشغول", "warn", "إعادة الاتصال"],
  [{ outcome: "busy" }, false, "ردّيت بـ«مشغول»", "warn", "اتصال"],
])("the row of a call: %j, own: %s", async (call, own, heading, tone, button) => {
  // The listener must be there before the press, and is removed afterwards so that the next case's
  // press doesn't reach this mock.
  const called = vi.fn();
  const stop = listen("voice-call", called);
  const payload: CallLogPayload = { type: "call", mode: "audio", ...call };
  const row = (peer?: { id: string; name: string }) => (
    <CallLogBubble message={{ id: "7", created_at: 0, payload }} own={own} peer={peer} />
  );
  const { host, redraw } = show(row({ id: "sara", name: "سارة" }));
  expect(host.querySelector("#message-7 b")?.textContent).toBe(heading);
  expect(host.querySelector(`.is-${tone}`)).not.toBeNull();
  // The exact match matters: the short label for calling is also contained in the longer one for
  // calling again.
  await page.getByRole("button", { name: `${button} سارة`, exact: true }).click();
  expect(called.mock.calls[0]?.[0]).toEqual({ id: "sara", name: "سارة", mode: payload.mode });
  stop();

  // Without a peer there is nobody to call, so the button goes.
  redraw(row());
  expect(host.querySelector("button")).toBeNull();
});
