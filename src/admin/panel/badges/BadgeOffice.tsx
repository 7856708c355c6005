/*
 * Holds together the three tabs of the badge office: granting and revoking, the types, and the
 * log. One question brings all their data and is asked anew for each chosen account. All changes
 * go through `runBadgeAction`, which posts them, clears what is known of the holders and has both
 * the badge types and the office loaded again. The half-written forms and the last refusal live
 * here as well, above the tabs.
 */
import { useState } from "react";
import { api } from "../../../core/app";
import { clearBadgeHolders, loadBadgeTypes } from "../../../people/badges/badges";
import type { Notify } from "../../../state/actions";
import { serverNow } from "../../../state/app";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { TabBar } from "../../../ui/bars";
import { Note } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { Second } from "../../kit/blocks";
import { useDeeds } from "../../kit/deeds";
import { NotLoaded } from "../../kit/NotLoaded";
import { BadgeLog } from "./BadgeLog";
import { BadgeTypes } from "./BadgeTypes";
import { GrantBadge } from "./GrantBadge";
import { HeldBadges } from "./HeldBadges";
import { HolderSearch } from "./HolderSearch";
import { grantBody, NO_GRANT, type OfficeAnswer, type RunBadgeAction, readOffice, type TypeForm } from "./office";

const TABS = [
  ["people", "منح وسحب"],
  ["types", "أنواع الشارات"],
  ["log", "سجل الشارات"],
] as const;

/**
 * Without an account the empty string adds nothing to the path; with "u1" it ends in `?user=u1`.
 * The id is encoded, so that no character in it can change the query.
 */
const loadOffice = async (userId: string) =>
  readOffice(await api<OfficeAnswer>(`/badges/admin${userId && `?user=${encodeURIComponent(userId)}`}`));

interface BadgeOfficeProps {
  users: readonly AdminUserRow[];
  /** the account that is chosen at the start, or empty */
  focusUser: string;
  notify: Notify;
}

export function BadgeOffice({ users, focusUser, notify }: BadgeOfficeProps) {
  const [tab, setTab] = useState<(typeof TABS)[number][0]>("people");
  // `focusUser` is read at the first drawing only; a later change of it doesn't move the choice.
  const [userId, setUserId] = useState(focusUser);
  const [grant, setGrant] = useState(NO_GRANT);
  // Kept here and not in the tab, which is taken down when another is opened and would lose what
  // was written.
  const [form, setForm] = useState<TypeForm>();
  // The last refusal stays above the tabs until a deed succeeds or an account is chosen.
  const [refusal, setRefusal] = useState("");
  const { answer, error, load } = useQuestion(() => loadOffice(userId), {
    about: userId,
    failure: "تعذر فتح مكتب الشارات.",
  });
  // What isn't about the chosen account stays in sight while the next one's badges are on their way.
  const [latest, setLatest] = useState(answer);
  // Sets state while drawing, which React allows because the comparison ends it: once `latest` is
  // the answer, nothing is set again.
  if (answer && answer !== latest) setLatest(answer);
  // Good for the types and the log, which concern everybody. Badges that are held must be read
  // from `answer`, or the previous account's would stand under the new name.
  const office = answer ?? latest;

  const { busy, perform, dialog } = useDeeds({
    notify(text, tone) {
      // The note stays, but a long form may hide it.
      if (tone === "bad") setRefusal(text);
      notify(text, tone);
    },
    // The first refreshes the types for the rest of the app, the second this office; `true` asks
    // for them even if they were loaded before.
    onChanged: () => Promise.all([loadBadgeTypes(true), load()]),
  });
  const runBadgeAction: RunBadgeAction = (body, success, done) =>
    perform({
      run: () => api("/badges/admin", body),
      success,
      failure: "تعذر تنفيذ العملية.",
      // Runs after a success, not after a refusal. The caller's own `done` comes last and is where
      // a form is emptied.
      done() {
        setRefusal("");
        clearBadgeHolders();
        done?.();
      },
    });

  // Stands for the time before the first answer. Later a failed load leaves the office open and
  // shows the error above it. No hook may come below this line.
  if (!office) return error ? <NotLoaded error={error} load={load} /> : <Note>جارٍ فتح مكتب الشارات…</Note>;

  // What was written is kept when the same account is chosen again, or when there was none before.
  function choose(id: string) {
    setUserId(id);
    setRefusal("");
    // What was written about one account isn't said of the next.
    if (userId && id !== userId) setGrant(NO_GRANT);
  }
  // Empties the form only if it is still the object that was sent. Any edit makes a new object, so
  // what was written while the request was under way is kept.
  const give = () =>
    runBadgeAction(grantBody(grant, userId, serverNow()), "مُنحت الشارة.", () =>
      setGrant((now) => (now === grant ? NO_GRANT : now)),
    );
  // Uses the reason field of the grant form, and leaves the form as it is afterwards.
  const revoke = (badge: string) =>
    runBadgeAction({ action: "revoke", userId, badge, reason: grant.reason }, "سُحبت الشارة.");

  const desk = { office, busy, runBadgeAction };
  return (
    <>
      {dialog}
      <Second>
        <TabBar label="مكتب الشارات" tabs={TABS} value={tab} onChange={setTab} />
      </Second>
      {(refusal || error) && <Note tone="error">{refusal || error}</Note>}
      <Note>
        الشارة للتعريف فقط: لا تمنح أي صلاحية إدارية. وشارة التوثيق تُمنح بعد التحقق من الهوية، لا مقابل شراء VIP.
      </Note>
      {tab === "people" && (
        <>
          <HolderSearch users={users} userId={userId} onChoose={choose} />
          {userId && (answer || !error) && (
            <HeldBadges
              name={users.find(({ id }) => id === userId)?.name}
              held={answer?.held}
              types={office.types}
              busy={busy}
              onRevoke={revoke}
            />
          )}
          <GrantBadge types={office.types} form={grant} disabled={busy || !userId} onForm={setGrant} onGrant={give} />
        </>
      )}
      {tab === "types" && <BadgeTypes {...desk} form={form} onForm={setForm} />}
      {tab === "log" && <BadgeLog log={office.log} types={office.types} />}
    </>
  );
}
