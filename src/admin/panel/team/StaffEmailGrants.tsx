/*
 * A form that gives a rank to an email address, with up to two extra rights, or takes the address
 * off again. The typed text is trimmed and put in lower case at each drawing, and `add` and
 * `withdraw` both work with that `email`. Both turn away the user's own address before anything is
 * asked or sent, then leave the question, the requests and the texts to `perform`. The form shares
 * its `busy` between the two buttons, so one can't be pressed while the other is at work.
 */
import { type SubmitEvent, useState } from "react";
import { api } from "../../../core/app";
import type { AccountRole } from "../../../core/records";
import { useStore } from "../../../core/store";
import { account } from "../../../state/app";
import { Pill } from "../../../ui/buttons";
import { Select } from "../../../ui/choosing";
import { Actions, Field } from "../../../ui/fields";
import { FlatGroup, PanelSection, Row } from "../../../ui/rows";
import { useDeeds } from "../../kit/deeds";
import { deputyConfirm, removeEmailConfirm } from "../confirms";
import type { AdminSectionContract } from "../section";
import { isAddress, sameAddress } from "./access";

const FAILED = "تعذر الحفظ.";

interface StaffEmailGrantsProps extends AdminSectionContract {
  isOwner: boolean;
  /** those that may be given */
  roles: readonly AccountRole[];
  labels: Record<AccountRole, string>;
}

/** Who signs in with an address that stands here works for the app. */
export function StaffEmailGrants({ isOwner, roles, labels, notify, onChanged }: StaffEmailGrantsProps) {
  const { busy, perform, dialog } = useDeeds({ notify, onChanged });
  // Empty when the account has no address. That matches nothing typed, because both handlers
  // refuse an empty `email` before they compare.
  const myEmail = useStore(account, ({ user }) => user.email ?? "");
  // "member" isn't offered even when the parent lists it, since this form is for staff ranks.
  const offered = roles.filter((one) => one !== "member");
  const [typed, setTyped] = useState("");
  // The first offered rank counts only for the first drawing. When `roles` changes later the
  // choice stays, which is why `isOffered` is worked out anew each time.
  const [role, setRole] = useState<AccountRole | undefined>(offered[0]);
  const [bannedTickets, setBannedTickets] = useState(false);
  const [recovery, setRecovery] = useState(false);
  // False without a role, or when the chosen one is no longer offered. In the second case the
  // select still shows it, as a disabled option, and adding is locked.
  const isOffered = role !== undefined && role !== "member" && offered.includes(role);
  const email = typed.trim().toLowerCase();

  /** What is typed next stays where it is. */
  const done = () => setTyped((now) => (now === typed ? "" : now));
  // Says why as well as answering, so the callers just return. They ask it last, after the checks
  // that make it needless.
  function isMine(): boolean {
    const isSame = sameAddress(email, myEmail);
    if (isSame) notify("لا تُغيَّر صلاحية بريدك من هنا.", "bad");
    return isSame;
  }

  async function add(event: SubmitEvent) {
    event.preventDefault();
    // The form is `noValidate`, so the browser doesn't check the address and this line has to.
    if (!isAddress(email)) return notify("اكتب بريداً صحيحاً.", "bad");
    if (!isOffered || isMine()) return;
    await perform({
      question: role === "deputy" ? deputyConfirm(email) : undefined,
      // The address comes first and its extra rights after it, one at a time. When one request
      // throws, those after it aren't sent, and nothing here takes back those before it.
      async run() {
        await api("/admin", { action: "allow-email", email, role });
        // Sent only when ticked: an empty box means that nothing is asked for, not that the right
        // is withdrawn.
        if (bannedTickets) await api("/admin", { action: "ticket-perms", email, bannedTickets });
        // `isOwner` is asked again because the tick is state and would outlive its row if the row
        // went away.
        if (recovery && isOwner) await api("/admin", { action: "recovery-perms", email, recovery });
      },
      success: "تمت إضافة الصلاحية.",
      failure: FAILED,
      done,
      inSteps: true,
    });
  }
  async function withdraw() {
    // Needs only some text that isn't the user's own address; neither its form nor the chosen rank
    // matters for taking it off.
    if (!email || isMine()) return;
    await perform({
      question: removeEmailConfirm(email),
      run: () => api("/admin", { action: "remove-email", email }),
      success: "تم سحب الصلاحية.",
      failure: FAILED,
      done,
    });
  }

  return (
    <PanelSection
      title="تصريح مسؤول بالبريد"
      hint="اكتب بريد Google للشخص واختر رتبته؛ تعمل الصلاحية فور دخوله بهذا البريد."
    >
      {dialog}
      <form className="zv-team-form" noValidate onSubmit={add}>
        <Field
          label="البريد"
          type="email"
          dir="ltr"
          placeholder="name@gmail.com"
          autoComplete="off"
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
        />
        <Select label="الرتبة" value={role} onChange={({ target }) => setRole(target.value as AccountRole)}>
          {role && !isOffered && (
            <option value={role} disabled>
              {labels[role] ?? role}
            </option>
          )}
          {offered.map((one) => (
            <option key={one} value={one}>
              {labels[one] ?? one}
            </option>
          ))}
        </Select>
        <FlatGroup>
          <Row
            title="يفتح تذاكر المحظورين"
            hint="للدعم والمراقبين"
            checked={bannedTickets}
            onClick={() => setBannedTickets(!bannedTickets)}
          />
          {isOwner && (
            <Row
              title="يسترجع الحسابات"
              hint="صلاحية منفصلة"
              checked={recovery}
              onClick={() => setRecovery(!recovery)}
            />
          )}
        </FlatGroup>
        <Actions>
          <Pill kind="main" type="submit" disabled={busy || !email || !isOffered}>
            إضافة الصلاحية
          </Pill>
          <Pill kind="danger" disabled={busy || !email} onClick={withdraw}>
            سحب الصلاحية
          </Pill>
        </Actions>
      </form>
    </PanelSection>
  );
}
