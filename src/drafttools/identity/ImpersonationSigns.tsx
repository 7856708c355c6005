/*
 * Compares the names and pictures of two records and words the result as hints, not as proof. Both
 * records live in the parent and are edited through RecordFields; compareRecords gets them along
 * with the device's hash function once permission is ticked and canCompare agrees. The answer
 * holds one finding for names and one for pictures, and Signs puts each into a sentence.
 */
import { useState } from "react";
import { device } from "../../core/app";
import { TickBox } from "../../ui/choosing";
import { Alert, Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { FileName } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { PictureField } from "./PictureField";
import { canCompare, compareRecords, type Likeness, LONGEST_NAME, type PersonRecord } from "./records";

/** Compares what two accounts show of themselves. */
export function ImpersonationSigns() {
  const [one, setOne] = useState<PersonRecord>({ name: "" });
  const [other, setOther] = useState<PersonRecord>({ name: "" });
  const [isAllowed, setAllowed] = useState(false);
  // The permission is listed with the two records, because a result belongs to all three: the
  // comparison was made with that consent and those values.
  const likeness = useOutcome<Likeness>({ of: [one, other, isAllowed] });
  return (
    <>
      <Hint>
        قارن سجلّين مسموح إلك تستخدمهن. الأسماء بتتطابق بعد توحيد الكتابة، والصور بتنقارن كملفات متطابقة، من دون تعرّف على
        الوجه أو إثبات هوية الشخص.
      </Hint>
      <RecordFields number={1} record={one} onChange={setOne} />
      <RecordFields number={2} record={other} onChange={setOther} />
      <Step>
        <TickBox checked={isAllowed} onChange={setAllowed}>
          عندي إذن لمقارنة هالسجلّين
        </TickBox>
        <Next
          disabled={!isAllowed || !canCompare(one, other) || likeness.is === "busy"}
          onClick={() => likeness.run(() => compareRecords(one, other, device.sha256))}
        >
          قارن السجلّين على الجهاز
        </Next>
      </Step>
      <Results>
        {likeness.is === "done" && <Signs {...likeness.value} />}
        {likeness.is === "failed" && <Alert>ما اكتمل فحص الصورة على الجهاز.</Alert>}
      </Results>
    </>
  );
}

interface RecordFieldsProps {
  number: 1 | 2;
  record: PersonRecord;
  onChange(record: PersonRecord): void;
}

/**
 * Keeps no state of its own. Each change hands back a whole new record with the other half carried
 * over, so typing a name doesn't lose the picture. The parent must store what it gets, or the
 * fields would stay as they were.
 */
function RecordFields({ number, record, onChange }: RecordFieldsProps) {
  const { name, picture } = record;
  return (
    <Step title={`السجل ${number}`}>
      <TextField
        label={`اسم السجل ${number}`}
        maxLength={LONGEST_NAME}
        value={name}
        onChange={(name) => onChange({ name, picture })}
      />
      <PictureField
        label={`صورة السجل ${number}`}
        failure="الصورة غير مدعومة أو أكبر من ٨ ميغابايت."
        onChange={(picture) => onChange({ name, picture })}
      />
      {picture && <FileName file={picture} />}
    </Step>
  );
}

/**
 * The two findings are independent: names may agree while the pictures differ or weren't compared
 * at all. The closing sentence stands under every result, even when both agree.
 */
function Signs({ names, pictures }: Likeness) {
  return (
    <Made title="نتيجة مقارنة السجلات">
      <Reading>
        <p>{say(names, "الأسماء ما انقارنت.", "الأسماء بتتطابق كتابياً.", "الأسماء المكتوبة مختلفة.")}</p>
        <p>
          {say(
            pictures,
            "الصور ما انقارنت.",
            "الملفّين متطابقين بايت ببايت بحسب البصمة.",
            "ملفّا الصورة مختلفين، ممكن بسبب التعديل أو الضغط.",
          )}
        </p>
        <p>هالقرائن مو إثبات إن الشخص نفسه أو إن الحساب مزيف.</p>
      </Reading>
    </Made>
  );
}

/**
 * undefined means "not compared" and must be tested first, because a plain truth test would report
 * it as different. For names, true says they match, false that they differ, and undefined that no
 * comparison took place.
 */
const say = (isSame: boolean | undefined, unknown: string, same: string, different: string): string =>
  isSame === undefined ? unknown : isSame ? same : different;
