/**
 * Holds the texts about updates as rows of Arabic, English and Turkish, in this fixed order. A
 * `{}` marks the place of a value: the version 2.1 in the first row gives "Version 2.1". The
 * values keep their order in all three languages, so a translation must be worded to fit it, as
 * the last row does with the installed version before the published one. The values of that row
 * are themselves built like the row with the build number. The Arabic of a notice has to match its
 * component word for word, so a change of wording belongs in both places.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["الإصدار {}", "Version {}", "Sürüm {}"],
  ["تحديث", "Update", "Güncelle"],
  ["إكمال التثبيت", "Finish installing", "Yüklemeyi bitir"],
  ["تم التحديث إلى الإصدار {}", "Version {} is here", "{} sürümü çıktı"],
  ["تم استرجاع الإصدار {}", "Version {} is back", "{} sürümüne dönüldü"],

  // a build that was taken back
  [
    "إشعار رسمي من إدارة زورفا · اختياري",
    "Official notice from ZORVA's team · optional",
    "ZORVA ekibinden resmi bildirim · isteğe bağlı",
  ],
  [
    "أوقفت الإدارة الإصدار {} المثبت على هاتفك",
    "Version {} on your phone was withdrawn",
    "Telefonundaki {} sürümü geri çekildi",
  ],
  [
    "لا يمكن تثبيت بناء أقدم فوقه مباشرة؛ انتظر نسخة الإصلاح المتوافقة أو تابع استخدام النسخة الحالية إن كانت تعمل. لا يلزمك فعل شيء.",
    "An older version can't be installed over it. Wait for the fix, or go on with this one if it works for you. There's nothing you need to do.",
    "Üzerine daha eski bir sürüm yüklenemez. Düzeltmeyi bekle ya da sorunsuz çalışıyorsa bunu kullanmaya devam et. Bir şey yapman gerekmiyor.",
  ],
  ["فتح الدعم", "Open support", "Desteği aç"],
  ["تخطي · لا تظهر مرة أخرى", "Skip · don't show again", "Geç · bir daha gösterme"],

  // the check in the settings
  ["تحقق من التحديثات", "Check for updates", "Güncellemeleri kontrol et"],
  ["جارٍ التحقق…", "Checking…", "Kontrol ediliyor…"],
  ["الإصدار الحالي {}", "Current version: {}", "Mevcut sürüm: {}"],
  ["اعرف إن كان هناك إصدار أحدث", "See if there's a newer version", "Daha yeni sürüm var mı, bak"],
  ["أنت تستخدم أحدث إصدار: {}.", "You have the latest version: {}.", "En son sürümü kullanıyorsun: {}."],
  ["لا يوجد إصدار منشور الآن.", "There's no published version right now.", "Şu anda yayımlanmış bir sürüm yok."],
  [
    "تعذّر التحقق من التحديثات. تحقق من اتصالك ثم أعد المحاولة.",
    "Couldn't check for updates. Check your connection and try again.",
    "Güncellemeler kontrol edilemedi. Bağlantını kontrol edip tekrar dene.",
  ],
  [
    "تعذّرت قراءة رقم الإصدار المثبت على هذا الهاتف.",
    "Couldn't read which version this phone has.",
    "Bu telefondaki sürüm okunamadı.",
  ],
  ["{}، رقم البناء {}", "{}, build {}", "{}, derleme {}"],
  [
    "المثبت على هاتفك ({}) أحدث من المنشور ({}): هذه نسخة تجريبية، ولا يستطيع Android تثبيت المنشور فوقها. ثبّته بعد حذف هذه النسخة، أو انتظر إصداراً أحدث.",
    "You have a test version ({}), newer than the published one ({}). Android can't install that over it: remove this one first, or wait for a newer one.",
    "Sende yayımlanandan daha yeni bir deneme sürümü var ({}; yayımlanan: {}). Android onu bunun üzerine yükleyemez: önce bunu kaldır ya da yenisini bekle.",
  ],
];
