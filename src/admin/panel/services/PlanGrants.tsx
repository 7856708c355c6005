/*
 * Loads two lists from /ai/plan, the grants that exist and the plans on offer, and builds from
 * them a form for granting and a list for revoking. Both actions go through change, which loads
 * the grants again afterwards, so the list shows the server's view and is never edited locally.
 * The plan that is sent is derived from the choice and the loaded plans on each render, so it is
 * always one of those on offer or undefined.
 */
import { useState } from "react";
import { api } from "../../../core/app";
import { formatDate } from "../../../settings/language/format";
import { Pill } from "../../../ui/buttons";
import { Select } from "../../../ui/choosing";
import { Field } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { Group, Note, PanelSection, Row } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import type { Deeds } from "../../kit/deeds";
import { Facts } from "../../kit/marks";
import { NotLoaded } from "../../kit/NotLoaded";
import { type AiPlanGrant, type AiPlanInfo, isUpTo } from "./aiPlans";

/**
 * Ten years of 365 days. It serves both as the max of the field and as the limit for the grant
 * button.
 */
const LONGEST_DAYS = 3_650;

/** Gives people the assistant's paid plans, and takes them back. */
export function PlanGrants({ deeds: { perform, busy } }: { deeds: Deeds }) {
  const granted = useQuestion(() => api<{ grants: AiPlanGrant[] }>("/ai/plan", { action: "list" }));
  const offered = useQuestion(() => api<{ plans: AiPlanInfo[] }>("/ai/plan", { action: "me" }));
  const [username, setUsername] = useState("");
  const [chosen, setChosen] = useState("plus");
  const [days, setDays] = useState("30");
  // The free plan needs no grant, so it is left out of the choice and of the summary of limits.
  // Until the answer arrives the list is empty.
  const plans = offered.answer?.plans.filter(({ id }) => id !== "free") ?? [];
  // If the chosen id isn't on offer, the first paid plan takes its place. The select shows this
  // value and not the raw choice, so what is seen is what is sent. With no plans it is undefined
  // and the grant button stays disabled.
  const tier = (plans.find(({ id }) => id === chosen) ?? plans[0])?.id;
  const grants = granted.answer?.grants ?? [];
  // Picks a question that failed and has no answer at all; an error beside an earlier answer isn't
  // shown. If both failed, the grants come first, and the retry button loads only the one that was
  // picked.
  const lost = [granted, offered].find(({ answer, error }) => !answer && error);

  // A grant takes the name from the field, a revocation from its row. The grant also passes a done
  // that empties the field, but only if it still holds the name that was sent, so a name typed
  // meanwhile survives.
  const change = (action: "grant" | "revoke", whose: string, success: string, done?: () => void) =>
    void perform({
      // The days are the text of the field: "30" becomes 30, and text that is no number becomes 0,
      // which the label explains as permanent. The grant button checks the text with isUpTo
      // beforehand.
      run: () => api("/ai/plan", { action, username: whose, tier, days: Number(days) || 0 }),
      success,
      failure: "تعذر التنفيذ.",
      done() {
        done?.();
        // Only the grants are loaded again, as giving or taking a plan doesn't alter what is on
        // offer.
        void granted.load();
      },
    });

  return (
    <>
      <PanelSection
        title="باقات الذكاء الاصطناعي"
        hint="الحساب المجاني: نصوص فقط وبحد يومي. الباقات تفتح رسم الصور وتحليلها ووضع البرمجة وحدوداً أعلى. أنت بلا حدود دائماً."
      >
        {plans.length > 0 && (
          <p className="zv-note">
            {plans.map(({ id, label, chat, image, code }, index) => (
              <span key={id}>
                {index > 0 && " · "}
                <span>{label}</span>
                {": "}
                <span data-tpl="">{`${chat} رسالة، ${image} صورة، ${code} برمجة يومياً`}</span>
              </span>
            ))}
          </p>
        )}
        <Field
          dir="ltr"
          autoComplete="off"
          autoCapitalize="none"
          spellCheck={false}
          placeholder="اسم المستخدم (بدون @)"
          aria-label="اسم المستخدم (بدون @)"
          value={username}
          onChange={({ target }) => setUsername(target.value)}
        />
        <div className="zv-pair">
          <Select label="الباقة" value={tier} onChange={({ target }) => setChosen(target.value)}>
            {plans.map(({ id, label }) => (
              <option key={id} value={id}>
                {label}
              </option>
            ))}
          </Select>
          <Field
            label="عدد الأيام (0 = دائم)"
            type="number"
            min={0}
            max={LONGEST_DAYS}
            placeholder="الأيام"
            value={days}
            onChange={({ target }) => setDays(target.value)}
          />
        </div>
        <Note>عدد الأيام: 0 يعني دائماً.</Note>
        <Pill
          kind="main"
          disabled={busy || !tier || !username.trim() || !isUpTo(LONGEST_DAYS, days)}
          onClick={() =>
            change("grant", username, "تم تفعيل الباقة.", () => setUsername((now) => (now === username ? "" : now)))
          }
        >
          تفعيل الباقة
        </Pill>
      </PanelSection>
      {lost && <NotLoaded title="الباقات الممنوحة" error={lost.error} load={lost.load} />}
      {grants.length > 0 && (
        <Group title="الباقات الممنوحة">
          {grants.map((grant) => (
            <Row
              key={grant.id}
              title={grant.name || grant.username}
              titleDir="auto"
              noI18n="title"
              hint={
                <Facts
                  of={[
                    <bdi key="plan" dir="ltr" {...noI18n(true)}>{`@${grant.username} · ${grant.tier}`}</bdi>,
                    lastsUntil(grant),
                  ]}
                />
              }
              trailing={
                <Pill
                  kind="danger"
                  mini
                  disabled={busy}
                  onClick={() => change("revoke", grant.username, "تم إلغاء الباقة.")}
                >
                  إلغاء
                </Pill>
              }
            />
          ))}
        </Group>
      )}
    </>
  );
}

/**
 * A grant without an end is permanent. Otherwise the date is shown, with a mark for an expired
 * one. Whether it has expired is taken from active and not worked out from the clock of the
 * device.
 */
function lastsUntil({ until, active }: AiPlanGrant): string {
  if (!until) return "دائم";
  const date = formatDate(until);
  return active ? `حتى ${date}` : `حتى ${date} (منتهية)`;
}
