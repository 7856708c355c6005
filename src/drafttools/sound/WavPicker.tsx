import type { Outcome } from "../kit/outcome";
import { type PickedWav, WavField } from "../kit/wav";

interface WavPickerProps {
  label: string;
  source: Outcome<PickedWav>;
}

export const WavPicker = ({ label, source }: WavPickerProps) => (
  <WavField
    label={label}
    outcome={source}
    failure={"اختَر ملف WAV بصيغة PCM \u200f16-bit، ولحد دقيقة."}
    busy="عم اقرأ التسجيل…"
  />
);
