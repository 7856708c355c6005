/*
 * Joins a text area and a file picker over one text that the parent owns. A picked file is read in
 * an outcome, which supplies the busy state and the failure alert, while the text itself goes out
 * through setValue. Typing ends a read that is still under way.
 */
import { FilePlus } from "lucide-react";
import { useEffect, useId } from "react";
import { FilePicker } from "../../ui/FilePicker";
import { Area } from "./draft";
import { Alert } from "./face";
import { useOutcome } from "./outcome";
import { DOC_TEXT_LIMIT, readTextFile } from "./textFile";

interface TextFileFieldProps {
  title: string;
  fileLabel?: string;
  textLabel?: string;
  failure?: string;
  value: string;
  setValue(text: string): void;
  /** Told while a file is being read. */
  setParentBusy?(isBusy: boolean): void;
  rows?: number;
}

/** A text that is typed, pasted or read from a file. A file that can't be read leaves it as it is. */
export function TextFileField(props: TextFileFieldProps) {
  const { title, value, setValue, setParentBusy, rows } = props;
  const { fileLabel = `ملف ${title}`, textLabel = `نص ${title}` } = props;
  const { failure = "الملف لازم يكون TXT صالح وحجمه ١٦ كيلوبايت أو أقل." } = props;
  const heading = useId();
  const reading = useOutcome<void>();
  const isBusy = reading.is === "busy";
  // Runs after a change of isBusy, and again when the parent passes another function, so a stable
  // one saves needless calls.
  useEffect(() => setParentBusy?.(isBusy), [isBusy, setParentBusy]);

  // readTextFile takes no signal and runs to its end. The check afterwards keeps the text of an
  // earlier pick from replacing a newer one, or what was typed since.
  const read = async (file: File, signal: AbortSignal) => {
    const text = await readTextFile(file);
    if (!signal.aborted) setValue(text);
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset's legend can't be laid out
    <div className="dt-file" role="group" aria-labelledby={heading}>
      <h4 id={heading}>{title}</h4>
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
          maxLength={DOC_TEXT_LIMIT}
          value={value}
          onChange={(text) => {
            // Aborts a running read before the typed text is set; otherwise the file would
            // overwrite it on arrival. It also takes down the alert of a failed read.
            reading.clear();
            setValue(text);
          }}
        />
      </div>
      {reading.is === "failed" && <Alert>{failure}</Alert>}
    </div>
  );
}
