import { type ReactNode, useState } from "react";
import { TextFileField } from "../kit/text";

interface DocTextInputProps {
  title: string;
  text: string;
  setText(text: string): void;
  /** what goes on with the text, and rests while a file is being read */
  children(isBusy: boolean): ReactNode;
}

/** The text of a document: typed, pasted or read from a file. */
export function DocTextInput({ title, text, setText, children }: DocTextInputProps) {
  const [isBusy, setBusy] = useState(false);
  return (
    <>
      <TextFileField
        title={title}
        fileLabel="اختيار ملف TXT"
        textLabel={title}
        failure="اختَر ملف TXT صالح وبحجم أقصاه ١٦ كيلوبايت."
        rows={4}
        value={text}
        setValue={setText}
        setParentBusy={setBusy}
      />
      {children(isBusy)}
    </>
  );
}
