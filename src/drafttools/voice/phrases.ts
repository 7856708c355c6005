import { base64ToBytes } from "../../core/base64";
import { CALL_PHRASES, CONVERSATION_PHRASE_KEYS, type PhraseClip as Phrase } from "../../media/phrases/phrases";
import type { PhraseLanguage } from "../../media/phrases/texts";
import { fold } from "../kit/fold";

/** For comparing only: vowel marks, capitals and whatever ends the phrase don't count. */
const normalizePhrase = (text: string): string => fold(text, { spaces: "single" }).replace(/[\s.!؟?،]+$/, "");

const phraseOf = (key: string, language: PhraseLanguage): Phrase | undefined => CALL_PHRASES[key]?.[language];

/** The recorded phrase that somebody has typed, as it is said in the same language or in another one. */
export function matchPhrase(text: string, language: PhraseLanguage, to = language): Phrase | undefined {
  const wanted = normalizePhrase(text);
  const key = CONVERSATION_PHRASE_KEYS.find((key) => normalizePhrase(phraseOf(key, language)?.text ?? "") === wanted);
  return key === undefined ? undefined : phraseOf(key, to);
}

/** The recording of a phrase, to be heard or sent. */
export const phraseFile = ({ ogg }: Phrase): File =>
  new File([base64ToBytes(ogg)], "zorva-synthetic-voice.ogg", { type: "audio/ogg" });
