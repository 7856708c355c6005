/*
 * Finds the words that several messages share, and the messages they come from. topicKeywords
 * reduces a text to distinct words; topicIndex gathers message ids under each, drops words from a
 * single message, sorts, merges words with the same messages and cuts the list last.
 */
import type { VisibleMessage } from "../kit/contract";
import { withoutLinks } from "../kit/links";
import { foldDocText } from "./folded";

// not translated: words that are in every talk
const TOPIC_STOP_WORDS = new Set(
  [
    ...["هذا", "هذه", "هناك", "ذلك", "لكن", "على", "لما", "حتى", "لأن", "ان", "كان", "كنت", "كانت", "نحن", "انت"],
    ...["عند", "عندي", "معنا", "ممكن", "بدي", "بدنا", "كيف", "متى", "ليش", "الي", "هيك", "شو", "شوي", "والله", "كل"],
    ...["اكثر", "أيضا", "بعد", "قبل", "بدون", "جدا", "يعني", "بالنسبة", "هاد", "يلي"],
    ...["the", "and", "you", "that", "for", "are", "with", "this", "was", "have"],
  ].map(foldDocText),
);

/**
 * One letter repeated to the end, as in "هههه".
 */
const LAUGHTER = /^(\p{L})\1+$/u;

/** The words that say what a message is about, each once. */
export function topicKeywords(text: string): string[] {
  const words = foldDocText(withoutLinks(text)).match(/\p{L}{3,22}/gu) ?? [];
  // From five letters on, at least three are left without the article: "الشعار" becomes "شعار",
  // while "الله" stays whole.
  const bare = words.map((word) => (word.length >= 5 && word.startsWith("ال") ? word.slice(2) : word));
  return [...new Set(bare)].filter((word) => !TOPIC_STOP_WORDS.has(word) && !LAUGHTER.test(word));
}

export interface Topic {
  keyword: string;
  /** the ids of the latest messages with it */
  ids: string[];
}

export const READ_MESSAGES = 100;
const LONGEST_TEXT = 1_500;
const LONGEST_ID = 160;
const MOST_TOPICS = 6;
const MOST_SOURCES = 5;

/**
 * The collator's compare is bound to it, so it works when taken out like this.
 */
const { compare } = new Intl.Collator("ar");

/** What several messages talk about, the most frequent first. */
export function topicIndex(messages: readonly VisibleMessage[]): Topic[] {
  const sources = new Map<string, string[]>();
  const seen = new Set<string>();
  for (const { id, text } of messages.slice(-READ_MESSAGES)) {
    // A repeated id would count one message twice and could make a topic of it.
    if (!id || id.length > LONGEST_ID || seen.has(id) || text.length > LONGEST_TEXT) continue;
    seen.add(id);
    for (const keyword of topicKeywords(text)) sources.set(keyword, [...(sources.get(keyword) ?? []), id]);
  }
  const topics = [...sources]
    .map(([keyword, ids]) => ({ keyword, ids }))
    .filter(({ ids }) => ids.length > 1)
    .sort((one, other) => other.ids.length - one.ids.length || compare(one.keyword, other.keyword));

  // Words that always come together are one topic.
  const byMessages = new Map<string, Topic>();
  for (const topic of topics) {
    // Ids are gathered in message order, so equal sets give equal keys. All ids count here, before
    // the cut to the latest five.
    const key = JSON.stringify(topic.ids);
    if (!byMessages.has(key)) byMessages.set(key, topic);
  }
  // Cutting comes after merging, so that merged words don't use up places among the six.
  return [...byMessages.values()]
    .slice(0, MOST_TOPICS)
    .map(({ keyword, ids }) => ({ keyword, ids: ids.slice(-MOST_SOURCES) }));
}
