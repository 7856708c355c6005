import { type ReactNode, useRef } from "react";

interface FilePickerProps {
  /** as the platform writes it: types and endings with commas between them */
  accept?: string | undefined;
  /** what the phone's own picker is for, to those who meet it by ear */
  label?: string | undefined;
  /** takes a new picture, where the phone can */
  capture?: "user" | "environment" | undefined;
  multiple?: boolean | undefined;
  /** at least one */
  onFiles(files: [File, ...File[]]): void;
  /** draws what opens it */
  children(open: () => void): ReactNode;
}

/** Lets a person choose files of the phone, the same ones again, too. */
export function FilePicker({ label, onFiles, children, ...input }: FilePickerProps) {
  const picker = useRef<HTMLInputElement>(null);
  return (
    <>
      {children(() => picker.current?.click())}
      <input
        ref={picker}
        type="file"
        hidden
        aria-label={label}
        {...input}
        onChange={({ target }) => {
          const [first, ...more] = target.files ?? [];
          target.value = "";
          if (first) onFiles([first, ...more]);
        }}
      />
    </>
  );
}
