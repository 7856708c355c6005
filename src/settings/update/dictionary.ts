/**
 * Lists the texts of the update screens as triples of Arabic, English and Turkish, in that order.
 * Many of the Arabic sentences are the very ones that flow.ts and speed.ts return, so rewording
 * one there or here makes the two differ. A {} stands where those files insert a value, as in the
 * percentage or the two sizes of “{} of {} downloaded”. A row has the same number of {} in its
 * three columns, and both sizes keep their order: downloaded first, whole second. The text around
 * a {} may change sides: 40 gives “Downloading 40%” but “İndiriliyor %40”.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["يتوفر تحديث جديد", "Update available", "Yeni güncelleme var"],
  [
    "يرجى تحديث التطبيق للاستمرار في استخدام زورفا.",
    "Update the app to keep using ZORVA.",
    "ZORVA'yı kullanmaya devam etmek için güncelle.",
  ],
  [
    "حدّث الآن لتحصل على أحدث التحسينات والإصلاحات.",
    "Get the latest improvements and fixes.",
    "En son iyileştirmeleri ve düzeltmeleri al.",
  ],
  ["الإصدار الحالي", "Installed", "Mevcut sürüm"],
  ["الإصدار الجديد", "New", "Yeni sürüm"],
  ["الحجم", "Size", "Boyut"],
  ["ما الجديد", "What's new", "Yenilikler"],
  ["تقدّم التنزيل", "Download progress", "İndirme durumu"],
  ["سرعة التنزيل", "Speed", "Hız"],
  ["المتبقي", "Remaining", "Kalan"],
  ["الوقت المتبقي", "Time left", "Kalan süre"],
  ["نُزّل {} من {}", "{} of {} downloaded", "{} / {} indirildi"],
  ["نُزّل {}", "{} downloaded", "{} indirildi"],

  ["جارٍ التنزيل…", "Downloading…", "İndiriliyor…"],
  ["جارٍ التنزيل {}%", "Downloading {}%", "İndiriliyor %{}"],
  [
    "انقطع الاتصال. يُستكمل التنزيل تلقائياً من حيث توقف…",
    "No connection. The download will resume where it stopped…",
    "Bağlantı koptu. İndirme kaldığı yerden devam edecek…",
  ],
  ["جارٍ التحقق من سلامة التحديث…", "Checking the update…", "Güncelleme denetleniyor…"],
  [
    "التحديث جاهز. اسمح لزورفا بتثبيته للمتابعة.",
    "The update is ready. Allow ZORVA to install it.",
    "Güncelleme hazır. ZORVA'nın yüklemesine izin ver.",
  ],
  [
    "التحديث جاهز. أكّد التثبيت في نافذة Android.",
    "The update is ready. Confirm it in Android's window.",
    "Güncelleme hazır. Android penceresinde onayla.",
  ],
  [
    "تعذر تنزيل التحديث. حاول مرة أخرى.",
    "The update couldn't be downloaded. Try again.",
    "Güncelleme indirilemedi. Tekrar dene.",
  ],
  [
    "تعذر قراءة بيانات التحديث. تحقق من اتصالك ثم أعد المحاولة.",
    "Couldn't read the update details. Check your connection and try again.",
    "Güncelleme bilgisi alınamadı. Bağlantını kontrol edip tekrar dene.",
  ],

  ["تحديث الآن", "Update now", "Şimdi güncelle"],
  ["تثبيت التحديث", "Install", "Yükle"],
  ["السماح بالتثبيت", "Allow installing", "Yüklemeye izin ver"],
  [
    "تفتح إعدادات Android. فعّل «السماح من هذا المصدر» ثم ارجع إلى زورفا، ويكتمل التثبيت تلقائياً.",
    "Android's settings open. Turn on “Allow from this source” and come back; the rest happens by itself.",
    "Android ayarları açılır. “Bu kaynaktan izin ver”i aç ve geri dön; gerisi kendiliğinden olur.",
  ],
  ["تنزيل التحديث من موقع زورفا", "Download from the ZORVA website", "ZORVA web sitesinden indir"],
  ["متابعة التنزيل في الخلفية", "Continue in the background", "Arka planda devam et"],
  [
    "يُتحقق من سلامة التحديث وتوقيعه قبل التثبيت، ويبقى حسابك ومحادثاتك وإعداداتك كما هي.",
    "The update is checked before it's installed. Your account, chats and settings stay as they are.",
    "Güncelleme yüklenmeden önce denetlenir. Hesabın, sohbetlerin ve ayarların olduğu gibi kalır.",
  ],
];
