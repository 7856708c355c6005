/*
 * Checks the composer's pure functions on plain objects: where text lands, what is refused, and
 * how answers, edits and the set-aside draft replace one another.
 */
import { expect, test } from "vitest";
import {
  addText,
  EMPTY_COMPOSER,
  editMessage,
  emptied,
  insertText,
  replyTo,
  takeText,
  withoutReplyTo,
} from "./composer";

const draft = (text: string) => ({ ...EMPTY_COMPOSER, draft: text });
const message = { id: "1", created_at: 1, text: "قديم" };

test("a text from elsewhere takes the draft's place, goes under it or into it, and never makes it too long", () => {
  expect(takeText(draft("مسودة"), "رد")).toMatchObject({ draft: "رد", caret: 2, focus: 1 });
  // The blanks and line break at the draft's end go before the one new line is added.
  expect(addText(draft("أول  \n"), "ثان")).toMatchObject({ draft: "أول\nثان" });
  expect(addText(draft("  "), "ثان")).toMatchObject({ draft: "ثان" });
  // The emoji counts as two UTF-16 units, so the caret lands at 1 + 2 = 3.
  expect(insertText(draft("abcd"), "😀", 1, 3)).toMatchObject({ draft: "a😀d", caret: 3 });
  // Blank text is refused, and so is 4,001 characters: the last case reaches that with 1 + 1 for
  // the line break + 3,999.
  expect([
    takeText(draft("a"), " "),
    takeText(draft(""), "a".repeat(4_001)),
    addText(draft("a"), "b".repeat(3_999)),
  ]).toEqual([undefined, undefined, undefined]);
});

test("an edit takes the place of an answer, and an answer goes with the message it is for", () => {
  const answering = replyTo(draft("رد"), message);
  expect(editMessage(answering, message)).toMatchObject({ draft: "قديم", purpose: { kind: "edit", message } });
  expect(withoutReplyTo(answering, ["2"])).toBe(answering);
  expect(withoutReplyTo(answering, ["1"])).toMatchObject({ draft: "رد", purpose: { kind: "write" } });
});

test("what was being written waits for the end of an edit, however that ends", () => {
  // The second edit starts inside the first and must carry on the set-aside draft, not the first
  // edit's text.
  const editing = editMessage(editMessage(draft("مسودة"), message), { ...message, id: "2" });
  expect(editing.draft).toBe("قديم");
  for (const left of [emptied(editing), replyTo(editing, message)])
    expect(left).toMatchObject({ draft: "مسودة", caret: 5, purpose: { kind: "write" } });
  expect(emptied(draft("مسودة")).draft).toBe("");
});
