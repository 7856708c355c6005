const LARGEST = 2_000_000;

export const isSubtitleFile = ({ name, size }: Pick<File, "name" | "size">): boolean =>
  /\.(srt|vtt)$/i.test(name) && size <= LARGEST;

/** The text of a subtitle file. Many Arabic ones are still written in the old Windows alphabet. */
export function decodeSubtitles(bytes: ArrayBuffer): string {
  try {
    return new TextDecoder("utf-8", { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder("windows-1256").decode(bytes);
  }
}

const TIME = String.raw`\d{1,2}:\d{2}:\d{2}[,.]\d{1,3}`;
const TIMING = new RegExp(String.raw`${TIME}\s*-->\s*${TIME}`);
// Neither reads past the next opening one: files that open thousands of them and close none would take for ever.
/** all but bold, italic and underlined */
const TAG = /<\/?(?![biu](?:\s[^<>]*)?>)[a-z][^<>]*>/gi;
const STYLING = /\{\\[^{}]*\}/g;

export function srtToVtt(text: string): string {
  const plain = text
    .replace(/^\ufeff/, "")
    .replace(/\r\n?/g, "\n")
    .trim();
  if (plain.startsWith("WEBVTT")) return plain;
  const cues = plain.split(/\n{2,}/).flatMap((block) => {
    const lines = block.split("\n");
    const at = lines.findIndex((line) => TIMING.test(line));
    const words = lines
      .slice(at + 1)
      .join("\n")
      .replace(TAG, "")
      .replace(STYLING, "")
      .trim();
    return at < 0 || words === "" ? [] : `${timingOf(lines[at] as string)}\n${words}`;
  });
  return `WEBVTT\n\n${cues.join("\n\n")}\n`;
}

const timingOf = (line: string) => line.replace(/(:\d{2}),(?=\d)/g, "$1.").replace(/\s+/g, " ");

/** Browsers drop a cue whose fraction of a second has fewer than three digits. */
export const withWholeFractions = (vtt: string): string =>
  vtt.replace(/^.*-->.*$/gm, (timing) =>
    timing.replace(/(:\d{2}\.)(\d{1,2})(?!\d)/g, (_, start: string, digits: string) => start + digits.padEnd(3, "0")),
  );

const MOST_AT_ONCE = 10;
/** from its times to the next blank line, or the next cue's times */
const CUE = /^[ \t]*([\d:]+\.\d{3})[ \t]*-->[ \t]*([\d:]+\.\d{3}).*(?:\n(?!.*-->).+)*/gm;

/** Browsers find each line a place beside all others of its moment: with thousands of them the page would stand still. */
export function withFewAtOnce(vtt: string): string {
  const cues = Array.from(vtt.matchAll(CUE), ([, from = "", to = ""], place) => ({
    place,
    from: secondsOf(from),
    to: secondsOf(to),
  }));
  const left = new Set<number>();
  let shown: number[] = [];
  for (const { place, from, to } of cues.sort((a, b) => a.from - b.from)) {
    shown = shown.filter((end) => end > from);
    if (shown.length < MOST_AT_ONCE) shown.push(to);
    else left.add(place);
  }
  let place = 0;
  return left.size === 0 ? vtt : vtt.replace(CUE, (cue) => (left.has(place++) ? "" : cue));
}

const secondsOf = (time: string): number => time.split(":").reduce((sum, part) => sum * 60 + Number(part), 0);
