/*
 * Translates a text with an engine on the same computer, then lets the result be corrected and
 * spoken. LocalTranslationLab asks for a token and consent and runs the translation. Once that is
 * done, Reviewed takes the result into an editable field and sends the edited text to be spoken,
 * with the same token. Each step has its own outcome, so a failed voice leaves the translation in
 * place.
 */
import { useState } from "react";
import {
  type Direction,
  isLocalRuntimeToken,
  localSynthesize,
  localTranslate,
  type SpeechLanguage,
} from "../../media/speech/engine";
import { TickBox } from "../../ui/choosing";
import { Area } from "../kit/draft";
import { Alert, Busy, Hint, Made, Next, Results, Step } from "../kit/face";
import { SoundPlayer } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { EngineCodeField } from "../kit/speech";
import { useConsent } from "./useConsent";
import "./voice.css";

/**
 * What differs between the two directions, apart from the engine call itself.
 */
interface Texts {
  region: string;
  intro: string;
  run: string;
  field: string;
  speak: string;
  player: string;
  /**
   * The language translated into, as that is what gets spoken: "en-ar" speaks "ar".
   */
  voice: SpeechLanguage;
  dir: "rtl" | "ltr";
}

/**
 * Typed as a record over Direction, so a new direction doesn't compile until it has its texts.
 */
const LOCAL_TRANSLATION_TEXTS: Record<Direction, Texts> = {
  "en-ar": {
    region: "ترجمة إنجليزية إلى عربية محلية تجريبية",
    intro:
      "مسار تجريبي على نفس الكمبيوتر للإنجليزية إلى العربية. راجع الترجمة قبل النطق، فقد تخطئ. الصوت اصطناعي، وما بينبعت شي.",
    run: "ترجم النص الحر محلياً",
    field: "الترجمة المحلية للمراجعة",
    speak: "عاين صوت الترجمة بعد المراجعة",
    player: "معاينة صوت الترجمة التجريبية",
    voice: "ar",
    dir: "rtl",
  },
  "ar-en": {
    region: "ترجمة عربية إلى إنجليزية محلية تجريبية",
    intro:
      "مسار تجريبي على نفس الكمبيوتر للعربية إلى الإنجليزية. راجع الترجمة قبل النطق، فقد تخطئ، خاصة بالنفي والأرقام والمواعيد. الصوت اصطناعي، وما بينبعت شي.",
    run: "ترجم النص العربي محلياً",
    field: "الترجمة الإنجليزية للمراجعة",
    speak: "عاين صوت الترجمة الإنجليزية بعد المراجعة",
    player: "معاينة صوت الترجمة الإنجليزية التجريبية",
    voice: "en",
    dir: "ltr",
  },
};
/**
 * Caps the field for the corrected translation; the text to translate isn't cut here.
 */
const LONGEST = 360;

/**
 * Shared by translating and speaking, which wait and fail with the same words.
 */
const Working = () => <Busy>عم يشتغل المحرك المحلي…</Busy>;
const Failed = () => <Alert>ما اشتغلت العملية المحلية. تحقّق من تشغيل محرك المختبر ورمز الجلسة.</Alert>;

/** Lets the speech engine of this very computer translate any text, for one to review and to hear. */
export function LocalTranslationLab({ text, direction }: { text: string; direction: Direction }) {
  const { region, intro, run } = LOCAL_TRANSLATION_TEXTS[direction];
  const [token, setToken] = useState("");
  // Consent is bound to the token and the text it was given for, not to the lab as a whole.
  const [isAllowed, allow] = useConsent(token, text);
  // The button stays off until the token has the right form, consent is given, the text isn't
  // blank and no run is going. The signal goes on to the engine call so that a run can be stopped.
  const translation = useOutcome<string>({ of: [token, text, isAllowed] });
  return (
    <section className="dt-lab" aria-label={region}>
      <Step>
        <Hint>{intro}</Hint>
        <EngineCodeField
          label="رمز المختبر المحلي"
          name="رمز مختبر الترجمة المحلية"
          value={token}
          onChange={setToken}
        />
        <TickBox checked={isAllowed} onChange={allow}>
          بوافق على ترجمة النص على نفس الكمبيوتر
        </TickBox>
        <Next
          disabled={!isLocalRuntimeToken(token) || !isAllowed || !text.trim() || translation.is === "busy"}
          onClick={() => translation.run((signal) => localTranslate(direction, text, { token, signal }))}
        >
          {run}
        </Next>
      </Step>
      <Results>
        {translation.is === "busy" && <Working />}
        {translation.is === "failed" && <Failed />}
        {translation.is === "done" && (
          <Made>
            <Reviewed translated={translation.value} token={token} direction={direction} />
          </Made>
        )}
      </Results>
    </section>
  );
}

/**
 * The token comes from the lab, so it isn't asked for a second time.
 */
interface ReviewedProps {
  translated: string;
  token: string;
  direction: Direction;
}

function Reviewed({ translated, token, direction }: ReviewedProps) {
  const { field, speak, player, voice: language, dir } = LOCAL_TRANSLATION_TEXTS[direction];
  // Starts from the translation and then belongs to the reader. The lab renders this component
  // only while a translation is done, so leaving that state drops the edits and the next result
  // starts afresh.
  const [text, setText] = useState(translated);
  // Bound to the edited text, so that a sound goes with the words it was made from.
  const voice = useOutcome<File>({ of: [text] });
  return (
    <>
      <Step>
        <Area
          label="الترجمة للمراجعة"
          aria-label={field}
          dir={dir}
          maxLength={LONGEST}
          value={text}
          onChange={setText}
        />
        <Next
          disabled={!text.trim() || voice.is === "busy"}
          onClick={() => voice.run((signal) => localSynthesize(text, { token, language, signal }))}
        >
          {speak}
        </Next>
      </Step>
      <Results>
        {voice.is === "busy" && <Working />}
        {voice.is === "failed" && <Failed />}
        {voice.is === "done" && (
          <Made>
            <SoundPlayer sound={voice.value} label={player} />
          </Made>
        )}
      </Results>
    </>
  );
}
