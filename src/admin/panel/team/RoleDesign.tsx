/*
 * Draws the editable roles to choose from and, while there is a draft, the form that changes it.
 * Nothing is kept here: the parent holds the draft, each edit goes up through `onDraft` as a whole
 * new draft and comes back as a prop. `onSave` therefore carries no data. Choosing a role replaces
 * the draft with one made from that role, and a new role starts from `newRoleDraft`.
 */
import { Plus } from "lucide-react";
import { clampNumber } from "../../../core/clampNumber";
import { StaffRoleIcon } from "../../../people/badges/StaffRoleIcon";
import { staffRoleTitle } from "../../../people/badges/staff";
import { Pill } from "../../../ui/buttons";
import { Select, TickBox } from "../../../ui/choosing";
import { Actions, Field } from "../../../ui/fields";
import { PanelSection } from "../../../ui/rows";
import {
  givenRoles,
  newRoleDraft,
  ROLE_COLORS,
  ROLE_ICON_IDS,
  type RoleDraft,
  roleDraftOf,
  roleName,
  type StaffRoleDef,
} from "./roles";
import "./team.css";

/**
 * Limits the field and the value as well, because `max` alone doesn't stop anybody from typing a
 * higher number.
 */
const MOST_ORDER = 999;

interface RoleDesignProps {
  roles: readonly StaffRoleDef[];
  /** what a role can permit */
  catalog: readonly { id: string; label: string }[];
  /**
   * Undefined while nothing is being designed; the form isn't drawn then.
   */
  draft: RoleDraft | undefined;
  busy: boolean;
  /**
   * Takes the complete next draft, not just the changed part; undefined drops it and closes the
   * form.
   */
  onDraft(draft: RoleDraft | undefined): void;
  onSave(): void;
}

/** What the roles are: their names, emblems and rights. */
export function RoleDesign({ roles, catalog, draft, busy, onDraft, onSave }: RoleDesignProps) {
  // `givenRoles` leaves out the owner's role and puts the highest order first; what this person
  // may not edit is dropped after that. A new draft has no id, so none of the buttons looks
  // pressed. An empty `icon` falls back to the role's own id.
  return (
    <PanelSection title="تصميم الرولات">
      <Pill icon={<Plus />} disabled={busy} onClick={() => onDraft(newRoleDraft())}>
        إنشاء رول جديد
      </Pill>
      <div className="zv-role-choice">
        {givenRoles(roles)
          .filter(({ editable }) => editable)
          .map((role) => (
            <button
              key={role.id}
              type="button"
              aria-pressed={role.id === draft?.id}
              disabled={busy}
              onClick={() => onDraft(roleDraftOf(role))}
            >
              <StaffRoleIcon id={role.icon || role.id} size={22} color={role.color} />
              {roleName(role)}
            </button>
          ))}
      </div>
      {draft && <DraftForm {...{ catalog, draft, busy, onDraft, onSave }} />}
    </PanelSection>
  );
}

/**
 * The form is drawn only when there is a draft, so its type says so, and no field has to deal with
 * undefined.
 */
type DraftFormProps = Omit<RoleDesignProps, "roles" | "draft"> & { draft: RoleDraft };

function DraftForm({ catalog, draft, busy, onDraft, onSave }: DraftFormProps) {
  const { label, order, color, icon, permissions } = draft;
  // Spreads the change over the current draft, so that `id` and `revision` outlive every edit.
  // Without the `id` a save would count as one for a new role.
  const change = (part: Partial<RoleDraft>) => onDraft({ ...draft, ...part });
  // An order of 0 shows as an empty field with the placeholder, so nobody has to delete a zero
  // before typing. Going back, 12.6 is rounded to 13, 1500 is held at 999, and a cleared field
  // counts as 0. Ticking a right appends its id, and unticking filters it out. A label of nothing
  // but spaces keeps the save button locked.
  return (
    <div className="zv-role-form">
      <Field
        label="اسم الرول"
        dir="auto"
        maxLength={60}
        value={label}
        onChange={({ target }) => change({ label: target.value })}
      />
      <Field
        label="ترتيب العرض"
        type="number"
        inputMode="numeric"
        min={0}
        max={MOST_ORDER}
        placeholder="0"
        value={order || ""}
        onChange={({ target }) => change({ order: clampNumber(Math.round(Number(target.value)), 0, MOST_ORDER) })}
      />
      <div className="zv-pair">
        <Select label="لون الرول" dir="ltr" value={color} onChange={({ target }) => change({ color: target.value })}>
          {withOwn(ROLE_COLORS, color).map((one) => (
            <option key={one} value={one}>
              {one}
            </option>
          ))}
        </Select>
        <Select label="الرمز" value={icon} onChange={({ target }) => change({ icon: target.value })}>
          {withOwn(ROLE_ICON_IDS, icon).map((id) => (
            <option key={id} value={id}>
              {staffRoleTitle(id)}
            </option>
          ))}
        </Select>
      </div>
      <div className="zv-desk-preview">
        <StaffRoleIcon id={icon} size={40} color={color} />
      </div>
      <div className="zv-role-list">
        {catalog.map(({ id, label: right }) => (
          <TickBox
            key={id}
            checked={permissions.includes(id)}
            disabled={busy}
            onChange={(isOn) =>
              change({ permissions: isOn ? [...permissions, id] : permissions.filter((one) => one !== id) })
            }
          >
            <span>{right}</span>
          </TickBox>
        ))}
      </div>
      <Actions>
        <Pill kind="main" disabled={busy || !label.trim()} onClick={onSave}>
          حفظ تعريف الرول
        </Pill>
        <Pill disabled={busy} onClick={() => onDraft(undefined)}>
          إلغاء
        </Pill>
      </Actions>
    </div>
  );
}

/** A role may come with one that isn't offered: it shows, and stays until another is chosen. */
const withOwn = (offered: readonly string[], own: string): readonly string[] =>
  offered.includes(own) ? offered : [own, ...offered];
