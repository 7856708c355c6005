export const rows: [arabic: string, english: string, turkish: string][] = [
  [
    "تطبيقات وألعاب موثوقة، تحت رقابة زورفا",
    "Trusted apps and games, watched over by ZORVA",
    "ZORVA'nın gözetiminde güvenilir uygulama ve oyunlar",
  ],
  ["أقسام المتجر", "Market sections", "Market bölümleri"],
  ["المتجر الرسمي", "Official", "Resmî"],
  ["متجر المستخدمين", "From users", "Kullanıcılardan"],
  ["تطبيقاتي", "Mine", "Benimkiler"],
  [
    "تعذر فتح المتجر. تحقق من الاتصال ثم حاول مجدداً.",
    "The market didn't open. Check the connection and try again.",
    "Market açılmadı. Bağlantını denetle ve yeniden dene.",
  ],
  ["حاول مجدداً", "Try again", "Yeniden dene"],
  ["تم حظرك من المتجر.", "You're banned from the market.", "Marketten yasaklandın."],
  ["تم حظرك من التنزيل من المتجر.", "You can't download from the market.", "Marketten indiremezsin."],
  [
    "تم حظرك من التنزيل من المتجر. يمكنك التصفح فقط.",
    "You can't download from the market. You can still look around.",
    "Marketten indiremezsin. Yalnızca göz atabilirsin.",
  ],

  // the stores
  ["جارٍ فتح المتجر…", "Opening the market…", "Market açılıyor…"],
  ["ابحث عن تطبيق أو لعبة", "Find an app or a game", "Uygulama veya oyun ara"],
  ["تطبيقات", "Apps", "Uygulamalar"],
  ["لعبة", "Game", "Oyun"],
  ["الصنف", "Category", "Kategori"],
  ["كل الأصناف", "All categories", "Tüm kategoriler"],
  ["خاص بأشخاص محددين", "For chosen people", "Seçilmiş kişilere özel"],
  [
    "لا توجد تطبيقات في المتجر الرسمي بعد.",
    "There are no apps in the official store yet.",
    "Resmî mağazada henüz uygulama yok.",
  ],
  [
    "لا توجد تطبيقات في متجر المستخدمين بعد.",
    "There are no apps from users yet.",
    "Kullanıcılardan henüz uygulama yok.",
  ],
  ["لا توجد نتائج لهذا البحث.", "Nothing found.", "Sonuç bulunamadı."],

  // one app
  [
    "تطبيق من ناشر مستقل، راجعه فريق زورفا قبل النشر. ثبّته على مسؤوليتك.",
    "From an independent publisher; ZORVA reviewed it first. Install at your own risk.",
    "Bağımsız bir yayıncıdan; ZORVA önce inceledi. Sorumluluğu sana ait olarak yükle.",
  ],
  ["تنزيل وتثبيت", "Download and install", "İndir ve yükle"],
  ["تعذر تنزيل التطبيق.", "The app couldn't be downloaded.", "Uygulama indirilemedi."],
  [
    "اسمح بتثبيت التطبيقات من زورفا ثم اضغط تنزيل مجدداً.",
    "Allow ZORVA to install apps, then press download again.",
    "ZORVA'nın uygulama yüklemesine izin ver, sonra yeniden indire bas.",
  ],
  ["أكمل التثبيت على شاشة Android.", "Finish installing on Android's screen.", "Yüklemeyi Android ekranında tamamla."],

  // one's own apps
  ["النشر في متجر المستخدمين متوقف حالياً.", "Publishing is paused for now.", "Yayımlama şimdilik durduruldu."],
  [
    "كل تطبيق ترفعه يراجعه فريق زورفا قبل أن يظهر للناس. أي ملف جديد يعود للمراجعة.",
    "We review every app before people see it. A new file is reviewed again.",
    "Her uygulamayı insanlara görünmeden önce inceleriz. Yeni bir dosya yeniden incelenir.",
  ],
  ["لم تنشر شيئاً بعد.", "You haven't published anything yet.", "Henüz bir şey yayımlamadın."],
  ["بانتظار المراجعة", "Waits for review", "İnceleme bekliyor"],
  ["مقبول", "Accepted", "Kabul edildi"],
  ["مرفوض", "Rejected", "Reddedildi"],
  ["منشور", "Posted", "Yayında"],
  ["مسحوب من العرض", "Taken down", "Yayından kaldırıldı"],
  ["سحب", "Withdraw", "Geri al"],
  ["سُحب التطبيق من العرض.", "The app is taken down.", "Uygulama yayından kaldırıldı."],
  ["حُذف التطبيق.", "The app is deleted.", "Uygulama silindi."],

  // handing an app in
  ["انشر تطبيقاً أو لعبة", "Publish an app or game", "Uygulama veya oyun yayımla"],
  ["بدون صنف", "No category", "Kategorisiz"],
  ["صنف آخر (اكتبه)…", "Another one (write it)…", "Başka bir kategori (yaz)…"],
  ["اكتب الصنف", "Write the category", "Kategoriyi yaz"],
  ["الإصدار (اختياري)", "Version (optional)", "Sürüm (isteğe bağlı)"],
  ["اسم الحزمة (اختياري)", "Package (optional)", "Paket (isteğe bağlı)"],
  ["الوصف", "Description", "Açıklama"],
  ["اختر ملف APK (حتى 60MB)", "Choose an APK (up to 60MB)", "APK seç (en çok 60MB)"],
  ["أيقونة (اختياري، حتى 400KB)", "Icon (optional, up to 400KB)", "Simge (isteğe bağlı, en çok 400KB)"],
  ["ارفع للمراجعة", "Upload for review", "İnceleme için yükle"],
  ["تقدم الرفع", "Upload progress", "Yükleme ilerlemesi"],
  ["اكتب اسم التطبيق.", "Enter the app's name.", "Uygulamanın adını yaz."],
  [
    "اسم الحزمة غير صالح (مثال: com.example.app).",
    "The package name isn't valid (example: com.example.app).",
    "Paket adı geçersiz (örnek: com.example.app).",
  ],
  ["اختر ملف APK.", "Choose an APK file.", "Bir APK dosyası seç."],
  ["الملف يجب أن يكون APK.", "The file has to be an APK.", "Dosya bir APK olmalı."],
  ["ملف APK أكبر من 60MB.", "The APK is larger than 60MB.", "APK 60MB'tan büyük."],
  ["فشل الرفع.", "The upload failed.", "Yükleme başarısız oldu."],
  [
    "رُفع التطبيق وهو الآن بانتظار المراجعة.",
    "The app is uploaded and waits for review.",
    "Uygulama yüklendi ve inceleme bekliyor.",
  ],
  [
    "رُفع التطبيق وهو الآن بانتظار المراجعة، لكن بلا أيقونته: {}",
    "The app is uploaded and waits for review, but without its icon: {}",
    "Uygulama yüklendi ve inceleme bekliyor, ama simgesi olmadan: {}",
  ],
];
