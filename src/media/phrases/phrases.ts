import { EXTRA_PHRASE_TEXTS, PHRASE_TEXTS, type PhraseLanguage } from "./texts";

// A chunk of its own: the recordings weigh more than all the code around them.

export interface PhraseClip {
  text: string;
  /** the recording in Ogg Opus, as base64 */
  ogg: string;
}

type Phrase = Partial<Record<PhraseLanguage, PhraseClip>>;
type Texts = Partial<Record<PhraseLanguage, string>>;

const recordings = import.meta.glob<string>("./clips/*.ogg", { query: "?inline", import: "default", eager: true });

function recordingOf(name: string, language: string): string {
  const [, ogg = ""] = recordings[`./clips/${name}.${language}.ogg`]?.split(",") ?? [];
  return ogg;
}

const withRecordings = (phrases: Record<string, Texts>): Record<string, Phrase> =>
  Object.fromEntries(
    Object.entries(phrases).map(([key, texts]) => {
      const clips = Object.entries(texts).map(([language, text]) => [
        language,
        { text, ogg: recordingOf(key, language) },
      ]);
      return [key, Object.fromEntries(clips)];
    }),
  );

export const callPhrases = withRecordings(PHRASE_TEXTS);
export const callPhrasesExtra = withRecordings(EXTRA_PHRASE_TEXTS);

/** Tells whoever listens that the voice that follows is synthetic. */
export const announceClips: Record<PhraseLanguage, string> = {
  ar: recordingOf("announce", "ar"),
  en: recordingOf("announce", "en"),
  tr: recordingOf("announce", "tr"),
  fr: recordingOf("announce", "fr"),
};

export const CALL_PHRASES = { ...callPhrases, ...callPhrasesExtra };
/** those that are offered in calls */
export const CONVERSATION_PHRASE_KEYS = ["hello", "thanks", "later", "repeat", ...Object.keys(callPhrasesExtra)];

/** For comparing only: vowel marks, capitals and the end mark don't count. */
export const normalizePhrase = (text: string): string =>
  text
    .normalize("NFKC")
    .toLowerCase()
    .replace(/\p{M}+/gu, "")
    .trim()
    .replace(/[.?!؟،]+$/, "")
    .replace(/\s+/g, " ");

export function findPhrase(text: string, language: PhraseLanguage): PhraseClip | undefined {
  const wanted = normalizePhrase(text);
  for (const key of CONVERSATION_PHRASE_KEYS) {
    const clip = CALL_PHRASES[key]?.[language];
    const known = clip && normalizePhrase(clip.text);
    // French puts a space before its question mark, and people often don't.
    if (known && (known === wanted || known.trimEnd() === wanted)) return clip;
  }
}

export const phraseTexts = (language: PhraseLanguage): string[] =>
  CONVERSATION_PHRASE_KEYS.flatMap((key) => CALL_PHRASES[key]?.[language]?.text ?? []);
