/*
 * Looks up a typed phrase in a fixed set of recordings and plays it in a second language. The
 * languages and the text live in PhraseTranslator; a match goes to Translation, which plays it,
 * offers its words to the draft and can build a file to attach. On a loopback page two more parts
 * appear: a free-text translation for the language pairs in FREE_TEXT, and a field whose text is
 * spoken by the voice lab. Those two don't depend on a phrase having been found.
 */
import { Paperclip } from "lucide-react";
import { useState } from "react";
import type { PhraseClip as Phrase } from "../../media/phrases/phrases";
import type { PhraseLanguage } from "../../media/phrases/texts";
import { type Direction, isLoopbackPage } from "../../media/speech/engine";
import { Pill } from "../../ui/buttons";
import { Fold } from "../../ui/Fold";
import type { ToolHost } from "../kit/contract";
import { AddToDraft, Area } from "../kit/draft";
import { Alert, Busy, Hint, Made, Next, Reading, Results, Step, Warning } from "../kit/face";
import { Choice } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { VoiceLanguageSelect } from "../kit/speech";
import { LocalTranslationLab } from "./LocalTranslationLab";
import { LocalVoiceLab } from "./LocalVoiceLab";
import { mixSyntheticTranslation } from "./mix";
import { PhraseClip } from "./PhraseClip";
import { PhraseField } from "./PhraseField";
import { matchPhrase } from "./phrases";
import "./voice.css";

type Props = Pick<ToolHost, "draft" | "onAdd" | "onFile">;

/**
 * Limits the text that the voice lab gets to speak, apart from the limit on a phrase to look up.
 */
const LONGEST_REVIEWED = 360;
/**
 * Each pair is a playback rate and its label. `as const` keeps the rates as literal types, so the
 * speed state below can hold no other number.
 */
const SPEEDS = [
  [0.85, "أبطأ"],
  [1, "عادية"],
  [1.15, "أسرع"],
] as const;
/**
 * Serves as the fold's titles and also as the list of pairs that free text supports: directionOf
 * looks for its keys.
 */
const FREE_TEXT: Record<Direction, string> = {
  "en-ar": "ترجمة نص حر إنجليزي إلى عربي (مختبر محلي)",
  "ar-en": "ترجمة نص حر عربي إلى إنجليزي (مختبر محلي)",
};

/**
 * Joins the two languages into a key and accepts it if FREE_TEXT has it. "ar" and "en" give
 * "ar-en", which is there; "tr" and "en" give "tr-en", which isn't, so the result is undefined.
 * The same language twice fails in the same way.
 */
const directionOf = (from: PhraseLanguage, to: PhraseLanguage): Direction | undefined => {
  const pair = `${from}-${to}`;
  return pair in FREE_TEXT ? (pair as Direction) : undefined;
};

/** Says a recorded phrase in another language. */
export function PhraseTranslator({ draft, onAdd, onFile }: Props) {
  const [from, setFrom] = useState<PhraseLanguage>("ar");
  const [to, setTo] = useState<PhraseLanguage>("en");
  const [text, setText] = useState("");
  // Tied to the three inputs that matchPhrase reads. Its value may be undefined after a finished
  // run, which means that no phrase matched; that is why the result is tested by `is` first and by
  // `value` second.
  const translation = useOutcome<Phrase | undefined>({ of: [from, to, text] });
  // Undefined away from a loopback page or for an unsupported pair, and then the free-text fold
  // isn't rendered. The direction is also the fold's key, so swapping "ar-en" for "en-ar" mounts a
  // new fold with new state.
  const direction = isLoopbackPage() ? directionOf(from, to) : undefined;
  return (
    <>
      <Step>
        <Hint>
          ترجمة بين العربية والإنجليزية والتركية والفرنسية لـ١٢ عبارة محادثة مدعومة، مع صوت اصطناعي محلي بلغة الترجمة.
        </Hint>
        <VoiceLanguageSelect
          label="لغة النص الأصلي"
          value={from}
          onChange={(chosen) => {
            // matchPhrase searches the phrases of the source language alone, so a text left over
            // from the former language would no longer fit. Changing the target language keeps the
            // text.
            setFrom(chosen);
            setText("");
          }}
        />
        <VoiceLanguageSelect label="لغة الترجمة والصوت" value={to} onChange={setTo} />
        {from === to && <Warning>اختَر لغتين مختلفتين.</Warning>}
        <PhraseField language={from} value={text} label="النص المطلوب ترجمته" change={setText} draft={draft} />
        <Next disabled={!text.trim() || from === to} onClick={() => translation.run(() => matchPhrase(text, from, to))}>
          ترجم وعاين الصوت
        </Next>
      </Step>
      <Results>
        {translation.is === "done" &&
          (translation.value ? (
            <Translation phrase={translation.value} language={to} draft={draft} onAdd={onAdd} onFile={onFile} />
          ) : (
            <Reading>ما لقيت هالعبارة للقاموس المحلي.</Reading>
          ))}
      </Results>
      {direction && (
        <Fold key={direction} title={FREE_TEXT[direction]} fresh>
          <LocalTranslationLab text={text} direction={direction} />
        </Fold>
      )}
      {isLoopbackPage() && <ReviewedTranslation language={to} onFile={onFile} />}
    </>
  );
}

/**
 * Shows a phrase that was found, already in the target language. `onFile` is optional, and without
 * it there is nothing about attaching.
 */
function Translation({ phrase, language, draft, onAdd, onFile }: Props & { phrase: Phrase; language: PhraseLanguage }) {
  // Changes how the clip is played here. The attached file is mixed from the recording itself, so
  // it keeps the normal pace whatever is chosen.
  const [speed, setSpeed] = useState<(typeof SPEEDS)[number][0]>(1);
  const attachment = useOutcome<void>();

  async function attach(signal: AbortSignal): Promise<void> {
    // The mixing isn't given the signal and runs to its end once started. The check after it drops
    // the file of a run that was aborted meanwhile.
    const file = await mixSyntheticTranslation(phrase.ogg, language);
    if (!signal.aborted) onFile?.(file);
  }
  return (
    <Made title="الترجمة المسموعة">
      <PhraseClip entry={phrase} label="اسمع الترجمة المحلية" rate={speed} mine />
      <Choice label="سرعة الصوت" value={speed} options={SPEEDS} onChange={setSpeed} />
      <AddToDraft text={phrase.text} draft={draft} onAdd={onAdd} label="أضف الترجمة للمسودة" />
      {onFile && (
        <>
          <Hint>الملف بيبدأ بتنبيه مسموع إن الصوت اصطناعي. ما بينبعت إلا من نافذة الإرفاق.</Hint>
          <Pill
            icon={<Paperclip aria-hidden="true" />}
            disabled={attachment.is === "busy"}
            onClick={() => attachment.run(attach)}
          >
            تابع لإرفاق الترجمة بصوت اصطناعي
          </Pill>
          {attachment.is === "busy" && <Busy>عم جهّز الصوت للإرفاق…</Busy>}
          {attachment.is === "failed" && <Alert>ما قدرت جهّز الصوت على هالجهاز.</Alert>}
        </>
      )}
    </Made>
  );
}

/** What somebody has translated himself, spoken by the engine. */
function ReviewedTranslation({ language, onFile }: Pick<ToolHost, "onFile"> & { language: PhraseLanguage }) {
  // Kept apart from the phrase typed above, so neither text overwrites the other.
  const [reviewed, setReviewed] = useState("");
  return (
    <Fold title="نطق ترجمة راجعتها بنفسك (مختبر محلي)">
      <div className="dt-lab">
        <Area label="الترجمة المراجَعة" maxLength={LONGEST_REVIEWED} value={reviewed} onChange={setReviewed} />
        <LocalVoiceLab text={reviewed} language={language} onFile={onFile} />
      </div>
    </Fold>
  );
}
