/*
 * Has an engine on the same computer speak a text that was reviewed elsewhere. The text and
 * language come from the parent and can't be edited here; only the token and the consent are
 * entered. With both in place the text goes to localSynthesize, and the resulting file can be
 * heard and, if the host allows, attached.
 */
import { useState } from "react";
import {
  isLocalRuntimeToken,
  LOCAL_SPEECH_LANGUAGES,
  localSynthesize,
  type SpeechLanguage,
} from "../../media/speech/engine";
import { TickBox } from "../../ui/choosing";
import type { ToolHost } from "../kit/contract";
import { Alert, Busy, Hint, Made, Next, Results, Step } from "../kit/face";
import { FileActions, SoundPlayer } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { EngineCodeField } from "../kit/speech";
import { useConsent } from "./useConsent";

/**
 * Without onFile the sound can still be played, but no file actions are shown.
 */
interface LocalVoiceLabProps extends Pick<ToolHost, "onFile"> {
  text: string;
  language: SpeechLanguage;
}

/** Lets the speech engine of this very computer say a text. */
export function LocalVoiceLab({ text, language, onFile }: LocalVoiceLabProps) {
  const [token, setToken] = useState("");
  // The language is part of what one agrees to, along with the text and the token, since the
  // parent can change it.
  const [isAllowed, allow] = useConsent(token, text, language);
  // Consent is listed too, so the outcome is bound to every value that the button checks or sends.
  const voice = useOutcome<File>({ of: [token, text, language, isAllowed] });
  return (
    <>
      <Step title="توليد صوت محلي تجريبي">
        <Hint>
          {`ينطق النص المترجَم والمراجَع بصوت ${LOCAL_SPEECH_LANGUAGES[language]} عبر محرك شغّال على نفس الكمبيوتر. ما بيترجم النص ولا بيرفعه.`}
        </Hint>
        <EngineCodeField label="رمز الجلسة المحلية" name="رمز جلسة الصوت المحلية" value={token} onChange={setToken} />
        <TickBox checked={isAllowed} onChange={allow}>
          راجعت النص وبوافق على توليد صوت اصطناعي له
        </TickBox>
        <Next
          disabled={!isLocalRuntimeToken(token) || !isAllowed || !text.trim() || voice.is === "busy"}
          onClick={() => voice.run((signal) => localSynthesize(text, { token, language, signal }))}
        >
          ولّد صوت النص المراجَع محلياً
        </Next>
      </Step>
      <Results>
        {voice.is === "busy" && <Busy>عم يولّد الصوت على نفس الكمبيوتر…</Busy>}
        {voice.is === "failed" && <Alert>ما اشتغل المحرك المحلي أو رمز الجلسة غير مطابق.</Alert>}
        {voice.is === "done" && (
          <Made>
            <SoundPlayer sound={voice.value} label="اسمع صوت النص المراجَع" mine />
            {onFile && <FileActions file={voice.value} onFile={onFile} attach="تابع لإرفاق الصوت الاصطناعي" />}
          </Made>
        )}
      </Results>
    </>
  );
}
