/*
 * Runs two of the document tools in a real browser through DocumentBatch: the topic index while
 * its messages disappear, and the video lesson with files it has to refuse.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { button, show } from "../../ui/testScreen";
import type { VisibleMessage } from "../kit/contract";
import { DocumentBatch } from "./DocumentBatch";

const host = { draft: "", onAdd: () => {} };

test("a topic stands as long as two of its messages do", async () => {
  // The same objects are used in every redraw, since isCurrent below compares messages by
  // identity.
  const messages = ["1", "2", "3"].map((id) => ({ id, text: "الشعار" }));
  const jumps: string[] = [];
  const tool = (...messages: VisibleMessage[]) => (
    <DocumentBatch
      feature="topics"
      {...host}
      readVisible={() => messages}
      isCurrent={(message) => messages.includes(message)}
      jump={(id) => jumps.push(id)}
    />
  );
  const { redraw } = show(tool(...messages));
  await button("اعمل فهرس لهالمجموعة").click();
  await expect.element(button("افتح مصدر 3")).toBeVisible();
  // The first message goes. The index isn't made again, yet the two left are numbered anew, so the
  // first button now leads to "2".
  redraw(tool(...messages.slice(1)));
  await expect.element(button("افتح مصدر 3")).not.toBeInTheDocument();
  await button("افتح مصدر 1").click();
  expect(jumps).toEqual(["2"]);
  // With one message left, the topic goes too.
  redraw(tool(...messages.slice(2)));
  await expect.element(page.getByText("ما ظهر موضوع متكرر بالرسائل المسموح فيها.")).toBeVisible();
});

test("a file that is no lesson is refused", async () => {
  show(<DocumentBatch feature="lessons" {...host} />);
  const pick = (type: string) => page.getByLabelText("فيديو الدرس").upload(new File(["a"], "a", { type }));
  await pick("video/quicktime");
  await expect.element(page.getByText("اختَر MP4 أو WebM بحجم أقصاه ٦٠ ميغابايت.")).toBeVisible();
  // One byte passes the check of type and size, so this refusal comes from the player.
  await pick("video/webm");
  await expect.element(page.getByText("ما قدرت أشغّل هالفيديو على الجهاز.")).toBeVisible();
});
