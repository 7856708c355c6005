import {
  Accessibility,
  Bell,
  CircleUserRound,
  Database,
  Languages,
  Lock,
  type LucideIcon,
  Palette,
  ShieldCheck,
} from "lucide-react";
import type { ComponentType } from "react";
import { withTexts } from "../../../settings/language/translator";
import { place } from "../../../state/app";
import { lazyScreen } from "../../../ui/lazy";

const Assistant = lazyScreen(withTexts("assist", async () => (await import("../../../assist/ai/Assistant")).Assistant));

export interface SettingsSection {
  title: string;
  subtitle: string;
  /** takes what it needs from the shell's controllers */
  Screen: ComponentType & { preload?(): Promise<void> };
  /** its row in the settings' list; a section without one is opened from elsewhere */
  icon?: LucideIcon;
  /** what the row says, where that is not the subtitle */
  hint?: string;
  /** the screen brings its own header */
  wholePage?: true;
  /** closed to accounts whose profile is kept elsewhere */
  ownProfileOnly?: true;
}

/** Every section of the settings. To add one, add an entry; the list shows them in this order. */
export const SETTINGS_SECTIONS: Record<string, SettingsSection | undefined> = {
  account: {
    title: "الحساب",
    subtitle: "إدارة معلومات حسابك وتفاصيله في ZORVA",
    hint: "الاسم واسم المستخدم والبريد وتسجيل الخروج",
    icon: CircleUserRound,
    Screen: lazyScreen(async () => (await import("./Account")).Account),
  },
  privacy: {
    title: "الخصوصية",
    subtitle: "تحكم في معلوماتك والبيانات التي تشاركها",
    icon: Lock,
    Screen: lazyScreen(async () => (await import("./Privacy")).Privacy),
  },
  security: {
    title: "الأمان",
    subtitle: "قفل التطبيق وحماية حسابك وأجهزتك",
    icon: ShieldCheck,
    Screen: lazyScreen(async () => (await import("../../../settings/privacy/SecuritySettings")).SecuritySettings),
  },
  access: {
    title: "الوصول",
    subtitle: "خيارات إمكانية الوصول والتأثيرات",
    icon: Accessibility,
    Screen: lazyScreen(async () => (await import("../../../settings/pages/AccessSettings")).AccessSettings),
  },
  theme: {
    title: "سمة التطبيق",
    subtitle: "اختر المظهر والألوان المناسبة لك",
    icon: Palette,
    Screen: lazyScreen(async () => (await import("./Theme")).Theme),
  },
  storage: {
    title: "التخزين والبيانات",
    subtitle: "إدارة المساحة وتحميل الملفات وجودة الوسائط",
    icon: Database,
    Screen: lazyScreen(async () => (await import("./Storage")).Storage),
  },
  permissions: {
    title: "الإشعارات والأذونات",
    subtitle: "تنبيهات التطبيق وأذونات النظام",
    icon: Bell,
    Screen: lazyScreen(async () => (await import("./Permissions")).Permissions),
  },
  language: {
    title: "اللغة",
    subtitle: "اختر لغة التطبيق",
    hint: "العربية , English , Türkçe وغيرها",
    icon: Languages,
    Screen: lazyScreen(async () => (await import("../../../settings/language/LanguagePicker")).LanguagePicker),
  },
  edit: {
    title: "الملف الشخصي",
    subtitle: "حدّث اسمك وصورتك ونبذتك",
    Screen: lazyScreen(async () => (await import("./EditProfile")).EditProfile),
    ownProfileOnly: true,
  },
  tones: {
    title: "النغمات",
    subtitle: "نغمات المكالمات والرسائل ونغمة لكل شخص",
    Screen: lazyScreen(async () => (await import("./Tones")).Tones),
  },
  assistant: {
    title: "مساعد زورفا",
    subtitle: "اسأل، اكتب، ترجم",
    Screen: Object.assign(() => <Assistant onBack={() => place.openSettings()} />, { preload: Assistant.preload }),
    wholePage: true,
  },
};
