/*
 * Asks for a language, an engine code and consent, then has one recording transcribed and shows
 * the result. The state lives in a transcript store made at mount: the fields write to it through
 * choose, agree and edit, and its status decides which message or result is drawn. With toDraft
 * the result is text to edit and hand over to the draft; without it, it is just shown. The run
 * button stays disabled until the store's canRun agrees.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { device } from "../../core/app";
import { LONGEST_MESSAGE } from "../../core/records";
import { useStore } from "../../core/store";
import { ArabicSuggestions } from "../../media/arabic/ArabicSuggestions";
import { LOCAL_SPEECH_LANGUAGES, type SpeechLanguage } from "../../media/speech/engine";
import { Select, TickBox } from "../../ui/choosing";
import { Field, TextArea } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import type { SpeechRecording } from "./speechRecording";
import { createTranscript } from "./transcript";

interface TranscriptFormProps {
  recording: SpeechRecording;
  language: SpeechLanguage;
  onLanguage(language: SpeechLanguage): void;
  onClose(): void;
  /**
   * Answers whether the draft took the text. Left undefined, there is no draft to fill and the
   * result is for reading.
   */
  toDraft: ((text: string) => boolean) | undefined;
}

export function TranscriptForm({ recording, language, onLanguage, onClose, toDraft }: TranscriptFormProps) {
  // Takes the recording and language of the first drawing. Later props don't reach it, so another
  // recording needs a newly mounted form.
  const [transcript] = useState(() => createTranscript(device, recording, language));
  const view = useStore(transcript);
  const close = useEffectEvent(onClose);
  // The effect event calls the latest onClose without being a dependency, so a new function from
  // the parent doesn't open the transcript again. What open returns becomes the cleanup.
  useEffect(() => transcript.open(() => close()), [transcript]);
  const { status, text, isTooLong } = view;
  // Trimmed for the length check and for the draft, but not in the text area, where a space just
  // typed at the end would otherwise vanish.
  const dictated = text.trim();
  // Also tells TypeScript that toDraft exists where the button below calls it. If that call
  // answers false, the transcript is told through refuse and the text stays for shortening.
  const hasDictation = status === "ready" && toDraft !== undefined;
  return (
    <>
      <p data-ui="">
        {toDraft
          ? "هالتسجيل فقط، على نفس الكمبيوتر. راجع النص قبل إضافته للمسودة."
          : "هالرسالة فقط، على نفس الكمبيوتر. راجع النص لأنه ممكن يغلط."}
      </p>
      <Select
        label={<span data-ui="">لغة الرسالة الصوتية</span>}
        value={view.language}
        onChange={({ target }) => {
          // The options are made from the keys of LOCAL_SPEECH_LANGUAGES, which is what the cast
          // relies on.
          const chosen = target.value as SpeechLanguage;
          // Both must hear of it: the parent keeps the choice, while the transcript read its
          // language prop once and wouldn't notice a change.
          onLanguage(chosen);
          transcript.choose({ language: chosen });
        }}
      >
        {Object.entries(LOCAL_SPEECH_LANGUAGES).map(([code, name]) => (
          <option key={code} value={code} data-ui="">
            {name}
          </option>
        ))}
      </Select>
      <Field
        label={<span data-ui="">رمز محرّك الرسالة المحلي</span>}
        type="password"
        dir="ltr"
        autoComplete="off"
        spellCheck={false}
        maxLength={64}
        value={view.code}
        onChange={({ target }) => transcript.choose({ code: target.value })}
      />
      <TickBox checked={view.consent} onChange={transcript.agree}>
        <span data-ui="">عندي إذن أفرّغ هالرسالة</span>
      </TickBox>
      <div className="v2-transcript-acts">
        <button
          type="button"
          className={hasDictation ? undefined : "is-strong"}
          data-ui=""
          disabled={!transcript.canRun(view)}
          onClick={transcript.run}
        >
          فرّغ هالرسالة على الكمبيوتر
        </button>
        <button type="button" data-ui="" onClick={onClose}>
          سكّر التفريغ
        </button>
      </div>
      {status === "busy" && (
        <p role="status" data-ui="">
          عم فرّغ الرسالة محلياً…
        </p>
      )}
      {status === "failed" && (
        <p role="alert" data-ui="">
          ما قدرت فرّغ الرسالة. تأكّد من المحرّك والتسجيل (حدّه دقيقة).
        </p>
      )}
      {status === "ready" && !toDraft && (
        <output dir="auto" data-ui={text ? undefined : ""} {...noI18n(text !== "")}>
          {text || "ما ظهر كلام بالتسجيل."}
        </output>
      )}
      {hasDictation && (
        <>
          <TextArea
            label="نص الإملاء القابل للتعديل"
            rows={3}
            dir="auto"
            maxLength={LONGEST_MESSAGE}
            value={text}
            onChange={({ target }) => transcript.edit(target.value)}
          />
          <ArabicSuggestions value={text} onChange={transcript.edit} />
          <button
            type="button"
            className="is-strong"
            disabled={dictated === "" || dictated.length > LONGEST_MESSAGE}
            onClick={() => toDraft(dictated) || transcript.refuse()}
          >
            حطّ النص بالمسودة بدون إرسال
          </button>
          {isTooLong && <p role="alert">النص طويل على المسودة الحالية. اختصره قبل الإضافة.</p>}
        </>
      )}
    </>
  );
}
