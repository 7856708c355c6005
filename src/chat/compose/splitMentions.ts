/**
 * Cuts a text into plain pieces and mentions that give the same text when joined; a name of more
 * than 20 characters is no mention at all, not a shortened one.
 */
const WRITTEN = /(?<![a-z0-9_@])@[a-z0-9_]{3,20}(?![a-z0-9_])/gi;

interface TextSegment {
  text: string;
  mention?: true;
}

export function splitMentions(text: string): TextSegment[] {
  const segments: TextSegment[] = [];
  let end = 0;
  for (const { 0: mention, index } of text.matchAll(WRITTEN)) {
    if (index > end) segments.push({ text: text.slice(end, index) });
    segments.push({ text: mention, mention: true });
    end = index + mention.length;
  }
  if (end < text.length) segments.push({ text: text.slice(end) });
  return segments;
}
