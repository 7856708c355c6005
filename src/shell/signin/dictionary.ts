export const rows: [arabic: string, english: string, turkish: string][] = [
  [
    "تعذر قراءة الحساب بعد تسجيل Google.",
    "Couldn't read your account after the Google sign-in.",
    "Google girişinden sonra hesabın okunamadı.",
  ],
  ["تعذر متابعة الحساب.", "Couldn't continue with your account.", "Hesabınla devam edilemedi."],

  // welcome
  ["مرحباً بك في زورفا", "Welcome to ZORVA", "ZORVA'ya hoş geldin"],
  [
    "العبوا معاً، تحادثوا، واتصلوا صوتاً وفيديو. سجّل دخولك بحساب Google وابدأ في ثوانٍ.",
    "Play together, chat and call with voice or video. Sign in with Google and start in seconds.",
    "Birlikte oyna, sohbet et, sesli ve görüntülü ara. Google ile giriş yap, saniyeler içinde başla.",
  ],
  ["تسجيل الدخول عبر Google", "Sign in with Google", "Google ile giriş yap"],
  ["جارٍ فتح حسابات Google…", "Opening Google accounts…", "Google hesapları açılıyor…"],
  ["ألعاب بلا تكرار", "Games that never repeat", "Kendini tekrarlamayan oyunlar"],
  ["العب ضد أصحابك أو ضد بوت.", "Play your friends or a bot.", "Arkadaşlarına ya da bota karşı oyna."],
  ["محادثات ومجموعات", "Chats and groups", "Sohbetler ve gruplar"],
  ["نصوص وصور وتسجيلات صوتية.", "Texts, photos and voice messages.", "Yazı, fotoğraf ve ses kaydı."],
  ["مكالمات صوت وفيديو", "Voice and video calls", "Sesli ve görüntülü aramalar"],
  ["مباشرة بينك وبين صديقك.", "Directly between you and your friend.", "Doğrudan seninle arkadaşın arasında."],
  ["بمتابعتك توافق على", "By continuing you accept the", "Devam ederek şunları kabul edersin:"],
  ["شروط الاستخدام", "Terms of Use", "Kullanım Koşulları"],
  ["و\u200f", "and the", "ve"],
  ["سياسة الخصوصية", "Privacy Policy", "Gizlilik Politikası"],
  [
    ". نستخدم اسمك وبريدك من Google لإنشاء حسابك فقط، ولا نصل إلى كلمة مرورك.",
    ". We use your name and email from Google only to create your account, and never see your password.",
    ". Google'daki adını ve e-postanı yalnızca hesabını oluşturmak için kullanırız; parolanı görmeyiz.",
  ],

  // name and user name
  ["عرّفنا بنفسك", "Introduce yourself", "Kendini tanıt"],
  [
    "الاسم الظاهر يراه أصحابك. اسم المستخدم هو طريقة العثور عليك.",
    "Friends see your display name. Your username is how people find you.",
    "Arkadaşların görünen adını görür. Seni kullanıcı adınla bulurlar.",
  ],
  ["الاسم الظاهر", "Display name", "Görünen ad"],
  ["اسم المستخدم", "Username", "Kullanıcı adı"],
  [
    "من 3 إلى 20 خانة: أحرف إنجليزية صغيرة وأرقام و _ فقط.",
    "3 to 20 characters: lowercase English letters, digits and _ only.",
    "3 ile 20 karakter: yalnızca küçük İngilizce harfler, rakamlar ve _",
  ],
  ["ابدأ اللعب", "Start playing", "Oynamaya başla"],
  ["جارٍ الحفظ…", "Saving…", "Kaydediliyor…"],
  ["استخدام حساب Google آخر", "Use another Google account", "Başka bir Google hesabı kullan"],
  ["(غير", "(not", "(şu değil:"],
  ["اكتب اسماً من حرفين على الأقل.", "Enter a name of at least two letters.", "En az iki harfli bir ad yaz."],
  [
    "اسم المستخدم من 3 إلى 20 خانة: أحرف إنجليزية صغيرة وأرقام وشرطة سفلية.",
    "A username has 3 to 20 characters: lowercase English letters, digits and underscores.",
    "Kullanıcı adı 3 ile 20 karakterdir: küçük İngilizce harfler, rakamlar ve alt çizgi.",
  ],
  [
    "اسم المستخدم محجوز. اقترحنا لك اسماً بديلاً — عدّله إن شئت.",
    "That username is taken. We suggested another one — change it if you like.",
    "Bu kullanıcı adı alınmış. Sana başka bir ad önerdik — istersen değiştir.",
  ],
  ["تعذر حفظ الحساب.", "Couldn't save your account.", "Hesabın kaydedilemedi."],
];
