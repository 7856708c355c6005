/*
 * Explains which permissions the app may ask for, and why, before it asks. The dialog is drawn
 * while the permissions flag of the sheets store is set, and it requests nothing from the device
 * itself. Agreeing and going back both close it, but only agreeing is noted.
 */
import { Bell, Camera, Download, Globe, Images, type LucideIcon, Mic, ShieldCheck } from "lucide-react";
import { isNativePlatform } from "../../core/native/shell";
import { closeSheet } from "../../state/place/sheets";
import { Pill } from "../../ui/buttons";
import { Layer } from "../../ui/layers";
import { notePermissionsExplained } from "./permissionsSeen";

/**
 * An entry marked native is listed only on a native platform: of these six, a browser shows five.
 * The title also serves as the React key, so two entries must not share one.
 */
const PERMISSIONS: readonly { title: string; reason: string; icon: LucideIcon; native?: true }[] = [
  { title: "الكاميرا", reason: "لما تختار تشغيل الكاميرا أثناء المكالمة أو تفتحها لالتقاط صورة.", icon: Camera },
  { title: "الميكروفون", reason: "للمكالمات اللي تبدأها أو تقبلها، ولتسجيل الرسائل الصوتية.", icon: Mic },
  { title: "الإشعارات", reason: "لتنبيهات التطبيق عند تفعيلها.", icon: Bell },
  {
    title: "الصور والفيديو والملفات",
    reason: "تختار الملف عبر نافذة الجهاز؛ لا نقرأ مكتبتك كاملة.",
    icon: Images,
  },
  {
    title: "تثبيت التحديثات — Android",
    reason: "عند تنزيل تحديث فقط، مع تأكيد التثبيت من النظام.",
    icon: Download,
    native: true,
  },
  { title: "الإنترنت", reason: "للحسابات والتواصل والمشاهدة المشتركة.", icon: Globe },
];

/**
 * Used alone for the way back: nothing is noted, so the explanation may open again on a later
 * start.
 */
const close = () => closeSheet("permissions");

function agree(): void {
  close();
  // This note is what keeps the frame from opening the dialog at its next mount.
  notePermissionsExplained();
}

export function PermissionExplainer() {
  return (
    <Layer level="dialog" scope="permissions" modal onBack={close}>
      <div className="v2-modal" role="dialog" aria-modal="true" aria-labelledby="permissions-title">
        <div className="v2-modal-card">
          <ShieldCheck size={36} aria-hidden="true" />
          <h2 id="permissions-title">أنت تتحكم بصلاحياتك.</h2>
          <p>نطلب الإذن عند الحاجة، وتقدر تغيّر قرارك من إعدادات جهازك.</p>
          <ul>
            {PERMISSIONS.filter(({ native }) => !native || isNativePlatform()).map(({ title, reason, icon: Icon }) => (
              <li key={title}>
                <Icon aria-hidden="true" />
                <span>
                  <b>{title}</b>
                  <small>{reason}</small>
                </span>
              </li>
            ))}
          </ul>
          <Pill kind="main" onClick={agree}>
            فهمت، خلّينا نبدأ
          </Pill>
        </div>
      </div>
    </Layer>
  );
}
