/*
 * Shows how an account is protected: two-step verification, fresh recovery codes, the live
 * sessions and a log of events. A single call of useAccountSecurity feeds all the parts, so they
 * share the loaded info, the error and the busy flag. The parts send their actions through ask,
 * which loads the info again after a success; the lists change by that load and are not edited
 * here.
 */
import { LogOut, MonitorSmartphone } from "lucide-react";
import { Pill } from "../../ui/buttons";
import { Group, Row } from "../../ui/rows";
import { timeAgo } from "../language/timeAgo";
import { RecoveryCodes } from "./RecoveryCodes";
import { TwoStep } from "./TwoStep";
import { type AccountSecurity, useAccountSecurity } from "./useAccountSecurity";

// The mark \u200f, which nobody sees, tells what has happened from the button of the same words: other languages say
// "Turn on" there and "Turned on" here.
export const SECURITY_EVENT_TITLES: Partial<Record<string, string>> = {
  "new-device": "دخول من جهاز جديد",
  "2fa-enabled": "تفعيل التحقق بخطوتين\u200f",
  "2fa-disabled": "إيقاف التحقق بخطوتين\u200f",
  "2fa-failed": "رمز تحقق خاطئ",
  "step-up": "تأكيد عملية حساسة\u200f",
  "recovery-code-used": "استخدام رمز استرداد",
  "recovery-regenerated": "إنشاء رموز استرداد جديدة\u200f",
  "session-revoked": "إنهاء جلسة",
  "sessions-revoked-others": "إنهاء كل الجلسات الأخرى\u200f",
};
/**
 * The log is cut to its first entries in the order the server gives; nothing is sorted here.
 */
const EVENTS_SHOWN = 10;

export function AccountSecurityPanel() {
  // Called once and passed down. A call in each part would give each its own info and busy flag,
  // and an action in one would not refresh the others.
  const security = useAccountSecurity();
  // The codes are kept apart from info, so the reload that follows an action doesn't take them
  // away. They stay on show until dropCodes empties the list.
  const { codes, dropCodes } = security;
  return (
    <>
      <TwoStep security={security} />
      {codes.length > 0 && <RecoveryCodes codes={codes} onClose={dropCodes} />}
      <Sessions security={security} />
      <SecurityLog security={security} />
    </>
  );
}

function Sessions({ security: { info, busy, ask } }: { security: AccountSecurity }) {
  // Empty until the info has loaded, so the group is missing until then. Of a current session,
  // another live one and a revoked one, the first two are shown; only the second has a button, and
  // because of it the row that ends all others appears.
  const alive = info?.sessions.filter(({ revoked }) => !revoked) ?? [];
  if (alive.length === 0) return null;
  return (
    <Group
      title="الجلسات النشطة"
      hint="إن رأيت جلسة لا تعرفها، أنهِها فوراً. لن تستطيع استخدام حسابك بعد ذلك حتى لو كانت لديها جلسة صالحة."
    >
      {alive.map(({ id, label, current, seenAt }) => (
        <Row
          key={id}
          icon={<MonitorSmartphone />}
          title={label}
          noI18n="title"
          hint={current ? "هذه الجلسة" : `آخر نشاط ${timeAgo(seenAt)}`}
          trailing={
            !current && (
              <Pill mini disabled={busy} onClick={() => void ask({ action: "revoke-session", id })}>
                إنهاء
              </Pill>
            )
          }
        />
      ))}
      {alive.some(({ current }) => !current) && (
        <Row
          icon={<LogOut />}
          tone="danger"
          chevron={false}
          title="إنهاء كل الجلسات الأخرى"
          disabled={busy}
          onClick={() => void ask({ action: "revoke-others" })}
        />
      )}
    </Group>
  );
}

function SecurityLog({ security: { info } }: { security: AccountSecurity }) {
  // A kind without a title in SECURITY_EVENT_TITLES is shown by its raw name, so a new kind of
  // event still appears in the log.
  const events = info?.events.slice(0, EVENTS_SHOWN) ?? [];
  if (events.length === 0) return null;
  return (
    <Group title="سجل الأمان">
      {events.map(({ kind, at }, index) => (
        <Row
          // biome-ignore lint/suspicious/noArrayIndexKey: two events may be alike in everything
          key={`${kind} ${at} ${index}`}
          title={SECURITY_EVENT_TITLES[kind] ?? kind}
          hint={timeAgo(at)}
        />
      ))}
    </Group>
  );
}
