/*
 * Runs exportPhoto with real canvases and encoders and inspects the files that come out: hidden
 * pixels, blurred borders, metadata and orientation. Hiding is tested by comparison: two pictures
 * that differ only under the layer must give files with equal digests.
 */
import { expect, test } from "vitest";
import { orientationExifSegment } from "../../media/files/prepare/jpeg";
import { PHOTO_EDIT_DEFAULTS } from "./edit";
import { exportPhoto } from "./exportPhoto";
import type { PhotoLayer } from "./layers";
import { digestOf, encoded, pattern, pixelsOf } from "./testPhoto";

/** A picture with a chessboard of single pixels, or the opposite one: alike from afar, and different in every pixel. */
function secret(first: 0 | 1): Promise<ImageBitmap> {
  const canvas = pattern(500, 500);
  const context = canvas.getContext("2d");
  // The board fills pixels 100 to 399 of 500, the area that whereItIs spans as shares from 0.2 to
  // 0.8.
  for (let y = 100; context && y < 400; y++)
    for (let x = 100; x < 400; x++) {
      context.fillStyle = (x + y) % 2 === first ? "#fff" : "#000";
      context.fillRect(x, y, 1, 1);
    }
  return createImageBitmap(canvas);
}

const whereItIs = { color: "#ffffff", size: 1.6, from: [0.2, 0.2], to: [0.8, 0.8] } as const;

test.each<[string, PhotoLayer[]]>([
  ["pixelated", [{ kind: "pixelate", ...whereItIs }]],
  [
    "covered, before a sticker came",
    [
      { kind: "redact", ...whereItIs },
      { kind: "sticker", size: 6, at: [0.5, 0.5], text: "⭐" },
    ],
  ],
])("nothing of what was hidden is in the file: %s", async (_, layers) => {
  const secrets = await Promise.all([secret(0), secret(1)]);
  for (const type of ["image/png", "image/jpeg"]) {
    const digests = (drawn: PhotoLayer[]) =>
      Promise.all(
        secrets.map(async (picture) => {
          const file = await exportPhoto(new File([], "me", { type }), picture, PHOTO_EDIT_DEFAULTS, drawn);
          return digestOf(await file.arrayBuffer());
        }),
      );
    const [open, otherOpen] = await digests([]);
    // Without layers the two files must differ, or their equality below would say nothing.
    expect(open).not.toBe(otherOpen);
    const [hidden, otherHidden] = await digests(layers);
    expect(hidden).toBe(otherHidden);
  }
});

test("a blur leaves nothing sharp at the picture's border", async () => {
  // Cut to the board alone, so that sharp pixels lie right at the border, where a blur runs out of
  // neighbours.
  const chessboard = await createImageBitmap(await secret(0), 100, 100, 300, 300);
  const layer: PhotoLayer = { kind: "blur", color: "", size: 3, from: [0, 0], to: [1, 0.5] };
  const file = await exportPhoto(new File([], "me", { type: "image/png" }), chessboard, PHOTO_EDIT_DEFAULTS, [layer]);
  const { data } = await pixelsOf(file);
  // The layer covers the upper 150 of 300 rows and a pixel takes four bytes, so this keeps the red
  // values of that half. Black and white mixed evenly lie near 127.
  const values = data.subarray(0, 300 * 150 * 4).filter((_, at) => at % 4 === 0);
  expect(values.every((value) => value > 110 && value < 145)).toBe(true);
});

const NOTE = "CAMERA-1 33.5 36.3";

/**
 * Puts the note where each format can carry it. The JPEG segment goes behind the two-byte start
 * marker, and its length counts its own two bytes: 18 + 2 = 20. PNG gets a tEXt chunk after its
 * header, and WebP a chunk at the end.
 */
const withNote: Record<string, (picture: Blob) => BlobPart[]> = {
  "image/jpeg": (picture) => [
    picture.slice(0, 2),
    orientationExifSegment(6),
    Uint8Array.of(0xff, 0xfe, 0, NOTE.length + 2),
    NOTE,
    picture.slice(2),
  ],
  "image/png": (picture) => [
    picture.slice(0, 33),
    Uint8Array.of(0, 0, 0, NOTE.length),
    `tEXt${NOTE}`,
    new Uint8Array(4),
    picture.slice(33),
  ],
  "image/webp": (picture) => [picture, "EXIF", Uint8Array.of(NOTE.length, 0, 0, 0), NOTE],
};

// The JPEG carries orientation 6, so its 60 by 40 pixels leave as 40 by 60. WebP is written as
// JPEG, hence the name me.jpg.
test.each([
  ["image/jpeg", "me.jpg", [40, 60]],
  ["image/png", "me.png", [60, 40]],
  ["image/webp", "me.jpg", [60, 40]],
])("a picture of type %s leaves upright, and without its place and its camera", async (type, name, size) => {
  const file = new File(withNote[type]?.(await encoded(pattern(60, 40), type)) ?? [], "me", { type });
  expect(await file.text()).toContain(NOTE);
  const sent = await exportPhoto(file, await createImageBitmap(file), PHOTO_EDIT_DEFAULTS, []);
  expect(await sent.text()).not.toMatch(/CAMERA|Exif|EXIF|tEXt/);
  const { width, height } = await createImageBitmap(sent);
  expect([sent.name, width, height]).toEqual([name, ...size]);
});
