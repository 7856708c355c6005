/*
 * Puts the app into maintenance or a pause, ends either, and restarts every client. What it shows
 * is read from the admin settings; a press hands perform a deed with an optional question, the
 * request and the words for success and failure. The screen doesn't switch by itself after a deed:
 * it shows the new state once the parent passes new settings.
 */
import { Play, Power, RotateCw, Wrench } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import { formatDateTime } from "../../../settings/language/format";
import type { AdminSetting } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { Actions, TextArea } from "../../../ui/fields";
import { Note, PanelSection } from "../../../ui/rows";
import type { Deeds } from "../../kit/deeds";
import { LiveMark, Said } from "../../kit/marks";
import { settingValue } from "../../kit/texts";
import { maintenanceConfirm } from "../confirms";
import type { Maintenance } from "../releases/MaintenanceSwitch";

interface InterruptionsProps {
  settings: readonly AdminSetting[];
  deeds: Deeds;
}

/** What stops everybody for a while, or makes every app start afresh. It happens at once. */
export function Interruptions({ settings, deeds: { perform, busy } }: InterruptionsProps) {
  const maintenance = settingValue<Maintenance>(settings, "maintenance");
  const epoch = settingValue<{ epoch?: number }>(settings, "restart")?.epoch;
  // Undefined until somebody types, so the stored message shows through and follows the settings.
  // From the first keystroke on, the typed text wins.
  const [typed, setTyped] = useState<string>();
  // Without a stored setting the app counts as running, and the kind falls back to maintenance.
  const { enabled = false, kind = "maintenance" } = maintenance ?? {};
  // An emptied field is "" and must stay so; with || in place of ?? the stored message would jump
  // back in.
  const message = typed ?? maintenance?.message ?? "";
  const state = !enabled ? "التطبيق يعمل" : kind === "pause" ? "التطبيق متوقف مؤقتاً" : "وضع الصيانة مفعّل";

  // Turning a stop on asks first; ending it has no question and runs at once. The ending button
  // passes the current kind, so the request repeats the kind and message and differs in enabled: a
  // pause ends with enabled false and kind "pause".
  const set = (on: boolean, how: string) =>
    void perform({
      question: on ? maintenanceConfirm(how) : undefined,
      // Trimmed only on sending, so spaces can be typed freely between words; a message of spaces
      // goes out as "".
      run: () => api("/admin", { action: "maintenance", enabled: on, kind: how, message: message.trim() }),
      success: on ? "فُعّلت الحالة." : "عاد التطبيق للعمل.",
      failure: "تعذر الحفظ.",
    });
  // Always asks, since it reaches all users at once and has no counterpart that takes it back.
  const restart = () =>
    void perform({
      question: {
        title: "إعادة تشغيل الكل الآن؟",
        text: "سيُعاد تشغيل التطبيق والموقع عند كل المستخدمين الآن.",
        // the mark \u200f, which nobody sees, tells it from the button that ends a stop: other languages have two words
        ok: "إعادة التشغيل\u200f",
        danger: true,
        forAll: true,
      },
      run: () => api("/admin", { action: "restart" }),
      success: "أُرسلت إعادة التشغيل — تصل للجميع خلال دقيقة.",
      failure: "تعذر الحفظ.",
    });

  return (
    <>
      <PanelSection title="الصيانة والإيقاف" className="zv-zone">
        <Said icon={<LiveMark state={!enabled ? "on" : kind === "pause" ? "off" : "warn"} />}>
          {`الحالة: ${state}. يبقى الفريق قادراً على الدخول.`}
        </Said>
        <TextArea
          aria-label="الرسالة التي تظهر للمستخدمين (اختياري)"
          placeholder="الرسالة التي تظهر للمستخدمين (اختياري)"
          dir="auto"
          rows={2}
          maxLength={300}
          value={message}
          onChange={({ target }) => setTyped(target.value)}
        />
        {enabled ? (
          <Pill kind="main" icon={<Play />} disabled={busy} onClick={() => set(false, kind)}>
            إعادة التشغيل الآن
          </Pill>
        ) : (
          <Actions>
            <Pill icon={<Wrench />} disabled={busy} onClick={() => set(true, "maintenance")}>
              وضع الصيانة
            </Pill>
            <Pill kind="danger" icon={<Power />} disabled={busy} onClick={() => set(true, "pause")}>
              إيقاف مؤقت
            </Pill>
          </Actions>
        )}
      </PanelSection>
      <PanelSection title="إعادة تشغيل التطبيق والموقع" className="zv-zone">
        <Note>
          يمسح الملفات المؤقتة عند كل المستخدمين ويعيد تحميل التطبيق والموقع مرة واحدة خلال دقيقة تقريباً. الحسابات
          والرسائل لا تتأثر. استخدمه إذا ظهر خلل أو بعد تغيير كبير.
        </Note>
        {epoch && <Note>{`آخر إعادة تشغيل: ${formatDateTime(epoch)}`}</Note>}
        <Pill kind="danger" icon={<RotateCw />} disabled={busy} onClick={restart}>
          إعادة تشغيل الكل الآن
        </Pill>
      </PanelSection>
    </>
  );
}
