/**
 * Holds the Arabic texts of the lock with their English and Turkish translations.
 * `uiDictionary.ts` collects the rows by the file name `dictionary.ts` and the export name `rows`,
 * so both have to stay. The Arabic column is the key: the translator looks up a page text by its
 * whole trimmed wording, and a sentence changed in `LockScreen.tsx` or `biometrics.ts` must change
 * here too. `{}` marks the place of a value and belongs in all three columns: a wait of 30 turns
 * "Try again in {} s." into "Try again in 30 s."
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // the lock screen
  ["قفل زورفا", "ZORVA lock", "ZORVA kilidi"],
  ["زورفا مقفل", "ZORVA is locked", "ZORVA kilitli"],
  ["أدخل رمز القفل", "Enter your PIN", "PIN'ini gir"],
  ["لديك مكالمة. أدخل رمز القفل.", "You have a call. Enter your PIN.", "Bir araman var. PIN'ini gir."],
  ["الرمز غير صحيح", "Wrong PIN", "PIN yanlış"],
  [
    "محاولات كثيرة. حاول بعد {} ثانية.",
    "Too many tries. Try again in {} s.",
    "Çok fazla deneme. {} saniye sonra tekrar dene.",
  ],
  ["حذف", "Delete", "Sil"],
  ["فتح بالبصمة أو قفل الهاتف", "Use fingerprint or screen lock", "Parmak izi veya ekran kilidi"],
  ["نسيت الرمز؟ سجّل الخروج", "Forgot your PIN? Sign out", "PIN'ini mi unuttun? Çıkış yap"],
  [
    "في محادثاتك نص لم تكمله أو ملف لم يُرسل. اضغط مرة أخرى لتسجيل الخروج وحذفه.",
    "Your chats hold an unfinished text or a file that wasn't sent. Tap again to sign out and delete it.",
    "Sohbetlerinde yarım kalmış bir metin veya gönderilmemiş bir dosya var. Çıkış yapıp silmek için yeniden dokun.",
  ],
  [
    "تعذر التأكد من الرمز. الشاشة ما زالت محمية.",
    "Couldn't check the PIN. The screen stays locked.",
    "PIN doğrulanamadı. Ekran kilitli kalıyor.",
  ],
  [
    "تعذر تسجيل الخروج. الشاشة ما زالت محمية.",
    "Couldn't sign out. The screen stays locked.",
    "Çıkış yapılamadı. Ekran kilitli kalıyor.",
  ],
  [
    "تم إيقاف البصمة مؤقتاً. استخدم الرمز.",
    "Fingerprint is paused for now. Use your PIN.",
    "Parmak izi şimdilik durduruldu. PIN'ini kullan.",
  ],
  [
    "تعذر استخدام البصمة. استخدم الرمز.",
    "Fingerprint didn't work. Use your PIN.",
    "Parmak izi kullanılamadı. PIN'ini kullan.",
  ],

  // the phone's own prompt
  ["فتح زورفا", "Unlock ZORVA", "ZORVA'yı aç"],
  ["تفعيل الفتح بالبصمة", "Turn on fingerprint unlock", "Parmak iziyle açmayı etkinleştir"],
  [
    "لم تسجّل بصمة أو قفل شاشة في هذا الهاتف. أضفها من إعدادات الأمان في الهاتف أولاً.",
    "This phone has no fingerprint or screen lock yet. Add one in the phone's security settings first.",
    "Bu telefonda parmak izi veya ekran kilidi yok. Önce telefonun güvenlik ayarlarından ekle.",
  ],
  [
    "هذا الهاتف لا يدعم البصمة. يمكنك استخدام قفل الشاشة إن وُجد.",
    "This phone has no fingerprint reader. You can use its screen lock if there is one.",
    "Bu telefonda parmak izi okuyucu yok. Varsa ekran kilidini kullanabilirsin.",
  ],
  [
    "مستشعر البصمة غير متاح الآن. حاول لاحقاً.",
    "The fingerprint reader isn't available right now. Try again later.",
    "Parmak izi okuyucu şu an kullanılamıyor. Daha sonra dene.",
  ],
  [
    "الفتح بالبصمة غير متاح على هذا الجهاز.",
    "Fingerprint unlock isn't available on this device.",
    "Parmak iziyle açma bu cihazda yok.",
  ],

  // setting a PIN
  ["الرمز من 4 إلى 6 أرقام.", "A PIN has 4 to 6 digits.", "PIN 4 ile 6 rakam arasında olmalı."],
];
