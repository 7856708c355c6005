/**
 * Holds the shell's own texts as Arabic, English and Turkish, in that order. The first row's
 * Arabic is the label that Root.tsx shows during a sign-out, so both must be reworded together.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["جارٍ تسجيل الخروج", "Signing out", "Çıkış yapılıyor"],
  ["لم يُحفظ الثيم على الجهاز.", "The theme couldn't be saved on this phone.", "Tema bu telefona kaydedilemedi."],
  [
    "فعّل رمز قفل زورفا أولاً من إعدادات الأمان.",
    "First turn on ZORVA's lock PIN in the security settings.",
    "Önce güvenlik ayarlarından ZORVA kilit PIN'ini aç.",
  ],
  [
    "تم حظرك من استخدام زورفا. تواصل مع الإدارة للاستفسار.",
    "You've been banned from ZORVA. Contact the team to find out more.",
    "ZORVA'yı kullanman engellendi. Ayrıntılar için ekiple iletişime geç.",
  ],
  ["تعذر نقل الملف.", "Your profile couldn't be moved.", "Profilin taşınamadı."],
];
