/*
 * Checks the pure rules behind the shared media screen: finding links in text, sorting a page into
 * tabs, and laying tiles out by month. One sample page, given oldest first as the server does,
 * feeds both the tab and the month tests.
 */
import { expect, test } from "vitest";
import type { Message } from "../../../core/records";
import { documentKinds, filesOf, linksInMessage, monthsOf, sharedIn } from "./rules";

const message = (part: Partial<Message>): Message => ({ id: "m", created_at: 1, ...part });

// Each row is a text and the links expected from it. They cover Arabic punctuation after a link,
// an upper-case scheme, a repeat that differs only by its "!", and an address that `URL` rejects,
// whose host is then the whole address.
test.each<[text: string, links: [url: string, host: string][]]>([
  ["الموعد (https://www.maps.example/a_(b)).", [["https://www.maps.example/a_(b", "maps.example"]]],
  [
    "https://one.example، HTTP://two.example؛",
    [
      ["https://one.example", "one.example"],
      ["HTTP://two.example", "two.example"],
    ],
  ],
  ["https://one.example https://one.example!", [["https://one.example", "one.example"]]],
  ["https://[bad", [["https://[bad", "https://[bad"]]],
  ["ftp://one.example www.two.example", []],
])("the links of %j", (text, links) => {
  expect(linksInMessage(message({ text })).map(({ url, host }) => [url, host])).toEqual(links);
});

// A message with a file is listed by that file, and a deleted one not at all, so neither yields
// links.
test.each([{ file_id: "f" }, { deleted_at: 2 }])("a message has no links when it has %o", (part) => {
  expect(linksInMessage(message({ text: "https://one.example", ...part }))).toEqual([]);
});

/**
 * Noon without a zone is read as local time, and `monthsOf` uses local months too, so the result
 * doesn't depend on the machine's time zone.
 */
const on = (date: string, file_name: string, part: Partial<Message> = {}) =>
  message({ id: file_name, created_at: new Date(`${date}T12:00`).getTime(), file_id: file_name, file_name, ...part });

/**
 * "gone.jpg" is deleted and so must be missing from each list below.
 */
const { files, links } = sharedIn([
  on("2025-04-30", "a.jpg"),
  on("2025-05-01", "gone.jpg", { deleted_at: 2 }),
  on("2025-05-02", "b.pdf"),
  on("2025-05-03", "c.mp4"),
  on("2025-05-04", "voice-1.ogg"),
  on("2025-05-05", "d.jpg"),
  on("2025-05-06", "e.xlsx"),
  on("2025-05-07", "f.pdf"),
  message({ id: "text", text: "https://one.example" }),
]);
const names = (list: typeof files) => list.map(({ message }) => message.file_name);

test("each tab shows its files, newest first", () => {
  expect(names(filesOf(files, "all"))).toEqual(["f.pdf", "e.xlsx", "d.jpg", "c.mp4", "b.pdf", "a.jpg"]);
  expect(names(filesOf(files, "image"))).toEqual(["d.jpg", "a.jpg"]);
  expect(names(filesOf(files, "video"))).toEqual(["c.mp4"]);
  expect(names(filesOf(files, "audio"))).toEqual(["voice-1.ogg"]);
  // Newest first, f.pdf comes before e.xlsx, so "pdf" leads; the second PDF adds nothing.
  expect(documentKinds(files)).toEqual(["pdf", "sheet"]);
  expect(names(filesOf(files, "file", "sheet"))).toEqual(["e.xlsx"]);
  expect(links.map(({ key }) => key)).toEqual(["text:https://one.example"]);
});

test("pictures lie by month, three to a row", () => {
  const months = monthsOf(filesOf(files, "all"));
  // May has five tiles, making rows of 3 and 2. a.jpg doesn't fill the gap, because April begins
  // its own rows.
  expect(months.map(({ rows }) => rows.map(names))).toEqual([
    [
      ["f.pdf", "e.xlsx", "d.jpg"],
      ["c.mp4", "b.pdf"],
    ],
    [["a.jpg"]],
  ]);
});
