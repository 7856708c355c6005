/*
 * Loads the roles overview, lets a member be chosen from the list or found by user name, and saves
 * either that member's roles or the definition of a role. The state lives here: `form` is the
 * member being changed, `draft` the role being designed, and the child components hand their
 * changes back. Both saves go the same way: `save` posts the body, `saving` has `load` as its
 * `onChanged`, and `load` puts the new answer in `latest`. The code after a save counts on that
 * order, because the next save needs the revision from the new answer.
 */
import { type SubmitEvent, useRef, useState } from "react";
import { api } from "../../../core/app";
import type { Notify } from "../../../state/actions";
import { serverNow } from "../../../state/app";
import { Pill } from "../../../ui/buttons";
import { Field } from "../../../ui/fields";
import { Note, PanelSection } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { useDeeds } from "../../kit/deeds";
import { NotLoaded } from "../../kit/NotLoaded";
import { MemberRoles } from "./MemberRoles";
import { RoleDesign } from "./RoleDesign";
import {
  findMembers,
  type RoleDraft,
  type RolesForm,
  type RolesOverview,
  roleBody,
  roleEndsOf,
  rolesBody,
  rolesFormOf,
  savedDraft,
  type TeamMember,
} from "./roles";
import { TeamList } from "./TeamList";
import "./team.css";

interface StaffRolesPanelProps {
  notify: Notify;
}

/** Who has which roles, several at once, and what each of them is. */
export function StaffRolesPanel({ notify }: StaffRolesPanelProps) {
  /** the latest answer, for what goes on with it right after it came */
  const latest = useRef<RolesOverview>(undefined);
  const { answer, error, load } = useQuestion(async () => {
    // A function that is already running still sees the `answer` of its own drawing; the ref gives
    // it the new one. When the request throws, the ref keeps the old object, and that is how the
    // saves notice that nothing new came.
    latest.current = await api<RolesOverview>("/admin-roles");
    return latest.current;
  });
  const [refusal, setRefusal] = useState("");
  const [search, setSearch] = useState("");
  const [username, setUsername] = useState("");
  const [form, setForm] = useState<RolesForm>();
  const [draft, setDraft] = useState<RoleDraft>();

  /** The note stays, but what one presses may be far below it. */
  const tell: Notify = (text, tone) => {
    // Only refusals are kept for the panel; good news goes to `notify` alone. The next action
    // clears the old refusal.
    if (tone === "bad") setRefusal(text);
    notify(text, tone);
  };
  const saving = useDeeds({ notify: tell, onChanged: load });
  // Has no `onChanged`: looking somebody up changes nothing, so there is nothing to reload.
  const finding = useDeeds({ notify: tell });
  // A search and a save lock each other out, and `find` and `save` check this themselves as well.
  const busy = saving.busy || finding.busy;

  // Begins a new form from the member as given, so unsaved ticks and times of whoever was open
  // before are dropped.
  function choose(member: TeamMember) {
    setRefusal("");
    setForm(rolesFormOf(member));
  }

  async function find(event: SubmitEvent) {
    event.preventDefault();
    const wanted = username.trim().replace(/^@/, "");
    if (!wanted || busy) return;
    setRefusal("");
    await finding.perform({
      run: () => api<{ member: TeamMember }>(`/admin-roles?find=${encodeURIComponent(wanted)}`),
      failure: "تعذر البحث.",
      done({ member }) {
        // A protected account never becomes a form by this way; the list locks its row, and
        // `saveRoles` checks once more.
        if (member.protected) return tell("هذا الحساب محمي ولا تُعدَّل رولاته من هنا.", "bad");
        choose(member);
      },
    });
  }

  // Tells whether it worked. On false the callers stop, which leaves the form or draft as it was
  // for another try.
  async function save(body: { action: string }, success: string): Promise<boolean> {
    if (busy) return false;
    setRefusal("");
    return saving.perform({ run: () => api("/admin-roles", body), success, failure: "تعذر الحفظ." });
  }

  async function saveRoles() {
    if (!form || form.member.protected) return;
    const ends = roleEndsOf(form, serverNow());
    // Undefined means that a newly set end isn't still to come, so nothing is sent. An empty
    // object is fine: that is a member with no role ticked.
    if (!ends) return tell("اختر موعد انتهاء مستقبلياً أو اتركه دائماً.", "bad");
    // Held to be compared by identity after the save: a different object means that the reload
    // brought an answer.
    const before = latest.current;
    if (!(await save(rolesBody(form, ends), "تم حفظ الرولات."))) return;
    setUsername("");
    // What is saved next builds on what has just been saved, not on an answer from before. Who has no role left is no
    // longer on the team.
    const saved = latest.current !== before && latest.current?.members.find(({ id }) => id === form.member.id);
    // The new form carries the new revision. Without a fresh answer, or when the member is gone
    // from it, the form closes instead of going on with old data.
    setForm(saved ? rolesFormOf(saved) : undefined);
  }

  async function saveDraft() {
    // A new draft has no id and passes; the owner's role is never saved from here.
    if (!draft || draft.id === "owner") return;
    const before = latest.current;
    if (!(await save(roleBody(draft), "تم حفظ تعريف الرول."))) return;
    const isKnown = latest.current && latest.current !== before;
    // A new role has no id to look for, so `savedDraft` compares the lists from before and after:
    // with `a` before, and `a` and `b` after, it takes `b` if the label fits. Without a fresh
    // answer the draft closes, so that a second press can't make a second role.
    setDraft(isKnown ? savedDraft(draft, before?.roles ?? [], latest.current?.roles ?? []) : undefined);
  }

  // An error before the first answer takes the place of the content and offers `load`; one that
  // comes later is only a note above the data already there. The role design needs a catalog of
  // permissions in the answer and is left out without one.
  return (
    <>
      <PanelSection title="الرولات المتعددة" hint="هوية الإدارة · توزيع الصلاحيات حسب الاختصاص">
        {saving.dialog}
        {answer && (refusal || error) && <Note tone="error">{refusal || error}</Note>}
        {!answer && (error ? <NotLoaded error={error} load={load} /> : <Note>بانتظار بيانات الخادم…</Note>)}
        {answer && (
          <>
            <Field
              label="بحث عن عضو الفريق"
              type="search"
              dir="auto"
              value={search}
              onChange={({ target }) => setSearch(target.value)}
            />
            <form className="zv-member-find" onSubmit={find}>
              <Field
                label="منح رولات لحساب بلا رتبة (اسم المستخدم)"
                dir="ltr"
                autoCapitalize="off"
                autoComplete="off"
                disabled={busy}
                value={username}
                onChange={({ target }) => setUsername(target.value)}
              />
              <Pill type="submit" disabled={busy || !username.trim()}>
                بحث بالاسم
              </Pill>
            </form>
            <TeamList
              members={findMembers(answer.members, search)}
              chosen={form?.member.id}
              disabled={busy}
              onChoose={choose}
            />
            {form && (
              <MemberRoles
                key={form.member.id}
                form={form}
                roles={answer.roles}
                busy={busy}
                onForm={setForm}
                onSave={saveRoles}
              />
            )}
          </>
        )}
      </PanelSection>
      {Array.isArray(answer?.permissionCatalog) && (
        <RoleDesign
          roles={answer.roles}
          catalog={answer.permissionCatalog}
          draft={draft}
          busy={busy}
          onDraft={setDraft}
          onSave={saveDraft}
        />
      )}
    </>
  );
}
