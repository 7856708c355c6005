/*
 * Runs the caption screen in a real browser, from choosing the files to handing the text to the
 * draft. One generated WAV serves all tests, and captionFile hashes those same bytes, so that
 * recording and captions match. The open helper goes through the whole form in the order that the
 * screen demands and returns what show gave, whose redraw lets a test change the draft afterwards.
 * The page origin is shared state that one test overwrites and beforeEach puts back.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { device } from "../../core/app";
import voice from "../../media/sound/testVoice.ogg?url";
import { writeWav } from "../../media/sound/wav";
import { button, show } from "../../ui/testScreen";
import { Batch27Caption } from "./Batch27Caption";

const sound = writeWav(16_000, 1, 32_000, () => 900);
const recording = (name = "a.wav") => new File([sound], name);
const { origin } = device.page;

/**
 * Gives each text one second, in order: two texts become 0–1000 ms and 1000–2000 ms. The hash is
 * taken from the bytes that recording() wraps, whatever name the file gets.
 */
async function captionFile(...lines: string[]): Promise<File> {
  const segments = lines.map((text, at) => ({ startMs: at * 1_000, endMs: at * 1_000 + 1_000, text }));
  const caption = { schema: "zorva-caption-v1", audioSha256: await device.sha256(sound), language: "ar", segments };
  return new File([JSON.stringify(caption)], "a.json");
}

const field = (label: string) => page.getByLabelText(label, { exact: true });
const consent = () => page.getByRole("checkbox", { name: "عندي إذن بمراجعة هالتسجيل وتفريغه" });
/**
 * Counts at the moment of the call and doesn't wait, so the tests hand it to expect.poll.
 */
const lines = () => page.getByRole("listitem").elements().length;

/**
 * Names onAdd before its declaration below. That works because the arrow function reads it only
 * when a test calls it.
 */
const screen = (draft = "") => <Batch27Caption feature={9} draft={draft} onAdd={onAdd} onNavigate={undefined} />;
const onAdd = vi.fn<(text: string) => void>();

async function open(...texts: string[]) {
  const shown = show(screen());
  await userEvent.upload(field("التسجيل WAV"), recording());
  // The caption field is disabled until the recording has been read, so an upload without this
  // wait could come too early.
  await expect.element(button("تفريغ زمني JSON")).toBeEnabled();
  await userEvent.upload(field("تفريغ زمني JSON"), await captionFile(...texts));
  await consent().click();
  await button("تحقّق وافتح المراجعة").click();
  return shown;
}

beforeEach(() => {
  device.page.origin = origin;
});

test("what was opened belongs to its recording and to the consent", async () => {
  await open("أول", "تاني");
  await expect.poll(lines).toBe(2);
  await consent().click();
  await expect.poll(lines).toBe(0);
  await consent().click();
  await button("تحقّق وافتح المراجعة").click();
  await expect.poll(lines).toBe(2);

  // The bytes are the same as before and only the name differs: choosing a file again is enough to
  // drop the review and the consent.
  await userEvent.upload(field("التسجيل WAV"), recording("b.wav"));
  await expect.poll(lines).toBe(0);
  await expect.element(consent()).not.toBeChecked();
  await expect.element(button("تحقّق وافتح المراجعة")).toBeDisabled();
});

test("a transcript waits until the draft has room for it, and is added once", async () => {
  const { redraw } = await open("جملة");
  const add = button("انسخ النص المراجَع للمسودة");
  await expect.element(add).toBeEnabled();
  // The text has 4 letters. 3,996 + 4 would be exactly 4,000 and is still refused, so whatever
  // joins the two counts as well. The next draft is longer, 3,995 and two spaces, yet accepted:
  // spaces at its end don't count.
  redraw(screen("x".repeat(3_996)));
  await expect.element(add).toBeDisabled();
  redraw(screen(`${"x".repeat(3_995)}  `));
  await add.click();
  expect(onAdd.mock.calls).toEqual([["جملة"]]);
  await expect.element(add).toBeDisabled();
});

test("only the engine takes a compressed recording, and only on its own computer", async () => {
  // The capital extension also tests that the file name is matched without regard to case.
  const ogg = new File([await (await fetch(voice)).blob()], "a.OGG");
  const { leave } = show(screen());
  await userEvent.upload(field("التسجيل WAV"), ogg);
  await expect.element(page.getByRole("group", { name: "رسالة صوتية تشغيل التسجيل المختار" })).toBeVisible();
  await expect.element(button("تفريغ زمني JSON")).toBeDisabled();
  leave();

  device.page.origin = "https://localhost";
  show(screen());
  expect(page.getByText("تفريغ مباشر بمحرك الكمبيوتر المحلي").elements()).toEqual([]);
  await userEvent.upload(field("التسجيل WAV"), ogg);
  await expect.element(page.getByRole("alert")).toHaveTextContent("اختَر WAV بصيغة PCM 16-bit حتى دقيقة.");
});
