import { useState } from "react";
import { api } from "../../../core/app";
import { intlLocale, languageBase } from "../../../settings/language/language";
import type { Notify } from "../../../state/actions";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { Select } from "../../../ui/choosing";
import { Dialog } from "../../../ui/Dialog";
import { Actions, Field } from "../../../ui/fields";
import { useDeeds } from "../../kit/deeds";
import { isolate } from "../../kit/texts";

const SCOPES = {
  account: "الحساب فقط",
  device: "الجهاز (كل حساب عليه)",
  ip: "الشبكة IP",
  all: "الحساب + الجهاز + الشبكة",
} as const;

/** In hours; 0 never ends. */
const TERMS = [
  { hours: 0, name: "دائم" },
  { hours: 1, name: "ساعة", unit: "hour" },
  { hours: 24, name: "يوم", unit: "day" },
  { hours: 168, name: "أسبوع", unit: "week" },
  { hours: 720, name: "شهر", unit: "month" },
] as const;

/** The Arabic words mean "hours" and "days" elsewhere, so other languages take theirs from the platform. */
function termName(term: (typeof TERMS)[number], language = languageBase()): string {
  if (language === "ar" || !("unit" in term)) return term.name;
  const style = { style: "unit", unit: term.unit, unitDisplay: "long" } as const;
  return new Intl.NumberFormat(intlLocale(language), style).format(1);
}

interface BanDialogProps {
  person: AdminUserRow;
  notify: Notify;
  onClose(): void;
  /** loads the overview anew */
  onDone(): Promise<void>;
}

export function BanDialog({ person: { id, name }, notify, onClose, onDone }: BanDialogProps) {
  const [scope, setScope] = useState("account");
  const [hours, setHours] = useState(0);
  const [reason, setReason] = useState("");
  const { perform, busy } = useDeeds({ notify, onChanged: onDone });
  const ban = () =>
    void perform({
      run: () => api<{ note?: string }>("/admin", { action: "ban-user", id, scope, hours, reason }),
      success: ({ note }) => note || "تم الحظر.",
      failure: "تعذر الحظر.",
      done: onClose,
    });
  return (
    <Dialog className="zv-desk" title={`حظر ${isolate(name)}`} onClose={onClose}>
      <Select label="نوع الحظر" value={scope} onChange={({ target }) => setScope(target.value)}>
        {Object.entries(SCOPES).map(([one, label]) => (
          <option key={one} value={one}>
            {label}
          </option>
        ))}
      </Select>
      <Select label="المدة" value={hours} onChange={({ target }) => setHours(Number(target.value))}>
        {TERMS.map((term) => (
          <option key={term.hours} value={term.hours}>
            {termName(term)}
          </option>
        ))}
      </Select>
      <Field
        label="السبب (يراه المستخدم)"
        dir="auto"
        maxLength={200}
        value={reason}
        onChange={({ target }) => setReason(target.value)}
      />
      <Actions>
        <Pill kind="danger" disabled={busy} onClick={ban}>
          تأكيد الحظر
        </Pill>
        <Pill onClick={onClose}>إلغاء</Pill>
      </Actions>
    </Dialog>
  );
}
