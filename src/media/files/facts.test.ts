/*
 * Checks what `attachmentFacts` derives from a name and a type; each row lists just the facts it
 * is about, since `toMatchObject` ignores the rest.
 */
import { expect, test } from "vitest";
import { attachmentFacts } from "./facts";

// A HEIC picture keeps the kind "image" but isn't previewable, so it shows as a document and
// downloads by the "doc" preference.
test.each<[name: string | null, type: string, facts: object]>([
  ["photo.jpg", "image/jpeg", { shownAs: "photo", downloadKind: "image" }],
  ["photo.heic", "image/heic", { kind: "image", shownAs: "document", downloadKind: "doc" }],
  ["logo.svg", "image/svg+xml", { kind: "image", shownAs: "document" }],
  ["page.jpg", "text/html", { kind: "image", shownAs: "document" }],
  ["clip.mov", "video/quicktime", { shownAs: "video", downloadKind: "video" }],
  ["voice-note.mp3", "audio/mpeg", { shownAs: "audio", isVoice: true }],
  ["song.ogg", "audio/ogg", { isVoice: true }],
  ["song.mp3", "audio/mpeg", { isVoice: false, downloadKind: "audio" }],
  ["voice-note.pdf", "application/pdf", { kind: "pdf", shownAs: "document", isVoice: false }],
  [null, "", { name: "ملف", isNamed: false, kind: "other", shownAs: "document" }],
])("%s of type %j", (file_name, file_mime, facts) => {
  expect(attachmentFacts({ id: "1", file_name, file_mime })).toMatchObject(facts);
});
