/*
 * Leads the owner to the start of screen sharing, in two steps on a phone and in one in a browser.
 * While the accessibility service is among the needs of the session, an effect keeps asking the
 * controller to refresh the device. The answer comes back through the view, which turns the first
 * step into a done one and unlocks the start button. Errors of the controller are shown below the
 * steps.
 */
import { Check, ScreenShare } from "lucide-react";
import { type ReactNode, useEffect } from "react";
import { device as phone } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import { Pill } from "../../ui/buttons";
import { Note } from "../../ui/rows";
import { useAssistSession } from "../session/hooks";
import { assistOwnerNeeds } from "../session/setup";
import { Card } from "./Card";
import { AssistServiceSetupGuide } from "./ServiceSetupGuide";
import "./SharingSetupCard.css";

const LOOK_EVERY_MS = 1_500;

/** What the owner's phone still lacks, and the start of the sharing. */
export function AssistSharingSetupCard() {
  const { view, ctl } = useAssistSession();
  const { session, device, busy, error } = view;
  // An sdk of 0 stands for a browser: the permission step is left out, the start of sharing gets
  // the number 1, and the texts speak of the browser's own question.
  const isPhone = device.sdk > 0;
  const isApp = session?.scope === "app";
  const needsService = assistOwnerNeeds(session, device).includes("accessibility");
  // The permission is given outside this page, so its arrival has to be looked for. One refresh
  // goes out at once, and everyVisible repeats it with the interval above. What everyVisible
  // returns is the effect's cleanup, so the repeating ends when needsService turns false or the
  // card goes away.
  useEffect(() => {
    if (!needsService) return;
    void ctl.refreshDevice();
    return everyVisible(phone, () => void ctl.refreshDevice(), LOOK_EVERY_MS);
  }, [needsService, ctl]);
  return (
    <Card label="إعداد المشاركة" className="is-setup">
      <header className="as-top">
        <div className="as-who">
          <p id="as-line" className="as-eye">
            {isPhone ? "خطوتان على جهازك" : "خطوة واحدة على جهازك"}
          </p>
          <h2 id="as-title" data-tpl="">
            {isApp ? `مشاركة ${session.appLabel ?? "التطبيق"}` : "مشاركة الجهاز كاملاً"}
          </h2>
        </div>
        <button type="button" className="as-end" onClick={ctl.end}>
          إنهاء الجلسة
        </button>
      </header>
      <ol className="as-steps">
        {isPhone &&
          (needsService ? (
            <Step sign="1" title={isApp ? "إذن Android لإخفاء كل ما عدا التطبيق" : "إذن Android لحمايتك أثناء الجلسة"}>
              <p>به يعود الهاتف إليك تلقائياً عند كلمات المرور والرموز والدفع، وتُخفى تلك الشاشات عن المساعد.</p>
              <AssistServiceSetupGuide native={ctl.nativeHandle()} onReady={ctl.refreshDevice} />
            </Step>
          ) : (
            <Step className="is-done" sign={<Check />} title="إذن Android مفعّل" />
          ))}
        <Step className={needsService ? "is-next" : ""} sign={isPhone ? "2" : "1"} title="بدء مشاركة الشاشة">
          <p>
            {isPhone
              ? "سيعرض Android نافذته الخاصة لتأكيد المشاركة (وعلى Android 14 فما فوق يتيح لك اختيار «تطبيق واحد» أو «الشاشة كاملة»). لا يرى المساعد شيئاً قبل ذلك."
              : "سيسألك المتصفح ماذا تشارك. لا يرى المساعد شيئاً قبل ذلك."}
          </p>
          <Pill
            kind="main"
            className="as-wide"
            icon={busy ? <span className="id-loader" aria-hidden="true" /> : <ScreenShare />}
            disabled={busy || needsService}
            onClick={ctl.startSharing}
          >
            ابدأ المشاركة
          </Pill>
        </Step>
      </ol>
      {error && <Note tone="error">{error}</Note>}
    </Card>
  );
}

interface StepProps {
  sign: ReactNode;
  title: string;
  className?: string;
  children?: ReactNode;
}

/**
 * The sign is a node because a step shows either its number or a check mark. An empty className
 * would leave a space after "as-step", which trim takes off.
 */
function Step({ sign, title, className = "", children }: StepProps) {
  return (
    <li className={`as-step ${className}`.trim()}>
      <span className="as-no zv-lean">{sign}</span>
      <h3>{title}</h3>
      {children}
    </li>
  );
}
