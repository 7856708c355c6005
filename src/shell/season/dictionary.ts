/**
 * Texts as Arabic, English and Turkish triples for a chat list with a search, a bar, a countdown
 * to Liberation Day, two dated events with a sentence on what happened, and a search among
 * friends. The three places are told apart by position alone: the labels in the tuple type vanish
 * at run time, so a swapped pair still compiles and shows the wrong language. A row with a missing
 * or fourth text fails the type check. The unit words stand without a number and have one form per
 * language, so "days" also serves for one day. Dates use Arabic-Indic digits in the Arabic text
 * only.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["بحث في المحادثات", "Search chats", "Sohbetlerde ara"],
  ["من الثورة إلى التحرير", "From revolution to liberation", "Devrimden kurtuluşa"],
  ["رسالة جديدة", "New message", "Yeni mesaj"],
  ["آخر المحادثات", "Latest chats", "Son sohbetler"],
  ["آخر محادثاتك رح تظهر هون.", "Your latest chats will show up here.", "Son sohbetlerin burada görünecek."],
  ["مونتاج الفيديو", "Video editing", "Video düzenleme"],

  // the bar
  ["الأصدقاء", "Friends", "Arkadaşlar"],
  ["الحالات", "Statuses", "Durumlar"],
  ["المكالمات", "Calls", "Aramalar"],

  // the countdown
  ["الوقت المتبقي لذكرى التحرير", "Time left until Liberation Day", "Kurtuluş Günü'ne kalan süre"],
  ["العدّ التنازلي لاحتفال ذكرى التحرير", "Countdown to Liberation Day", "Kurtuluş Günü'ne geri sayım"],
  ["يوم", "days", "gün"],
  ["ساعة", "hours", "saat"],
  ["دقيقة", "minutes", "dakika"],
  ["ثانية", "seconds", "saniye"],

  // what happened
  ["١٥ آذار ٢٠١١", "15 March 2011", "15 Mart 2011"],
  [
    "خرج السوريون في مظاهرات تطالب بالحرية والكرامة، وبدأت الثورة.",
    "Syrians marched for freedom and dignity, and the revolution began.",
    "Suriyeliler özgürlük ve onur için sokağa çıktı ve devrim başladı.",
  ],
  ["٨ كانون الأول ٢٠٢٤", "8 December 2024", "8 Aralık 2024"],
  [
    "دخل الثوار دمشق وسقط نظام الأسد، وصار هذا اليوم ذكرى التحرير.",
    "Rebels entered Damascus and the Assad regime fell. The day is now Liberation Day.",
    "Devrimciler Şam'a girdi ve Esad rejimi düştü. O gün artık Kurtuluş Günü.",
  ],
  ["اقرأ التقرير الكامل", "Read the full report", "Raporun tamamını oku"],

  // a new message
  ["ابحث بالاسم أو اسم المستخدم", "Search by name or username", "Ada veya kullanıcı adına göre ara"],
  ["ابحث عن صديق", "Find a friend", "Arkadaş bul"],
  ["ما لقينا صديق بهالاسم.", "No friend by that name.", "Bu adda bir arkadaş yok."],
  ["ما عندك أصدقاء بعد.", "You have no friends here yet.", "Henüz arkadaşın yok."],
];
