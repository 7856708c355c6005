import { ArrowDownToLine, ArrowUpFromLine } from "lucide-react";
import { type ComponentProps, type CSSProperties, useState } from "react";
import { LONGEST_MESSAGE } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { TextArea } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "./contract";
import { Alert, Hint, Next, Said, Warning } from "./face";
import { comeIntoSight } from "./sight";

/** Whether a text has room on a new line under the draft. */
export function fitsDraft(draft: string, text: string): boolean {
  const before = draft.trimEnd();
  return before.length + (before ? 1 : 0) + text.length <= LONGEST_MESSAGE;
}

/** The same where each space that was typed counts. */
export const fitsDraftAsTyped = (draft: string, text: string): boolean =>
  draft.length + 1 + text.length <= LONGEST_MESSAGE;

interface AreaProps extends Omit<ComponentProps<typeof TextArea>, "onChange"> {
  value: string;
  onChange(text: string): void;
  rows?: number;
}

/** A text area that begins with one line and grows to its rows. */
export function Area({ rows = 3, onChange, ...area }: AreaProps) {
  // Half an emoji is never left at the end.
  const isFull = area.value.length >= (area.maxLength ?? Number.POSITIVE_INFINITY) - 1;
  return (
    <>
      {/* The browser cuts what is pasted, and doesn't say so. Under the field the next touch would cover this. */}
      {isFull && <Warning ref={comeIntoSight}>الحقل مليان. إذا كان النص أطول، فآخره ناقص هون.</Warning>}
      <TextArea
        dir="auto"
        rows={rows}
        style={{ "--rows": rows } as CSSProperties}
        onChange={({ target }) => onChange(target.value)}
        {...area}
      />
    </>
  );
}

interface DraftTextFieldProps extends AreaProps {
  draft: string;
  /** what is taken of the draft; all of it unless given, if it fits */
  take?: string;
  /** on the button that takes it */
  takeLabel?: string;
}

/** A text area that can take over what is written in the composer. */
export function DraftTextField({ draft, take, takeLabel, ...area }: DraftTextFieldProps) {
  const isTooLong = take === undefined && draft.length > (area.maxLength ?? draft.length);
  const text = take ?? draft;
  return (
    <>
      <div className="dt-took">
        <Area {...area} />
        <button type="button" disabled={isTooLong || !text.trim()} onClick={() => area.onChange(text)}>
          <ArrowUpFromLine aria-hidden="true" />
          {takeLabel ?? "استعمل نص المسودة"}
        </button>
      </div>
      {isTooLong && <Hint>المسودة أطول من هالحقل. اكتب المهم منها هون.</Hint>}
    </>
  );
}

/** A text as it will stand in the draft. */
export const DraftText = ({ children }: { children: string }) => (
  <pre className="dt-draft" dir="auto" {...noI18n(true)}>
    {children}
  </pre>
);

interface AddToDraftProps extends Pick<ToolHost, "draft" | "onAdd"> {
  text: string;
  /** on the button */
  label?: string;
  fits?: typeof fitsDraft;
  /** Told after it was added. A result that goes then takes the note with it: say it yourself, with `Said`. */
  onAdded?(): void;
  /** Another text stands above it that one would rather take. */
  isSecond?: boolean;
}

/** Puts a text into the draft, where it has room. */
export function AddToDraft(props: AddToDraftProps) {
  const { text, draft, onAdd, label = "أضف للمسودة", fits = fitsDraft, onAdded, isSecond } = props;
  const button = {
    icon: <ArrowDownToLine aria-hidden="true" />,
    disabled: !fits(draft, text),
    onClick() {
      onAdd(text);
      onAdded?.();
    },
  };
  return (
    <>
      {!fitsDraft(draft, text) && <DraftIsFull />}
      {isSecond ? <Pill {...button}>{label}</Pill> : <Next {...button}>{label}</Next>}
    </>
  );
}

/** why there is nothing to look through */
export const DraftIsEmpty = () => <Hint>المسودة فاضية. اكتب رسالتك بالأول.</Hint>;

/** why a text can't be added */
export const DraftIsFull = () => <Alert>المسودة والتعديل مع بعض بيتجاوزوا حد الرسالة.</Alert>;

interface ForDraftProps extends Omit<AddToDraftProps, "isSecond"> {
  /** said once it was added, for as long as the text stands here */
  added?: string;
}

/** A text as it will stand in the draft, and the button that puts it there. */
export function ForDraft({ added, onAdded, ...add }: ForDraftProps) {
  const [addedText, setAddedText] = useState<string>();
  const note = () => {
    setAddedText(add.text);
    onAdded?.();
  };
  return (
    <>
      <DraftText>{add.text}</DraftText>
      <AddToDraft {...add} onAdded={note} />
      {added && addedText === add.text && <Said>{added}</Said>}
    </>
  );
}
