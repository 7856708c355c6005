/*
 * Offers the two ways into a session: the owner creates a code, the helper types one in. Both go
 * through the assistSession store, which holds the session, the busy flag and the error that this
 * page shows. Only the typed text and whether something was tried here are kept locally. Once a
 * session is live, a note takes the place of the two offers, and what was typed goes with them.
 */
import { Info } from "lucide-react";
import { type SyntheticEvent, useState } from "react";
import { useStore } from "../../core/store";
import { PageHeader } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { Field } from "../../ui/fields";
import { Note, PanelSection, Row, Section } from "../../ui/rows";
import { assistSession } from "../app";
import { normalizeAssistCode } from "../session/code";
import { isAssistLive } from "../session/record";
import { AssistHistory } from "./AssistHistory";
import { AssistLimitsHelp } from "./AssistLimitsHelp";
import { PhoneSign } from "./PhoneSign";
import "./RemoteAssistPage.css";

/**
 * Limits characters, not digits: "000 000" takes 7 of the 14, which leaves room for stray spaces.
 * What lies beyond is cut off before it reaches the state.
 */
const TYPED_MAX = 14;

/** Where remote help begins, on either side. What runs lies above the page. */
export function RemoteAssistPage({ onBack }: { onBack(): void }) {
  const session = useStore(assistSession, ({ session }) => session);
  return (
    <div className="zv-page as-page">
      <PageHeader
        title="التحكم عن بُعد"
        subtitle="شارك تطبيقاً أو شاشتك مع شخص تثق به ليساعدك، بموافقتك"
        end={
          <Pill mini onClick={onBack}>
            رجوع
          </Pill>
        }
      />
      {!isAssistLive(session) && <Beginning />}
      {isAssistLive(session) && (
        <Note>
          {session.status === "waiting"
            ? "الكود جاهز. أعطِه لمن تثق به، أو ألغِه من البطاقة أسفل الشاشة."
            : "جلسة مساعدة تعمل الآن. أكملها أو أنهِها من البطاقة الظاهرة على الشاشة."}
        </Note>
      )}
    </div>
  );
}

/**
 * Mounted only while no session is live, so the typed code and hasTried start afresh after each
 * session.
 */
function Beginning() {
  // An sdk above 0 stands for the Android app here; otherwise the text below adds that only
  // viewing is possible.
  const { busy, error, isPhone } = useStore(assistSession, ({ busy, error, device }) => ({
    busy,
    error,
    isPhone: device.sdk > 0,
  }));
  // What failed before this page was opened is no news.
  const [hasTried, setTried] = useState(false);
  // Keeps the text as it was typed. Writing the normalized code back would change the field under
  // the user's fingers.
  const [typed, setTyped] = useState("");
  // Derived on every render, so there is no second state to keep in step. As long as it is falsy,
  // the join button is disabled and join does nothing.
  const code = normalizeAssistCode(typed);
  const create = () => {
    setTried(true);
    // Not awaited: progress and failure come back through busy and error in the store.
    void assistSession.createCode();
  };
  const join = (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    // Guards the call itself, whatever set off the submit. It returns before hasTried is set, so
    // an attempt that never started brings no old error to light.
    if (!code || busy) return;
    setTried(true);
    void assistSession.join(code);
  };
  return (
    <>
      <Section title="أحتاج مساعدة">
        <Row
          className="is-hot as-new"
          lead={<PhoneSign is="knocking" />}
          title="أنشئ كوداً مؤقتاً"
          hint="كود من 6 أرقام لمرة واحدة يعمل 10 دقائق. لا يبدأ شيء قبل موافقتك أنت"
          disabled={busy}
          onClick={create}
        />
      </Section>
      <PanelSection title="أريد مساعدة شخص">
        <form className="as-join" onSubmit={join}>
          <Field
            code
            label="الكود الذي أعطاك إياه"
            aria-label="كود المساعدة"
            inputMode="numeric"
            autoComplete="off"
            dir="ltr"
            placeholder="000 000"
            value={typed}
            onChange={({ target }) => setTyped(target.value.slice(0, TYPED_MAX))}
          />
          <Pill
            kind="main"
            type="submit"
            icon={busy && <span className="id-loader" aria-hidden="true" />}
            disabled={busy || !code}
          >
            انضمام
          </Pill>
        </form>
      </PanelSection>
      {hasTried && error && <Note tone="error">{error}</Note>}
      <p className="zv-note as-info">
        <Info aria-hidden="true" />
        <span>
          يمكن لصاحب الجهاز إلغاء الكود وإيقاف التحكم وإنهاء الجلسة في أي لحظة، ولا يتجاوز التحكم حماية Android: لا يعمل
          على إعدادات النظام أو شاشات كلمات المرور.
        </span>
        {!isPhone && (
          <>
            {" "}
            <span>التحكم عن بُعد متاح في تطبيق Android فقط؛ هنا يمكنك العرض.</span>
          </>
        )}
      </p>
      <AssistHistory />
      <AssistLimitsHelp />
    </>
  );
}
