export const rows: [arabic: string, english: string, turkish: string][] = [
  // the sources
  [
    "مشغل YouTube الرسمي، والمزامنة في الغرف كاملة.",
    "The official YouTube player, fully in sync in rooms.",
    "Resmî YouTube oynatıcısı; odalarda tam eşzamanlı.",
  ],
  [
    "مشغل TikTok الرسمي. بعض المقاطع يمنع التضمين فنفتحها في TikTok.",
    "The official TikTok player. Some clips can't be embedded, so we open them in TikTok.",
    "Resmî TikTok oynatıcısı. Bazı klipler gömülemez, onları TikTok'ta açarız.",
  ],
  [
    "تضمين رسمي للمنشورات وReels العامة؛ التشغيل مستقل على كل هاتف.",
    "Official embeds of public posts and Reels; each phone plays on its own.",
    "Herkese açık gönderi ve Reels'ler, Instagram'ın resmî görünümüyle; her telefonda ayrı oynatılır.",
  ],
  [
    "تضمين Facebook الرسمي للفيديوهات العامة فقط؛ التشغيل مستقل على كل هاتف.",
    "Official Facebook embeds, public videos only; each phone plays on its own.",
    "Yalnızca herkese açık videolar, Facebook'un resmî oynatıcısıyla; her telefonda ayrı oynatılır.",
  ],
  [
    "تضمين رسمي للمنشورات العامة؛ التشغيل مستقل على كل هاتف.",
    "Official embeds of public posts; each phone plays on its own.",
    "Herkese açık gönderiler, resmî görünümüyle; her telefonda ayrı oynatılır.",
  ],
  [
    "لا يسمح Snapchat بتشغيل المحتوى خارج تطبيقه: نعرض بطاقة الرابط ونفتحه في Snapchat.",
    "Snapchat doesn't let its content play in other apps, so we show the link's card and open it in Snapchat.",
    "Snapchat, içeriğinin başka uygulamalarda oynatılmasına izin vermez: bağlantının kartını gösterir, Snapchat'te açarız.",
  ],
  [
    "تضمين Telegram الرسمي للمنشورات في القنوات العامة؛ التشغيل مستقل على كل هاتف.",
    "Official Telegram embeds of posts in public channels; each phone plays on its own.",
    "Herkese açık kanallardaki gönderiler, Telegram'ın resmî görünümüyle; her telefonda ayrı oynatılır.",
  ],
  [
    "مشغل Twitch الرسمي؛ التشغيل مستقل على كل هاتف.",
    "The official Twitch player; each phone plays on its own.",
    "Resmî Twitch oynatıcısı; her telefonda ayrı oynatılır.",
  ],
  [
    "لا توجد واجهة تضمين موثقة من Kick: نعرض بطاقة الرابط ونفتحه في Kick.",
    "Kick has no official way to embed, so we show the link's card and open it in Kick.",
    "Kick'in resmî bir gömme yolu yok: bağlantının kartını gösterir, Kick'te açarız.",
  ],
  [
    "مشغل Vimeo الرسمي؛ التشغيل مستقل على كل هاتف.",
    "The official Vimeo player; each phone plays on its own.",
    "Resmî Vimeo oynatıcısı; her telefonda ayrı oynatılır.",
  ],
  [
    "مشغل Dailymotion الرسمي؛ التشغيل مستقل على كل هاتف.",
    "The official Dailymotion player; each phone plays on its own.",
    "Resmî Dailymotion oynatıcısı; her telefonda ayrı oynatılır.",
  ],
  [
    "نعرض بطاقة المنشور ونفتحه في Reddit.",
    "We show the post's card and open it in Reddit.",
    "Gönderinin kartını gösterir, Reddit'te açarız.",
  ],
  [
    "نعرض بطاقة الرابط ونفتحه في Pinterest.",
    "We show the link's card and open it in Pinterest.",
    "Bağlantının kartını gösterir, Pinterest'te açarız.",
  ],
  [
    "مشغل SoundCloud الرسمي؛ التشغيل مستقل على كل هاتف.",
    "The official SoundCloud player; each phone plays on its own.",
    "Resmî SoundCloud oynatıcısı; her telefonda ayrı oynatılır.",
  ],
  [
    "مشغل Spotify الرسمي (معاينة 30 ثانية بلا تسجيل دخول)؛ التشغيل مستقل على كل هاتف.",
    "The official Spotify player (30-second previews if you aren't signed in); each phone plays on its own.",
    "Resmî Spotify oynatıcısı (giriş yapmadan 30 saniyelik önizleme); her telefonda ayrı oynatılır.",
  ],
  [
    "عرض الملفات العامة عبر معاينة Google الرسمية؛ التشغيل مستقل على كل هاتف.",
    "Public files, in Google's official preview; each phone plays on its own.",
    "Herkese açık dosyalar Google'ın resmî önizlemesinde; her telefonda ayrı oynatılır.",
  ],
  [
    "الملفات العامة المشتركة تُشغَّل مباشرة في مشغل زورفا.",
    "Publicly shared files play right in ZORVA's player.",
    "Herkese açık paylaşılan dosyalar doğrudan ZORVA oynatıcısında oynatılır.",
  ],
  [
    "نعرض بطاقة الرابط ونفتحه في OneDrive.",
    "We show the link's card and open it in OneDrive.",
    "Bağlantının kartını gösterir, OneDrive'da açarız.",
  ],
  ["رابط مباشر", "Direct link", "Doğrudan bağlantı"],
  [
    "يعمل في مشغل زورفا مباشرة وبكامل أدوات التحكم.",
    "Plays right in ZORVA's player, with all the controls.",
    "Tüm kontrolleriyle doğrudan ZORVA oynatıcısında oynatılır.",
  ],
  ["موقع إلكتروني", "Website", "Web sitesi"],
  [
    "لا يمكن تشغيل صفحات المواقع داخل زورفا: نعرض بطاقة الصفحة ونفتحها في المتصفح.",
    "Web pages can't play inside ZORVA, so we show the page's card and open it in your browser.",
    "Web sayfaları ZORVA içinde oynatılamaz: sayfanın kartını gösterir, tarayıcıda açarız.",
  ],

  // what a link is
  ["فيديو قصير", "Short video", "Kısa video"],
  ["بث مباشر", "Live stream", "Canlı yayın"],
  ["بودكاست", "Podcast", "Podcast"],
  ["ألبوم صور", "Photo album", "Fotoğraf albümü"],
  ["صورة متحركة", "GIF", "GIF"],
  ["قائمة تشغيل", "Playlist", "Oynatma listesi"],
  ["منشور\u200f", "Post", "Gönderi"],
  ["صفحة إلكترونية", "Web page", "Web sayfası"],

  // how it plays
  [
    "(تجريبي: لم يُختبر على هاتف حقيقي بعد)",
    "(experimental: not tried on a real phone yet)",
    "(deneysel: henüz gerçek bir telefonda denenmedi)",
  ],
  ["سنفتح الرابط المختصر أولاً.", "We open the short link first.", "Önce kısa bağlantıyı açarız."],
  [
    "يُفتح في مشغل Media3 الأصلي بملء الشاشة، والتشغيل مستقل على كل هاتف (تجريبي: لم يُختبر على هاتف حقيقي بعد).",
    "Opens full screen in the phone's Media3 player; each phone plays on its own (experimental: not tried on a real phone yet).",
    "Telefonun Media3 oynatıcısında tam ekran açılır; her telefonda ayrı oynatılır (deneysel: henüz gerçek bir telefonda denenmedi).",
  ],
  [
    "هذا النوع يحتاج مشغلاً غير متوفر في هذه النسخة: نعرض بطاقة الرابط ونفتحه في المصدر الأصلي.",
    "This needs a player that this version doesn't have, so we show the link's card and open it at its source.",
    "Bunun için bu sürümde olmayan bir oynatıcı gerekir: bağlantının kartını gösterir, kaynağında açarız.",
  ],
  [
    "هذا الرابط ليس محتوى يمكن تشغيله داخل زورفا: نعرض بطاقته ونفتحه في المصدر الأصلي.",
    "There's nothing in this link that ZORVA can play, so we show its card and open it at its source.",
    "Bu bağlantıda ZORVA içinde oynatılacak bir şey yok: kartını gösterir, kaynağında açarız.",
  ],
  [
    "ملف من هاتفك: لا يُرفع ولا يظهر لغيرك.",
    "A file on your phone. It isn't uploaded, and nobody else can see it.",
    "Telefonundaki bir dosya. Yüklenmez, başkası göremez.",
  ],
  ["مزامنة كاملة في الغرف", "Fully in sync in rooms", "Odalarda tam eşzamanlı"],
  [
    "الرابط مشترك لكن التشغيل مستقل على كل جهاز",
    "The link is shared, but each device plays on its own",
    "Bağlantı ortaktır, ama her cihazda ayrı oynatılır",
  ],
  ["لا مزامنة: يُفتح في المصدر", "No sync: opens at its source", "Eşzamanlama yok: kaynağında açılır"],

  // why a link is refused
  ["الصق رابطاً أولاً.", "Paste a link first.", "Önce bir bağlantı yapıştır."],
  ["الرابط غير صالح.", "The link isn't valid.", "Bağlantı geçerli değil."],
  [
    "هذا النوع من الروابط غير مسموح لأمانك.",
    "For your safety, links of this kind aren't allowed.",
    "Güvenliğin için bu tür bağlantılara izin verilmez.",
  ],
  [
    "نقبل روابط HTTPS فقط. جرّب الرابط نفسه بعد تغيير http إلى https.",
    "Only HTTPS links are accepted. Try the same link with https instead of http.",
    "Yalnızca HTTPS bağlantıları kabul edilir. Aynı bağlantıyı http yerine https ile dene.",
  ],
  [
    "تعذر قراءة الرابط. تحقق منه ثم أعد المحاولة.",
    "Couldn't read the link. Check it and try again.",
    "Bağlantı okunamadı. Kontrol edip tekrar dene.",
  ],
  ["نقبل روابط HTTPS فقط.", "Only HTTPS links are accepted.", "Yalnızca HTTPS bağlantıları kabul edilir."],
  [
    "الروابط التي تحتوي على اسم مستخدم وكلمة مرور غير مقبولة.",
    "Links with a username and password in them aren't accepted.",
    "Kullanıcı adı ve parola içeren bağlantılar kabul edilmez.",
  ],
  [
    "نقبل المنفذ الافتراضي فقط.",
    "Only the default port is accepted.",
    "Yalnızca varsayılan bağlantı noktası kabul edilir.",
  ],
  [
    "هذا الرابط يشير إلى شبكة داخلية أو إلى جهازك، ولا يمكن فتحه.",
    "This link leads to a private network or your own device, so it can't be opened.",
    "Bu bağlantı özel bir ağa veya cihazına gidiyor; açılamaz.",
  ],
];
