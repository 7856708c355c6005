/** Draws a picture of this size and makes a PNG file of it. */
export async function drawPng(
  name: string,
  width: number,
  height: number,
  draw: (surface: CanvasRenderingContext2D) => unknown,
): Promise<File> {
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  try {
    const surface = canvas.getContext("2d");
    if (!surface) throw new Error("surface");
    await draw(surface);
    const png = await new Promise<Blob | null>((done) => canvas.toBlob(done, "image/png"));
    if (!png) throw new Error("encoding");
    return new File([png], name, { type: "image/png" });
  } finally {
    // Up to 64 MB, which a phone would otherwise keep until it next tidies up.
    canvas.width = 0;
  }
}
