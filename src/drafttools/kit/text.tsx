import { FilePlus } from "lucide-react";
import { useEffect, useId } from "react";
import { FilePicker } from "../../ui/FilePicker";
import { Area } from "./draft";
import { Alert } from "./face";
import { useOutcome } from "./outcome";

export const MAX_TEXT = 16_000;

// biome-ignore lint/suspicious/noControlCharactersInRegex: a file that holds them is no text
const CONTROL = /[\0-\x08\x0b\x0c\x0e-\x1f]/;

/** Reads a small plain text file; fails with the code for anything else. */
export async function readTextFile(file: File, code = "unsupported"): Promise<string> {
  const isText = /\.txt$/i.test(file.name) && (file.type === "" || file.type === "text/plain");
  if (!isText || file.size < 1 || file.size > MAX_TEXT) throw new Error(code);
  const bytes = await file.arrayBuffer();
  let text: string;
  try {
    text = new TextDecoder("utf-8", { fatal: true }).decode(bytes);
  } catch {
    throw new Error(code);
  }
  if (CONTROL.test(text)) throw new Error(code);
  return text;
}

interface TextFileFieldProps {
  /** above both; the text's own label unless given */
  title?: string;
  fileLabel: string;
  textLabel: string;
  failure: string;
  value: string;
  setValue(text: string): void;
  /** Told while a file is being read. */
  setParentBusy?(isBusy: boolean): void;
  rows?: number;
}

/** A text that is typed, pasted or read from a file. A file that can't be read leaves it as it is. */
export function TextFileField(props: TextFileFieldProps) {
  const { title, fileLabel, textLabel, failure, value, setValue, setParentBusy, rows } = props;
  const heading = useId();
  const reading = useOutcome<void>();
  const isBusy = reading.is === "busy";
  useEffect(() => setParentBusy?.(isBusy), [isBusy, setParentBusy]);

  const read = async (file: File, signal: AbortSignal) => {
    const text = await readTextFile(file);
    if (!signal.aborted) setValue(text);
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset's legend can't be laid out
    <div className="dt-file" role="group" aria-labelledby={heading}>
      <h4 id={heading}>{title ?? textLabel}</h4>
      <div className="dt-took is-first">
        <FilePicker
          accept=".txt,text/plain"
          label={fileLabel}
          onFiles={([file]) => reading.run((signal) => read(file, signal))}
        >
          {(open) => (
            <button type="button" onClick={open}>
              <FilePlus aria-hidden="true" />
              {fileLabel}
            </button>
          )}
        </FilePicker>
        <Area
          aria-label={textLabel}
          rows={rows}
          maxLength={MAX_TEXT}
          value={value}
          onChange={(text) => {
            reading.clear();
            setValue(text);
          }}
        />
      </div>
      {reading.is === "failed" && <Alert>{failure}</Alert>}
    </div>
  );
}
