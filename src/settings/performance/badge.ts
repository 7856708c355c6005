import { languageBase } from "../language/language";
import "./badge.css";

const STAYS_MS = 6_000;

// not translated: it brings its own languages, so that nothing works on it while the page is measured
const TEXTS = {
  ar: {
    left: (seconds: number) => `تسجيل الأداء: استخدم التطبيق كالمعتاد… ${seconds} ث`,
    done: "اكتمل تسجيل الأداء. التقرير في الإعدادات ← الوصول.",
  },
  en: {
    left: (seconds: number) => `Recording performance: use the app as usual… ${seconds} s`,
    done: "The recording is done. Its report is in Settings → Accessibility.",
  },
  tr: {
    left: (seconds: number) => `Performans kaydediliyor: uygulamayı her zamanki gibi kullan… ${seconds} sn`,
    done: "Kayıt tamamlandı. Rapor: Ayarlar → Erişilebilirlik.",
  },
};

export const badgeTexts = () => TEXTS[languageBase() as keyof typeof TEXTS] ?? TEXTS.ar;

/** A small label over every page while a recording runs. */
export function showPerfBadge(): { set(text: string): void; done(text: string): void } {
  const badge = document.createElement("div");
  badge.className = "perf-rec";
  badge.role = "status";
  badge.dataset.noI18n = "";
  document.body.append(badge);
  const set = (text: string) => {
    badge.textContent = text;
  };
  return {
    set,
    done(text) {
      set(text);
      setTimeout(() => badge.remove(), STAYS_MS);
    },
  };
}
