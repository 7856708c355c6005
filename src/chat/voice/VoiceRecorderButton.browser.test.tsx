/*
 * Runs the recording button in a real browser, from the press to the file, with keys, clicks,
 * made-up pointer events and a failing microphone. Progress is read from the page: the clock shows
 * that sound is being recorded, the send button that the sheet is open and not held. Since
 * recording takes real time, the tests poll for a clock past zero before they go on. Tests with a
 * chat also look into the kept recordings, and delete what they kept.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import "../../ui/base.css";
import { device } from "../../core/app";
import { restartPage } from "../../core/restart";
import { button, show } from "../../ui/testScreen";
import { hasRecordings } from "./recordings";
import { VoiceRecorderButton } from "./VoiceRecorderButton";

const microphone = button("رسالة صوتية: اضغط مطولاً للتسجيل");
/**
 * Undefined when no clock is drawn, which is how a test sees that recording has ended.
 */
const clock = () => document.querySelector(".rec27-clock")?.textContent;

test("by keys one records, gives up, records again and sends; the page stays as long", async () => {
  const onRecorded = vi.fn();
  const onRecordingChange = vi.fn();
  const restart = vi.fn();
  show(<VoiceRecorderButton onRecorded={onRecorded} onRecordingChange={onRecordingChange} />);
  microphone.element().focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(button("إرسال التسجيل")).toBeVisible();
  await expect.poll(clock).toMatch(/0:0[1-9]/);
  // Asked for in the middle of a recording, the restart must not have come by the end of the test,
  // or it would have cost the recording.
  restartPage(restart);
  // The first step back ends the recording and opens the review. No chat is given, so it has
  // nowhere to wait, and the second step back asks before it deletes.
  await userEvent.keyboard("{Escape}");
  await expect.poll(clock).toBeUndefined();
  await expect.element(button("إرسال التسجيل")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await button("حذف").click();
  await expect.element(button("إرسال التسجيل")).not.toBeInTheDocument();

  await microphone.click();
  await expect.poll(clock).toMatch(/0:0[1-9]/);
  await button("إيقاف التسجيل مؤقتاً").click();
  // Sent while paused, without going on first.
  await button("إرسال التسجيل").click();
  await expect.poll(() => onRecorded.mock.calls.length).toBe(1);
  const [file] = onRecorded.mock.calls[0] as [File];
  expect([file.type, file.size > 600]).toEqual(["audio/webm", true]);
  // The first false is told at mount. Then come true and false for the recording given up, and
  // again for the one sent; the review in between makes no change of its own.
  expect(onRecordingChange.mock.calls.flat()).toEqual([false, true, false, true, false]);
  expect(restart).not.toHaveBeenCalled();
});

test("what is being recorded as another chat opens waits in its own, and nowhere once it is deleted", async () => {
  const open = (chat: string) => show(<VoiceRecorderButton chat={chat} onRecorded={() => {}} />);
  const { leave } = open("dm:omar");
  await microphone.click();
  await expect.poll(clock).toMatch(/0:0[1-9]/);
  // The button goes while it still records. Keeping the file takes a while after that, hence the
  // poll below.
  leave();
  open("dm:ali").leave();
  await expect.poll(hasRecordings).toBe(true);

  // Opened and left at once, perhaps before the kept file has been read. It must survive this, to
  // be there at the next opening.
  open("dm:omar").leave();
  const { leave: leaveAgain } = open("dm:omar");
  await expect.element(button("تشغيل الصوت")).toBeVisible();
  // The cross in the header has the same label and comes first. The last one is the review's own
  // button, which deletes without asking.
  await button("حذف التسجيل").last().click();
  leaveAgain();
  expect(await hasRecordings()).toBe(false);
});

test("what waits hides no chat: a step back lays it aside, until the microphone is pressed", async () => {
  const open = () => show(<VoiceRecorderButton chat="dm:omar" onRecorded={() => {}} />);
  const { leave } = open();
  await microphone.click();
  await expect.poll(clock).toMatch(/0:0[1-9]/);
  await userEvent.keyboard("{Escape}");
  await expect.element(button("إرسال التسجيل")).toBeVisible();
  // With a chat to wait in, the second step back asks nothing and lays the recording aside.
  await userEvent.keyboard("{Escape}");
  await expect.element(button("إرسال التسجيل")).not.toBeInTheDocument();
  leave();
  open();
  expect(await hasRecordings()).toBe(true);
  // What was laid aside doesn't open by itself on return; a note tells of it instead.
  expect(button("إرسال التسجيل").query()).toBeNull();
  await expect.element(page.getByRole("status")).toHaveTextContent("تسجيلك محفوظ هنا.");
  // This press opens what waits rather than recording over it. After the deletion, the same press
  // records again.
  await microphone.click();
  await expect.element(button("تشغيل الصوت")).toBeVisible();
  await button("حذف التسجيل").last().click();
  expect(await hasRecordings()).toBe(false);
  await microphone.click();
  await expect.poll(clock).toMatch(/0:0[1-9]/);
});

test("who drags the microphone onto the lock has locked it; no second is said aloud into the recording", async () => {
  show(<VoiceRecorderButton onRecorded={() => {}} />);
  const middle = (selector: string) => {
    const { top = 0, height = 0 } = document.querySelector(selector)?.getBoundingClientRect() ?? {};
    return top + height / 2;
  };
  const point = (type: string, clientY: number) =>
    microphone.element().dispatchEvent(new PointerEvent(type, { ...finger, clientY }));
  const finger = { bubbles: true, isPrimary: true, pointerId: 1, clientX: 0 };
  // The browser knows no active pointer behind a made-up event, and the real call would throw.
  vi.spyOn(Element.prototype, "setPointerCapture").mockImplementation(() => {});
  point("pointerdown", 400);
  await expect.poll(() => document.querySelector(".rec27-lock")).not.toBeNull();
  // A status is read aloud and would be heard in the recording; the clock is a timer, which by
  // default is not.
  expect(page.getByRole("status").query()).toBeNull();
  // Measured from the drawn sheet, so the test fails if the picture and the locking distance drift
  // apart. Were the lock 80 px above the microphone, the finger would go from 400 to 319, one
  // pixel past it.
  const way = middle(".rec27-mic") - middle(".rec27-lock svg");
  point("pointermove", 400 - way - 1);
  await expect.element(button("إرسال التسجيل")).toBeVisible();
});

test("a microphone that doesn't open says why, until the next try", async () => {
  // Fails once; the second try reaches the real microphone.
  const open = vi.spyOn(device.media, "microphone").mockRejectedValueOnce(new DOMException("", "NotReadableError"));
  const { redraw } = show(<VoiceRecorderButton disabled onRecorded={() => {}} />);
  await expect.element(microphone).toBeDisabled();
  redraw(<VoiceRecorderButton onRecorded={() => {}} />);
  await microphone.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("مشغولان بتطبيق آخر");
  await microphone.click();
  await expect.element(button("إلغاء التسجيل")).toBeVisible();
  // One call for each click: neither the disabled button nor the redraw opened it.
  expect(open).toHaveBeenCalledTimes(2);
  expect(page.getByRole("alert").query()).toBeNull();
});

test("a microphone that has just been allowed is good news", async () => {
  // The first two questions are answered with prompt and later ones with granted, as if permission
  // were given during the press. That press ends in a note, not in a recording.
  const states = ["prompt", "prompt"];
  vi.spyOn(navigator.permissions, "query").mockImplementation(
    async () => ({ state: states.shift() ?? "granted" }) as PermissionStatus,
  );
  show(<VoiceRecorderButton onRecorded={() => {}} />);
  await microphone.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("تم تفعيل الميكروفون");
  await expect.element(page.getByRole("alert")).toHaveClass("is-good");
});

test("a screen reader's press records, also where the phone can't measure how loud it is", async () => {
  vi.stubGlobal("AudioContext", () => {
    throw new DOMException("", "NotSupportedError");
  });
  // Without this, later tests would have no working AudioContext either.
  onTestFinished(() => void vi.unstubAllGlobals());
  show(<VoiceRecorderButton onRecorded={() => {}} />);
  // A click from code has a detail of 0 and no pointer events before it, which is how the button
  // knows a screen reader's press.
  (microphone.element() as HTMLElement).click();
  await expect.poll(clock).toMatch(/0:0[1-9]/);
});
