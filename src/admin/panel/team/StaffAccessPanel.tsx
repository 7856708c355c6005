/*
 * Shows one of two parts: the log of operations, or the staff's addresses with the permissions
 * they have beyond their role. An address with something to change folds open, the others are
 * plain rows. Switching a permission and removing an address both go through the `perform` of one
 * `useDeeds`, with a request to `/admin` and the texts for either outcome, and its `busy` locks
 * the controls meanwhile. The ticks are read from `perms` at each drawing and not stored, so a
 * switch shows its new state once the parent hands down new `perms`.
 */
import { Mail, UserX } from "lucide-react";
import { memo, useState } from "react";
import { api } from "../../../core/app";
import type { AccountRole } from "../../../core/records";
import type { AdminUserRow, AuditEntry, StaffEmailEntry } from "../../../state/fresh/overview";
import { Group, Row } from "../../../ui/rows";
import { useDeeds } from "../../kit/deeds";
import { Facts } from "../../kit/marks";
import { FoldRow } from "../../kit/rows";
import { isolate } from "../../kit/texts";
import { removeEmailConfirm } from "../confirms";
import type { AdminSectionContract } from "../section";
import { holdsPermission, permissionBody, sameAddress } from "./access";
import { OperationLog } from "./OperationLog";
import { STAFF_PERMISSIONS, type StaffPermission } from "./tables";
import "./team.css";

interface StaffAccessPanelProps extends AdminSectionContract {
  part: "staff" | "audit";
  /**
   * An address that isn't in here has no extra permission; the inner `perms` is one string with
   * commas between the ids.
   */
  perms: readonly { email: string; perms: string }[];
  isManager: boolean;
  isOwner?: boolean;
  staff: readonly StaffEmailEntry[];
  audit: readonly AuditEntry[];
  /** for the names of who did what */
  users: readonly AdminUserRow[];
  roleLabels: Record<AccountRole, string>;
  myEmail: string;
  canRemove(role: AccountRole): boolean;
}

export function StaffAccessPanel({ part, audit, users, ...staff }: StaffAccessPanelProps) {
  // `part`, `audit` and `users` are taken out before the rest is passed on, so the memoized list
  // isn't redrawn just because the log or the users changed.
  return part === "audit" ? <OperationLog audit={audit} users={users} /> : <StaffEmails {...staff} />;
}

type StaffEmailsProps = Omit<StaffAccessPanelProps, "part" | "audit" | "users">;

/** Whoever may work here, and what beyond their role. */
const StaffEmails = memo(function StaffEmails(props: StaffEmailsProps) {
  const { perms, isManager, isOwner = false, staff, roleLabels, myEmail, canRemove, notify, onChanged } = props;
  const { busy, perform, dialog } = useDeeds({ notify, onChanged });
  // One address for the whole list, so opening a row closes the one that was open before.
  const [expanded, setExpanded] = useState("");

  // `isOn` is the state that is wanted, not the present one: the row passes the opposite of what
  // it shows.
  function permit({ email }: StaffEmailEntry, permission: StaffPermission, isOn: boolean) {
    // Chosen by `action` and not by `id`, so permissions that share an action also share their
    // texts.
    const [granted, withdrawn, failure] = SWITCHED[permission.action];
    // Only giving a `deputy_` permission asks first. Taking it back, or switching any other, gets
    // no question from here.
    const isForDeputies = permission.id.startsWith("deputy_");
    return perform({
      question:
        isOn && isForDeputies
          ? { title: "منح نائب المالك هذه الصلاحية؟", text: isolate(email), ok: "منح الصلاحية" }
          : undefined,
      run: () => api("/admin", permissionBody(permission, email, isOn)),
      success: isOn ? granted : withdrawn,
      failure,
    });
  }
  const remove = ({ email }: StaffEmailEntry) =>
    perform({
      question: removeEmailConfirm(email),
      run: () => api("/admin", { action: "remove-email", email }),
      success: "تم السحب.",
      failure: "تعذر السحب.",
    });

  return (
    <>
      {dialog}
      <Group title={`الفريق المصرّح له (${staff.length})`}>
        {staff.map((entry) => {
          const { email, role, fixed } = entry;
          // Each permission decides through its own `shows`, from who is looking and whose row it
          // is, so two rows may offer different switches.
          const switches = STAFF_PERMISSIONS.filter(({ shows }) => shows({ isOwner, isManager }, entry));
          const isRemovable = !fixed && !sameAddress(email, myEmail) && canRemove(role);
          // Shared by both kinds of row. `as const` keeps values such as "ltr" as literal types;
          // without it they would widen to string. A role without a label shows its raw name.
          const row = {
            icon: <Mail />,
            title: email,
            titleDir: "ltr",
            noI18n: "title",
            hint: <Facts of={[roleLabels[role] ?? role, fixed && "المالك الأساسي"]} />,
          } as const;
          // With no switch and nothing to remove, a fold would open on nothing.
          if (switches.length === 0 && !isRemovable) return <Row key={email} {...row} />;
          return (
            <FoldRow
              key={email}
              {...row}
              isOpen={expanded === email}
              onToggle={() => setExpanded(expanded === email ? "" : email)}
            >
              <div className="zv-group is-flat zv-rights">
                {switches.map((permission) => {
                  // Looked up by address and id in `perms`; the same value sets the tick and
                  // decides what a press asks for.
                  const isOn = holdsPermission(perms, entry, permission.id);
                  return (
                    <Row
                      key={permission.id}
                      title={permission.title}
                      checked={isOn}
                      disabled={busy}
                      onClick={() => void permit(entry, permission, !isOn)}
                    />
                  );
                })}
                {isRemovable && (
                  <Row
                    icon={<UserX />}
                    title="سحب الصلاحية"
                    tone="danger"
                    chevron={false}
                    disabled={busy}
                    onClick={() => void remove(entry)}
                  />
                )}
              </div>
            </FoldRow>
          );
        })}
      </Group>
    </>
  );
});

/** What is said when one was given, when it was withdrawn, and when that failed. */
const SWITCHED: Record<StaffPermission["action"], readonly [string, string, string]> = {
  "ticket-perms": ["مُنحت صلاحية تذاكر المحظورين.", "سُحبت الصلاحية.", "تعذر الحفظ."],
  "recovery-perms": ["مُنحت صلاحية استرجاع الحسابات.", "سُحبت صلاحية الاسترجاع.", "تعذر الحفظ."],
  "store-perms": ["مُنحت الصلاحية.", "سُحبت الصلاحية.", "تعذر تغيير الصلاحية."],
};
