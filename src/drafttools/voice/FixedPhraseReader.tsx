/*
 * Lets one type or pick a phrase and hear its recorded clip. Three features share the component
 * and differ in their texts, and one of them can also hand the clip over as a file. Text and
 * language go to matchPhrase when the button is pressed, and its outcome decides between the
 * player and a note that the text isn't supported.
 */
import { Paperclip } from "lucide-react";
import { useState } from "react";
import type { PhraseClip as Phrase } from "../../media/phrases/phrases";
import type { PhraseLanguage } from "../../media/phrases/texts";
import type { ToolHost } from "../kit/contract";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { VoiceLanguageSelect } from "../kit/speech";
import { PhraseClip } from "./PhraseClip";
import { PhraseField } from "./PhraseField";
import { matchPhrase, phraseFile } from "./phrases";

/**
 * Keyed by feature number. The prop's type is taken from these keys, so a feature added here is
 * accepted at once, and one without texts doesn't compile.
 */
const TEXTS = {
  1: {
    intro: "معاينة رد بتكتبه على الجهاز فقط. الصوت ما بيروح لأي مكالمة.",
    field: "نص الرد المكتوب",
    action: "معاينة رد مكتوب صوتياً",
    play: "شغّل صوت الرد المحلي",
  },
  13: {
    intro: "بيمنحك ملف صوتي اصطناعي من عبارة مدعومة. الإرفاق خيار، والإرسال بيظل من نافذته العادية.",
    field: "نص الرسالة الناطقة",
    action: "معاينة رسالة ناطقة",
    play: "اسمع الرسالة الاصطناعية",
  },
  19: {
    intro: "اقرأ نصاً قصيراً بتختاره أو تلصقه بإيدك. الأداة ما بتقرأ سجل المحادثة أو باقي واجهة الهاتف.",
    field: "النص المختار للقراءة",
    action: "قراءة مختارة بصوت",
    play: "اسمع النص المختار",
  },
};

interface FixedPhraseReaderProps extends Pick<ToolHost, "draft" | "onFile"> {
  feature: keyof typeof TEXTS;
}

/** Says a typed phrase, if it is one of those that are recorded. */
export function FixedPhraseReader({ feature, draft, onFile }: FixedPhraseReaderProps) {
  const { intro, field, action, play } = TEXTS[feature];
  const [language, setLanguage] = useState<PhraseLanguage>("ar");
  const [text, setText] = useState("");
  // The outcome belongs to this language and text, the same two values that matchPhrase gets.
  const phrase = useOutcome<Phrase | undefined>({ of: [language, text] });
  // Undefined both before a search is done and when it found nothing. The results below therefore
  // also ask for "done" before they say that a text isn't supported.
  const entry = phrase.is === "done" ? phrase.value : undefined;
  // Only this feature offers the clip as a file, and only if the host takes files through onFile.
  const isMessage = feature === 13;
  return (
    <>
      <Step>
        <Hint>{intro}</Hint>
        <Hint>أصوات اصطناعية محلية لعبارات ثابتة، مو قراءة لأي نص.</Hint>
        <VoiceLanguageSelect
          label="لغة الصوت المحلي"
          value={language}
          onChange={(chosen) => {
            setLanguage(chosen);
            // A phrase belongs to one language, so the old text is cleared rather than looked up
            // in the new one.
            setText("");
          }}
        />
        <PhraseField language={language} value={text} label={field} change={setText} draft={draft} />
        <Next disabled={!text.trim()} onClick={() => phrase.run(() => matchPhrase(text, language))}>
          {action}
        </Next>
      </Step>
      <Results>
        {phrase.is === "done" && !entry && (
          <Reading>هالنص غير مدعوم. اختَر من العبارات الموجودة، ما في اتصال بخدمة خارجية.</Reading>
        )}
        {entry && (
          <Made title={action}>
            <PhraseClip entry={entry} label={play} mine={isMessage} />
            {isMessage && onFile && (
              <Next icon={<Paperclip aria-hidden="true" />} onClick={() => onFile(phraseFile(entry))}>
                مرّر الملف الصوتي للإرفاق
              </Next>
            )}
          </Made>
        )}
      </Results>
    </>
  );
}
