/**
 * Holds the market's texts as rows of Arabic, English and Turkish, told apart only by position.
 * The Arabic matches, letter for letter, texts written in the code: "فشل الرفع." is also the
 * failure text of the icon upload. A change of wording there therefore has to be made here too,
 * down to the full stop. `{}` marks the place of a changing part and stands in all three languages
 * of its row. Limits are written out inside the texts, so the 60 MB that `validateApkUpload`
 * enforces has to be changed in the messages of each language as well.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  [
    "تطبيقات وألعاب موثوقة، تحت رقابة زورفا",
    "Trusted apps and games, checked by ZORVA",
    "ZORVA'nın denetiminde güvenilir uygulama ve oyunlar",
  ],
  ["أقسام المتجر", "Store sections", "Mağaza bölümleri"],
  ["المتجر الرسمي", "Official", "Resmî"],
  ["متجر المستخدمين", "From users", "Kullanıcılardan"],
  ["تطبيقاتي", "Mine", "Benimkiler"],
  [
    "تعذر فتح المتجر. تحقق من الاتصال ثم حاول مجدداً.",
    "Couldn't open the store. Check your connection and try again.",
    "Mağaza açılamadı. Bağlantını kontrol edip tekrar dene.",
  ],
  ["حاول مجدداً", "Try again", "Tekrar dene"],
  ["تم حظرك من المتجر.", "You've been banned from the store.", "Mağazayı kullanman engellendi."],
  [
    "تم حظرك من التنزيل من المتجر.",
    "You've been banned from downloading from the store.",
    "Mağazadan indirmen engellendi.",
  ],
  [
    "تم حظرك من التنزيل من المتجر. يمكنك التصفح فقط.",
    "You've been banned from downloading from the store. You can still browse.",
    "Mağazadan indirmen engellendi. Yalnızca göz atabilirsin.",
  ],

  // the stores
  ["جارٍ فتح المتجر…", "Opening the store…", "Mağaza açılıyor…"],
  ["ابحث عن تطبيق أو لعبة", "Search for an app or game", "Uygulama veya oyun ara"],
  ["تطبيقات", "Apps", "Uygulamalar"],
  ["لعبة", "Game", "Oyun"],
  ["الصنف", "Category", "Kategori"],
  ["كل الأصناف", "All categories", "Tüm kategoriler"],
  ["خاص بأشخاص محددين", "For selected people", "Seçili kişilere özel"],
  ["لا توجد تطبيقات في المتجر الرسمي بعد.", "No apps in the official store yet.", "Resmî mağazada henüz uygulama yok."],
  ["لا توجد تطبيقات في متجر المستخدمين بعد.", "No apps from users yet.", "Kullanıcılardan henüz uygulama yok."],
  ["لا توجد نتائج لهذا البحث.", "No results.", "Sonuç bulunamadı."],

  // one app
  [
    "تطبيق من ناشر مستقل، راجعه فريق زورفا قبل النشر. ثبّته على مسؤوليتك.",
    "From an independent publisher. The ZORVA team reviewed it before publishing. Install it at your own risk.",
    "Bağımsız bir yayıncıdan. ZORVA ekibi yayımdan önce inceledi. Yüklemek senin sorumluluğunda.",
  ],
  ["تنزيل وتثبيت", "Download and install", "İndir ve yükle"],
  ["تعذر تنزيل التطبيق.", "The app couldn't be downloaded.", "Uygulama indirilemedi."],
  [
    "اسمح بتثبيت التطبيقات من زورفا ثم اضغط تنزيل مجدداً.",
    "Allow ZORVA to install apps, then tap download again.",
    "ZORVA'nın uygulama yüklemesine izin ver, sonra tekrar indir.",
  ],
  [
    "أكمل التثبيت على شاشة Android.",
    "Finish installing in Android's window.",
    "Yüklemeyi Android penceresinde tamamla.",
  ],

  // one's own apps
  ["النشر في متجر المستخدمين متوقف حالياً.", "Publishing is paused for now.", "Yayımlama şimdilik durduruldu."],
  [
    "كل تطبيق ترفعه يراجعه فريق زورفا قبل أن يظهر للناس. أي ملف جديد يعود للمراجعة.",
    "The ZORVA team reviews every app you upload before people see it. New files are reviewed again.",
    "Yüklediğin her uygulamayı, insanlara görünmeden önce ZORVA ekibi inceler. Yeni dosyalar yeniden incelenir.",
  ],
  ["لم تنشر شيئاً بعد.", "You haven't published anything yet.", "Henüz bir şey yayımlamadın."],
  ["بانتظار المراجعة", "Waiting for review", "İnceleme bekliyor"],
  ["مقبول", "Accepted", "Kabul edildi"],
  ["مرفوض", "Rejected", "Reddedildi"],
  ["منشور", "Published", "Yayında"],
  ["مسحوب من العرض", "Taken down", "Yayından kaldırıldı"],
  ["سحب", "Withdraw", "Geri al"],
  ["سُحب التطبيق من العرض.", "App taken down.", "Uygulama yayından kaldırıldı."],
  ["حُذف التطبيق.", "App deleted.", "Uygulama silindi."],

  // handing an app in
  ["انشر تطبيقاً أو لعبة", "Publish an app or game", "Uygulama veya oyun yayımla"],
  ["بدون صنف", "No category", "Kategorisiz"],
  ["صنف آخر (اكتبه)…", "Another one (type it)…", "Başka bir kategori (yaz)…"],
  ["اكتب الصنف", "Type the category", "Kategoriyi yaz"],
  ["الإصدار (اختياري)", "Version (optional)", "Sürüm (isteğe bağlı)"],
  ["اسم الحزمة (اختياري)", "Package (optional)", "Paket (isteğe bağlı)"],
  ["الوصف", "Description", "Açıklama"],
  ["اختر ملف APK (حتى 60MB)", "Choose an APK (up to 60 MB)", "APK seç (en fazla 60 MB)"],
  ["أيقونة (اختياري، حتى 400KB)", "Icon (optional, up to 400 KB)", "Simge (isteğe bağlı, en fazla 400 KB)"],
  ["ارفع للمراجعة", "Upload for review", "İnceleme için yükle"],
  ["تقدم الرفع", "Upload progress", "Yükleme durumu"],
  ["اكتب اسم التطبيق.", "Enter the app's name.", "Uygulamanın adını yaz."],
  [
    "اسم الحزمة غير صالح (مثال: com.example.app).",
    "The package name isn't valid (example: com.example.app).",
    "Paket adı geçersiz (örnek: com.example.app).",
  ],
  ["اختر ملف APK.", "Choose an APK file.", "Bir APK dosyası seç."],
  ["الملف يجب أن يكون APK.", "The file must be an APK.", "Dosya bir APK olmalı."],
  ["ملف APK أكبر من 60MB.", "The APK is over 60 MB.", "APK 60 MB'tan büyük."],
  ["فشل الرفع.", "The upload failed.", "Yükleme başarısız oldu."],
  [
    "رُفع التطبيق وهو الآن بانتظار المراجعة.",
    "The app is uploaded and waiting for review.",
    "Uygulama yüklendi ve inceleme bekliyor.",
  ],
  [
    "رُفع التطبيق وهو الآن بانتظار المراجعة، لكن بلا أيقونته: {}",
    "The app is uploaded and waiting for review, but without its icon: {}",
    "Uygulama yüklendi ve inceleme bekliyor, ama simgesi olmadan: {}",
  ],
];
