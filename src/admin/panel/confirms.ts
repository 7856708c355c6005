import type { DeedQuestion } from "../kit/deeds";
import { isolate } from "../kit/texts";

// What several sections ask before a deed.

/** Only switching one of the two on is asked about. */
export const maintenanceConfirm = (kind: string): DeedQuestion =>
  kind === "pause"
    ? {
        title: "إيقاف التطبيق مؤقتاً؟",
        text: "سيتوقف التطبيق عند كل المستخدمين ويبقى الفريق قادراً على الدخول.",
        ok: "إيقاف مؤقت",
        danger: true,
        forAll: true,
      }
    : {
        title: "تفعيل وضع الصيانة؟",
        text: "سيظهر وضع الصيانة لكل المستخدمين ويبقى الفريق قادراً على الدخول.",
        ok: "وضع الصيانة",
        forAll: true,
      };

/** `who`: a name or an address */
export const deputyConfirm = (who: string): DeedQuestion => ({
  title: "تعيين نائب للمالك؟",
  text: `يدير نائب المالك كالأدمن، ولا يمنح رتبة ولا يغيّر مفاتيح الأقسام إلا بإذنك. ${isolate(who)}`,
  ok: "تعيين نائب المالك",
});

export const removeEmailConfirm = (email: string): DeedQuestion => ({
  title: "سحب صلاحيات هذا البريد؟",
  text: isolate(email),
  ok: "سحب الصلاحية",
  danger: true,
});
