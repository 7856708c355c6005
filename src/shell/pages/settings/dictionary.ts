/**
 * Pairs the Arabic texts of the settings pages with their English and Turkish wording, one row for
 * each text. The Arabic column repeats the wording of the section titles, subtitles, hints and
 * leaving dialogs character for character, so a change there belongs here too. Punctuation counts:
 * "تسجيل الخروج" and "تسجيل الخروج؟" are separate rows, giving "Sign out" and "Sign out?". Two
 * Arabic wordings may share a translation, as the two names of the assistant do. The tuple type
 * makes a row with a language left out fail to compile, but it can't notice two languages swapped,
 * since all three are plain strings.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["خصص تجربتك في ZORVA", "Make ZORVA your own", "ZORVA'yı kendine göre ayarla"],
  [
    "تحكم كامل بالتطبيق والمستخدمين والتحديثات",
    "Full control of the app, its users and updates",
    "Uygulama, kullanıcılar ve güncellemeler üzerinde tam kontrol",
  ],

  // sections
  ["الحساب", "Account", "Hesap"],
  ["إدارة معلومات حسابك وتفاصيله في ZORVA", "Your ZORVA account details", "ZORVA hesabının ayrıntıları"],
  [
    "الاسم واسم المستخدم والبريد وتسجيل الخروج",
    "Name, username, email and signing out",
    "Ad, kullanıcı adı, e-posta ve çıkış",
  ],
  ["الخصوصية", "Privacy", "Gizlilik"],
  ["تحكم في معلوماتك والبيانات التي تشاركها", "Control what you share and with whom", "Ne paylaştığını sen belirle"],
  ["الأمان", "Security", "Güvenlik"],
  ["قفل التطبيق وحماية حسابك وأجهزتك", "App lock, your account and devices", "Uygulama kilidi, hesabın ve cihazların"],
  ["الوصول", "Accessibility", "Erişilebilirlik"],
  ["خيارات إمكانية الوصول والتأثيرات", "Contrast, animations and effects", "Kontrast, animasyonlar ve efektler"],
  ["سمة التطبيق", "Appearance", "Görünüm"],
  ["اختر المظهر والألوان المناسبة لك", "Pick the look and colours you like", "Sana uyan görünüm ve renkleri seç"],
  ["التخزين والبيانات", "Storage and data", "Depolama ve veri"],
  [
    "إدارة المساحة وتحميل الملفات وجودة الوسائط",
    "Space, downloads and media quality",
    "Alan, indirmeler ve medya kalitesi",
  ],
  ["الإشعارات والأذونات", "Notifications and permissions", "Bildirimler ve izinler"],
  ["تنبيهات التطبيق وأذونات النظام", "App alerts and phone permissions", "Uygulama uyarıları ve telefon izinleri"],
  ["اللغة", "Language", "Dil"],
  ["اختر لغة التطبيق", "Choose the app's language", "Uygulama dilini seç"],
  ["العربية , English , Türkçe وغيرها", "العربية, English, Türkçe and more", "العربية, English, Türkçe ve diğerleri"],
  ["الملف الشخصي", "Profile", "Profil"],
  ["حدّث اسمك وصورتك ونبذتك", "Update your name, photo and bio", "Adını, fotoğrafını ve biyografini güncelle"],
  ["تذاكر الدعم والتواصل معنا", "Support tickets and how to reach us", "Destek talepleri ve bize ulaşma"],

  // talking, the assistant
  ["التواصل والمساعد", "Calls and assistant", "Aramalar ve asistan"],
  ["النغمات", "Ringtones", "Zil sesleri"],
  [
    "نغمات المكالمات والرسائل ونغمة لكل شخص",
    "For calls, for messages and for each person",
    "Aramalar, mesajlar ve kişiye özel sesler",
  ],
  ["مساعد زورفا", "ZORVA assistant", "ZORVA asistanı"],
  ["مساعد زورفا الذكي", "ZORVA assistant", "ZORVA asistanı"],

  // links
  ["شاهد مع أصدقائك", "Watch with your friends", "Arkadaşlarınla izle"],
  ["موقع زورفا", "ZORVA website", "ZORVA web sitesi"],
  ["خطوط ورسوم من مصادر مفتوحة", "Fonts and drawings from open sources", "Açık kaynaklı yazı tipleri ve çizimler"],

  // hiding the screen
  ["إخفاء شاشة زورفا الآن", "Hide the ZORVA screen now", "ZORVA ekranını şimdi gizle"],
  [
    "يخفي المحتوى داخل زورفا إلى أن تفتحه. الإشعارات اللي يعرضها نظام الهاتف من خارج التطبيق ما بيغطيها هالزر.",
    "Hides everything in ZORVA until you unlock it. Notifications your phone shows outside the app stay visible.",
    "Sen açana kadar ZORVA'daki her şeyi gizler. Telefonun uygulama dışında gösterdiği bildirimler görünür kalır.",
  ],

  // the profile
  ["حُفظ ملفك.", "Your profile is saved.", "Profilin kaydedildi."],
  ["حُفظت صورتك.", "Your photo is saved.", "Fotoğrafın kaydedildi."],
  [
    "تم تحديث بيانات الحساب والصلاحيات.",
    "Your account and permissions are up to date.",
    "Hesap bilgilerin ve yetkilerin güncellendi.",
  ],

  // leaving
  ["تسجيل الخروج", "Sign out", "Çıkış yap"],
  ["الخروج من حسابك الحالي", "Leave this account on this phone", "Bu telefondaki hesaptan çık"],
  ["تسجيل الخروج؟", "Sign out?", "Çıkış yapılsın mı?"],
  [
    "في محادثاتك نص لم تكمله أو ملف لم يُرسل، وسيُحذف من هذا الجهاز.",
    "Your chats hold an unfinished text or a file that wasn't sent. It will be deleted from this device.",
    "Sohbetlerinde yarım kalmış bir metin veya gönderilmemiş bir dosya var. Bu cihazdan silinecek.",
  ],
  ["تم تسجيل الخروج.", "You're signed out.", "Çıkış yapıldı."],
  ["حذف حسابي", "Delete my account", "Hesabımı sil"],
  [
    "حذف حسابك وجميع بياناته نهائيًا",
    "Delete your account and all its data for good",
    "Hesabını ve tüm verilerini kalıcı olarak sil",
  ],
  ["حذف حسابي نهائياً؟", "Delete your account for good?", "Hesabın kalıcı olarak silinsin mi?"],
  [
    "سيُحذف حسابك ورسائلك وملفاتك وصداقاتك نهائياً ولا يمكن التراجع.",
    "Your account, messages, files and friendships will be deleted for good. This can't be undone.",
    "Hesabın, mesajların, dosyaların ve arkadaşlıkların kalıcı olarak silinecek. Bu geri alınamaz.",
  ],
  ["تم حذف حسابك.", "Your account was deleted.", "Hesabın silindi."],
  ["اختر دولة السكن واكتب المحافظة.", "Choose where you live and type the region.", "Yaşadığın ülkeyi seç ve ili yaz."],
];
