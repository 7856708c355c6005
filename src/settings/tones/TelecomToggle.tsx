/*
 * Switches the use of Android's own call system and shows the problem the phone last reported.
 * What is drawn comes from the bridge's answers, not from the tap, so the switch moves only once
 * the phone has confirmed it.
 */
import { PhoneCall } from "lucide-react";
import { useEffect, useState } from "react";
import { type CallStatus, callBridge } from "../../core/native/callBridge";
import { Group, Note, Row } from "../../ui/rows";

/** Lets Android know of the app's calls, on phones that offer it. */
export function TelecomToggle() {
  const [status, setStatus] = useState<CallStatus>();
  const [isChanging, setIsChanging] = useState(false);
  // Without `telecom` in the answer the status stays unset and nothing is drawn. `void` keeps the
  // promise from being returned, since React expects an effect to return a cleanup function or
  // nothing.
  useEffect(() => void callBridge.status().then((first) => first.telecom && setStatus(first)), []);
  if (!status) return null;

  const { telecomOn, telecomProblem } = status;
  const change = async () => {
    // Blocks a second tap, which would send the same value again while `telecomOn` is still the
    // old one.
    setIsChanging(true);
    const changed = await callBridge.setTelecom(!telecomOn);
    if (changed.telecom) setStatus(changed);
    setIsChanging(false);
  };
  return (
    <>
      <Group
        title="تكامل المكالمات مع النظام"
        hint="ميزة تجريبية: جرّبها على هاتفك أولاً. لا تغيّر المكالمة نفسها؛ إن رفضها النظام تستمر المكالمة كالمعتاد."
      >
        <Row
          icon={<PhoneCall />}
          title="استخدام نظام الاتصال في أندرويد (تجريبي)"
          hint={
            telecomOn
              ? "مفعّل. يُسجَّل كل اتصال جديد في نظام أندرويد. إن لاحظت مشكلة في الصوت أو في إنهاء المكالمة فأطفئه."
              : "مطفأ. فعّله لتعمل أزرار سماعة البلوتوث والسيارة مع مكالمات زورفا."
          }
          checked={telecomOn}
          disabled={isChanging}
          onClick={() => void change()}
        />
      </Group>
      {telecomProblem && (
        <Note>
          <span>لم يقبل النظام آخر محاولة:</span> <code dir="ltr">{telecomProblem}</code>
        </Note>
      )}
    </>
  );
}
