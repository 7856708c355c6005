/*
 * Leads through turning two-step verification on or off and making new recovery codes. What is
 * shown depends on the local step first and, while that is at rest, on the info from the server.
 * Every action goes through ask: a success returns to rest, where the info loaded meanwhile
 * decides what is offered, and a refusal leaves the form open with the error below it.
 */
import { KeyRound, ShieldCheck, ShieldOff } from "lucide-react";
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { Actions, Field } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Group, Note, Panel, Row, Section } from "../../ui/rows";
import { Skeleton } from "../../ui/states";
import { CodeForm } from "./CodeForm";
import { CODE_MIN, copySilently, onlyDigits } from "./code";
import type { AccountSecurity, SecurityAction } from "./useAccountSecurity";
import "./security.css";

/**
 * The secret is held only in the setup step. Returning to rest drops it, and the next start asks
 * the server for a setup again.
 */
type Step =
  | { is: "rest" }
  | { is: "setup"; secret: string; uri: string }
  | { is: "confirm"; action: "2fa-disable" | "recovery-regenerate" };

const REST: Step = { is: "rest" };

export function TwoStep({ security }: { security: AccountSecurity }) {
  // The error is shared with the session list, whose requests use the same ask, so a failure there
  // is shown below this group too.
  const { info, hasFailed, busy, error, setError, load, ask } = security;
  const [step, setStep] = useState<Step>(REST);
  // Clears the error first, or that of the step being left would stand under the next one.
  const go = (next: Step) => {
    setError("");
    setStep(next);
  };

  const begin = async () => {
    const answer = await ask({ action: "2fa-setup" });
    // A refusal gives no answer, so the step stays at rest and only the error appears.
    if (answer?.secret) setStep({ is: "setup", secret: answer.secret, uri: answer.uri ?? "" });
  };
  // Serves enabling, disabling and new recovery codes alike. Codes in the answer need no handling
  // here: ask has stored them by then, and AccountSecurityPanel shows them.
  const confirm = async (action: SecurityAction["action"], code: string) => {
    // ask returns after the info has been loaded again, so rest doesn't flash the old state.
    // Without an answer the form stays, with the code typed in it.
    if (await ask({ action, code })) setStep(REST);
  };

  // The step is looked at before the info, or a form under way would give way to the view for
  // rest.
  const content = () => {
    if (step.is === "setup")
      return (
        <SetupForm {...step} busy={busy} onCode={(code) => confirm("2fa-enable", code)} onCancel={() => go(REST)} />
      );
    if (step.is === "confirm")
      return (
        <CodeForm
          className="zv-panel"
          label="رمز التحقق أو الاسترداد"
          busy={busy}
          onCode={(code) => confirm(step.action, code)}
          onCancel={() => go(REST)}
        >
          <Note>اكتب رمز التطبيق (6 أرقام) أو أحد رموز الاسترداد للمتابعة.</Note>
        </CodeForm>
      );
    // A failed load matters only while there is no info at all. If a later load fails, the info
    // from before stays on show.
    if (!info)
      return hasFailed ? (
        <Row
          title="تعذر التحميل."
          trailing={
            <Pill mini onClick={() => void load()}>
              إعادة المحاولة
            </Pill>
          }
        />
      ) : (
        <Panel>
          <Skeleton />
        </Panel>
      );
    if (!info.twoStep.enabled)
      return (
        <Panel>
          <Note>
            رمز يتغير كل 30 ثانية من تطبيق مصادقة (Google Authenticator أو Aegis أو Authy) يحمي حسابك حتى لو سُرقت جلستك.
          </Note>
          {info.requiredForAdmins && <Note>مطلوب لحسابات الإدارة.</Note>}
          <Pill kind="main" icon={<ShieldCheck />} disabled={busy} onClick={() => void begin()}>
            تفعيل التحقق بخطوتين
          </Pill>
        </Panel>
      );
    // Both rows only open the form for a code; nothing is sent until that is confirmed.
    return (
      <>
        <Row icon={<ShieldCheck />} title="مفعّل" hint={`رموز الاسترداد المتبقية: ${info.twoStep.recoveryLeft}`} />
        <Row
          icon={<KeyRound />}
          title="إنشاء رموز استرداد جديدة"
          onClick={() => go({ is: "confirm", action: "recovery-regenerate" })}
        />
        <Row
          icon={<ShieldOff />}
          tone="danger"
          title="إيقاف التحقق بخطوتين"
          onClick={() => go({ is: "confirm", action: "2fa-disable" })}
        />
      </>
    );
  };

  return (
    <Section>
      <Group title="التحقق بخطوتين">{content()}</Group>
      {error && <Note tone="error">{error}</Note>}
    </Section>
  );
}

interface SetupFormProps {
  secret: string;
  /** hands the secret to the authenticator app */
  uri: string;
  busy: boolean;
  onCode(code: string): Promise<void>;
  onCancel(): void;
}

/**
 * The key is shown in groups of four, without a space at the end: ABCDEFGHIJ appears as ABCD EFGH
 * IJ, and ABCDEFGH as ABCD EFGH. The copy button gives it without the spaces.
 */
function SetupForm({ secret, uri, busy, onCode, onCancel }: SetupFormProps) {
  // Takes digits only and needs exactly six of them, unlike CodeForm, which also accepts recovery
  // codes of up to twelve characters.
  const [code, setCode] = useState("");
  return (
    <form
      className="zv-panel"
      onSubmit={(event) => {
        // A page loaded anew would lose the secret, which is held only in memory.
        event.preventDefault();
        void onCode(code);
      }}
    >
      <Note>١. في تطبيق المصادقة اختر «إدخال مفتاح الإعداد» وأدخل هذا المفتاح:</Note>
      <code className="security-key selectable" dir="ltr" {...noI18n(true)}>
        {secret.replace(/.{4}(?=.)/g, "$& ")}
      </code>
      <Actions>
        <Pill onClick={() => void copySilently(secret)}>نسخ المفتاح</Pill>
        <a className="zv-pill is-quiet security-link" href={uri}>
          فتح في تطبيق المصادقة
        </a>
      </Actions>
      <Note>٢. اكتب الرمز المكوّن من 6 أرقام الذي يظهر في التطبيق:</Note>
      <Field
        code
        label="رمز التحقق"
        inputMode="numeric"
        autoComplete="one-time-code"
        placeholder="000000"
        dir="ltr"
        value={code}
        onChange={({ target }) => setCode(onlyDigits(target.value, CODE_MIN))}
      />
      <Actions>
        <Pill kind="main" type="submit" disabled={busy || code.length !== CODE_MIN}>
          تأكيد وتفعيل
        </Pill>
        <Pill onClick={onCancel}>إلغاء</Pill>
      </Actions>
    </form>
  );
}
