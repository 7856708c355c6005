/**
 * Holds the texts of the bars, the opening and paused states, announcements, notifications and
 * permission explanations in three languages. Each row is a tuple in a fixed order, Arabic,
 * English, Turkish, and its type makes the compiler reject a row that lacks a language; two
 * languages that are swapped would still pass, as all three are strings. The Arabic entry repeats
 * the wording that components write in their markup, such as the label of the account button in
 * the top bar, so a change on one side alone leaves the other without its counterpart. The
 * comments group the rows for the reader; the array itself is flat.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // the bars
  ["الرئيسية", "Home", "Ana sayfa"],
  ["المحادثات", "Chats", "Sohbetler"],
  ["المزيد", "More", "Daha fazla"],
  ["الإعدادات", "Settings", "Ayarlar"],
  ["التنقل الرئيسي", "Main navigation", "Ana gezinme"],
  ["حسابي", "My account", "Hesabım"],
  ["قفل خصوصية سريع", "Hide the screen", "Ekranı gizle"],

  // while something opens, or can't
  ["جارٍ فتح القسم…", "Opening…", "Açılıyor…"],
  ["جارٍ فتح المحادثة…", "Opening the chat…", "Sohbet açılıyor…"],
  ["التطبيق متوقف مؤقتاً", "The app is paused", "Uygulama duraklatıldı"],
  ["نرجعلك قريب.", "We'll be right back.", "Hemen döneceğiz."],
  ["الدعم والتذاكر", "Support and tickets", "Destek ve talepler"],

  // announcements
  ["فتح", "Open", "Aç"],
  ["إغلاق الإعلان", "Close the announcement", "Duyuruyu kapat"],

  // notifications
  ["رسائل غير مقروءة", "Unread messages", "Okunmamış mesajlar"],
  ["في المحادثات الخاصة", "In private chats", "Özel sohbetlerde"],
  ["رسائل المجموعات", "Group messages", "Grup mesajları"],
  ["غير مقروءة", "Unread", "Okunmamış"],
  ["تحديثات القنوات والأحداث", "Channel and event updates", "Kanal ve etkinlik güncellemeleri"],
  ["منشورات جديدة", "New posts", "Yeni gönderiler"],
  ["لا يوجد جديد الآن.", "Nothing new right now.", "Şu an yeni bir şey yok."],

  // the phone's permissions
  ["أنت تتحكم بصلاحياتك.", "You control your permissions.", "İzinlerin kontrolü sende."],
  [
    "نطلب الإذن عند الحاجة، وتقدر تغيّر قرارك من إعدادات جهازك.",
    "We ask only when it's needed, and you can change your mind in your phone's settings.",
    "İzni yalnızca gerektiğinde isteriz; kararını telefonunun ayarlarından değiştirebilirsin.",
  ],
  [
    "لما تختار تشغيل الكاميرا أثناء المكالمة أو تفتحها لالتقاط صورة.",
    "When you turn it on in a call or open it to take a photo.",
    "Aramada açtığında veya fotoğraf çekmek istediğinde.",
  ],
  [
    "للمكالمات اللي تبدأها أو تقبلها، ولتسجيل الرسائل الصوتية.",
    "For calls you start or answer, and for voice messages.",
    "Başlattığın veya kabul ettiğin aramalar ve sesli mesajlar için.",
  ],
  [
    "لتنبيهات التطبيق عند تفعيلها.",
    "For the app's alerts, when you turn them on.",
    "Açtığında uygulama uyarıları için.",
  ],
  ["الصور والفيديو والملفات", "Photos, videos and files", "Fotoğraflar, videolar ve dosyalar"],
  [
    "تختار الملف عبر نافذة الجهاز؛ لا نقرأ مكتبتك كاملة.",
    "You pick the file in your phone's own window; we never read your whole library.",
    "Dosyayı telefonunun penceresinden seçersin; kitaplığının tamamını okumayız.",
  ],
  ["تثبيت التحديثات — Android", "Installing updates — Android", "Güncelleme yükleme — Android"],
  [
    "عند تنزيل تحديث فقط، مع تأكيد التثبيت من النظام.",
    "Only when an update is downloaded, and Android asks you first.",
    "Yalnızca güncelleme indirildiğinde, Android'in onayıyla.",
  ],
  ["الإنترنت", "Internet", "İnternet"],
  [
    "للحسابات والتواصل والمشاهدة المشتركة.",
    "For accounts, chatting and watching together.",
    "Hesaplar, iletişim ve birlikte izleme için.",
  ],
  ["فهمت، خلّينا نبدأ", "Got it, let's start", "Anladım, başlayalım"],
];
