/*
 * Bans a person by typed name and lists those already banned, each with a button to lift it. What
 * is typed belongs to the caller and comes in as `form` and `onForm`, so it can outlive this
 * component. Both actions go through `runMarketAction`, and `busy` holds back a second one
 * meanwhile.
 */
import { Ban, UserCheck } from "lucide-react";
import type { Dispatch, SetStateAction, SubmitEvent } from "react";
import { Pill } from "../../../ui/buttons";
import { ChoiceBar } from "../../../ui/choosing";
import { Field } from "../../../ui/fields";
import { LongList } from "../../../ui/LongList";
import { Row } from "../../../ui/rows";
import { EmptyState } from "../../../ui/states";
import { Words } from "../appParts";
import type { MarketBan } from "../market";
import { type DeskProps, personLabel } from "./overview";

interface BanForm {
  user: string;
  scope: MarketBan["scope"];
  reason: string;
}

/**
 * The blank form, used here to reset after a ban and exported so the form's owner can use it too.
 * It starts with the narrower scope, so a full ban has to be chosen.
 */
export const NO_BAN: BanForm = { user: "", scope: "download", reason: "" };

/**
 * `as const` keeps "download" and "all" as literal types. As plain strings they wouldn't fit
 * `MarketBan["scope"]`.
 */
const SCOPES = [
  ["download", "من التنزيل فقط"],
  ["all", "من المتجر كله"],
] as const;

interface BansProps extends DeskProps {
  form: BanForm;
  onForm: Dispatch<SetStateAction<BanForm>>;
}

export function Bans({ overview: { bans, people }, busy, runMarketAction, form, onForm }: BansProps) {
  function ban(event: SubmitEvent) {
    event.preventDefault();
    // The same condition as on the button. A name of blanks would satisfy `required`, hence the
    // trim.
    if (busy || !form.user.trim()) return;
    // Whoever was typed meanwhile is the next one.
    const done = () => onForm((now) => (now === form ? NO_BAN : now));
    // `done` compares objects, not contents: every edit makes a new form object, so `now === form`
    // holds only if nothing was touched since sending. Changing just the reason meanwhile is
    // enough to keep the form. This works only while edits copy the form and never alter it in
    // place.
    void runMarketAction({ action: "ban", ...form }, "تم الحظر.", done);
  }
  // Lifting a ban sends the stored `userId` in `user`, the field that carries the typed name when
  // banning. The list has one row per person, keyed by that id.
  return (
    <>
      <form className="zv-panel" onSubmit={ban}>
        <Field
          label="اسم المستخدم"
          dir="ltr"
          placeholder="@username"
          autoCapitalize="off"
          required
          value={form.user}
          onChange={({ target }) => onForm({ ...form, user: target.value })}
        />
        <ChoiceBar
          label="نوع الحظر"
          value={form.scope}
          options={SCOPES}
          onChange={(scope) => onForm({ ...form, scope })}
        />
        <Field
          label="السبب (اختياري)"
          dir="auto"
          maxLength={200}
          value={form.reason}
          onChange={({ target }) => onForm({ ...form, reason: target.value })}
        />
        <Pill kind="danger" type="submit" icon={<Ban />} disabled={busy || !form.user.trim()}>
          احظر
        </Pill>
      </form>
      {bans.length === 0 ? (
        <EmptyState icon={<UserCheck />} title="لا يوجد محظورون." />
      ) : (
        <div className="zv-group">
          <LongList items={bans}>
            {({ userId, scope, reason }) => (
              <Row
                key={userId}
                title={personLabel(people, userId)}
                titleDir="auto"
                noI18n="title"
                hint={
                  <>
                    <span>{scope === "all" ? "محظور من المتجر كله" : "محظور من التنزيل"}</span>
                    <Words after=" — ">{reason}</Words>
                  </>
                }
                trailing={
                  <Pill
                    mini
                    disabled={busy}
                    onClick={() => runMarketAction({ action: "unban", user: userId }, "رُفع الحظر.")}
                  >
                    رفع الحظر
                  </Pill>
                }
              />
            )}
          </LongList>
        </div>
      )}
    </>
  );
}
