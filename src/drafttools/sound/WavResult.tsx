/*
 * Lets a person hear a finished recording, save it and attach it. The excerpt tool passes no
 * onFile, so that may be undefined here.
 */
import type { ToolHost } from "../kit/contract";
import { Made } from "../kit/face";
import { FileActions, SoundPlayer } from "../kit/files";

/** A recording that a tool has made. */
export function WavResult({ file, onFile }: { file: File } & Pick<ToolHost, "onFile">) {
  return (
    <Made title="النسخة الجاهزة">
      <SoundPlayer mine sound={file} label="اسمع النسخة" />
      <FileActions file={file} onFile={onFile} attach="تابع لإرفاق النسخة" save="نزّل نسخة WAV" />
    </Made>
  );
}
