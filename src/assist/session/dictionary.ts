/**
 * Holds the sentences people read during a help session, in Arabic, English and Turkish: refusals
 * and failures, how a session ended, then what the helper and the owner are told, often in
 * different words for the same pause. The Arabic column repeats character for character the errors
 * that `createControl` throws, so "اسمح بالتحكم أولاً." stands beside "Allow control first.";
 * reword one side alone, even by a vowel mark, and the two no longer match. All three columns are
 * plain strings, so the compiler accepts swapped languages. Limits such as 45 seconds or ten
 * minutes are written into the sentences and follow no constant, so a changed limit needs all
 * three texts edited.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["شخص", "Someone", "Birisi"],

  // what can't be done
  [
    "جلسة مساعدة تعمل الآن. أكملها أو أنهِها من البطاقة الظاهرة على الشاشة.",
    "A help session is running. Continue or end it from the card on the screen.",
    "Bir yardım oturumu sürüyor. Ekrandaki karttan devam et ya da bitir.",
  ],
  ["لا توجد جلسة مناسبة الآن.", "There's no session for this right now.", "Şu an buna uygun bir oturum yok."],
  ["اختر تطبيقاً أو الجهاز كاملاً.", "Choose one app or the whole phone.", "Bir uygulama ya da tüm telefonu seç."],
  ["اختر التطبيق الذي ستشاركه.", "Choose the app to share.", "Paylaşacağın uygulamayı seç."],
  [
    "مشاركة تطبيق واحد متاحة في تطبيق Android فقط.",
    "Sharing a single app only works in the Android app.",
    "Tek uygulama paylaşımı yalnızca Android uygulamasında var.",
  ],
  ["بانتظار موافقتك على الجلسة.", "The session is waiting for your consent.", "Oturum onayını bekliyor."],
  [
    "فعّل «زورفا — المساعدة عن بُعد» في إعدادات إمكانية الوصول أولاً.",
    "Turn on “ZORVA — Remote help” in the accessibility settings first.",
    "Önce erişilebilirlik ayarlarında “ZORVA — Uzaktan yardım”ı aç.",
  ],
  [
    "لم تُشارَك الشاشة. حاول مرة أخرى واسمح بالمشاركة.",
    "The screen wasn't shared. Try again and allow sharing.",
    "Ekran paylaşılmadı. Tekrar dene ve paylaşıma izin ver.",
  ],
  ["أُلغي الاتصال.", "The connection was cancelled.", "Bağlantı iptal edildi."],
  ["لم يصل رد من الطرف الآخر.", "The other side didn't answer.", "Karşı taraftan yanıt gelmedi."],
  [
    "تعذر تجهيز حماية الجهاز لهذه الجلسة.",
    "Your phone couldn't be protected for this session.",
    "Telefonun bu oturum için korumaya alınamadı.",
  ],
  [
    "تعذر فتح إعدادات إمكانية الوصول.",
    "The accessibility settings couldn't be opened.",
    "Erişilebilirlik ayarları açılamadı.",
  ],
  ["تعذر فتح صفحة معلومات التطبيق.", "The app info page couldn't be opened.", "Uygulama bilgileri sayfası açılamadı."],
  [
    "التحكم متاح في تطبيق Android فقط.",
    "Control only works in the Android app.",
    "Kontrol yalnızca Android uygulamasında var.",
  ],
  [
    "اخترت «مشاهدة فقط» لهذه الجلسة. للتحكم ابدأ جلسة جديدة.",
    "You chose “View only” for this session. Start a new one to allow control.",
    "Bu oturum için “Yalnızca izleme”yi seçtin. Kontrol için yeni bir oturum başlat.",
  ],
  ["ابدأ مشاركة الشاشة أولاً.", "Start sharing your screen first.", "Önce ekran paylaşımını başlat."],
  [
    "فعّل إذن التحكم من إعدادات Android أولاً.",
    "Allow control in Android's settings first.",
    "Önce Android ayarlarından kontrol iznini aç.",
  ],
  [
    "هذا الخيار متاح في تطبيق Android فقط.",
    "This only works in the Android app.",
    "Bu seçenek yalnızca Android uygulamasında var.",
  ],
  ["اسمح بالتحكم أولاً.", "Allow control first.", "Önce kontrole izin ver."],
  [
    "تعذّر تغيير إذن الكتابة على هذا الجهاز.",
    "The typing permission couldn't be changed on this phone.",
    "Yazma izni bu telefonda değiştirilemedi.",
  ],
  [
    "تعذر تشغيل الميكروفون. اسمح لزورفا باستخدامه ثم حاول.",
    "The microphone couldn't be turned on. Allow ZORVA to use it and try again.",
    "Mikrofon açılamadı. ZORVA'nın kullanmasına izin verip tekrar dene.",
  ],
  [
    "مشاركة صوت الجهاز تحتاج Android 10 فما فوق.",
    "Sharing the phone's sound needs Android 10 or later.",
    "Telefonun sesini paylaşmak için Android 10 veya üstü gerekir.",
  ],
  [
    "اسمح لزورفا باستخدام الميكروفون أولاً (Android يطلبه لالتقاط الصوت).",
    "Allow ZORVA to use the microphone first (Android asks for it to capture sound).",
    "Önce ZORVA'nın mikrofonu kullanmasına izin ver (Android sesi almak için bunu ister).",
  ],
  [
    "تعذر مشاركة صوت الجهاز على هذا الهاتف.",
    "The sound couldn't be shared on this phone.",
    "Ses bu telefonda paylaşılamadı.",
  ],

  // how a session ended
  ["أُنهيت الجلسة.", "The session was ended.", "Oturum bitirildi."],
  ["انتهت الجلسة.", "The session has ended.", "Oturum sona erdi."],
  ["أُلغي الكود.", "The code was cancelled.", "Kod iptal edildi."],
  ["انتهت صلاحية الكود.", "The code has expired.", "Kodun süresi doldu."],
  ["أُنشئ كود جديد.", "A new code was created.", "Yeni bir kod oluşturuldu."],
  ["لم يُجَب على الطلب في الوقت المحدد.", "The request wasn't answered in time.", "İstek zamanında yanıtlanmadı."],
  ["رفض صاحب الجهاز الطلب.", "The phone's owner declined.", "Telefonun sahibi isteği reddetti."],
  ["أوقف صاحب الجهاز الجلسة.", "The phone's owner stopped the session.", "Telefonun sahibi oturumu durdurdu."],
  ["توقفت مشاركة الشاشة.", "Screen sharing has stopped.", "Ekran paylaşımı durdu."],
  [
    "توقفت خدمة المساعدة على الجهاز.",
    "The help service on the phone has stopped.",
    "Telefondaki yardım hizmeti durdu.",
  ],
  ["أُغلق اتصال المساعدة.", "The help connection was closed.", "Yardım bağlantısı kapandı."],
  [
    "تعذر إنشاء اتصال المساعدة. تحقق من الشبكة وحاول مجدداً.",
    "Couldn't connect for the help session. Check your network and try again.",
    "Yardım bağlantısı kurulamadı. Ağı kontrol edip tekrar dene.",
  ],
  [
    "انقطع الاتصال بجهاز صاحب الجهاز.",
    "The connection to the owner's phone was lost.",
    "Sahibinin telefonuyla bağlantı koptu.",
  ],
  [
    "انقطع الاتصال بجهاز المساعد.",
    "The connection to the helper's phone was lost.",
    "Yardımcının telefonuyla bağlantı koptu.",
  ],
  [
    "انقطع الاتصال ولم يعد خلال 45 ثانية.",
    "The connection was lost and didn't come back within 45 seconds.",
    "Bağlantı koptu ve 45 saniye içinde geri gelmedi.",
  ],
  [
    "انتهت مدة الجلسة القصوى (ساعتان).",
    "The session reached its limit of two hours.",
    "Oturum iki saatlik sınırına ulaştı.",
  ],
  [
    "انتهت الجلسة تلقائياً بعد عشر دقائق بلا نشاط.",
    "The session ended automatically after ten minutes without activity.",
    "Oturum, on dakika hareketsizlikten sonra otomatik olarak bitti.",
  ],

  // what the helper is told
  ["بانتظار موافقة صاحب الجهاز…", "Waiting for the owner's consent…", "Telefon sahibinin onayı bekleniyor…"],
  [
    "بانتظار أن يبدأ صاحب الجهاز مشاركة الشاشة…",
    "Waiting for the owner to share the screen…",
    "Telefon sahibinin ekranı paylaşması bekleniyor…",
  ],
  [
    "تم إخفاء الشاشة: صاحب الجهاز خرج من التطبيق المشارَك.",
    "The screen is hidden: the owner has left the shared app.",
    "Ekran gizlendi: telefonun sahibi paylaşılan uygulamadan çıktı.",
  ],
  [
    "هذه شاشة حساسة في Android، لذلك لا يمكن التحكم فيها.",
    "This is a sensitive Android screen, so it can't be controlled.",
    "Bu hassas bir Android ekranı, bu yüzden kontrol edilemez.",
  ],
  [
    "حقل كلمة مرور على الشاشة. اطلب من صاحب الجهاز أن يسمح لك بكتابة كلمات المرور.",
    "There's a password field on the screen. Ask the owner to let you type passwords.",
    "Ekranda bir parola alanı var. Telefon sahibinden parola yazmana izin vermesini iste.",
  ],
  [
    "التحكم بانتظار إذن Android على جهاز صاحب الجهاز.",
    "Control is waiting for Android's permission on the owner's phone.",
    "Kontrol, sahibinin telefonunda Android iznini bekliyor.",
  ],
  [
    "صاحب الجهاز يكتب كلمة مرور الآن. الصورة والتحكم متوقفان حتى ينتهي.",
    "The owner is typing a password. The picture and control are paused until they finish.",
    "Telefonun sahibi parola yazıyor. Bitene kadar görüntü ve kontrol durdu.",
  ],
  [
    "صاحب الجهاز يكتب رمز تحقق الآن. الصورة والتحكم متوقفان حتى ينتهي.",
    "The owner is typing a verification code. The picture and control are paused until they finish.",
    "Telefonun sahibi doğrulama kodu yazıyor. Bitene kadar görüntü ve kontrol durdu.",
  ],
  [
    "خطوة دفع على جهاز صاحب الجهاز. يكملها بنفسه.",
    "There's a payment step on the owner's phone. They complete it themselves.",
    "Sahibinin telefonunda bir ödeme adımı. Bunu kendisi tamamlar.",
  ],
  [
    "Android يسأل صاحب الجهاز عن إذن. يجيب بنفسه.",
    "Android is asking the owner for a permission. They answer it themselves.",
    "Android telefon sahibinden izin istiyor. Kendisi yanıtlar.",
  ],
  [
    "صاحب الجهاز في إعدادات الحماية. يكملها بنفسه.",
    "The owner is in the security settings. They complete this themselves.",
    "Telefonun sahibi güvenlik ayarlarında. Kendisi tamamlar.",
  ],
  [
    "صاحب الجهاز في تطبيق مالي. لا يُعرض ولا يُتحكم به.",
    "The owner is in a finance app. It can't be shown or controlled.",
    "Telefonun sahibi bir finans uygulamasında. Gösterilmez ve kontrol edilmez.",
  ],
  [
    "صاحب الجهاز يُكمل خطوة خاصة بنفسه. الصورة والتحكم متوقفان حتى ينتهي.",
    "The owner is completing a private step. The picture and control are paused until they finish.",
    "Telefonun sahibi özel bir adımı tamamlıyor. Bitene kadar görüntü ve kontrol durdu.",
  ],
  [
    "ما في حقل نص محدد. اضغط على الحقل أولاً ثم اكتب.",
    "No text field is selected. Tap the field first, then type.",
    "Seçili bir metin alanı yok. Önce alana dokun, sonra yaz.",
  ],
  [
    "هذا حقل كلمة مرور. اطلب من صاحب الجهاز أن يسمح لك بكتابة كلمات المرور.",
    "This is a password field. Ask the owner to let you type passwords.",
    "Bu bir parola alanı. Telefon sahibinden parola yazmana izin vermesini iste.",
  ],
  [
    "صاحب الجهاز يُكمل هذه الخطوة بنفسه.",
    "The owner completes this step themselves.",
    "Bu adımı telefonun sahibi tamamlar.",
  ],
  [
    "بسرعة كبيرة. انتظر لحظة ثم أعد المحاولة.",
    "That was too fast. Wait a moment and try again.",
    "Çok hızlı. Biraz bekleyip tekrar dene.",
  ],
  ["التحكم متوقف الآن.", "Control is off right now.", "Kontrol şu an kapalı."],
  [
    "التطبيق لم يقبل النص في هذا الحقل. جرّب أن تضغط على الحقل مرة ثانية.",
    "The app didn't accept the text in this field. Try tapping the field again.",
    "Uygulama bu alandaki metni kabul etmedi. Alana tekrar dokunmayı dene.",
  ],

  // what the owner is told
  [
    "المشاركة متوقفة مؤقتاً: أنت خارج التطبيق المشارَك.",
    "Sharing is paused: you're outside the shared app.",
    "Paylaşım durakladı: paylaşılan uygulamanın dışındasın.",
  ],
  [
    "حقل كلمة مرور على الشاشة. اكتبها بنفسك، أو اسمح للمساعد بكتابتها.",
    "There's a password field on the screen. Type it yourself, or let the helper type it.",
    "Ekranda bir parola alanı var. Kendin yaz ya da yardımcının yazmasına izin ver.",
  ],
  [
    "حان دورك: اكتب كلمة المرور بنفسك. المساعد لا يرى هذه الشاشة ولا يستطيع لمسها.",
    "Your turn: type the password yourself. The helper can't see or touch this screen.",
    "Sıra sende: parolayı kendin yaz. Yardımcı bu ekranı göremez ve dokunamaz.",
  ],
  [
    "حان دورك: اكتب رمز التحقق بنفسك ولا تقرأه لأحد. المساعد لا يرى هذه الشاشة.",
    "Your turn: type the verification code yourself and don't read it out to anyone. The helper can't see this screen.",
    "Sıra sende: doğrulama kodunu kendin yaz ve kimseye okuma. Yardımcı bu ekranı göremez.",
  ],
  [
    "حان دورك: هذه خطوة دفع. أكملها بنفسك أو ألغها.",
    "Your turn: this is a payment. Complete it yourself or cancel it.",
    "Sıra sende: bu bir ödeme adımı. Kendin tamamla ya da iptal et.",
  ],
  [
    "حان دورك: Android يسألك عن إذن. اختر بنفسك.",
    "Your turn: Android is asking you for a permission. It's your choice.",
    "Sıra sende: Android senden izin istiyor. Seçim senin.",
  ],
  [
    "حان دورك: هذه إعدادات حماية جهازك. أكملها بنفسك.",
    "Your turn: these are your phone's security settings. Complete them yourself.",
    "Sıra sende: bunlar telefonunun güvenlik ayarları. Kendin tamamla.",
  ],
  [
    "حان دورك: هذا تطبيق مالي. المساعد لا يراه ولا يلمسه.",
    "Your turn: this is a finance app. The helper can't see or touch it.",
    "Sıra sende: bu bir finans uygulaması. Yardımcı onu göremez ve ona dokunamaz.",
  ],
];
