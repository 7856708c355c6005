/*
 * Draws a form button that opens the file picker and, once a file is chosen, shows its name and
 * size in place of the label. It keeps no state of its own: the choice goes up through `onFile`,
 * and the button changes only when the parent hands it back as `file`.
 */
import type { ReactNode } from "react";
import { formatBytes } from "../../settings/language/format";
import { FilePicker } from "../../ui/FilePicker";
import { noI18n } from "../../ui/noI18n";
import "./FileField.css";

interface FileFieldProps {
  id?: string;
  accept: string;
  /** what it is for */
  label: string;
  icon: ReactNode;
  /** the chosen one, with its size where that matters */
  file?: (Pick<File, "name"> & { size?: number }) | undefined;
  disabled?: boolean;
  onFile(file: File): void;
}

/** The place in a form for one file. */
export function FileField({ id, accept, label, icon, file, disabled, onFile }: FileFieldProps) {
  // Of the picked files only the first is handed on. A size of 0 is still shown, as only an
  // undefined one is left out.
  return (
    <FilePicker accept={accept} label={label} onFiles={([chosen]) => onFile(chosen)}>
      {(open) => (
        <button
          id={id}
          type="button"
          className={file ? "zv-apk has-file" : "zv-apk"}
          disabled={disabled}
          onClick={open}
        >
          {icon}
          {file ? (
            <span {...noI18n(true)}>
              <bdi dir="ltr">{file.name}</bdi>
              {file.size !== undefined && (
                <>
                  {" · "}
                  <bdi>{formatBytes(file.size)}</bdi>
                </>
              )}
            </span>
          ) : (
            <span>{label}</span>
          )}
        </button>
      )}
    </FilePicker>
  );
}
