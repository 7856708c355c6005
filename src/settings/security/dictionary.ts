export const rows: [arabic: string, english: string, turkish: string][] = [
  // the second step
  ["تأكيد عملية حساسة", "Confirm it's you", "Kimliğini doğrula"],
  [
    "اكتب رمز التحقق بخطوتين (6 أرقام) أو أحد رموز الاسترداد. يبقى التأكيد صالحاً 10 دقائق.",
    "Enter the 6-digit code from your authenticator app, or a recovery code. It counts for 10 minutes.",
    "Doğrulama uygulamandaki 6 haneli kodu veya bir kurtarma kodunu gir. 10 dakika geçerli olur.",
  ],
  ["رمز التحقق", "Code", "Kod"],
  ["تعذر التحقق.", "Couldn't check the code.", "Kod doğrulanamadı."],
  ["أُلغي التحقق.", "Verification cancelled.", "Doğrulama iptal edildi."],
  ["تأكيد", "Confirm", "Onayla"],

  // two-step verification
  ["التحقق بخطوتين", "Two-step verification", "İki adımlı doğrulama"],
  ["تعذر التحميل.", "Couldn't load this.", "Yüklenemedi."],
  [
    "رمز يتغير كل 30 ثانية من تطبيق مصادقة (Google Authenticator أو Aegis أو Authy) يحمي حسابك حتى لو سُرقت جلستك.",
    "A code from an authenticator app (Google Authenticator, Aegis or Authy) that changes every 30 seconds protects your account even if a session is stolen.",
    "Doğrulama uygulamasında (Google Authenticator, Aegis veya Authy) 30 saniyede bir değişen kod, oturumun çalınsa bile hesabını korur.",
  ],
  ["مطلوب لحسابات الإدارة.", "Staff accounts need it.", "Yönetim hesapları için zorunlu."],
  ["تفعيل التحقق بخطوتين", "Turn on two-step verification", "İki adımlı doğrulamayı aç"],
  [
    "١. في تطبيق المصادقة اختر «إدخال مفتاح الإعداد» وأدخل هذا المفتاح:",
    "1. In your authenticator app, choose “Enter a setup key” and type this key:",
    "1. Doğrulama uygulamanda “Kurulum anahtarı gir”i seç ve bu anahtarı yaz:",
  ],
  ["نسخ المفتاح", "Copy key", "Anahtarı kopyala"],
  ["فتح في تطبيق المصادقة", "Open in the app", "Uygulamada aç"],
  [
    "٢. اكتب الرمز المكوّن من 6 أرقام الذي يظهر في التطبيق:",
    "2. Type the 6-digit code the app shows:",
    "2. Uygulamada görünen 6 haneli kodu yaz:",
  ],
  ["تأكيد وتفعيل", "Confirm and turn on", "Onayla ve aç"],
  ["مفعّل", "On", "Açık"],
  ["رموز الاسترداد المتبقية: {}", "Recovery codes left: {}", "Kalan kurtarma kodu: {}"],
  ["إنشاء رموز استرداد جديدة", "Create new recovery codes", "Yeni kurtarma kodları oluştur"],
  ["إيقاف التحقق بخطوتين", "Turn off two-step verification", "İki adımlı doğrulamayı kapat"],
  [
    "اكتب رمز التطبيق (6 أرقام) أو أحد رموز الاسترداد للمتابعة.",
    "Enter the 6-digit code from your app, or a recovery code.",
    "Uygulamandaki 6 haneli kodu veya bir kurtarma kodunu gir.",
  ],
  ["رمز التحقق أو الاسترداد", "Code or recovery code", "Kod veya kurtarma kodu"],

  // recovery codes
  ["رموز الاسترداد", "Recovery codes", "Kurtarma kodları"],
  [
    "احفظ هذه الرموز في مكان آمن خارج الهاتف. كل رمز يعمل مرة واحدة إن فقدت هاتفك، ولن تُعرض مرة أخرى.",
    "Keep these codes somewhere safe, off this phone. Each works once if you lose your phone, and they won't be shown again.",
    "Bu kodları telefonun dışında güvenli bir yerde sakla. Telefonunu kaybedersen her biri bir kez çalışır; bir daha gösterilmez.",
  ],
  ["نسخ الكل", "Copy all", "Tümünü kopyala"],
  ["حفظتها", "I've saved them", "Kaydettim"],

  // sessions
  ["الجلسات النشطة", "Where you're signed in", "Açık oturumlar"],
  [
    "إن رأيت جلسة لا تعرفها، أنهِها فوراً. لن تستطيع استخدام حسابك بعد ذلك حتى لو كانت لديها جلسة صالحة.",
    "See one you don't know? End it right away: it can no longer use your account.",
    "Tanımadığın bir oturum mu var? Hemen sonlandır; hesabını bir daha kullanamaz.",
  ],
  ["هذه الجلسة", "This session", "Bu oturum"],
  ["آخر نشاط {}", "Last active {}", "Son etkinlik: {}"],
  ["إنهاء", "End", "Sonlandır"],
  ["إنهاء كل الجلسات الأخرى", "End all other sessions", "Diğer tüm oturumları sonlandır"],

  // the log
  ["سجل الأمان", "Security log", "Güvenlik günlüğü"],
  ["دخول من جهاز جديد", "Signed in on a new device", "Yeni cihazdan giriş"],
  ["تفعيل التحقق بخطوتين\u200f", "Two-step verification turned on", "İki adımlı doğrulama açıldı"],
  ["إيقاف التحقق بخطوتين\u200f", "Two-step verification turned off", "İki adımlı doğrulama kapatıldı"],
  ["تأكيد عملية حساسة\u200f", "Identity confirmed", "Kimlik doğrulandı"],
  ["إنشاء رموز استرداد جديدة\u200f", "New recovery codes created", "Yeni kurtarma kodları oluşturuldu"],
  ["إنهاء كل الجلسات الأخرى\u200f", "All other sessions ended", "Diğer tüm oturumlar sonlandırıldı"],
  ["رمز تحقق خاطئ", "Wrong code entered", "Yanlış kod girildi"],
  ["استخدام رمز استرداد", "Recovery code used", "Kurtarma kodu kullanıldı"],
  ["إنهاء جلسة", "Session ended", "Oturum sonlandırıldı"],
];
