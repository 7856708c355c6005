/**
 * Holds the messages that people get to see, one row for each, in the fixed order Arabic, English,
 * Turkish. The Arabic cell repeats the sentence as the code has it: the first row is the text of
 * `noAnswer`, and the one about the parts of a file is what `uploadResumable` throws. A sentence
 * edited in only one of the two places no longer matches, down to a vowel mark or full stop. All
 * three cells are plain strings, so the type notices a missing cell but not two swapped ones.
 * Limits such as the 40 MB stand in each language separately.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  [
    "الخدمة غير متاحة حالياً. أعد المحاولة بعد قليل.",
    "The service isn't available right now. Try again shortly.",
    "Hizmet şu anda kullanılamıyor. Birazdan tekrar dene.",
  ],
  ["تم حظرك", "You've been banned", "Hesabın engellendi"],
  [
    "أُنهيت هذه الجلسة. سجّل الدخول من جديد.",
    "This session was ended. Sign in again.",
    "Bu oturum sonlandırıldı. Yeniden giriş yap.",
  ],
  ["تعذر تنفيذ العملية.", "That didn't work.", "İşlem yapılamadı."],
  [
    "تعذر الاتصال بالخادم. تحقق من الشبكة وأعد المحاولة.",
    "Can't reach the server. Check your connection and try again.",
    "Sunucuya ulaşılamıyor. Bağlantını kontrol edip tekrar dene.",
  ],
  [
    "تأخر الرد. تحقق من الشبكة وأعد المحاولة.",
    "This is taking too long. Check your connection and try again.",
    "Yanıt gecikti. Bağlantını kontrol edip tekrar dene.",
  ],
  ["انتهت الجلسة قبل وصول الرد.", "You were signed out before the answer came.", "Yanıt gelmeden oturumun sona erdi."],
  [
    "تعذر تحميل الملف أو لم تعد تملك صلاحية الوصول.",
    "The file couldn't be loaded, or you no longer have access to it.",
    "Dosya yüklenemedi ya da artık erişim iznin yok.",
  ],
  ["أُلغي الرفع.", "Upload cancelled.", "Yükleme iptal edildi."],
  [
    "توقف الرفع: لم يصل شيء منذ مدة.",
    "The upload stopped: nothing has arrived for a while.",
    "Yükleme durdu: bir süredir hiçbir şey ulaşmadı.",
  ],
  ["انقطع الاتصال أثناء الرفع.", "The connection was lost during the upload.", "Yükleme sırasında bağlantı kesildi."],
  ["تعذّر التحقق من أجزاء الملف.", "The parts of the file couldn't be verified.", "Dosyanın parçaları doğrulanamadı."],
  [
    "اختر ملف APK صالحاً لا يتجاوز 40 ميغابايت.",
    "Choose a valid APK file of at most 40 MB.",
    "En fazla 40 MB'lık geçerli bir APK dosyası seç.",
  ],
  [
    "رقم الإصدار أو البناء غير صالح.",
    "The version or build number isn't valid.",
    "Sürüm veya derleme numarası geçerli değil.",
  ],
];
