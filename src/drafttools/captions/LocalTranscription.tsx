/*
 * Draws the form for the local engine: session code, language, permission, and one button that
 * starts or stops. It holds no state; each edit goes up through onChange as a complete new
 * settings object, and the owner runs the engine.
 */
import { Square } from "lucide-react";
import { isLocalRuntimeToken, type SpeechLanguage } from "../../media/speech/engine";
import { Pill } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { Hint, Next, Step } from "../kit/face";
import { EngineCodeField, VoiceLanguageSelect } from "../kit/speech";

export interface EngineSettings {
  token: string;
  language: SpeechLanguage;
  /**
   * Permission for the settings as they stand. Changing the token or the language sends it up as
   * false, so it has to be given again.
   */
  isAllowed: boolean;
}

interface LocalTranscriptionProps {
  settings: EngineSettings;
  onChange(settings: EngineSettings): void;
  hasRecording: boolean;
  /**
   * True for any reading under way, also that of a caption file. Starting is then disabled, while
   * the stop button appears only if isRunning is true too.
   */
  isBusy: boolean;
  /** It is the engine that is busy. */
  isRunning: boolean;
  onStart(): void;
  onStop(): void;
}

/** Lets the speech engine of this very computer write the recording down. */
export function LocalTranscription(props: LocalTranscriptionProps) {
  const { settings, onChange, hasRecording, isBusy, isRunning, onStart, onStop } = props;
  const { token, language, isAllowed } = settings;
  // Starting needs four things at once: a recording, nothing busy, the permission, and a token
  // whose form isLocalRuntimeToken accepts. The last says nothing about whether the engine will
  // take it.
  return (
    <Step title="تفريغ مباشر بمحرك الكمبيوتر المحلي">
      <Hint>
        تجريبي: إذا شغّلت محرك Whisper على نفس الكمبيوتر، بتقدر تعالج التسجيل المختار هون بلا ملف تفريغ مسبق. الدقة مو
        مضمونة، ونتيجة العربية ممكن تغلط بالكلمات.
      </Hint>
      <EngineCodeField
        label="رمز جلسة التفريغ المحلية"
        value={token}
        onChange={(token) => onChange({ token, language, isAllowed: false })}
      />
      <VoiceLanguageSelect
        label="لغة التفريغ المحلي"
        value={language}
        onChange={(language) => onChange({ token, language, isAllowed: false })}
      />
      <TickBox
        disabled={!hasRecording}
        checked={isAllowed}
        onChange={(isAllowed) => onChange({ token, language, isAllowed })}
      >
        عندي إذن بمعالجة التسجيل المختار بمحرك الكمبيوتر المحلي
      </TickBox>
      {isRunning ? (
        <Pill icon={<Square aria-hidden="true" />} onClick={onStop}>
          أوقف التفريغ المحلي
        </Pill>
      ) : (
        <Next disabled={!hasRecording || isBusy || !isAllowed || !isLocalRuntimeToken(token)} onClick={onStart}>
          فرّغ التسجيل محلياً الآن
        </Next>
      )}
    </Step>
  );
}
