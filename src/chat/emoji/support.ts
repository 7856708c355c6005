/** What this phone's font draws as one picture, for as long as the page lives. */
const verdicts = new Map<string, boolean>();
let draws: ((emoji: string) => boolean) | undefined;

export function isEmojiSupported(emoji: string): boolean {
  let verdict = verdicts.get(emoji);
  if (verdict === undefined) {
    try {
      draws ??= createProbe();
      verdict = draws(emoji);
    } catch {
      verdict = true; // rather one empty box than no emoji
    }
    verdicts.set(emoji, verdict);
  }
  return verdict;
}

export const supportedEmoji = (list: readonly string[]): string[] => list.filter(isEmojiSupported);

const SIZE = 36;
/** An emoji as wide as this many others is drawn in pieces. */
const MAX_WIDTH = 1.55;
/** the last code point, which no font draws */
const NOTHING = "\u{10fffd}";

function createProbe(): (emoji: string) => boolean {
  const canvas = typeof document === "undefined" ? undefined : document.createElement("canvas");
  const pen = canvas?.getContext("2d", { willReadFrequently: true });
  if (!canvas || !pen) return () => true;
  canvas.width = SIZE;
  canvas.height = SIZE;
  pen.font = "26px sans-serif";
  pen.textBaseline = "middle";
  const draw = (text: string) => {
    pen.clearRect(0, 0, SIZE, SIZE);
    pen.fillText(text, 2, SIZE / 2);
    return new Uint32Array(pen.getImageData(0, 0, SIZE, SIZE).data.buffer);
  };
  const usualWidth = pen.measureText("😀").width || 1;
  const missing = draw(NOTHING);
  return (emoji) => {
    if (pen.measureText(emoji).width > usualWidth * MAX_WIDTH) return false;
    const picture = draw(emoji);
    return picture.some((pixel) => pixel !== 0) && picture.some((pixel, place) => pixel !== missing[place]);
  };
}
