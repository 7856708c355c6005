/*
 * Gives the sound tools one way to pick a recording: the tool holds the outcome, and the field
 * shows it with shared messages.
 */
import { type Outcome, useOutcome } from "../kit/outcome";
import { type PickedWav, WavField } from "../kit/wav";

export const useWavSource = () => useOutcome<PickedWav>();

interface WavPickerProps {
  label: string;
  source: Outcome<PickedWav>;
}

export const WavPicker = ({ label, source }: WavPickerProps) => (
  <WavField
    label={label}
    outcome={source}
    failure="اختَر ملف WAV بصيغة PCM 16-bit، ولحد دقيقة."
    busy="عم اقرأ التسجيل…"
  />
);
