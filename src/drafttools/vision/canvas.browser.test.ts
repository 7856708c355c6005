/*
 * Runs the reader in a real browser, because fonts, JPEG encoding and image decoding are needed
 * for it. Notes are drawn and encoded, then loaded, read and judged for tone through the functions
 * the tools call. A second group hands over files that must be turned down, and expects the error
 * code in the rejection.
 */
import { expect, test } from "vitest";
import { describeTones, loadPictureCanvas, readPrintedText } from "./canvas";

/** A wide photo of a note. */
async function photo(font: string, ...lines: string[]): Promise<File> {
  // The longer side is over the limit of 960, so loading must shrink this by 0.8, to 960 by 400.
  const canvas = Object.assign(document.createElement("canvas"), { width: 1_200, height: 500 });
  const surface = canvas.getContext("2d") as CanvasRenderingContext2D;
  surface.fillStyle = "#e8e0d0";
  surface.fillRect(0, 0, 1_200, 500);
  surface.fillStyle = "#222";
  surface.font = font;
  // Baselines are 140 pixels apart, which leaves blank rows between the lines for the reader to
  // split at.
  for (const [at, line] of lines.entries()) surface.fillText(line, 60, 120 + at * 140);
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, "image/jpeg"));
  return new File([blob as Blob], "note.jpg", { type: "image/jpeg" });
}

test.each(["90px monospace", "bold 70px sans-serif", "60px serif"])("what is printed in %s is read", async (font) => {
  const canvas = await loadPictureCanvas(await photo(font, "BUS  48  WEST", "PULL  27"));
  expect([canvas.width, canvas.height]).toEqual([960, 400]);
  expect((await readPrintedText(canvas)).text).toBe("BUS 48 WEST\nPULL 27");
  expect(describeTones(canvas).tones).toBe("الصورة فاتحة بمعظمها");
});

/** Only as much of a PNG as tells its size. */
const png = (width: number, height: number, size = 24, type = "image/png"): File => {
  // A size of 24 is the smallest that holds both numbers, as the second one fills bytes 20 to 23.
  const bytes = new Uint8Array(size);
  bytes.set([137, 80, 78, 71, 13, 10, 26, 10, 0, 0, 0, 13, 73, 72, 68, 82]);
  const view = new DataView(bytes.buffer);
  view.setUint32(16, width);
  view.setUint32(20, height);
  return new File([bytes], "a.png", { type });
};

// Each file breaks one rule by as little as it can: 4,000 × 4,001 is 16,004,000 pixels, just over
// the limit, though both sides are short enough.
test.each<[what: string, file: File, code: string]>([
  ["of another kind", png(9, 9, 24, "image/gif"), "unsupported"],
  ["without content", new File([], "a.png", { type: "image/png" }), "unsupported"],
  ["of too many bytes", png(9, 9, 6_000_001), "unsupported"],
  ["that is too wide", png(8_001, 9), "invalid-dimensions"],
  ["of too many pixels", png(4_000, 4_001), "invalid-dimensions"],
  ["without height", png(9, 0), "invalid-dimensions"],
])("a picture %s isn't decoded", async (_, file, code) => {
  await expect(loadPictureCanvas(file)).rejects.toThrow(code);
});
