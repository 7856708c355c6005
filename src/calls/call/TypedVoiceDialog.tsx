/*
 * Lets the person pick or type a phrase, then has it spoken into the call. Everything entered
 * lives in the one typedVoice store of this module, and the dialog only draws it and passes on
 * changes. Sending needs a phrase the store knows or a finished preview. Previews of free text are
 * offered only on a loopback page; elsewhere an unknown text gets a note.
 */
import { Speech } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { injectVoiceClip } from "../../media/phrases/injectVoiceClip";
import { phraseTexts } from "../../media/phrases/phrases";
import type { PhraseLanguage } from "../../media/phrases/texts";
import { isLoopbackPage, localSynthesize } from "../../media/speech/engine";
import { Pill } from "../../ui/buttons";
import { ChoiceBar, Select, TickBox } from "../../ui/choosing";
import { Dialog } from "../../ui/Dialog";
import { Fold } from "../../ui/Fold";
import { Field } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { createTypedVoice, type TypedVoiceView, type VoiceLine } from "./typedVoice";
import "./TypedVoiceDialog.css";

/**
 * Limits what can be typed into the field. A phrase chosen from the list is written by code, which
 * maxLength does not cut.
 */
const MAX_REPLY = 120;

// not translated: each language in its own words
const LANGUAGES: [PhraseLanguage, string][] = [
  ["ar", "العربية"],
  ["en", "English"],
  ["tr", "Türkçe"],
  ["fr", "Français"],
];
/**
 * The `as const` keeps the numbers literal, so a speed is typed as 0.8, 1 or 1.2 and not as any
 * number.
 */
const SPEEDS = [
  [0.8, "أبطأ"],
  [1, "عادية"],
  [1.2, "أسرع"],
] as const;

/** Language and speed stay from call to call. */
const typedVoice = createTypedVoice({
  // The clock stands after the spread, so the device's clock wins over one that a clip might
  // carry.
  inject: (clip) => injectVoiceClip({ ...clip, clock: device.clock }),
  synthesize: localSynthesize,
});

/** Speaks a typed phrase to the other side of a call that has connected. */
export function TypedVoiceDialog({ line, onClose }: { line: VoiceLine; onClose(): void }) {
  const view = useStore(typedVoice);
  const { language, speed, text, isBusy, preview } = view;
  // Decides about sending together with preview: an unknown text without a preview leaves the main
  // button disabled, and so does a busy voice whatever the text.
  const isKnown = typedVoice.phrase(view) !== undefined;
  // If open returns a function, React runs it before another line is opened and when the dialog
  // goes. The line must stay the same object between renders, or each render would open it anew.
  useEffect(() => typedVoice.open(line), [line]);
  // The stop button stands outside the fieldset because a disabled fieldset disables the controls
  // within it, and stopping is needed just while the voice is busy.
  return (
    <Dialog title="رد مكتوب بالصوت" onClose={onClose}>
      <fieldset className="typed-voice" disabled={isBusy}>
        <Note>اكتب عبارة مدعومة أو اختَرها، وبعدين أكّد تشغيلها للطرف الآخر. المايك ما بيننقل أثناء تشغيل الرد.</Note>
        <div className="zv-fieldwrap">
          <span>لغة الرد</span>
          <ChoiceBar label="لغة الرد" raw value={language} options={LANGUAGES} onChange={typedVoice.choose} />
        </div>
        <Select
          label="عبارات جاهزة"
          value={phraseTexts(language).includes(text) ? text : ""}
          onChange={({ target }) => typedVoice.write(target.value)}
        >
          <option value="">اختَر عبارة</option>
          {phraseTexts(language).map((phrase) => (
            <option key={phrase} dir="auto" {...noI18n(true)}>
              {phrase}
            </option>
          ))}
        </Select>
        <Field
          label="نص الرد"
          dir="auto"
          maxLength={MAX_REPLY}
          value={text}
          onChange={({ target }) => typedVoice.write(target.value)}
        />
        <div className="zv-fieldwrap">
          <span>سرعة الرد</span>
          <ChoiceBar label="سرعة الرد" value={speed} options={SPEEDS} onChange={typedVoice.setSpeed} />
        </div>
        {isLoopbackPage() ? (
          <FreeText {...view} />
        ) : (
          text.trim() !== "" && !isKnown && <Note>هالعبارة مو مدعومة بعد. اختَر واحدة من القائمة.</Note>
        )}
      </fieldset>
      <div className="typed-voice-foot">
        {isBusy && <Pill onClick={typedVoice.stop}>أوقف الرد الصوتي</Pill>}
        <Pill
          kind="main"
          icon={<Speech />}
          disabled={isBusy || !(isKnown || preview)}
          onClick={typedVoice.sendTypedVoice}
        >
          شغّل الرد للطرف الآخر
        </Pill>
      </div>
    </Dialog>
  );
}

/** The speech engine of this very device can speak any text. */
function FreeText(view: TypedVoiceView) {
  // A preview does more than play here: it also enables the main button in the dialog's foot, even
  // for a text that is no known phrase.
  const { token, consent, preview } = view;
  return (
    <Fold title="معاينة نص حر بمحرك الكمبيوتر المحلي">
      <div className="typed-voice-free">
        <Note>المعاينة على نفس الكمبيوتر فقط. ما بيسمعها الطرف الآخر قبل تأكيد التشغيل.</Note>
        <Field
          label="رمز جلسة الصوت المحلية"
          type="password"
          dir="ltr"
          autoComplete="off"
          maxLength={64}
          value={token}
          onChange={({ target }) => typedVoice.setToken(target.value)}
        />
        <TickBox checked={consent} onChange={typedVoice.agree}>
          بوافق أجهّز معاينة لهالنص محلياً
        </TickBox>
        <Pill disabled={!typedVoice.canPrepare(view)} onClick={typedVoice.prepareLocalPreview}>
          جهّز معاينة الصوت
        </Pill>
        {preview && <Preview file={preview} />}
      </div>
    </Fold>
  );
}

/** It is not told to the app's other players: a call may pass on what they play. */
function Preview({ file }: { file: File }) {
  // Undefined until the effect has run, so the first render has no source to play.
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    const made = URL.createObjectURL(file);
    setUrl(made);
    // An object URL holds on to its file until it is revoked. The cleanup revokes the URL made by
    // its own run, so a new file cannot lose its own.
    return () => URL.revokeObjectURL(made);
  }, [file]);
  // biome-ignore lint/a11y/useMediaCaption: it says what stands in the field above
  return <audio src={url} controls aria-label="اسمع معاينة الرد قبل الإرسال" />;
}
