/*
 * Shows one account and the changes that the rights passed in allow. Role, name and unbanning go
 * through `post`, which sends them to the server by way of useDeeds. What came of it then goes up
 * through `onChange`, as the dialog keeps no copy of the account, only the name being typed. A ban
 * isn't carried out here but handed on to `onBan`.
 */
import { Ban } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import type { AccountRole } from "../../../core/records";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { Select } from "../../../ui/choosing";
import { Dialog } from "../../../ui/Dialog";
import { Actions, Field } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { Note } from "../../../ui/rows";
import { type Deed, useDeeds } from "../../kit/deeds";
import { Facts } from "../../kit/marks";
import { nameAndHandle } from "../../kit/texts";
import { deputyConfirm } from "../confirms";
import type { AdminSectionContract } from "../section";
import { AccountInsights } from "./AccountInsights";
import "./accounts.css";

/**
 * Counted after trimming, so two spaces and one letter make 1 and leave the save button disabled.
 */
const SHORTEST_NAME = 2;

interface AccountDialogProps extends AdminSectionContract {
  person: AdminUserRow;
  isMine: boolean;
  roleLabels: Record<AccountRole, string>;
  grantRoles: readonly AccountRole[];
  /**
   * Asked with the role that the account has now, to learn whether this person may touch it at
   * all.
   */
  canGrant(role: AccountRole | undefined): boolean;
  canRename: boolean;
  /**
   * Only passes the account on; the question about the ban is put elsewhere.
   */
  onBan(person: AdminUserRow): void;
  /** shows a change before the list has it */
  onChange(part: Partial<AdminUserRow>): void;
  onClose(): void;
}

/** One account, with all that this person may do to it. */
export function AccountDialog(props: AccountDialogProps) {
  const { person, isMine, roleLabels, grantRoles, canGrant, canRename, onBan, onChange, onClose, notify } = props;
  const { id, name, username, email, role, active } = person;
  // Undefined means that nobody is renaming. An empty text is a different state: the field is open
  // and has been cleared, so test against undefined and not for truth.
  const [newName, setNewName] = useState<string>();
  const { perform, busy, dialog } = useDeeds(props);
  // Governs role, ban and unbanning. Renaming has its own right, `canRename`, but one's own
  // account is closed to both.
  const mayChange = !isMine && canGrant(role);

  // Adds the account's id to the fields and makes the request the `run` of the deed, so callers
  // give only the texts and what follows. The fields are spread after the id, so one called `id`
  // would replace it.
  const post = <Answer,>(fields: object, deed: Omit<Deed<Answer>, "run">) =>
    void perform({ run: () => api<Answer>("/admin", { id, ...fields }), ...deed });
  // The list of roles shows `role` from the props, so a choice appears there only once `done` has
  // sent it up. Only "deputy" brings a question; for other roles it is undefined.
  const giveRole = (next: AccountRole) =>
    post(
      { action: "role", role: next },
      {
        question: next === "deputy" ? deputyConfirm(nameAndHandle(person)) : undefined,
        success: "حُفظت الصلاحية.",
        failure: "تعذر التنفيذ.",
        // Without this the old role would stand in the dialog until the list is loaded again.
        done: () => onChange({ role: next }),
      },
    );
  // The name goes out as typed, with any spaces around it; trimming serves only to measure its
  // length.
  const rename = () =>
    post<{ name: string }>(
      { action: "rename-user", name: newName },
      {
        success: "تم تعديل الاسم.",
        failure: "تعذر تعديل الاسم.",
        done(answer) {
          // The name from the answer is shown, not the typed one, since the two may differ.
          onChange({ name: answer.name });
          setNewName(undefined);
        },
      },
    );
  // Ends by closing the dialog, so there is no changed `active` to send up as there is with a role
  // or a name.
  const unban = () =>
    post({ action: "active", active: true }, { success: "تم فك الحظر.", failure: "تعذر التنفيذ.", done: onClose });

  return (
    <Dialog className="zv-desk" title={<bdi>{name}</bdi>} titleRaw onClose={onClose}>
      {dialog}
      <Note>
        <Facts
          of={[
            username && <Handle key="handle">{`@${username}`}</Handle>,
            email ? <Handle key="email">{email}</Handle> : "بلا بريد",
          ]}
        />
      </Note>
      <AccountInsights userId={id} roleLabels={roleLabels} notify={notify} />
      {mayChange && grantRoles.length > 0 && (
        <Select
          label="الرتبة"
          value={role}
          disabled={busy}
          onChange={({ target }) => giveRole(target.value as AccountRole)}
        >
          {role && !grantRoles.includes(role) && (
            <option value={role} disabled>
              {roleLabels[role] ?? role}
            </option>
          )}
          {grantRoles.map((one) => (
            <option key={one} value={one}>
              {roleLabels[one] ?? one}
            </option>
          ))}
        </Select>
      )}
      {canRename && !isMine && newName === undefined && (
        <Actions>
          <Pill onClick={() => setNewName(name)}>تعديل الاسم</Pill>
        </Actions>
      )}
      {canRename && !isMine && newName !== undefined && (
        <>
          <Field
            label="الاسم الجديد"
            dir="auto"
            maxLength={40}
            value={newName}
            onChange={({ target }) => setNewName(target.value)}
          />
          <Actions>
            <Pill kind="main" disabled={busy || newName.trim().length < SHORTEST_NAME} onClick={rename}>
              حفظ الاسم
            </Pill>
            <Pill onClick={() => setNewName(undefined)}>إلغاء</Pill>
          </Actions>
        </>
      )}
      <Actions>
        {mayChange && active && (
          <Pill
            kind="danger"
            icon={<Ban />}
            disabled={busy}
            onClick={() => {
              // This dialog goes before the ban's own one comes, so the two don't lie on top of
              // each other. `person` is still at hand here, though the desk has let go of it.
              onClose();
              onBan(person);
            }}
          >
            حظر…
          </Pill>
        )}
        {mayChange && !active && (
          <Pill kind="main" disabled={busy} onClick={unban}>
            فك الحظر
          </Pill>
        )}
        <Pill onClick={onClose}>إغلاق</Pill>
      </Actions>
    </Dialog>
  );
}

/**
 * Handles and addresses run from left to right even in Arabic text; without the direction the @
 * could land on the wrong side of the name.
 */
const Handle = ({ children }: { children: string }) => (
  <bdi dir="ltr" {...noI18n(true)}>
    {children}
  </bdi>
);
