/*
 * Shows a tile for each attachable item and sorts them by what their `does` holds. With a
 * `pickerLabel` the tile wraps a file input, with `take` it is a button that waits for a file, and
 * otherwise it hands a form to `onForm`. Files from both of the first two ways end in `onFile`.
 */
import type { ChangeEvent, CSSProperties, ReactNode } from "react";
import { Note } from "../../ui/rows";
import type { AttachForm } from "./forms/form";
import { ATTACH_ITEMS, type AttachItem, type FilePicker } from "./items";
import { useAsk } from "./useAsk";
import "./AttachGrid.css";

interface Props {
  disabled: boolean;
  /** why the last file wasn't taken */
  refusal: string;
  onFile(file: File): void;
  onForm(form: AttachForm): void;
}

/** All that can be attached. */
export function AttachGrid({ disabled, refusal, onFile, onForm }: Props) {
  const { ask, busy, error } = useAsk(disabled);
  // An error of the ask goes before the refusal of the last file, so one note shows at a time.
  const problem = error || refusal;
  return (
    <>
      <div className="attach-grid">
        {ATTACH_ITEMS.map((item) => {
          const { id, does } = item;
          const face = <Face {...item} />;
          if ("pickerLabel" in does)
            return (
              <Picker key={id} {...does} onFile={onFile}>
                {face}
              </Picker>
            );
          const isSource = "take" in does;
          const open = () => (isSource ? ask(async () => onFile(await does.take())) : onForm(does));
          // Only tiles that take a file are locked while one is awaited; forms can still be
          // opened.
          return (
            <button key={id} type="button" className="attach-tile" disabled={isSource && busy} onClick={open}>
              {face}
            </button>
          );
        })}
      </div>
      {busy && <p role="status">جارٍ فتح الكاميرا…</p>}
      {problem && <Note tone="error">{problem}</Note>}
    </>
  );
}

function Face({ Icon, label, tone, depth }: AttachItem) {
  return (
    <>
      <span style={{ "--tone": tone, "--depth": depth } as CSSProperties} aria-hidden="true">
        <Icon />
      </span>
      {label}
    </>
  );
}

interface PickerProps extends FilePicker, Pick<Props, "onFile"> {
  children: ReactNode;
}

function Picker({ pickerLabel, accept, capture, onFile, children }: PickerProps) {
  const choose = ({ currentTarget: picker }: ChangeEvent<HTMLInputElement>) => {
    // Has to be read before the value is emptied, which empties the file list too.
    const chosen = picker.files?.[0];
    // The same file can be chosen again.
    picker.value = "";
    if (chosen) onFile(chosen);
  };
  return (
    <label className="attach-tile">
      <input type="file" accept={accept} capture={capture} aria-label={pickerLabel} onChange={choose} />
      {children}
    </label>
  );
}
