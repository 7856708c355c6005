// A mention is only "@" and a user name inside a text.

export interface MentionMember {
  id: string;
  /** may be empty */
  name: string;
  username: string;
}

export interface ActiveMention {
  /** where its "@" stands */
  start: number;
  /** what follows it, in lower case */
  query: string;
}

const TYPED = /(?<![a-z0-9_@])@([a-z0-9_]{0,20})$/i;
const WRITTEN = /(?<![a-z0-9_@])@[a-z0-9_]{3,20}(?![a-z0-9_])/gi;

/** The mention that is being typed before the caret. */
export function activeMentionQuery(text: string, caret: number): ActiveMention | undefined {
  const [whole, query = ""] = TYPED.exec(text.slice(0, Math.max(0, caret))) ?? [];
  return whole ? { start: Math.min(caret, text.length) - whole.length, query: query.toLowerCase() } : undefined;
}

export function mentionSuggestions(members: MentionMember[], query: string, meId: string, limit = 5): MentionMember[] {
  const isMeant = ({ id, name, username }: MentionMember) =>
    username !== "" && id !== meId && (username.toLowerCase().startsWith(query) || name.toLowerCase().includes(query));
  return members.filter(isMeant).slice(0, limit);
}

/** The chosen name in the place of what was typed of it, and the caret behind it. */
export function insertMention(text: string, caret: number, username: string): { text: string; caret: number } {
  const mention = activeMentionQuery(text, caret);
  if (!mention) return { text, caret };
  const before = `${text.slice(0, mention.start)}@${username} `;
  return { text: before + text.slice(caret), caret: before.length };
}

export interface TextSegment {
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
