/**
 * Turns a reply into short pieces for reading aloud and picks a voice to read them. speechChunks
 * cleans the text through speechText, splits it into sentences and lets cutSentence divide those
 * that are too long. pickBestVoice works apart from that: it filters by language, then compares
 * scores.
 */
const SPOKEN_LENGTH = 4_000;
const CHUNK_LENGTH = 220;

const GOOD_VOICE_PATTERN = /network|neural|natural|enhanced|premium|wavenet|online|studio/i;
const POOR_VOICE_PATTERN = /local|compact|espeak|robot/i;

/** A reply as it is read aloud: without code, links, signs and emoji. */
export function speechText(reply: string): string {
  return reply
    .replace(/```[\s\S]*?```/g, " ")
    .replace(/`[^`]*`/g, " ")
    .replace(/https?:\/\/\S*/gi, " ")
    .replace(/\p{Extended_Pictographic}|\p{Emoji_Modifier}|\p{Regional_Indicator}|\ufe0f|\u200d/gu, " ")
    .replace(/[*#_>|~]/g, " ")
    .replace(/^[ \t]*[-•]\s*/gm, " ")
    .replace(/\s+/g, " ")
    .trim()
    .slice(0, SPOKEN_LENGTH);
}

/** Sentence by sentence, so that a long reply begins at once. */
export function speechChunks(text: string, max = CHUNK_LENGTH): string[] {
  // The lookbehind leaves the mark with its sentence, and the required space keeps 3.5 whole.
  // Empty text ends as an empty list.
  const sentences = speechText(text).split(/(?<=[.!?؟؛…])\s+/);
  return sentences.flatMap((sentence) => cutSentence(sentence.trim(), max));
}

function cutSentence(sentence: string, max: number): string[] {
  const pieces: string[] = [];
  let rest = sentence;
  while (rest.length > max) {
    const places = [rest.lastIndexOf("، ", max - 2), rest.lastIndexOf(", ", max - 2), rest.lastIndexOf(" ", max - 1)];
    const place = Math.max(...places);
    // With max 220, a last space at 150 cuts at 151; one at 90 is not past 110, so the cut falls
    // at 220, even inside a word. max must be at least 1, or rest would not shrink.
    const end = place > max / 2 ? place + 1 : max;
    pieces.push(rest.slice(0, end).trim());
    rest = rest.slice(end).trim();
  }
  return rest ? [...pieces, rest] : pieces;
}

export type Voice = Pick<SpeechSynthesisVoice, "name" | "lang" | "voiceURI" | "default" | "localService">;

const baseOf = (language: string) => language.toLowerCase().split(/[-_]/, 1)[0];
export const speaksLanguage = ({ lang }: Voice, language: string): boolean => baseOf(lang) === baseOf(language);

/** The voice that sounds best in a language; among equals, the phone's earlier one. */
export function pickBestVoice<Some extends Voice>(voices: readonly Some[], language: string): Some | null {
  const scored = voices
    .filter((voice) => speaksLanguage(voice, language))
    .map((voice) => ({ voice, score: scoreOf(voice) }));
  // The strict comparison keeps the earlier voice on a tie, and NONE makes the result null when no
  // voice speaks the language.
  return scored.reduce((best, next) => (next.score > best.score ? next : best), scored[0] ?? NONE).voice;
}

const NONE = { voice: null, score: Number.NEGATIVE_INFINITY };

/**
 * A name that fits both patterns gets 4 - 2 = 2, still above an otherwise plain remote default
 * voice with 1 + 0.5 = 1.5.
 */
function scoreOf(voice: Voice): number {
  const name = `${voice.name} ${voice.voiceURI}`;
  return (
    (GOOD_VOICE_PATTERN.test(name) ? 4 : 0) -
    (POOR_VOICE_PATTERN.test(name) ? 2 : 0) +
    (voice.localService === false ? 1 : 0) +
    (voice.default ? 0.5 : 0)
  );
}
