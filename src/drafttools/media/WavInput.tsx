/*
 * Gives the sound tools one shared way to pick a WAV file, with the same wording for refusals and
 * for reading errors.
 */
import { type Outcome, useOutcome } from "../kit/outcome";
import { type PickedWav, WavField } from "../kit/wav";

/**
 * Depends on nothing, so a pick stays until the next one or until the component goes away.
 */
export const useWavSelection = () => useOutcome<PickedWav>();

interface WavInputProps {
  label: string;
  source: Outcome<PickedWav>;
}

export const WavInput = ({ label, source }: WavInputProps) => (
  <WavField
    label={label}
    outcome={source}
    failure={(error) =>
      error instanceof Error && error.message === "unsupported"
        ? "اختَر WAV بصيغة PCM 16-bit، ومدته دقيقة أو أقل."
        : "ما قدرت أقرأ الملف."
    }
    busy="عم اقرأ الملف…"
  />
);
