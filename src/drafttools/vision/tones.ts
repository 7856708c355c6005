/*
 * Samples a picture's pixels and sums them up as a tone, a leading colour and a size. One pass
 * counts dark, light and coloured samples, and shares of the sample count then choose the words.
 */
import type { Pixels } from "./reading";

export interface Tones {
  tones: string;
  color: string;
  size: string;
}

/** Every fourth pixel is looked at. */
const STEP = 16;
const DARK = 85;
const LIGHT = 169;
const MOST = 0.6;
const COLOR_LEAD = 35;
const STRONG = 0.23;
const COLORS = ["أحمر", "أخضر", "أزرق"];

/** How light a picture is, and which colour stands out. */
export function tonesOf({ data, width, height }: Pixels): Tones {
  let dark = 0;
  let light = 0;
  const colored = [0, 0, 0];
  // Equals the rounds of the loop below: 400 pixels are 1,600 bytes and give 100 samples.
  const samples = Math.ceil(data.length / STEP);
  for (let at = 0; at < data.length; at += STEP) {
    const [red = 0, green = 0, blue = 0] = data.subarray(at, at + 3);
    const luminance = 0.2126 * red + 0.7152 * green + 0.0722 * blue;
    if (luminance < DARK) dark++;
    if (luminance > LIGHT) light++;
    // How far each channel leads the larger of the other two. At most one lead is positive, so
    // greys and mixed colours such as yellow count for none.
    const strongest = [red - Math.max(green, blue), green - Math.max(red, blue), blue - Math.max(red, green)];
    const color = strongest.findIndex((lead) => lead > COLOR_LEAD);
    if (color >= 0) colored[color] = (colored[color] ?? 0) + 1;
  }
  // On a tie indexOf takes the first, so red goes before green and green before blue.
  const most = Math.max(...colored);
  return {
    tones:
      dark > MOST * samples
        ? "الصورة داكنة بمعظمها"
        : light > MOST * samples
          ? "الصورة فاتحة بمعظمها"
          : "في مناطق فاتحة وداكنة",
    color: (most > STRONG * samples && COLORS[colored.indexOf(most)]) || "ما في لون قوي غالب",
    size: `${width} × ${height}`,
  };
}
