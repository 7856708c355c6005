/** The part before the first heading. */
export const INTRODUCTION = "المقدمة";

interface Block {
  label: string;
  lines: string[];
}

interface ReadingView {
  /** what the author has put in a nutshell; else empty */
  summary: string;
  hasHeadings: boolean;
  blocks: Block[];
}

const SUMMARY = /^(?:الخلاص[ةه]|TL;DR)\s*[:：]\s*(\S.{0,239})$/iu;
const HEADING = /^#{1,3}\s+(\S.{0,159})$/u;

/** A long text by what its author has marked in it. */
export function parseReadingView(text: string): ReadingView {
  const lines = text.split(/\r?\n/);
  const [, summary = ""] = SUMMARY.exec(lines[0] ?? "") ?? [];
  let hasHeadings = false;
  const blocks: Block[] = [];
  for (const line of lines) {
    const [, label] = HEADING.exec(line) ?? [];
    if (label) {
      hasHeadings = true;
      blocks.push({ label, lines: [] });
      continue;
    }
    if (blocks.length === 0) blocks.push({ label: INTRODUCTION, lines: [] });
    blocks.at(-1)?.lines.push(line);
  }
  return { summary, hasHeadings, blocks };
}
