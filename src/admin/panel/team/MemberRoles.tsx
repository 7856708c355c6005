/*
 * Shows a tick box for each role and, where it applies, the time at which the role ends. The
 * component keeps no draft of its own: each tick or typed date goes to `onForm` as a new form, and
 * the parent hands it back as `form`. Nothing is stored until `onSave`.
 */
import { useEffect, useRef } from "react";
import { StaffRoleIcon } from "../../../people/badges/StaffRoleIcon";
import { Pill } from "../../../ui/buttons";
import { TickBox } from "../../../ui/choosing";
import { Actions, Field } from "../../../ui/fields";
import { Note, SubHeading } from "../../../ui/rows";
import { givenRoles, type RolesForm, roleName, type StaffRoleDef, withRole } from "./roles";
import "./team.css";

interface MemberRolesProps {
  form: RolesForm;
  roles: readonly StaffRoleDef[];
  busy: boolean;
  /**
   * Undefined closes the form and drops the draft.
   */
  onForm(form: RolesForm | undefined): void;
  onSave(): void;
}

/** The roles of one person. */
export function MemberRoles({ form, roles, busy, onForm, onSave }: MemberRolesProps) {
  // Scrolled to once, after mounting. The effect has no dependencies, so the page does not jump
  // while somebody ticks or types.
  const top = useRef<HTMLDivElement>(null);
  // It opens below the whole team.
  useEffect(() => void top.current?.scrollIntoView({ block: "start" }), []);
  const { member, ends } = form;
  return (
    <div ref={top} className="zv-role-form">
      <SubHeading>{`تعديل رولات ${member.name}`}</SubHeading>
      {!member.teamRank && <Note>حساب بلا رتبة في الفريق: يفتح لوحة الإدارة بصلاحيات هذه الرولات فقط.</Note>}
      <div className="zv-role-list">
        {givenRoles(roles).map((role) => {
          // A role that is not `assignable` still shows whether the person has it, but its box is
          // locked and its end is not offered.
          const { id, icon, color, assignable } = role;
          // Taken from the draft, not from the member, so a tick shows before it is saved.
          const isTicked = form.roles.includes(id);
          return (
            <div key={id}>
              <TickBox
                checked={isTicked}
                disabled={busy || !assignable}
                onChange={(isOn) => onForm(withRole(form, id, isOn))}
              >
                <StaffRoleIcon id={icon || id} color={color} />
                <span>{roleName(role)}</span>
              </TickBox>
              {isTicked && assignable && (
                <Field
                  label="ينتهي في (اتركه فارغاً للدائم)"
                  type="datetime-local"
                  disabled={busy}
                  value={ends[id] ?? ""}
                  onChange={({ target }) => onForm({ ...form, ends: { ...ends, [id]: target.value } })}
                />
              )}
            </div>
          );
        })}
      </div>
      <Actions>
        <Pill kind="main" disabled={busy} onClick={onSave}>
          حفظ الرولات
        </Pill>
        <Pill disabled={busy} onClick={() => onForm(undefined)}>
          إلغاء
        </Pill>
      </Actions>
    </div>
  );
}
