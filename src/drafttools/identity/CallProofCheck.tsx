/*
 * Checks a signed proof of a call session against values the person pastes in. The button is open
 * once all the fields hold text; verifyCallProof then examines the input, and admitProof turns its
 * result into the final verdict with the help of the proofs already used. The verdict picks one of
 * the fixed sentences, and only "valid" is shown as a success.
 */
import { useState } from "react";
import { Area } from "../kit/draft";
import { Hint, Made, Next, Results, Said, Step, Warning } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { admitProof, CALL_PROOF_FIELDS, type CallProofInput, verifyCallProof } from "./callProof";

const EMPTY: CallProofInput = { expected: "", presented: "", publicKey: "", pin: "", signature: "" };

/**
 * Typed by what admitProof can return, so a new status there won't compile until it has a sentence
 * here.
 */
const VERDICTS: Record<ReturnType<typeof admitProof>, string> = {
  valid: "التوقيع مطابق للمفتاح المثبت ولتحدّي الجلسة المتوقع.",
  "not-pinned": "بصمة المفتاح المقدم مو مطابقة للبصمة المثبتة.",
  mismatch: "التحدّي أو معلومات الجلسة مو نفس القيم المتوقعة.",
  expired: "تحدّي الجلسة منتهي أو مدته غير مدعومة.",
  invalid: "التوقيع أو أحد المدخلات غير صالح.",
  repeat: "هالبرهان استُخدم ضمن جلسة الأدوات الحالية.",
};

/** Checks who has signed a call, by a key that was pinned before. */
export function CallProofCheck() {
  const [input, setInput] = useState(EMPTY);
  // Kept in state without a setter, so the same Set lasts as long as the component is mounted. A
  // new mount starts with an empty one and knows of no earlier proof.
  const [used] = useState(() => new Set<string>());
  const verdict = useOutcome<ReturnType<typeof admitProof>>({ of: [input] });

  const check = () =>
    verdict.run(async (signal) => {
      // The signal is read only after this wait, because it may be aborted while the check runs.
      // In that case the set of used proofs isn't touched.
      const proof = await verifyCallProof(input);
      // One that nobody was told of may be shown again.
      return signal.aborted ? proof.status : admitProof(proof, used);
    });
  return (
    <>
      <Step>
        <Hint>
          تحقّق من برهان موقّع ومفتاح عام أخذت بصمته مسبقاً من مصدر موثوق. هاد ما بيتصل بمكالمة وما بيثبت هوية صاحب الصوت
          أو بيكشف التزييف.
        </Hint>
        <Hint>
          حقول الجلسة: caller, recipient, callId, challenge, expiresAt (ميلي ثانية). التحدّي لازم يكون جديد وصلاحيته حتى
          ٦٠ ثانية.
        </Hint>
        {CALL_PROOF_FIELDS.map(([field, label, maxLength]) => (
          <Area
            key={field}
            label={label}
            dir="ltr"
            rows={2}
            spellCheck={false}
            autoCapitalize="off"
            maxLength={maxLength}
            value={input[field]}
            onChange={(text) => setInput({ ...input, [field]: text })}
          />
        ))}
        <Next disabled={verdict.is === "busy" || Object.values(input).some((text) => !text.trim())} onClick={check}>
          تحقّق من برهان الجلسة
        </Next>
      </Step>
      <Results>
        {verdict.is === "done" && (
          <Made title="نتيجة برهان الجلسة">
            {verdict.value === "valid" ? <Said>{VERDICTS.valid}</Said> : <Warning>{VERDICTS[verdict.value]}</Warning>}
          </Made>
        )}
      </Results>
    </>
  );
}
