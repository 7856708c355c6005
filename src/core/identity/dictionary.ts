/**
 * Gives the messages around signing in, each as one row of Arabic, English and Turkish; it is
 * plain data. Some of the Arabic texts are, word for word, the errors that the identity code
 * throws: the unreachable account service, the unfinished web setup, the storage that doesn't
 * respond. A wording changed in one place must therefore be changed in the other, or the two no
 * longer match. All three columns are plain strings, so the compiler notices a missing one but not
 * English and Turkish put in the wrong order, nor the same Arabic text entered twice.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  [
    "تعذر الاتصال بخدمة الحساب. تحقق من الشبكة وأعد المحاولة.",
    "Can't reach the account service. Check your connection and try again.",
    "Hesap hizmetine ulaşılamıyor. Bağlantını kontrol edip tekrar dene.",
  ],
  [
    "إعداد خدمة الحساب على الويب غير مكتمل. لم تُرسل أي بيانات حساب.",
    "The account service isn't fully set up for the web. No account data was sent.",
    "Hesap hizmetinin web kurulumu tamamlanmamış. Hiçbir hesap verisi gönderilmedi.",
  ],
  [
    "تعذر حفظ البيانات على هذا الجهاز. تحقق من مساحة التخزين وإتاحة التخزين للتطبيق ثم أعد المحاولة.",
    "Couldn't save on this device. Check the free space and that the app may use storage, then try again.",
    "Bu cihaza kaydedilemedi. Boş alanı ve uygulamanın depolama iznini kontrol edip tekrar dene.",
  ],

  // signing in with Google
  [
    "تسجيل Google الأصلي متاح لأندرويد في هذه النسخة.",
    "In this version, Google sign-in works on Android only.",
    "Bu sürümde Google ile giriş yalnızca Android'de çalışır.",
  ],
  [
    "حدّث نسخة أندرويد لتفعيل تسجيل Google.",
    "Update the Android app to sign in with Google.",
    "Google ile giriş yapmak için Android uygulamasını güncelle.",
  ],
  [
    "تسجيل Google لم يُجهّز لهذه النسخة بعد. يلزم إعداد OAuth قبل نشرها.",
    "Google sign-in isn't set up for this build yet. It needs OAuth before it ships.",
    "Google ile giriş bu sürüm için henüz hazır değil. Yayından önce OAuth kurulmalı.",
  ],
  [
    "لم يصل ردّ من Google. أغلق نافذة الحسابات إن بقيت مفتوحة ثم أعد المحاولة.",
    "Google didn't answer. Close the accounts window if it is still open, then try again.",
    "Google yanıt vermedi. Hesap penceresi hâlâ açıksa kapatıp tekrar dene.",
  ],
  [
    "لم يُرجع Google رمز تسجيل صالحاً.",
    "Google didn't return a valid sign-in token.",
    "Google geçerli bir giriş kodu döndürmedi.",
  ],
  [
    "تأخر الاتصال بالخادم أثناء تسجيل الدخول. تحقق من الشبكة وأعد المحاولة.",
    "The server took too long to sign you in. Check your connection and try again.",
    "Giriş sırasında sunucu geç yanıt verdi. Bağlantını kontrol edip tekrar dene.",
  ],
  [
    "التخزين على هذا الجهاز لا يستجيب. أغلق المتصفح أو التطبيق تماماً ثم افتحه من جديد.",
    "Storage on this device doesn't respond. Close the browser or the app completely, then open it again.",
    "Bu cihazdaki depolama yanıt vermiyor. Tarayıcıyı veya uygulamayı tamamen kapatıp yeniden aç.",
  ],
  [
    "لا يوجد اتصال بالإنترنت. تحقق من الشبكة وأعد المحاولة.",
    "No internet connection. Check your network and try again.",
    "İnternet bağlantısı yok. Ağını kontrol edip tekrar dene.",
  ],
  [
    "هذا الحساب موقوف. تواصل مع إدارة زورفا.",
    "This account is suspended. Contact the ZORVA team.",
    "Bu hesap askıya alındı. ZORVA ekibiyle iletişime geç.",
  ],
  [
    "المتصفح منع نافذة Google. اسمح بالنوافذ المنبثقة ثم أعد المحاولة.",
    "The browser blocked the Google window. Allow pop-ups, then try again.",
    "Tarayıcı Google penceresini engelledi. Açılır pencerelere izin verip tekrar dene.",
  ],
  [
    "بصمة توقيع التطبيق غير مسجّلة لدى Google. أضف بصمة SHA-1 للتطبيق في إعدادات مشروع خدمة الحسابات ثم أعد المحاولة.",
    "Google doesn't know this app's signature. Add its SHA-1 fingerprint in the account service's project settings, then try again.",
    "Google bu uygulamanın imzasını tanımıyor. SHA-1 parmak izini hesap hizmetinin proje ayarlarına ekleyip tekrar dene.",
  ],
  ["تم إلغاء تسجيل الدخول.", "Sign-in cancelled.", "Giriş iptal edildi."],
  [
    "تعذر تسجيل الدخول عبر Google. أعد المحاولة.",
    "Couldn't sign in with Google. Try again.",
    "Google ile giriş yapılamadı. Tekrar dene.",
  ],
];
