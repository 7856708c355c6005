import { FileHeadphone } from "lucide-react";
import { type Bytes, readToolWavFile } from "../../media/sound/wav";
import { Busy } from "./face";
import { FileField } from "./files";
import type { Outcome } from "./outcome";

/** A recording that was picked. */
export interface PickedWav {
  file: File;
  bytes: Bytes;
}

interface WavFieldProps {
  label: string;
  outcome: Outcome<PickedWav>;
  /** what to say of a file that is no such recording, or can't be read */
  failure: string | ((error: unknown) => string);
  /** said while it is being read */
  busy: string;
  onPick?(file: File): void;
  /** nothing for a file that it refuses */
  read?(file: File): Promise<Bytes | null>;
}

/** Takes a WAV file of up to a minute. What it refuses fails with "unsupported". */
export function WavField({ busy, read = readToolWavFile, ...field }: WavFieldProps) {
  return (
    <>
      <FileField
        accept=".wav,audio/wav,audio/x-wav"
        icon={<FileHeadphone />}
        read={async (file) => {
          const bytes = await read(file);
          if (!bytes) throw new Error("unsupported");
          return { file, bytes };
        }}
        {...field}
      />
      {field.outcome.is === "busy" && <Busy>{busy}</Busy>}
    </>
  );
}
