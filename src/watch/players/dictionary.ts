export const rows: [arabic: string, english: string, turkish: string][] = [
  // this device's buttons
  ["كتم الصوت على هذا الجهاز", "Mute this phone", "Bu telefonu sustur"],
  ["تشغيل الصوت على هذا الجهاز", "Unmute this phone", "Bu telefonun sesini aç"],
  ["مستوى الصوت المحلي", "Volume of this phone", "Bu telefonun ses düzeyi"],
  ["خفض الصوت على هذا الجهاز", "Lower the volume of this phone", "Bu telefonun sesini kıs"],
  ["رفع الصوت على هذا الجهاز", "Raise the volume of this phone", "Bu telefonun sesini yükselt"],
  [
    "تعذر تغيير وضع ملء الشاشة على هذا الجهاز.",
    "This phone doesn't let us change full screen.",
    "Bu telefon tam ekranı değiştirmemize izin vermiyor.",
  ],
  [
    "التحكم المشترك مقصور على المضيف/المشرف",
    "Only the host or a moderator controls for all",
    "Herkes için yalnızca ev sahibi veya moderatör yönetir",
  ],
  ["جارٍ تحميل المشغّل…", "Loading the player…", "Oynatıcı yükleniyor…"],

  // YouTube
  ["YouTube · مشغل رسمي", "YouTube · official player", "YouTube · resmî oynatıcı"],
  ["فتح على YouTube", "Open on YouTube", "YouTube'da aç"],
  ["تفعيل التشغيل على هذا الجهاز", "Start on this phone", "Bu telefonda başlat"],
  ["جارٍ تحميل مشغل YouTube الرسمي…", "Loading the official YouTube player…", "Resmî YouTube oynatıcısı yükleniyor…"],
  [
    "تأخر تحميل YouTube. تحقق من الاتصال أو أعد تحميل المشغل.",
    "YouTube takes long to load. Check the connection, or reload the player.",
    "YouTube'un yüklenmesi uzun sürüyor. Bağlantını kontrol et veya oynatıcıyı yeniden yükle.",
  ],
  [
    "قد تمنع سياسة هذا الجهاز التشغيل التلقائي؛ فعّل التشغيل محليًا للمتابعة.",
    "This phone may block automatic playback; start it here to go on.",
    "Bu telefon otomatik oynatmayı engelliyor olabilir; devam etmek için buradan başlat.",
  ],
  [
    "YouTube لم يقبل هوية هذا المشغّل. افتحه خارجياً أو جرّب النسخة المنشورة عبر HTTPS.",
    "YouTube didn't accept this player. Open it outside, or try the published version over HTTPS.",
    "YouTube bu oynatıcıyı kabul etmedi. Dışarıda aç veya yayımlanan sürümü HTTPS üzerinden dene.",
  ],
  ["الفيديو محذوف أو خاص.", "The video was deleted, or is private.", "Video silinmiş veya gizli."],
  [
    "مالك الفيديو لا يسمح بالتضمين. افتحه على YouTube.",
    "The owner doesn't allow embedding. Open it on YouTube.",
    "Sahibi gömmeye izin vermiyor. YouTube'da aç.",
  ],
  [
    "تعذر تشغيل هذا الفيديو هنا. افتحه على YouTube.",
    "Couldn't play this video here. Open it on YouTube.",
    "Bu video burada oynatılamadı. YouTube'da aç.",
  ],
  ["تعذر تحميل YouTube.", "Couldn't load YouTube.", "YouTube yüklenemedi."],
  ["تعذر تهيئة مشغل YouTube.", "Couldn't set up the YouTube player.", "YouTube oynatıcısı hazırlanamadı."],
  [
    "تعذر تحميل واجهة YouTube الرسمية.",
    "Couldn't load YouTube's official player.",
    "YouTube'un resmî oynatıcısı yüklenemedi.",
  ],

  // TikTok
  ["TikTok · Embed Player رسمي", "TikTok · official Embed Player", "TikTok · resmî Embed Player"],
  [
    "TikTok · Embed Player رسمي · متصل",
    "TikTok · official Embed Player · connected",
    "TikTok · resmî Embed Player · bağlı",
  ],
  [
    "TikTok · عرض بديل (التشغيل غير متزامن)",
    "TikTok · other view (not in step)",
    "TikTok · diğer görünüm (eşzamanlı değil)",
  ],
  ["مشغل TikTok الرسمي", "TikTok's official player", "TikTok'un resmî oynatıcısı"],
  ["فتح على TikTok", "Open on TikTok", "TikTok'ta aç"],
  ["اضغط لتفعيل التشغيل هنا", "Tap to start here", "Burada başlatmak için dokun"],
  ["جاري تفعيل التشغيل على هذا الجهاز…", "Starting on this phone…", "Bu telefonda başlatılıyor…"],
  ["جارٍ تحميل مشغل TikTok الرسمي…", "Loading the official TikTok player…", "Resmî TikTok oynatıcısı yükleniyor…"],
  [
    "تعذر تأكيد تشغيل الفيديو. أعد المحاولة أو افتحه على TikTok.",
    "Couldn't tell whether the video plays. Try again, or open it on TikTok.",
    "Videonun oynadığı doğrulanamadı. Yeniden dene veya TikTok'ta aç.",
  ],
  [
    "تعذر اتصال المشغل الرسمي. العرض البديل غير متزامن؛ يمكنك إعادة المحاولة أو الفتح على TikTok.",
    "Couldn't reach the official player. The other view is not in step; try again or open it on TikTok.",
    "Resmî oynatıcıya ulaşılamadı. Diğer görünüm eşzamanlı değil; yeniden dene veya TikTok'ta aç.",
  ],

  // Instagram and the others
  ["منشور Instagram الرسمي", "Instagram's official post", "Instagram'ın resmî gönderisi"],
  ["Instagram · تضمين رسمي", "Instagram · official embed", "Instagram · resmî gömme"],
  ["فتح على Instagram", "Open on Instagram", "Instagram'da aç"],
  ["جارٍ تحميل منشور Instagram…", "Loading the Instagram post…", "Instagram gönderisi yükleniyor…"],
  [
    "إذا لم يظهر المنشور فقد يكون خاصاً أو غير متاح للتضمين. افتحه على Instagram.",
    "If no post shows, it may be private or can't be embedded. Open it on Instagram.",
    "Gönderi görünmüyorsa gizli olabilir veya gömülemiyordur. Instagram'da aç.",
  ],
  [
    "يتشارك الأصدقاء نفس المنشور؛ تشغيل فيديو Instagram يتم على كل جهاز.",
    "Friends share the same post; an Instagram video plays on each phone.",
    "Arkadaşlar aynı gönderiyi paylaşır; Instagram videosu her telefonda ayrı oynar.",
  ],
  ["فتح في {}", "Open on {}", "{} üzerinde aç"],
  [
    "إذا لم يظهر المحتوى فقد يكون خاصاً أو أن مالكه يمنع التضمين.",
    "If nothing shows, it may be private or its owner may forbid embedding.",
    "Bir şey görünmüyorsa gizli olabilir veya sahibi gömmeyi engelliyordur.",
  ],
];
