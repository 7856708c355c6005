/*
 * Plays what a voice secretary would say, put together from three recorded Arabic phrases: a
 * greeting, the chosen reason and the chosen time. The keys of the two option tables are also the
 * keys by which Part finds the recordings, so a choice leads straight to its clip. Extra details
 * are shown as text and never reach a clip.
 */
import { memo, useState } from "react";
import { callPhrases } from "../../media/phrases/phrases";
import { Select } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Area } from "../kit/draft";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { PhraseClip } from "./PhraseClip";

/**
 * Each key must also be a key of `callPhrases`. One that isn't can still be chosen, but Part then
 * shows nothing for it.
 */
const SECRETARY_REASONS = {
  callback: "طلب معاودة الاتصال",
  question: "عنده سؤال",
  appointment: "تنسيق موعد",
};
/**
 * Bound to the recordings in the same way, "no-time" included: having no time is a spoken phrase
 * too, not an empty choice.
 */
const SECRETARY_TIMES = {
  morning: "بكرا الصبح",
  evening: "هالمسا",
  "no-time": "ما حدد وقت",
};
const LONGEST_DETAILS = 240;

/** Lets one hear what a voice secretary would say. It answers no calls. */
export const SecretaryPreview = memo(function SecretaryPreview() {
  const [reason, setReason] = useState<keyof typeof SECRETARY_REASONS>("callback");
  const [time, setTime] = useState<keyof typeof SECRETARY_TIMES>("no-time");
  const [details, setDetails] = useState("");
  // Nothing is computed, so the run is an empty function. The outcome serves as a sign that the
  // preview was asked for with this reason, time and details.
  const preview = useOutcome<void>({ of: [reason, time, details] });
  return (
    <>
      <Step>
        <Hint>معاينة سكرتير اصطناعي محلية. ما بيرد على المكالمات، وما بيسجّل صوت أو بيشغّل المايك.</Hint>
        <Choice label="سبب الاتصال" options={SECRETARY_REASONS} value={reason} onChange={setReason} />
        <Choice label="وقت الاتصال المقترح" options={SECRETARY_TIMES} value={time} onChange={setTime} />
        <Area
          label="تفاصيل إضافية للعرض النصي فقط"
          rows={2}
          maxLength={LONGEST_DETAILS}
          value={details}
          onChange={setDetails}
        />
        <Next onClick={() => preview.run(() => {})}>عاين التحية والملخّص المسموع</Next>
      </Step>
      <Results>
        {preview.is === "done" && (
          <Made title="معاينة السكرتير">
            <Part title="التحية اللي بتعرّف إنه مساعد اصطناعي" phrase="secretary" play="اسمع تحية السكرتير" />
            <Part title="سبب الاتصال المختار" phrase={reason} play="اسمع سبب الاتصال" />
            <Part title="وقت المعاودة المختار" phrase={time} play="اسمع وقت المعاودة" />
            {details.trim() && (
              <Reading>
                <p>
                  ملاحظة نصية غير منطوقة: <bdi {...noI18n(true)}>{details.trim()}</bdi>
                </p>
              </Reading>
            )}
          </Made>
        )}
      </Results>
    </>
  );
});

interface ChoiceProps<Id extends string> {
  label: string;
  options: Record<Id, string>;
  value: Id;
  /**
   * NoInfer keeps the handler from taking part in inferring `Id`, which is thus settled by the
   * options and the value.
   */
  onChange(id: NoInfer<Id>): void;
}

/**
 * The page hands back a plain string. The cast holds because the option values are the keys of the
 * same record that `Id` comes from.
 */
function Choice<Id extends string>({ label, options, value, onChange }: ChoiceProps<Id>) {
  return (
    <Select label={label} value={value} onChange={({ target }) => onChange(target.value as NoInfer<Id>)}>
      {Object.entries<string>(options).map(([id, name]) => (
        <option key={id} value={id}>
          {name}
        </option>
      ))}
    </Select>
  );
}

function Part({ title, phrase, play }: { title: string; phrase: string; play: string }) {
  // An unknown key, or a phrase without an Arabic recording, gives undefined. The whole part is
  // then left out, its title too.
  const entry = callPhrases[phrase]?.ar;
  return (
    entry && (
      <>
        <Hint>{title}</Hint>
        <PhraseClip entry={entry} label={play} />
      </>
    )
  );
}
