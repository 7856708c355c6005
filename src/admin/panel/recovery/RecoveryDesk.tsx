/*
 * Searches for accounts and lets one of the results be opened for changes. The fields write to
 * wanted, a search copies it into found together with its results, and openId says which result
 * shows its options. Changes made there run through deeds, which afterwards repeats the search
 * held in found. Searches and changes share one busy state, so neither starts while the other is
 * under way.
 */
import { Search } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import type { AccountRole } from "../../../core/records";
import { useStore } from "../../../core/store";
import { NO_RESIDENCE } from "../../../people/profile/residence";
import type { Notify } from "../../../state/actions";
import { fresh } from "../../../state/app";
import { Pill } from "../../../ui/buttons";
import { Field } from "../../../ui/fields";
import { Note, PanelSection, SubHeading } from "../../../ui/rows";
import { useDeeds } from "../../kit/deeds";
import { RecoveryCard } from "./RecoveryCard";
import { RecoveryOptions } from "./RecoveryOptions";
import type { Claim, RecoveryResult } from "./records";
import "./recovery.css";

/**
 * Counted without the spaces around the text, so " هب " is two and can't be searched for.
 */
const SHORTEST = 3;
const QUERY = "الإيميل القديم أو @username أو المعرّف";
const CLAIM: readonly (readonly [keyof Claim, string])[] = [
  ["country", "الدولة"],
  ["governorate", "المحافظة"],
  ["city", "المدينة"],
];

/**
 * Query and claim travel together so that a search can be repeated just as it was asked.
 */
interface Wanted {
  q: string;
  claim: Claim;
}

/**
 * The claim is left out of the body while its parts are blank. One filled part sends the whole
 * claim: a city alone goes with "" for country and governorate.
 */
async function ask({ q, claim }: Wanted): Promise<RecoveryResult[]> {
  const isClaimed = Object.values(claim).some((text) => text.trim() !== "");
  const body = { action: "search", q, ...(isClaimed && { claim }) };
  return (await api<{ results: RecoveryResult[] }>("/admin-recovery", body)).results;
}

interface RecoveryDeskProps {
  myId: string;
  roleLabels: Record<AccountRole, string>;
  notify: Notify;
}

/** Where people get back into their accounts who have lost the address that opens them. */
export function RecoveryDesk({ myId, roleLabels, notify }: RecoveryDeskProps) {
  const [wanted, setWanted] = useState<Wanted>({ q: "", claim: NO_RESIDENCE });
  // Undefined before the first search, which is not the same as an empty list: that one shows the
  // note that nothing matched.
  const [found, setFound] = useState<{ wanted: Wanted; results: RecoveryResult[] }>();
  // An empty string means that none is open.
  const [openId, setOpenId] = useState("");
  // Undefined without these capabilities, and then mayRecover lets through plain members alone.
  const grantRoles = useStore(fresh, ({ admin }) => admin?.capabilities?.grantRoles);

  /** A single one opens by itself. Of those that are only read again, the open one stays so. */
  const show = (asked: Wanted, results: RecoveryResult[], isAgain = false) => {
    setFound({ wanted: asked, results });
    setOpenId((now) => (results.length === 1 ? (results[0]?.id ?? "") : isAgain ? now : ""));
  };
  // Kept apart from deeds because a search must not set off onChanged, which would search again.
  // Its dialog isn't rendered, so what it performs must not carry a question.
  const searching = useDeeds({ notify });
  const deeds = useDeeds({
    notify,
    // Repeats found.wanted and not wanted, since something else may stand in the fields by now. It
    // is needed after a refused change too, as the list may be out of date.
    async onChanged() {
      if (!found) return;
      const results = await ask(found.wanted);
      // The account is still listed, so its card keeps its key and its options stay mounted with
      // what was typed in them.
      if (results.some(({ id }) => id === openId)) return show(found.wanted, results, true);
      // It has another name now than the one that was searched for.
      const byId = { ...found.wanted, q: openId };
      // Say "heba" was searched for and u1 was renamed to hiba_s: the first search finds nobody,
      // this one asks for "u1" and opens it as the single result. It also replaces the remembered
      // search, so later repeats go by id as well, with the same claim.
      show(byId, await ask(byId));
    },
  });
  const busy = searching.busy || deeds.busy;
  // Guards the Enter key as well as the button.
  const canSearch = !busy && wanted.q.trim().length >= SHORTEST;
  const search = () =>
    void searching.perform({
      run: () => ask(wanted),
      failure: "تعذر البحث.",
      // This is the wanted of the render that started the search, so results are stored with the
      // query that gave them even if typing went on.
      done: (results) => show(wanted, results),
    });

  /** As with a ban: members, and those whose role one may give. */
  const mayRecover = (role: AccountRole = "member") => role === "member" || grantRoles?.includes(role) === true;

  // Own account and role are checked before openId. A single result sets openId whoever it is, so
  // a different order would show the options for one's own account or for a role that one may not
  // give.
  return (
    <>
      {deeds.dialog}
      <PanelSection
        title="استرجاع الحسابات"
        hint="ابحث بالإيميل القديم أو اسم المستخدم، ثم قارن بيانات السكن التي يذكرها صاحب الحساب قبل أي تغيير."
      >
        <Field
          dir="auto"
          aria-label={QUERY}
          placeholder={QUERY}
          enterKeyHint="search"
          autoCapitalize="none"
          autoComplete="off"
          value={wanted.q}
          onChange={({ target }) => setWanted({ ...wanted, q: target.value })}
          onKeyDown={({ key }) => key === "Enter" && canSearch && search()}
        />
        <SubHeading>ما يقوله صاحب الحساب عن سكنه (للمطابقة)</SubHeading>
        <div className="zv-trio">
          {CLAIM.map(([part, label]) => (
            <Field
              key={part}
              label={label}
              dir="auto"
              value={wanted.claim[part]}
              onChange={({ target }) => setWanted({ ...wanted, claim: { ...wanted.claim, [part]: target.value } })}
            />
          ))}
        </div>
        <Pill kind="main" icon={<Search />} disabled={!canSearch} onClick={search}>
          بحث
        </Pill>
      </PanelSection>
      {found?.results.length === 0 && <Note>لا يوجد حساب مطابق.</Note>}
      {found?.results.map((result) => (
        <RecoveryCard key={result.id} result={result} roleLabels={roleLabels}>
          {result.id === myId ? (
            <Note>هذا حسابك.</Note>
          ) : !mayRecover(result.role) ? (
            <Note>هذا حساب من الفريق. يسترجعه من يمنح رتبته.</Note>
          ) : result.id === openId ? (
            <RecoveryOptions result={result} perform={deeds.perform} busy={busy} />
          ) : (
            // What is under way ends with a new search, which may close them again.
            <Pill disabled={busy} onClick={() => setOpenId(result.id)}>
              فتح خيارات الاسترجاع
            </Pill>
          )}
        </RecoveryCard>
      ))}
    </>
  );
}
