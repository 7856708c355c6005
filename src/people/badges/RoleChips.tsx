/*
 * Draws staff roles as chips, each with an emblem and a title. RoleChips takes roles that are
 * already parsed; MyRoles starts from the raw identity, parses it and hands the roles on, or puts
 * a note in their place.
 */
import type { StaffRole } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { Note, Panel } from "../../ui/rows";
import { StaffRoleIcon } from "./StaffRoleIcon";
import { hexColorOrEmpty, parseStaffIdentity, staffRoleTitle } from "./staff";
import "./cards.css";

export function RoleChips({ roles }: { roles: readonly StaffRole[] }) {
  return (
    <ul className="zv-roles" aria-label="الرولات">
      {roles.map(({ id, icon = id, label, color }) => (
        <li key={id} style={hexColorOrEmpty(color) ? { borderColor: color } : undefined}>
          <StaffRoleIcon id={icon} size={22} color={color} />
          {label || staffRoleTitle(id)}
        </li>
      ))}
    </ul>
  );
}

interface MyRolesProps {
  /** as the server sends it */
  identity: unknown;
  onManage?: (() => void) | undefined;
}

/** The user's own staff roles. Nothing for everybody else. */
export function MyRoles({ identity, onManage }: MyRolesProps) {
  const roles = parseStaffIdentity(identity)?.roles;
  // A parsed identity has at least one role, so `roles` is either undefined or a list with
  // something in it. Without roles the block still stays for whoever gets `onManage`, or its
  // button would be out of reach.
  if (!roles && !onManage) return null;
  return (
    <section className="zv-block" aria-label="رولاتي">
      <h2 className="zv-group-h">رولاتي</h2>
      <Panel>
        {roles ? <RoleChips roles={roles} /> : <Note>لا رولات على حسابك بعد.</Note>}
        {onManage && <Pill onClick={onManage}>+ إضافة رول</Pill>}
      </Panel>
    </section>
  );
}
