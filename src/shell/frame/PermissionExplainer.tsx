import { ShieldCheck } from "lucide-react";
import { isNativePlatform } from "../../core/native/shell";
import { Pill } from "../../ui/buttons";
import { closeLayer } from "../place/layers";

export const PERMISSIONS_SEEN_KEY = "zorva2.permissions-seen";

const PERMISSIONS: readonly { title: string; reason: string; native?: boolean }[] = [
  { title: "الكاميرا", reason: "لما تختار تشغيل الكاميرا أثناء المكالمة أو تفتحها لالتقاط صورة." },
  { title: "الميكروفون", reason: "للمكالمات اللي تبدأها أو تقبلها، ولتسجيل الرسائل الصوتية." },
  { title: "الإشعارات", reason: "لتنبيهات التطبيق عند تفعيلها." },
  { title: "الصور والفيديو والملفات", reason: "تختار الملف عبر نافذة الجهاز؛ لا نقرأ مكتبتك كاملة." },
  { title: "تثبيت التحديثات — Android", reason: "عند تنزيل تحديث فقط، مع تأكيد التثبيت من النظام.", native: true },
  { title: "الإنترنت", reason: "للحسابات والتواصل والمشاهدة المشتركة." },
];

export function PermissionExplainer() {
  const close = () => {
    closeLayer("permissions");
    try {
      localStorage.setItem(PERMISSIONS_SEEN_KEY, "1");
    } catch {
      // It shows again at the next start.
    }
  };
  return (
    <div className="v2-modal" role="dialog" aria-modal="true" aria-labelledby="permissions-title">
      <div className="v2-modal-card">
        <ShieldCheck size={36} aria-hidden="true" />
        <h2 id="permissions-title">أنت تتحكم بصلاحياتك.</h2>
        <p>نطلب الإذن عند الحاجة، وتقدر تغيّر قرارك من إعدادات جهازك.</p>
        <ul>
          {PERMISSIONS.filter(({ native }) => !native || isNativePlatform()).map(({ title, reason }) => (
            <li key={title}>
              <b>{title}</b>
              <small>{reason}</small>
            </li>
          ))}
        </ul>
        <Pill kind="main" onClick={close}>
          فهمت، خلّينا نبدأ
        </Pill>
      </div>
    </div>
  );
}
