import { searchOf } from "../../core/searchText";

// A mention is only "@" and a user name inside a text.

export interface MentionMember {
  id: string;
  /** may be empty */
  name: string;
  username: string;
}

interface ActiveMention {
  /** where its "@" stands */
  start: number;
  /** what follows it of a user name, or of a name in any script; in lower case */
  query: string;
}

const TYPED = /(?<![a-z0-9_@])@([\p{L}\p{M}\p{Nd}_]{0,20})$/iu;

/** The mention that is being typed before the caret. */
export function activeMentionQuery(text: string, caret: number): ActiveMention | undefined {
  const [whole, query = ""] = TYPED.exec(text.slice(0, Math.max(0, caret))) ?? [];
  return whole ? { start: Math.min(caret, text.length) - whole.length, query: query.toLowerCase() } : undefined;
}

const calledLike = searchOf(({ name }: MentionMember) => name);

export function mentionSuggestions(members: MentionMember[], query: string, meId: string, limit = 5): MentionMember[] {
  const isCalledSo = calledLike(query);
  const isMeant = (member: MentionMember) => member.username.toLowerCase().startsWith(query) || isCalledSo(member);
  return members.filter((one) => one.username !== "" && one.id !== meId && isMeant(one)).slice(0, limit);
}

/** The chosen name in the place of what was typed of it, and the caret behind it. */
export function insertMention(text: string, caret: number, username: string): { text: string; caret: number } {
  const mention = activeMentionQuery(text, caret);
  if (!mention) return { text, caret };
  const before = `${text.slice(0, mention.start)}@${username} `;
  return { text: before + text.slice(caret), caret: before.length };
}
