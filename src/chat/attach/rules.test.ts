/*
 * Checks which files are refused for their size, how a missing or odd type is put right, and what
 * is asked for a picture before it goes out.
 */
import { expect, test } from "vitest";
import { ATTACHMENT_SIZE_LIMIT } from "../../media/files/kinds";
import { prepareOptionsFor, refusalOf, withKnownType } from "./rules";

// The limit itself still passes; 1,048,576 bytes more make one whole unit in the text, 51 against
// 50.
test.each([
  [0, "الملف فارغ."],
  [ATTACHMENT_SIZE_LIMIT, ""],
  [ATTACHMENT_SIZE_LIMIT + 1_048_576, "الحد الأعلى للمرفق 50 م.ب، وهذا الملف 51 م.ب."],
])("a file of %d bytes", (size, refusal) => expect(refusalOf({ size } as File)).toBe(refusal));

test("a file gets the type that its name tells, and is otherwise left alone", async () => {
  // Made without a type, so only the ending .m4a can tell it.
  const song = withKnownType(new File(["la"], "song.m4a", { lastModified: 5 }));
  expect([song.type, song.name, song.lastModified, await song.text()]).toEqual(["audio/mp4", "song.m4a", 5, "la"]);
  const photo = new File(["x"], "photo.png", { type: "image/png" });
  expect(withKnownType(photo)).toBe(photo);
  expect(withKnownType(new File(["x"], "photo", { type: "image/jpg" })).type).toBe("image/jpeg");
});

test.each([
  ["image/jpeg", { quality: "hd", stripLocation: true }],
  ["image/webp", { quality: "original", stripLocation: true }],
  ["image/gif", undefined],
  ["application/pdf", undefined],
])("how %s goes out", (type, options) => {
  // Every row wishes for "hd"; only the JPEG gets it.
  const wishes = { caption: "", quality: "hd", stripLocation: true } as const;
  expect(prepareOptionsFor({ type } as File, wishes)).toEqual(options);
});
