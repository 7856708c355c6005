/*
 * Tools that work on a recording together with its timed text are walked through here. Most walks
 * start with open(), which hands over both files, gives the consent and enters the review; f48
 * needs only the draft. Recording and caption file are built in memory from the same bytes, and
 * the f9 walk also has a local engine transcribe the recording.
 */
import { createHash } from "node:crypto";
import { CODE } from "../../dev/speech/engine";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { recording } from "./files";
import { type OpenTool, SECRET, walkThrough } from "./walk";

const talk = recording(4, () => 0.3, 16_000);

/** The caption file of the recording: a line a second. */
const captionOf = (...lines: string[]) => ({
  name: `${SECRET}.json`,
  mimeType: "application/json",
  buffer: Buffer.from(
    JSON.stringify({
      schema: "zorva-caption-v1",
      audioSha256: createHash("sha256").update(talk.buffer).digest("hex"),
      language: "ar",
      segments: lines.map((text, at) => ({ startMs: at * 1000, endMs: at * 1000 + 900, text })),
    }),
  ),
});

/**
 * The caption file carries the SHA-256 of the recording's bytes, so both picks must come from the
 * same talk. Each line lasts 900 ms and starts on its second: the second one runs from 1,000 to
 * 1,900 ms.
 */
async function open({ pick, choose, press }: OpenTool, ...lines: string[]): Promise<void> {
  await pick("التسجيل WAV", talk);
  await pick("تفريغ زمني JSON", captionOf(...lines));
  await choose("عندي إذن بمراجعة هالتسجيل وتفريغه");
  await press("تحقّق وافتح المراجعة");
}

walkThrough<ToolsOf<"final-caption">>(
  {
    async f9(tool) {
      const { fill, choose, press, shows, drafted } = tool;
      await open(tool, `وصل ${SECRET}`, "نزل عالمحطة");
      // The correction replaces the whole text, so the second line of the file is gone from what
      // gets copied.
      await fill("نص التفريغ القابل للتصحيح", `وصل ${SECRET} ونزل`);
      await press("انسخ النص المراجَع للمسودة");
      await drafted(`وصل ${SECRET} ونزل`);

      await fill("رمز جلسة التفريغ المحلية", CODE);
      await choose("عندي إذن بمعالجة التسجيل المختار بمحرك الكمبيوتر المحلي");
      await press("فرّغ التسجيل محلياً الآن");
      await shows("هالتفريغ ولّده Whisper على نفس الكمبيوتر. راجعه قبل ما تعتمد عليه.");
      await press("انسخ النص المراجَع للمسودة");
      // The engine's text is added under the first copy; it doesn't replace it.
      await drafted(`وصل ${SECRET} ونزل\nجملة تجريبية 1`);
    },

    async f21(tool) {
      await open(tool, "مرحبا", `هون ${SECRET}`);
      const caption = tool.face.getByRole("region", { name: "النص في هذا الوقت" });
      await caption.getByText("مرحبا").waitFor();
      // Pressing a line moves the time to it, and the region above must then change from the first
      // line to the second.
      await tool.face.getByRole("listitem").last().getByRole("button").click();
      await caption.getByText(SECRET).waitFor();
    },

    async f48({ write, press, fill, drafted }) {
      await write(`شفت ${SECRET}`);
      await press("استخدم نص المسودة كنسخة أصلية");
      // The draft is emptied after it was taken as the original, so the text at the end can only
      // come from the approved card.
      await write("");
      await fill("توضيح المتحدّث", `شفت باب ${SECRET}`);
      await press("عاين بطاقة التوضيح");
      await press("وافق وأضف التوضيح للمسودة");
      await drafted(`شفت باب ${SECRET}`);
    },

    async f53(tool) {
      const { page, press, look } = tool;
      await open(tool, "افتح المحادثات.");
      await press("راجع أمر التنقّل");
      // This comes before the approval, because approving leaves the chat and the tool with it.
      await look();
      await press("وافق وافتح المحادثات");
      // and back, for the next tool
      await page.locator(".zv-chat", { hasText: "ليلى خوري" }).click();
      await page.locator(".v2-bubble").first().waitFor();
    },

    async f68(tool) {
      const { fill, press, face } = tool;
      await open(tool, "مرحبا", `وصل ${SECRET} بكير`, "مع السلامة");
      await fill("السؤال أو العبارة", `وين قال ${SECRET}؟`);
      await press("ابحث بجمل التسجيل");
      // The match is the second line, which starts at 1,000 ms, hence 1.00 on the button.
      await face.getByRole("button", { name: "اذهب للمقطع 1.00 ث" }).click();
      // The question asks what was said "here", so its answer depends on the place that the button
      // before has jumped to.
      await fill("السؤال أو العبارة", "شو انقال هون؟");
      await press("ابحث بجمل التسجيل");
      await tool.shows(`وصل ${SECRET} بكير`);
    },
  },
  { engine: true },
);
