/*
 * Two form fields for speech: a choice of language, filled from the engine's own table, and a
 * masked field for the engine's code. Neither holds state: the value comes in from the parent and
 * each change goes back through onChange.
 */
import { LOCAL_SPEECH_LANGUAGES, type SpeechLanguage } from "../../media/speech/engine";
import { Select } from "../../ui/choosing";
import { TextField } from "./TextField";

/**
 * Object.entries types its keys as plain strings, so the cast brings the language type back.
 */
const LANGUAGES = Object.entries(LOCAL_SPEECH_LANGUAGES) as [SpeechLanguage, string][];
const CODE_LENGTH = 64;

interface VoiceLanguageSelectProps {
  label: string;
  value: SpeechLanguage;
  onChange(language: SpeechLanguage): void;
}

/**
 * The cast of target.value holds because the options are made from LANGUAGES alone.
 */
export const VoiceLanguageSelect = ({ label, value, onChange }: VoiceLanguageSelectProps) => (
  <Select label={label} value={value} onChange={({ target }) => onChange(target.value as SpeechLanguage)}>
    {LANGUAGES.map(([language, name]) => (
      <option key={language} value={language}>
        {name}
      </option>
    ))}
  </Select>
);

interface EngineCodeFieldProps {
  label: string;
  /** says whose code it is where the label alone doesn't */
  name?: string;
  value: string;
  onChange(code: string): void;
}

/** Takes the code of the speech engine. It is never kept. */
export const EngineCodeField = ({ label, name, value, onChange }: EngineCodeFieldProps) => (
  <TextField
    label={label}
    aria-label={name}
    type="password"
    dir="ltr"
    autoComplete="off"
    spellCheck={false}
    maxLength={CODE_LENGTH}
    value={value}
    onChange={onChange}
  />
);
