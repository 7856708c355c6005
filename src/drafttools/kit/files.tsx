import { Download, FileUp, Paperclip } from "lucide-react";
import { type ReactNode, type Ref, useLayoutEffect, useRef } from "react";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { AudioMessage } from "../../media/voice/AudioMessage";
import { Pill } from "../../ui/buttons";
import { FilePicker } from "../../ui/FilePicker";
import { noI18n } from "../../ui/noI18n";
import { Alert } from "./face";
import type { Outcome } from "./outcome";
import { bringToTop } from "./sight";

interface FileButtonProps {
  label: string;
  accept?: string | undefined;
  /** takes a new picture, where the phone can */
  capture?: "environment" | undefined;
  icon?: ReactNode;
  disabled?: boolean | undefined;
  multiple?: boolean;
  ref?: Ref<HTMLButtonElement>;
  onFiles(files: [File, ...File[]]): void;
}

/** The line on which files are picked. */
export function FileButton({ icon = <FileUp />, disabled, ref, ...picker }: FileButtonProps) {
  return (
    <FilePicker {...picker}>
      {(open) => (
        <button ref={ref} type="button" className="dt-pick" disabled={disabled} onClick={open}>
          <span className="dt-pick-ico" aria-hidden="true">
            {icon}
          </span>
          {picker.label}
        </button>
      )}
    </FilePicker>
  );
}

interface FileFieldProps<Value> {
  label: string;
  accept?: string;
  capture?: "environment";
  icon?: ReactNode;
  disabled?: boolean;
  /** where what the file holds is kept */
  outcome: Outcome<Value>;
  read(file: File, signal: AbortSignal): Value | Promise<Value>;
  /** what to say of a file that can't be read */
  failure: string | ((error: unknown) => string);
  /** Told of each choice, before the file is read. */
  onPick?(file: File): void;
}

/** Takes one file and reads it. Of two choices the later one counts, whichever is read first. */
export function FileField<Value>(props: FileFieldProps<Value>) {
  const { label, accept, capture, icon, disabled, outcome, read, failure, onPick } = props;
  const row = useRef<HTMLButtonElement>(null);
  const isRead = outcome.is === "done";
  // What can be done with the file stands below.
  useLayoutEffect(() => {
    if (isRead) bringToTop(row.current);
  }, [isRead]);
  return (
    <>
      <FileButton
        ref={row}
        {...{ label, accept, capture, icon, disabled }}
        onFiles={([file]) => {
          onPick?.(file);
          outcome.run((signal) => read(file, signal));
        }}
      />
      {outcome.is === "failed" && <Alert>{typeof failure === "string" ? failure : failure(outcome.error)}</Alert>}
    </>
  );
}

interface SoundPlayerProps {
  sound: Blob;
  /** what it is, as in "اسمع التسجيل الأصلي" */
  label: string;
  /** It was made to be sent, and wears the person's own bubble already. */
  mine?: boolean;
  /** gets the element that plays; `usePlaybackTime` follows it */
  player?: Ref<HTMLAudioElement>;
  /** 1 unless given */
  speed?: number;
  /** above it, as the words that it says */
  children?: ReactNode;
}

/** Plays one sound, and makes way for others and for a call. */
export function SoundPlayer({ sound, label, mine, player, speed = 1, children }: SoundPlayerProps) {
  const url = useObjectUrl(sound);
  return (
    <figure className={mine ? "dt-player is-mine" : "dt-player"}>
      {children}
      {url && <AudioMessage key={url} voice plain url={url} blob={sound} name={label} player={player} speed={speed} />}
      <figcaption>{label}</figcaption>
    </figure>
  );
}

interface FileActionsProps {
  file: File;
  /** hands it to the review of what is to be sent */
  onFile?: ((file: File) => void) | undefined;
  attach?: string;
  /** Without it the file isn't offered to be saved. */
  save?: string;
}

/** What can be done with a file that a tool has made. */
export function FileActions({ file, onFile, attach = "متابعة للإرفاق", save }: FileActionsProps) {
  const url = useObjectUrl(save ? file : undefined);
  return (
    <div className="dt-acts">
      {onFile && (
        <Pill kind="main" icon={<Paperclip aria-hidden="true" />} onClick={() => onFile(file)}>
          {attach}
        </Pill>
      )}
      {url && (
        <a className="zv-pill is-quiet" href={url} download={file.name}>
          <Download aria-hidden="true" />
          {save}
        </a>
      )}
    </div>
  );
}

/** The name of a file that was picked. */
export const FileName = ({ file }: { file: File }) => (
  <bdi className="dt-file-name" {...noI18n(true)}>
    {file.name}
  </bdi>
);
