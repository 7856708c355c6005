/*
 * Lets a person set, for one private chat, whether automatic apologies go out for them and whether
 * they accept the friend's. ChatSettings fetches the stored settings or falls back to defaults,
 * and mounts Fields once it has them. Fields keeps its own copy of the settings beside a separate
 * consent, and the save button waits until canSaveAutoApology approves the two together. Saving
 * sends both to the server, whose answer becomes the new copy.
 */
import { Check } from "lucide-react";
import { type ComponentProps, type ReactNode, useEffect, useState } from "react";
import { api } from "../../core/app";
import type { Api } from "../../core/server/server";
import { Pill } from "../../ui/buttons";
import { ChoiceBar } from "../../ui/choosing";
import { Field } from "../../ui/fields";
import { Note, Switch } from "../../ui/rows";
import { LoadingIndicator } from "../../ui/states";
import { useNetworkBack } from "../../ui/useLoading";
import {
  AUTO_APOLOGY_DAYS,
  type AutoApologySettings,
  type Consent,
  canSaveAutoApology,
  clockToMinutes,
  defaultAutoApologySettings,
  minutesToClock,
} from "./autoApology";
import "./AutoApologyForm.css";

interface Props {
  /** the private chat */
  scopeId: string;
  request?: Api;
}

/**
 * When loading, settings count only if configured is true, else the defaults are used; after a
 * save they are taken as they come.
 */
interface Answer {
  configured: boolean;
  settings: AutoApologySettings;
}

/** Both people of a chat say here whether the server may answer for the one who is busy. */
export function AutoApologyForm({ scopeId, request = api }: Props) {
  return (
    <section className="sorry" aria-label="الاعتذار التلقائي">
      <h3>الاعتذار التلقائي</h3>
      <Note>
        موقوف افتراضياً. إذا اخترت تشغيله للمحادثة، ما بيرد إلا ضمن وقتك المحدد وإذا الطرف التاني فعّل السماح من عنده.
        الرد مبين إنه تلقائي، وبحد أقصى مرة كل ٨ ساعات لنفس الشخص، من دون إشعار دفع جديد.
      </Note>
      <ChatSettings key={scopeId} scopeId={scopeId} request={request} />
    </section>
  );
}

/**
 * The state is undefined while loading, then the settings or "failed". The caller keys this by
 * scopeId, so another chat starts afresh instead of with the last chat's fields.
 */
function ChatSettings({ scopeId, request }: Required<Props>) {
  const [loaded, setLoaded] = useState<AutoApologySettings | "failed">();
  const hasFailed = loaded === "failed";
  // Going back to undefined makes hasFailed false, and that change runs the effect below again:
  // this is the retry.
  useNetworkBack(() => setLoaded(undefined), hasFailed);
  useEffect(() => {
    // A failure reruns the effect too, as hasFailed is a dependency; without this return a second
    // request would go out straight away.
    if (hasFailed) return;
    const left = new AbortController();
    const address = `/auto-apology?scopeId=${encodeURIComponent(scopeId)}`;
    request<Answer>(address, undefined, { signal: left.signal }).then(
      ({ configured, settings }) => setLoaded(configured ? settings : defaultAutoApologySettings()),
      () => left.signal.aborted || setLoaded("failed"),
    );
    // Cancels a load that is still running. Its rejection isn't taken for a failure, as aborted is
    // true by then.
    return () => left.abort();
  }, [scopeId, request, hasFailed]);

  if (!loaded) return <LoadingIndicator label="عم نحمّل إعدادات هالمحادثة…" />;
  if (loaded === "failed") return <Note tone="error">هالإعداد مو متاح لهالمحادثة حالياً.</Note>;
  return <Fields loaded={loaded} scopeId={scopeId} request={request} />;
}

/**
 * The loaded settings only fill the first state; a later value would not reach a form that is
 * already drawn.
 */
function Fields({ loaded, scopeId, request }: Required<Props> & { loaded: AutoApologySettings }) {
  const [settings, setSettings] = useState(loaded);
  // What is stored as on starts out as agreed, so a change of schedule doesn't ask for the consent
  // again.
  const [consent, setConsent] = useState<Consent>({ sending: loaded.sends, receiving: loaded.accepts });
  const [state, setState] = useState<"editing" | "saving" | "saved" | "failed">("editing");
  const isSaving = state === "saving";
  // While its field is empty, offsetMinute is NaN and is shown as an empty string. A value of 180
  // is a difference of three hours; the browser holds back a submit outside -720 to 840.
  const { sends, accepts, days, startMinute, endMinute, offsetMinute } = settings;

  // Spreads over the settings of this render, so two calls in one handler would lose the first;
  // such parts belong in one call. Days keep the order of ticking: 3 and then 1 gives [3, 1]. An
  // edit also clears the saved or failed notice.
  const change = (part: Partial<AutoApologySettings>) => {
    setSettings({ ...settings, ...part });
    setState("editing");
  };
  // Writes a state of its own, which is why a handler can call it right after change without
  // either undoing the other.
  const agree = (part: Partial<Consent>) => {
    setConsent({ ...consent, ...part });
    setState("editing");
  };
  // The fieldset is disabled while this runs, so no edit is lost when the answer replaces the
  // settings. After a failure the fields and the consent stay as they were, ready for another try.
  const save = async () => {
    setState("saving");
    const confirmed = { confirmSending: consent.sending, confirmReceiving: consent.receiving };
    try {
      const answer = await request<Answer>("/auto-apology", { scopeId, settings, ...confirmed });
      setSettings(answer.settings);
      setState("saved");
    } catch {
      setState("failed");
    }
  };

  return (
    <form
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and reload the page. Enter in a
        // field comes here too, but not while the save button is disabled.
        event.preventDefault();
        void save();
      }}
    >
      <fieldset aria-label="خيارات خاصة بهالمحادثة" disabled={isSaving}>
        <Box
          className="sorry-wish"
          checked={sends}
          // Each new choice wants a new consent.
          onChange={(wanted) => {
            change({ sends: wanted });
            agree({ sending: false });
          }}
          sign={<Switch on={sends} />}
        >
          فعّل إرسالي لرد اعتذار تلقائي
        </Box>
        {sends && (
          <>
            <Agreement checked={consent.sending} onChange={(sending) => agree({ sending })}>
              أوافق على الإرسال التلقائي بهالمحادثة ضمن الجدول
            </Agreement>
            <fieldset className="sorry-days">
              <legend>أيام بداية الفترة</legend>
              {AUTO_APOLOGY_DAYS.map((name, day) => (
                <Box
                  key={name}
                  className="sorry-day"
                  checked={days.includes(day)}
                  onChange={(wanted) => change({ days: wanted ? [...days, day] : days.filter((one) => one !== day) })}
                >
                  {name}
                </Box>
              ))}
            </fieldset>
            <div className="sorry-pair">
              <Field
                label="بداية وقت الانشغال"
                type="time"
                dir="ltr"
                value={minutesToClock(startMinute)}
                onChange={({ target }) => change({ startMinute: clockToMinutes(target.value) })}
              />
              <Field
                label="نهاية وقت الانشغال"
                type="time"
                dir="ltr"
                value={minutesToClock(endMinute)}
                onChange={({ target }) => change({ endMinute: clockToMinutes(target.value) })}
              />
            </div>
            <Note>
              إذا وقت النهاية أبكر من البداية، الفترة بتكمل لليوم التالي. الأوقات ثابتة على فرق UTC اللي حفظته؛ إذا تغيّر
              توقيت منطقتك عدّله بإيدك.
            </Note>
            <Field
              label="فرق UTC بالدقائق"
              type="number"
              dir="ltr"
              min={-720}
              max={840}
              value={Number.isNaN(offsetMinute) ? "" : offsetMinute}
              onChange={({ target }) => change({ offsetMinute: target.valueAsNumber })}
            />
            <Choice
              label="لغة الرد"
              value={settings.locale}
              options={[
                ["ar", "العربية"],
                ["en", "English"],
              ]}
              onChange={(locale) => change({ locale })}
            />
            <Choice
              label="نبرة الرد"
              value={settings.style}
              options={[
                ["brief", "مختصرة"],
                ["warm", "ودّية"],
                ["formal", "رسمية"],
              ]}
              onChange={(style) => change({ style })}
            />
          </>
        )}
        <Box
          className="sorry-wish"
          checked={accepts}
          onChange={(wanted) => {
            // As with sending, the consent falls on either turn of the switch, off as well as on.
            change({ accepts: wanted });
            agree({ receiving: false });
          }}
          sign={<Switch on={accepts} />}
        >
          اسمح باستلام ردود آلية من هالصديق
        </Box>
        {accepts && (
          <Agreement checked={consent.receiving} onChange={(receiving) => agree({ receiving })}>
            أوافق على استلام الاعتذار التلقائي بهالمحادثة
          </Agreement>
        )}
      </fieldset>
      <div className="sorry-save">
        {state === "failed" && (
          <Note tone="error">ما انحفظت الإعدادات. تأكّد من اتصالك وإن صداقة الطرف التاني لسه فعّالة.</Note>
        )}
        {state === "saved" && (
          <p className="zv-note" role="status">
            انحفظت الاختيارات لهالمحادثة.
          </p>
        )}
        <Pill type="submit" kind="main" disabled={isSaving || !canSaveAutoApology(settings, consent)}>
          {isSaving ? "عم ينحفظ…" : "احفظ الإعدادات"}
        </Pill>
      </div>
    </form>
  );
}

interface BoxProps {
  className: string;
  checked: boolean;
  onChange(checked: boolean): void;
  /** what it looks like when it isn't the whole label that changes */
  sign?: ReactNode;
  children: string;
}

/**
 * The label wraps the real checkbox, so a tap on the sign or the text toggles it, and the text
 * gives it its accessible name. The parent owns the value: nothing changes unless onChange leads
 * to a new checked.
 */
function Box({ className, checked, onChange, sign, children }: BoxProps) {
  return (
    <label className={`sorry-box ${className}${checked ? " is-on" : ""}`}>
      <input type="checkbox" checked={checked} onChange={({ target }) => onChange(target.checked)} />
      {sign}
      <span>{children}</span>
    </label>
  );
}

/**
 * The tick is mere drawing and hidden from screen readers, which get the state from the checkbox
 * in Box.
 */
function Agreement({ checked, ...box }: Omit<BoxProps, "className" | "sign">) {
  const sign = (
    <span className={checked ? "zv-tick is-on" : "zv-tick"} aria-hidden="true">
      {checked && <Check />}
    </span>
  );
  return <Box className="sorry-agree" checked={checked} sign={sign} {...box} />;
}

/**
 * Id ties value, options and onChange together, so a choice among locales can't hand back a style.
 */
type ChoiceProps<Id extends string> = Pick<
  ComponentProps<typeof ChoiceBar<Id>>,
  "label" | "value" | "options" | "onChange"
>;

function Choice<Id extends string>(props: ChoiceProps<Id>) {
  return (
    <fieldset className="sorry-choice">
      <legend>{props.label}</legend>
      <ChoiceBar {...props} />
    </fieldset>
  );
}
