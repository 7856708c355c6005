/**
 * Pairs the Arabic texts of the players with their English and Turkish wording, in the fixed order
 * Arabic, English, Turkish. The first column repeats the texts as they stand in the components and
 * film code, down to the punctuation and the ellipsis: the loading message in tiktok.ts and both
 * failure messages in support.ts occur here letter for letter. Rewording a text in only one of the
 * two places makes them differ, so change both together. The row with {} has that mark in all
 * three languages, and a new wording has to keep it.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // this device's buttons
  ["كتم الصوت على هذا الجهاز", "Mute this phone", "Bu telefonu sustur"],
  ["تشغيل الصوت على هذا الجهاز", "Unmute this phone", "Bu telefonun sesini aç"],
  ["مستوى الصوت المحلي", "Volume of this phone", "Bu telefonun ses düzeyi"],
  ["خفض الصوت على هذا الجهاز", "Lower the volume of this phone", "Bu telefonun sesini kıs"],
  ["رفع الصوت على هذا الجهاز", "Raise the volume of this phone", "Bu telefonun sesini yükselt"],
  [
    "تعذر تغيير وضع ملء الشاشة على هذا الجهاز.",
    "Couldn't change full screen on this phone.",
    "Bu telefonda tam ekran değiştirilemedi.",
  ],
  [
    "التحكم المشترك مقصور على المضيف/المشرف",
    "Only the host or an admin can control it for everyone",
    "Herkes için yalnızca oda sahibi veya bir yönetici kontrol eder",
  ],
  ["جارٍ تحميل المشغّل…", "Loading the player…", "Oynatıcı yükleniyor…"],

  // YouTube
  ["YouTube · مشغل رسمي", "YouTube · official player", "YouTube · resmî oynatıcı"],
  ["فتح على YouTube", "Open on YouTube", "YouTube'da aç"],
  ["تفعيل التشغيل على هذا الجهاز", "Start on this phone", "Bu telefonda başlat"],
  ["جارٍ تحميل مشغل YouTube الرسمي…", "Loading the official YouTube player…", "Resmî YouTube oynatıcısı yükleniyor…"],
  [
    "تأخر تحميل YouTube. تحقق من الاتصال أو أعد تحميل المشغل.",
    "YouTube is taking a while to load. Check your connection or reload the player.",
    "YouTube'un yüklenmesi uzun sürüyor. Bağlantını kontrol et veya oynatıcıyı yeniden yükle.",
  ],
  [
    "قد تمنع سياسة هذا الجهاز التشغيل التلقائي؛ فعّل التشغيل محليًا للمتابعة.",
    "This phone may block autoplay. Start it here to continue.",
    "Bu telefon otomatik oynatmayı engelliyor olabilir. Devam etmek için buradan başlat.",
  ],
  [
    "YouTube لم يقبل هوية هذا المشغّل. افتحه خارجياً أو جرّب النسخة المنشورة عبر HTTPS.",
    "YouTube didn't accept this player. Open the video on YouTube, or try the published version over HTTPS.",
    "YouTube bu oynatıcıyı kabul etmedi. Videoyu YouTube'da aç veya yayımlanan sürümü HTTPS üzerinden dene.",
  ],
  ["الفيديو محذوف أو خاص.", "This video is private or has been deleted.", "Bu video gizli veya silinmiş."],
  [
    "مالك الفيديو لا يسمح بالتضمين. افتحه على YouTube.",
    "The video's owner doesn't allow embedding. Open it on YouTube.",
    "Videonun sahibi gömmeye izin vermiyor. YouTube'da aç.",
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
    "TikTok · other view (not in sync)",
    "TikTok · diğer görünüm (eşzamanlı değil)",
  ],
  ["مشغل TikTok الرسمي", "TikTok's official player", "TikTok'un resmî oynatıcısı"],
  ["فتح على TikTok", "Open on TikTok", "TikTok'ta aç"],
  ["اضغط لتفعيل التشغيل هنا", "Tap to start here", "Burada başlatmak için dokun"],
  ["جاري تفعيل التشغيل على هذا الجهاز…", "Starting on this phone…", "Bu telefonda başlatılıyor…"],
  ["جارٍ تحميل مشغل TikTok الرسمي…", "Loading the official TikTok player…", "Resmî TikTok oynatıcısı yükleniyor…"],
  [
    "تعذر تأكيد تشغيل الفيديو. أعد المحاولة أو افتحه على TikTok.",
    "Couldn't tell whether the video is playing. Try again, or open it on TikTok.",
    "Videonun oynatıldığı doğrulanamadı. Tekrar dene veya TikTok'ta aç.",
  ],
  [
    "تعذر اتصال المشغل الرسمي. العرض البديل غير متزامن؛ يمكنك إعادة المحاولة أو الفتح على TikTok.",
    "Couldn't reach the official player. This view isn't in sync. Try again, or open it on TikTok.",
    "Resmî oynatıcıya ulaşılamadı. Bu görünüm eşzamanlı değil. Tekrar dene veya TikTok'ta aç.",
  ],

  // Instagram and the others
  ["منشور Instagram الرسمي", "Official Instagram post", "Resmî Instagram gönderisi"],
  ["Instagram · تضمين رسمي", "Instagram · official embed", "Instagram · resmî görünüm"],
  ["فتح على Instagram", "Open on Instagram", "Instagram'da aç"],
  ["جارٍ تحميل منشور Instagram…", "Loading the Instagram post…", "Instagram gönderisi yükleniyor…"],
  [
    "إذا لم يظهر المنشور فقد يكون خاصاً أو غير متاح للتضمين. افتحه على Instagram.",
    "If the post doesn't show up, it may be private or can't be embedded. Open it on Instagram.",
    "Gönderi görünmüyorsa gizli olabilir veya gömülmesine izin verilmiyordur. Instagram'da aç.",
  ],
  [
    "يتشارك الأصدقاء نفس المنشور؛ تشغيل فيديو Instagram يتم على كل جهاز.",
    "You and your friends see the same post, but an Instagram video plays on each phone separately.",
    "Arkadaşlarınla aynı gönderiyi görürsünüz, ama Instagram videosu her telefonda ayrı oynatılır.",
  ],
  ["فتح في {}", "Open on {}", "{} üzerinde aç"],
  [
    "إذا لم يظهر المحتوى فقد يكون خاصاً أو أن مالكه يمنع التضمين.",
    "If nothing shows up, it may be private, or its owner doesn't allow embedding.",
    "Bir şey görünmüyorsa gizli olabilir veya sahibi gömülmesine izin vermiyordur.",
  ],
];
