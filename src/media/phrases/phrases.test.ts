/*
 * Checks the recordings themselves and the search for a phrase by what somebody typed. Lengths are
 * read from the Ogg data without decoding any sound, so no browser is needed.
 */
import { expect, test } from "vitest";
import { base64ToBytes } from "../../core/base64";
import { isStrictOggOpus } from "../sound/oggOpus";
import { announceClips, CALL_PHRASES, CONVERSATION_PHRASE_KEYS, findPhrase, phraseTexts } from "./phrases";
import type { PhraseLanguage } from "./texts";

const LANGUAGES: PhraseLanguage[] = ["ar", "en", "tr", "fr"];

/** The last page of an Ogg file tells how many samples there are until its end, at 48,000 a second. */
function secondsOf(ogg: string): number {
  const bytes = base64ToBytes(ogg);
  expect(isStrictOggOpus(bytes)).toBe(true);
  // Latin-1 makes one character of each byte, so the place in the text is also the place in the
  // bytes.
  const lastPage = new TextDecoder("latin1").decode(bytes).lastIndexOf("OggS");
  const { buffer } = bytes;
  // The count stands 6 bytes into the page, as 64 bits with the lowest byte first; 96,000 would be
  // 2 seconds.
  return Number(new DataView(buffer).getBigUint64(lastPage + 6, true)) / 48_000;
}

test.each(LANGUAGES)("every phrase in %s can be played behind its notice, however slowly", (language) => {
  const notice = secondsOf(announceClips[language]);
  expect(phraseTexts(language)).toHaveLength(12);
  for (const key of CONVERSATION_PHRASE_KEYS) {
    const seconds = secondsOf(CALL_PHRASES[key]?.[language]?.ogg ?? "");
    expect(seconds).toBeGreaterThan(0.2);
    // 0.8 is the slowest speed at which a clip is played.
    expect(notice + seconds / 0.8).toBeLessThan(12);
  }
});

test("the secretary speaks Arabic", () => {
  const keys = ["secretary", "callback", "question", "appointment", "morning", "evening", "no-time"];
  for (const key of keys) expect(secondsOf(CALL_PHRASES[key]?.ar?.ogg ?? "")).toBeGreaterThan(1);
  expect(CONVERSATION_PHRASE_KEYS).not.toContain("secretary");
});

// The end mark goes after the trimming, so "hello ." keeps a space at its end and isn't found.
// French is found either way, as its known text is also compared without that space.
test.each<[typed: string, language: PhraseLanguage, found: string | undefined]>([
  ["مرحبا", "ar", "مرحباً."],
  ["  Hello ", "en", "Hello."],
  ["THANK  you!", "en", "Thank you."],
  ["hello .", "en", undefined],
  ["Hello", "ar", undefined],
  ["pouvez-vous répéter", "fr", "Pouvez-vous répéter ?"],
  ["Pouvez-vous répéter ?", "fr", "Pouvez-vous répéter ?"],
  ["", "ar", undefined],
])("%s in %s is %s", (typed, language, found) => {
  expect(findPhrase(typed, language)?.text).toBe(found);
});
