/*
 * Fills named fields with values found in a document, by way of a preview: found values reach the
 * fields only when the user applies them. The text and the fields live in FormFillTool; Fields
 * edits the list and Preview shows what matchFormFields found, both reporting back through
 * callbacks. Edits go through changeText or changeFields, which also take down the note that the
 * form was filled. The finished form isn't stored, but written anew from the fields at each
 * render.
 */
import { Plus, Trash2 } from "lucide-react";
import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import { Aside } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { ForDraft } from "../kit/draft";
import { Alert, Hint, Made, Next, Pair, Reading, Results, Said, Step } from "../kit/face";
import { Group } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { DocTextInput } from "./DocTextInput";
import { type FormField, type FormMatch, MAX_FIELDS, MAX_LABEL, matchFormFields, writeForm } from "./forms";

/**
 * The same bound as in FILLED_LINE in forms.ts, which takes one character plus up to 199 more as a
 * value.
 */
const MAX_VALUE = 200;

/** Fills in a form with what a document says. */
export function FormFillTool({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [text, setText] = useState("");
  // Starts with one empty field and never drops below one, as Fields offers removal only while
  // there are two or more. The next id in Fields depends on that.
  const [fields, setFields] = useState<FormField[]>([{ id: 1, label: "", value: "" }]);
  // True from the moment a preview is applied until the next edit or the next look at the
  // document.
  const [isFilled, setFilled] = useState(false);
  // A done outcome can hold undefined, when matchFormFields turns its input down. That draws the
  // alert, while a match without hits still opens the preview.
  const match = useOutcome<FormMatch | undefined>({ of: [text, fields] });
  // Empty while no field has both a name and a value, and then the section with the form isn't
  // drawn.
  const form = writeForm(fields);
  // A value of spaces alone counts as lacking. While one is lacking, the button that looks in the
  // document is the main one; after that it turns quiet.
  const lacksValue = fields.some(({ value }) => !value.trim());

  const changeText = (next: string) => {
    setText(next);
    setFilled(false);
  };
  const changeFields = (next: FormField[]) => {
    setFields(next);
    setFilled(false);
  };
  // Sets the fields directly, since changeFields is for edits and clears the note that is put up
  // here.
  const fill = (hits: FormMatch["hits"]) => {
    // A field without a hit keeps what was typed in it. With a hit for id 1 alone, field 1 takes
    // the found value and field 2 stays as it was.
    setFields(fields.map((field) => ({ ...field, value: hits.get(field.id) ?? field.value })));
    setFilled(true);
  };
  return (
    <>
      <Step>
        <Hint>
          سمّي الحقول اللي بدك تعبّيها، والمستند لازم يكون فيه أسطر مثل «الاسم: سارة». ما في رفع ولا إرسال تلقائي.
        </Hint>
        <DocTextInput title="نص مستند الاستمارة" text={text} setText={changeText}>
          {(isBusy) => (
            <>
              <Fields fields={fields} onChange={changeFields} />
              <Next
                kind={lacksValue ? "main" : "quiet"}
                still={!lacksValue}
                disabled={isBusy || !text.trim() || fields.some(({ label }) => !label.trim())}
                onClick={() => {
                  setFilled(false);
                  match.run(() => matchFormFields(text, fields));
                }}
              >
                عاين تعبئة الحقول
              </Next>
            </>
          )}
        </DocTextInput>
      </Step>
      <Results>
        {match.is === "done" && !match.value && <Alert>أسماء الحقول لازم تكون مختلفة وتحتوي أحرف وأرقام فقط.</Alert>}
        {match.is === "done" && match.value && <Preview match={match.value} fields={fields} onFill={fill} />}
        {isFilled && <Said>انعبّت الحقول المختارة. فيك تعدّلها، وما انبعت شي.</Said>}
      </Results>
      {form && (
        <Made title="الاستمارة">
          <ForDraft text={form} draft={draft} onAdd={onAdd} label="أضف الاستمارة للمسودة" />
        </Made>
      )}
    </>
  );
}

function Fields({ fields, onChange }: { fields: FormField[]; onChange(fields: FormField[]): void }) {
  // One above the highest id, not the length plus one: with ids 1 and 3 left after a removal, the
  // length would give 3 again and two fields would share a key. An empty list would give minus
  // infinity, so there must be a field.
  const nextId = Math.max(...fields.map(({ id }) => id)) + 1;
  // Finds the field by its id, as its place shifts when one above it is removed. The list and the
  // changed field are new objects, so React sees the change.
  const change = (id: number, next: Partial<FormField>) =>
    onChange(fields.map((field) => (field.id === id ? { ...field, ...next } : field)));
  return (
    <>
      {fields.map(({ id, label, value }, at) => (
        <Group key={id} title={`حقل ${at + 1}`}>
          <Pair>
            <TextField
              label={`اسم الحقل ${at + 1}`}
              maxLength={MAX_LABEL}
              value={label}
              onChange={(label) => change(id, { label })}
            />
            <TextField
              label={`قيمة الحقل ${at + 1}`}
              maxLength={MAX_VALUE}
              value={value}
              onChange={(value) => change(id, { value })}
            />
          </Pair>
          {fields.length > 1 && (
            <Aside
              icon={<Trash2 aria-hidden="true" />}
              onClick={() => onChange(fields.filter((field) => field.id !== id))}
            >{`احذف الحقل ${at + 1}`}</Aside>
          )}
        </Group>
      ))}
      <Aside
        icon={<Plus aria-hidden="true" />}
        disabled={fields.length >= MAX_FIELDS}
        onClick={() => onChange([...fields, { id: nextId, label: "", value: "" }])}
      >
        أضف حقل جديد
      </Aside>
    </>
  );
}

interface PreviewProps {
  match: FormMatch;
  fields: FormField[];
  /**
   * Gets back the very hits that were shown, so what is applied is what the user has seen.
   */
  onFill(hits: FormMatch["hits"]): void;
}

/**
 * Shows the hits in the order of the fields. Names without exactly one value are listed for typing
 * by hand, and with no hits at all there is nothing to apply and the button rests.
 */
function Preview({ match: { hits, review }, fields, onFill }: PreviewProps) {
  return (
    <Made title="معاينة التعبئة">
      <Reading>
        {fields
          .filter(({ id }) => hits.has(id))
          .map(({ id, label }) => (
            <p key={id} {...noI18n(true)}>
              <b>{label}</b>: <bdi>{hits.get(id)}</bdi>
            </p>
          ))}
        {review.length > 0 && (
          <p>
            ما لقيت قيمة واحدة مؤكدة لـ <bdi {...noI18n(true)}>{review.join("، ")}</bdi>. اكتب القيمة بإيدك إذا بدك.
          </p>
        )}
      </Reading>
      <Next disabled={hits.size === 0} onClick={() => onFill(hits)}>
        طبّق القيم على الاستمارة
      </Next>
    </Made>
  );
}
