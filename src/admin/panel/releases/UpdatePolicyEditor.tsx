/*
 * Shows when an update becomes compulsory and lets the admin change it. It keeps no state: policy,
 * grace and deadline are worked out from the release on each render, so a choice shows only once
 * the parent passes a changed release.
 */
import { formatDateTime } from "../../../settings/language/format";
import type { AdminRelease } from "../../../state/fresh/overview";
import { Select } from "../../../ui/choosing";
import { type Choice, Choices, Note, SubHeading } from "../../../ui/rows";
import { effectiveGrace, graceChoiceList, graceText, mandatoryAt, type UpdatePolicy, updatePolicy } from "./policy";

const POLICIES: readonly Choice<UpdatePolicy>[] = [
  { id: "required", title: "إجباري", hint: "لا يُفتح التطبيق إلا بعد تثبيت التحديث." },
  { id: "grace", title: "إجباري بعد مهلة", hint: "يظهر التحديث مع زر «لاحقاً»، ثم يصبح إجبارياً عند انتهاء المهلة." },
  { id: "optional", title: "اختياري", hint: "يظهر التحديث ويبقى زر «لاحقاً» متاحاً دائماً." },
];
const DAY_AND_CLOCK: Intl.DateTimeFormatOptions = { dateStyle: "long", timeStyle: "short" };

interface UpdatePolicyEditorProps {
  release: AdminRelease;
  disabled: boolean;
  /**
   * Minutes come with every policy, though policyActions sends none for "required" and -1 for
   * "optional".
   */
  onChange(policy: UpdatePolicy, minutes: number): void;
}

export function UpdatePolicyEditor({ release, disabled, onChange }: UpdatePolicyEditorProps) {
  const policy = updatePolicy(release);
  // An optional release holds a negative grace, which becomes 120 here; switching it to "grace"
  // thus starts at two hours.
  const grace = effectiveGrace(release);
  // 0 unless the policy is "grace" and the release is published, which hides the note below. A
  // grace of 120 gives published_at plus 7,200,000 ms.
  const requiredAt = mandatoryAt(release);
  return (
    <>
      <SubHeading>نوع التحديث</SubHeading>
      <Choices
        label="نوع التحديث"
        options={POLICIES}
        value={policy}
        disabled={disabled}
        onChange={(next) => next !== policy && onChange(next, grace)}
      />
      {policy === "grace" && (
        <Select
          label="المهلة بعد النشر"
          value={grace}
          disabled={disabled}
          onChange={({ target }) => onChange("grace", Number(target.value))}
        >
          {graceChoiceList(grace).map((minutes) => (
            <option key={minutes} value={minutes} data-tpl="">
              {graceText(minutes)}
            </option>
          ))}
        </Select>
      )}
      {requiredAt > 0 && <Note>{`يصبح إجبارياً في ${formatDateTime(requiredAt, DAY_AND_CLOCK)}`}</Note>}
    </>
  );
}
