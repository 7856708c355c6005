/*
 * Checks the pure functions that trim, send and split a thread, and the texts that tell what is
 * left of a plan. The threads are built in memory and compared as plain values, so no device or
 * server takes part.
 */
import { expect, it } from "vitest";
import { planTexts } from "./plan";
import { type AssistantMessage, keptThread, replyParts, sentThread } from "./thread";

/**
 * The content is empty, so a picture that is dropped has to get its replacement text.
 */
const drawn = (image: string): AssistantMessage => ({ role: "assistant", content: "", image });

it("keeps the last sixty entries and four pictures", () => {
  // Pictures stand at 5, 15, 25, 35, 45 and 55; the cut to sixty drops only entry 0.
  const thread = Array.from({ length: 61 }, (_, at) =>
    at % 10 === 5 ? drawn(`/${at}`) : { role: "user" as const, content: `${at}` },
  );
  const kept = keptThread(thread);
  expect(kept).toHaveLength(60);
  expect(kept[0]?.content).toBe("1");
  expect(kept.filter(({ image }) => image).map(({ image }) => image)).toEqual(["/25", "/35", "/45", "/55"]);
  // Entry 15 has moved to 14. Its picture is the fifth from the end, one more than is kept.
  expect(kept[14]).toEqual({ role: "assistant", content: "🎨 صورة" });
});

it("sends what was said, without pictures and marks", () => {
  const question = { text: "قطة", drawing: { style: "", size: "square" } } as const;
  const thread: AssistantMessage[] = [{ role: "user", content: "🎨 قطة", question }, drawn("/cat")];
  expect(sentThread(thread)).toEqual([{ role: "user", content: "🎨 قطة" }]);
  expect(sentThread(Array.from({ length: 20 }, () => thread[0] as AssistantMessage))).toHaveLength(12);
});

// The third reply keeps its indentation and loses just one closing line break. In the fourth no
// line break follows the first word, so "echo" is code and no language.
it.each([
  ["واحد", [["text", "واحد"]]],
  [
    "انظر:\n```c++\nint a;\n```\n",
    [
      ["text", "انظر:"],
      ["code", "int a;", "c++"],
    ],
  ],
  ["```\n  ls\n\n```", [["code", "  ls\n", ""]]],
  [
    "```echo hi```وبعدها",
    [
      ["code", "echo hi", ""],
      ["text", "وبعدها"],
    ],
  ],
])("reads the reply %j", (reply, parts) => {
  expect(
    replyParts(reply).map(({ kind, text, language }) => (kind === "code" ? [kind, text, language] : [kind, text])),
  ).toEqual(parts);
});

// A limit of -1 means no limit, and 5 questions of 3 leave 0, not -2.
it.each([
  [40, 5, 2, 1, ["باقة بلس", "المتبقي اليوم 38", "صور 4"]],
  [3, 1, 5, 1, ["باقة بلس", "المتبقي اليوم 0", "صور 0"]],
  [-1, -1, 9, 9, ["باقة بلس", "بلا حدود"]],
  [0, 0, 0, 0, ["باقة بلس", "المتبقي اليوم 0", "بلا صور"]],
])("of %s questions and %s pictures, %s and %s used, tells what is left", (chat, image, asked, drawn, texts) => {
  const plan = { label: "بلس", levels: [], limits: { chat, image }, used: { chat: asked, image: drawn } };
  expect(planTexts(plan)).toEqual(texts);
});
