/*
 * Draws the formal steps of a ticket: appeal, delegations, waiting state and recovery build. Flags
 * and data in the workflow decide which parts appear, and the parts send their requests through
 * one act function, which calls /ticket-workflow by way of perform. Busy and error from
 * useTicketDeeds are shared, so a running action disables the action buttons of the whole panel
 * and an error shows in one place. Texts being typed are kept in the part that owns them.
 */
import { type ReactNode, useState } from "react";
import { api } from "../../../core/app";
import { formatDateTime } from "../../../settings/language/format";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { Fold } from "../../../ui/Fold";
import { Actions, Field, TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { Note, PanelSection } from "../../../ui/rows";
import type { StaffPerson, TicketDelegation, TicketWorkflow } from "../records";
import { Fact, Facts } from "../ticket/Facts";
import { useTicketDeeds } from "../ticket/useTicketDeeds";
import { RecoveryOffer } from "./RecoveryOffer";
import "./WorkflowActions.css";

interface WorkflowActionsProps {
  id: string;
  workflow: TicketWorkflow;
  delegations: readonly TicketDelegation[];
  onChanged(): Promise<unknown>;
  notify: Notify;
}

/** What a part of the panel draws with. */
interface Part {
  workflow: TicketWorkflow;
  busy: boolean;
  /**
   * Returns nothing to wait for: a part learns that an action is running through busy.
   */
  act(action: string, fields?: object): void;
}

/** The formal steps of a ticket, as far as the server allows its reader any. */
export function WorkflowActions({ id, workflow, delegations, onChanged, notify }: WorkflowActionsProps) {
  const { busy, error, perform } = useTicketDeeds(notify, onChanged);
  const act: Part["act"] = (action, fields) =>
    void perform({
      // id and action come after the spread, so fields can't replace them. That is why a
      // delegation's own id travels as delegationId: under the name id it would be overwritten by
      // the ticket's.
      run: () => api("/ticket-workflow", { ...fields, id, action }),
      success: "تم حفظ الإجراء.",
      failure: "تعذر الإجراء.",
    });
  const part: Part = { workflow, busy, act };
  // Parts that don't apply are false and get filtered out, so the length tells whether the titled
  // section has anything to hold. The keys are needed because the parts are drawn from an array.
  const parts = [
    hasAppeal(workflow) && <Appeal key="appeal" {...part} />,
    (delegations.length > 0 || workflow.canDelegate) && (
      <Delegations key="delegations" {...part} delegations={delegations} />
    ),
    workflow.canSetWaiting && <Waiting key="waiting" {...part} />,
    hasRecovery(workflow) && <Recovery key="recovery" {...part} />,
  ].filter(Boolean);
  // Shown once: under the steps if there are any, otherwise inside the recovery offer, whose
  // install uses the same perform.
  const problem = error && <Note tone="error">{error}</Note>;
  return (
    <>
      {parts.length > 0 && (
        <PanelSection title="إجراءات التذكرة الرسمية" className="zv-formal-steps">
          {parts}
          {problem}
        </PanelSection>
      )}
      {workflow.recovery && (
        <RecoveryOffer build={workflow.recovery} busy={busy} perform={perform}>
          {parts.length === 0 && problem}
        </RecoveryOffer>
      )}
    </>
  );
}

/**
 * Partial makes a lookup possibly undefined, so a status without an entry here is shown as the
 * server sent it.
 */
const APPEAL_STATUS: Partial<Record<string, string>> = {
  pending: "قيد المراجعة",
  accepted: "مقبول",
  rejected: "مرفوض",
};

/**
 * Any one of these four is enough, and each leads to something that Appeal draws.
 */
const hasAppeal = ({ appealDeadline, appealStatus, canAppeal, canDecideAppeal }: TicketWorkflow) =>
  Boolean(appealDeadline || appealStatus || canAppeal || canDecideAppeal);

function Appeal({ workflow, busy, act }: Part) {
  const { appealDeadline, appealStatus, canAppeal, canDecideAppeal } = workflow;
  // The appeal and the decision on it are separate texts, since both forms are shown together if
  // both flags are set.
  const [appeal, setAppeal] = useState("");
  const [decision, setDecision] = useState("");
  // Accepting and rejecting share one action and one reason; the decision field alone tells them
  // apart.
  const decide = (decided: "accepted" | "rejected") =>
    act("appeal-decide", { decision: decided, reason: decision.trim() });
  // Both buttons need at least 3 characters after trimming: " no " counts as 2 and keeps them
  // disabled. The appeal itself needs 10.
  const cannotDecide = busy || decision.trim().length < 3;
  return (
    <Step>
      {(appealDeadline || appealStatus) && (
        <Facts>
          {appealDeadline && <Fact name="آخر موعد للاعتراض:">{formatDateTime(appealDeadline)}</Fact>}
          {appealStatus && <Fact name="حالة الاعتراض:">{APPEAL_STATUS[appealStatus] ?? appealStatus}</Fact>}
        </Facts>
      )}
      {canAppeal && (
        <>
          <TextArea
            label="سبب الاعتراض"
            dir="auto"
            rows={2}
            maxLength={4_000}
            value={appeal}
            onChange={({ target }) => setAppeal(target.value)}
          />
          <Pill
            kind="main"
            disabled={busy || appeal.trim().length < 10}
            onClick={() => act("appeal", { description: appeal.trim() })}
          >
            إرسال الاعتراض
          </Pill>
        </>
      )}
      {canDecideAppeal && (
        <>
          <TextArea
            label="سبب قرار الاعتراض"
            dir="auto"
            rows={2}
            maxLength={500}
            value={decision}
            onChange={({ target }) => setDecision(target.value)}
          />
          <Pill kind="main" disabled={cannotDecide} onClick={() => decide("accepted")}>
            قبول الاعتراض وإعادة الفتح
          </Pill>
          <Pill kind="danger" disabled={cannotDecide} onClick={() => decide("rejected")}>
            رفض الاعتراض
          </Pill>
        </>
      )}
    </Step>
  );
}

/** A name with the role and the staff number, as far as they are known. */
export function staffPersonLabel({ name, roleLabel, staffCode }: StaffPerson = {}): ReactNode {
  // The empty default lets callers pass an undefined person. Missing or empty parts are removed
  // first, so no separator is left without a neighbour.
  const known = [
    name && (
      <bdi key="name" {...noI18n(true)}>
        {name}
      </bdi>
    ),
    roleLabel && <span key="role">{roleLabel}</span>,
    staffCode && (
      <bdi key="code" dir="ltr" {...noI18n(true)}>
        {staffCode}
      </bdi>
    ),
  ].filter(Boolean);
  // Puts a separator before each part but the first: name, role and code become five entries, a
  // lone name stays one, and nothing known gives a dash.
  return known.length > 0 ? known.flatMap((part, index) => (index > 0 ? [" · ", part] : [part])) : "—";
}

/**
 * A revoked delegation stays readable as ended; revokedAt picks the opening words.
 */
function Delegation({ assignee, assignedBy, instruction, createdAt, revokedAt }: TicketDelegation) {
  return (
    <Note dir="auto">
      {revokedAt ? "تكليف منتهٍ: " : "مكلّف: "}
      {staffPersonLabel(assignee)}
      {" — كلّفه "}
      {staffPersonLabel(assignedBy)}
      {" في "}
      {formatDateTime(createdAt)}
      {instruction && (
        <>
          {" — "}
          <bdi {...noI18n(true)}>{instruction}</bdi>
        </>
      )}
    </Note>
  );
}

function Delegations({ workflow, busy, act, delegations }: Part & { delegations: readonly TicketDelegation[] }) {
  const [employee, setEmployee] = useState("");
  const [instruction, setInstruction] = useState("");
  // Ended delegations remain among the notes but get no button to end them again. With three
  // delegations of which one has revokedAt, three notes and, given canDelegate, two buttons are
  // drawn.
  const active = delegations.filter(({ revokedAt }) => !revokedAt);
  return (
    <Step>
      {delegations.map((delegation) => (
        <Delegation key={delegation.id} {...delegation} />
      ))}
      {workflow.canDelegate && (
        <>
          {active.map(({ id, assignee }) => (
            <Pill
              key={id}
              kind="danger"
              mini
              disabled={busy}
              data-tpl=""
              onClick={() => act("revoke-delegation", { delegationId: id })}
            >
              {`إنهاء تكليف ${assignee?.name ?? ""}`}
            </Pill>
          ))}
          <Fold title="تكليف موظف">
            <Step>
              <Field
                label="اسم الموظف أو رقمه الإداري"
                dir="ltr"
                autoCapitalize="none"
                maxLength={128}
                value={employee}
                onChange={({ target }) => setEmployee(target.value)}
              />
              <TextArea
                label="تعليمات استكمال التذكرة"
                dir="auto"
                rows={2}
                maxLength={500}
                value={instruction}
                onChange={({ target }) => setInstruction(target.value)}
              />
              <Pill
                kind="main"
                disabled={busy || !employee.trim() || !instruction.trim()}
                onClick={() => act("delegate", { employee: employee.trim(), instruction: instruction.trim() })}
              >
                تكليف الموظف بهذه التذكرة فقط
              </Pill>
            </Step>
          </Fold>
        </>
      )}
    </Step>
  );
}

/**
 * Both buttons send the same action; waitingFor names the side that is awaited.
 */
function Waiting({ busy, act }: Part) {
  return (
    <Actions>
      <Pill disabled={busy} onClick={() => act("waiting", { waitingFor: "user" })}>
        بانتظار المستخدم
      </Pill>
      <Pill disabled={busy} onClick={() => act("waiting", { waitingFor: "staff" })}>
        بانتظار الموظف
      </Pill>
    </Actions>
  );
}

/**
 * Also true for a status without any permission, so that a reader who can't act still sees the
 * state.
 */
const hasRecovery = ({ recoveryStatus, ...may }: TicketWorkflow) =>
  Boolean(recoveryStatus || may.canRequestRecovery || may.canApproveRecovery || may.canRevokeRecovery);

function Recovery({ workflow, busy, act }: Part) {
  const { recoveryStatus, canRequestRecovery, canApproveRecovery, canRevokeRecovery } = workflow;
  // Both request texts must hold more than spaces before the request can be sent, while approving
  // and revoking need no text.
  const [release, setRelease] = useState("");
  const [reason, setReason] = useState("");
  return (
    <Step>
      {recoveryStatus && <Note>{recoveryText(recoveryStatus)}</Note>}
      {canRequestRecovery && (
        <Fold title="تحديث خاص للمستخدم">
          <Step>
            <Field
              label="معرف إصدار الاسترجاع المعتمد"
              dir="ltr"
              autoCapitalize="none"
              value={release}
              onChange={({ target }) => setRelease(target.value)}
            />
            <TextArea
              label="سبب إرسال التحديث"
              dir="auto"
              rows={2}
              maxLength={500}
              value={reason}
              onChange={({ target }) => setReason(target.value)}
            />
            <Pill
              disabled={busy || !release.trim() || !reason.trim()}
              onClick={() => act("request-recovery", { releaseId: release.trim(), reason: reason.trim() })}
            >
              طلب تحديث خاص للمستخدم
            </Pill>
          </Step>
        </Fold>
      )}
      {canApproveRecovery && (
        <Pill kind="main" disabled={busy} onClick={() => act("approve-recovery")}>
          اعتماد التحديث الخاص
        </Pill>
      )}
      {canRevokeRecovery && (
        <Pill kind="danger" disabled={busy} onClick={() => act("revoke-recovery")}>
          إلغاء إذن التنزيل
        </Pill>
      )}
    </Step>
  );
}

/**
 * Any state but "approved" reads as awaiting approval, so a further state would need its own
 * branch here.
 */
function recoveryText({ version, state, expiresAt }: NonNullable<TicketWorkflow["recoveryStatus"]>): string {
  const until = formatDateTime(expiresAt);
  return state === "approved"
    ? `تحديث خاص ${version}: معتمد حتى ${until}`
    : `تحديث خاص ${version}: بانتظار اعتماد الإدارة حتى ${until}`;
}

const Step = ({ children }: { children: ReactNode }) => <div className="zv-formal-step">{children}</div>;
