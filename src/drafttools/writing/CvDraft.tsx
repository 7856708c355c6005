/*
 * Collects the fields of a CV, builds one text from them on request and offers it for the draft.
 * `buildCv` gets the values as they stand when the button is pressed, and `of` names them as what
 * the outcome rests on. Empty fields are only pointed out, but without a name or a role the text
 * is empty and an alert takes the place of the preview. Adding the text empties the form and shows
 * a note that lasts until the next edit or build.
 */
import { useState } from "react";
import type { ToolHost } from "../kit/contract";
import { Area } from "../kit/draft";
import { Alert, Hint, Made, Next, Reading, Results, Said, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { buildCv, CV_FIELDS, type CvField, EMPTY_CV } from "./cv";
import { SuggestionPreview } from "./SuggestionPreview";

const FIELDS = Object.entries(CV_FIELDS) as [CvField, string][];
const isOneLine = (field: CvField) => field === "name" || field === "role";

/** Arranges a CV of what one tells of oneself. */
export function CvDraft({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [values, setValues] = useState(EMPTY_CV);
  // Kept apart from the outcome, because `clear` changes the very values that the outcome is `of`.
  const [isAdded, setAdded] = useState(false);
  const cv = useOutcome<ReturnType<typeof buildCv>>({ of: [values] });

  const change = (field: CvField, text: string) => {
    setValues({ ...values, [field]: text });
    setAdded(false);
  };
  // Sets the values directly and not through `change`, which would put the note out again.
  const clear = () => {
    setValues(EMPTY_CV);
    setAdded(true);
  };
  return (
    <>
      <Step>
        <Hint>رتّب سيرة ذاتية بالمعلومات اللي بتكتبها أنت. ما بنضيف خبرات أو مؤهلات من عندنا.</Hint>
        {FIELDS.map(([field, label]) => (
          <Area
            key={field}
            label={label}
            rows={isOneLine(field) ? 1 : 2}
            maxLength={isOneLine(field) ? 100 : 380}
            value={values[field]}
            onChange={(text) => change(field, text)}
          />
        ))}
        <Next
          onClick={() => {
            setAdded(false);
            cv.run(() => buildCv(values));
          }}
        >
          راجع السيرة
        </Next>
      </Step>
      <Results>
        {cv.is === "done" && (
          <Made title="مراجعة السيرة">
            {cv.value.missing.length > 0 && (
              <Reading>{`حقول ممكن تراجعها: ${cv.value.missing.map((field) => CV_FIELDS[field]).join("، ")}`}</Reading>
            )}
            {cv.value.text ? (
              <SuggestionPreview text={cv.value.text} draft={draft} onAdd={onAdd} clear={clear} />
            ) : (
              <Alert>الاسم والمجال مطلوبين قبل المعاينة.</Alert>
            )}
          </Made>
        )}
        {isAdded && <Said>انضافت السيرة للمسودة، ما انبعت.</Said>}
      </Results>
    </>
  );
}
