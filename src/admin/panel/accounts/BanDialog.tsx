/*
 * Asks how far a ban reaches, how long it lasts and why, then posts the three answers as one
 * `ban-user` action. They live in the dialog's own state until the red button hands them to
 * `useDeeds`, which runs the request, speaks through `notify` and has the list loaded anew through
 * `onDone`. `onClose` serves both after a success and when the deed came too late, since neither
 * leaves anything to ask.
 */
import { useState } from "react";
import { api } from "../../../core/app";
import type { Notify } from "../../../state/actions";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { Select } from "../../../ui/choosing";
import { Dialog, DialogFoot } from "../../../ui/Dialog";
import { Actions, Field } from "../../../ui/fields";
import { useDeeds } from "../../kit/deeds";
import { isolate } from "../../kit/texts";
import { DAY, TermSelect } from "./TermSelect";

/**
 * The keys are sent to the server as `scope`, the labels are only read. "account" must stay a key,
 * because the dialog starts with it.
 */
const SCOPES = {
  account: "الحساب فقط",
  device: "الجهاز (كل حساب عليه)",
  ip: "الشبكة IP",
  all: "الحساب + الجهاز + الشبكة",
} as const;

/**
 * In hours. A number without an entry in the table of `TermSelect` would give an option with an
 * empty name.
 */
const TERMS = [0, 1, 24, 168, 720];

interface BanDialogProps {
  person: AdminUserRow;
  notify: Notify;
  onClose(): void;
  /** loads the overview anew */
  onDone(): Promise<void>;
}

export function BanDialog({ person: { id, name }, notify, onClose, onDone }: BanDialogProps) {
  const [scope, setScope] = useState("account");
  // Must be one of `TERMS`, or the select would have no option that matches its value at first.
  const [hours, setHours] = useState(DAY);
  const [reason, setReason] = useState("");
  const { perform, busy } = useDeeds({ notify, onChanged: onDone });
  const ban = () =>
    void perform({
      // A permanent ban sends `hours` as 0, so 0 must not be dropped as if nothing had been
      // chosen.
      run: () => api<{ note?: string }>("/admin", { action: "ban-user", id, scope, hours, reason }),
      success: ({ note }) => note || "تم الحظر.",
      failure: "تعذر الحظر.",
      done: onClose,
      late: onClose,
    });
  // The mark \u200f, which nobody sees, tells a ban from what friends do: other languages have two words.
  return (
    <Dialog className="zv-desk" title={`حظر ${isolate(name)}\u200f`} onClose={onClose}>
      <Select label="نوع الحظر" value={scope} onChange={({ target }) => setScope(target.value)}>
        {Object.entries(SCOPES).map(([one, label]) => (
          <option key={one} value={one}>
            {label}
          </option>
        ))}
      </Select>
      <TermSelect terms={TERMS} hours={hours} onHours={setHours} />
      <Field
        label="السبب (يراه المستخدم)"
        dir="auto"
        maxLength={200}
        value={reason}
        onChange={({ target }) => setReason(target.value)}
      />
      <DialogFoot>
        <Actions>
          <Pill kind="danger" disabled={busy} onClick={ban}>
            تأكيد الحظر
          </Pill>
          <Pill onClick={onClose}>إلغاء</Pill>
        </Actions>
      </DialogFoot>
    </Dialog>
  );
}
