import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { readPrefs, updatePrefs } from "../../settings/prefs/prefs";
import { show } from "../../ui/testScreen";
import { AttachSheet } from "./AttachSheet";

function open(initialFile?: File) {
  const [onFile, onClose] = [vi.fn(), vi.fn()];
  show(<AttachSheet initialFile={initialFile} onFile={onFile} onClose={onClose} />);
  return { onFile, onClose };
}
const send = () => page.getByRole("button", { name: "إرسال المرفق" }).click();

test("a chosen photo is reviewed and handed over as wished, and the wish is remembered", async () => {
  updatePrefs({ uploadQuality: "original" });
  const { onFile, onClose } = open();
  const picker = page.getByLabelText("اختيار صور وفيديو");
  await picker.upload(new File([], "empty.jpg", { type: "image/jpeg" }));
  await expect.element(page.getByRole("alert")).toHaveTextContent("الملف فارغ.");
  await picker.upload(new File(["jpeg"], "beach.jpg", { type: "image/jpeg" }));
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();

  await page.getByRole("radio", { name: "عالية" }).click();
  await page.getByRole("checkbox").click();
  await page.getByRole("textbox").fill("  the sea ");
  await send();
  const options = { quality: "hd", stripLocation: false };
  expect(onFile.mock.calls).toEqual([[expect.objectContaining({ name: "beach.jpg" }), "the sea", options]]);
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(readPrefs().uploadQuality).toBe("hd");
});

test("a document given to the sheet goes out as it is", async () => {
  const plan = new File(["plan"], "plan.pdf", { type: "application/pdf" });
  const { onFile } = open(plan);
  await expect.element(page.getByText("يُرسل هذا الملف كما هو")).toBeInTheDocument();
  await expect.element(page.getByRole("radio")).not.toBeInTheDocument();
  await send();
  expect(onFile.mock.calls).toEqual([[plan, "", undefined]]);
});

test.each<[string, File, caption: string, warning: string]>([
  ["its caption", new File(["plan"], "plan.pdf", { type: "application/pdf" }), "@friend1 هلا", "تعليق المرفق يبدأ"],
  ["its first words", new File(["@friend1, hello"], "a.txt", { type: "text/plain" }), "", "الملف النصي يبدأ"],
  ["its name", new File(["1"], "zorva-to-@friend1.zip", { type: "application/zip" }), "", "اسم الملف فيه علامة"],
])("a file that is for somebody else by %s goes out after a warning only", async (_, file, caption, warning) => {
  const onFile = vi.fn();
  const captionNeedsReview = (text: string) => text.startsWith("@friend1");
  show(<AttachSheet initialFile={file} captionNeedsReview={captionNeedsReview} onFile={onFile} onClose={() => {}} />);
  await page.getByRole("textbox").fill(caption);
  await send();
  await expect.element(page.getByRole("alert")).toHaveTextContent(warning);
  await page.getByRole("textbox").fill(`${caption}!`);
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();

  await send();
  await page.getByRole("button", { name: "رجوع للتعليق" }).click();
  await send();
  expect(onFile).not.toHaveBeenCalled();
  await page.getByRole("button", { name: "إرسال المرفق رغم التنبيه" }).click();
  expect(onFile.mock.calls).toEqual([[file, `${caption}!`, undefined]]);
});
