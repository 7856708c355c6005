/**
 * Gives the English and Turkish for the Arabic words of the badge log, the terms and the granter
 * options. The first column repeats the labels in tables.ts letter for letter, so both change
 * together; {} stands where badgeTermText puts the date.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // the log
  ["منح", "Granted", "Verildi"],
  ["سحب", "Withdraw", "Geri al"],
  ["تعديل المدة", "Term changed", "Süre değişti"],
  ["شارة جديدة", "New badge", "Yeni rozet"],
  ["تعديل شارة", "Badge changed", "Rozet değişti"],
  ["إيقاف شارة", "Badge switched off", "Rozet kapatıldı"],
  ["حذف شارة", "Badge deleted", "Rozet silindi"],
  ["ترتيب الشارات", "Badges reordered", "Rozet sırası değişti"],
  // for how long
  ["دائمة", "Permanent", "Kalıcı"],
  ["أسبوع", "1 week", "1 hafta"],
  ["شهر", "Month", "Ay"],
  ["3 أشهر", "3 months", "3 ay"],
  ["سنة", "Year", "Yıl"],
  ["حتى {}", "until {}", "{} tarihine kadar"],
  // who may give them
  ["الإدارة فما فوق", "Admins and above", "Yöneticiler ve üstü"],
  ["المدير العام والمالك", "The director and the owner", "Genel müdür ve sahip"],
  ["المالك وحده", "The owner alone", "Yalnızca sahip"],
];
