/**
 * Lists interface texts in Arabic with their English and Turkish wording, as plain data in that
 * fixed order. The Arabic titles, texts and buttons of the two send warnings stand here exactly as
 * their components write them, so a change of wording, even of one vowel mark, has to be made in
 * both places to keep them equal. The wrong-person switch has one row for on and one for off,
 * because the component shows two whole sentences rather than a label with a state added. The type
 * demands three strings per row, but can't notice two languages swapped.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // Before a message leaves
  ["تنبيه المعلومات الحساسة", "Warn about sensitive info", "Hassas bilgi uyarısı"],
  ["رمز تحقق محتمل", "Possible verification code", "Olası doğrulama kodu"],
  ["كلمة مرور محتملة", "Possible password", "Olası şifre"],
  ["رقم بطاقة محتمل", "Possible card number", "Olası kart numarası"],
  ["راجع المعلومات قبل الإرسال", "Check before you send", "Göndermeden önce kontrol et"],
  [
    "الفحص المحلي لاحظ صياغة ممكن تكون حساسة. النص ما اتغيّر ولا انعَرض هون.",
    "A check on your phone noticed something that may be sensitive. Your text hasn't changed and isn't shown here.",
    "Telefonundaki kontrol, hassas olabilecek bir ifade fark etti. Metnin değişmedi ve burada gösterilmiyor.",
  ],
  ["ارجع وعدّل الرسالة", "Go back and edit", "Geri dön ve düzenle"],
  ["تابع بالنص الأصلي", "Send it as it is", "Olduğu gibi gönder"],
  ["تنبيه المستلم الخطأ: شغّال", "Wrong-person warning: on", "Yanlış kişi uyarısı: açık"],
  ["تنبيه المستلم الخطأ: مطفأ", "Wrong-person warning: off", "Yanlış kişi uyarısı: kapalı"],
  [
    "يراجع محلياً أول اسم حساب صريح في الرسالة وتعليق المرفق وبداية الملف النصي وعلامة المستلم الصريحة بالمرفقات",
    "Checks on your phone whom a message, a caption, a text file or an attachment's own mark addresses",
    "Bir mesajın, açıklamanın, metin dosyasının ya da ekteki alıcı işaretinin kime seslendiğini telefonunda kontrol eder",
  ],
  ["راجع المستلم قبل الإرسال", "Is this the right person?", "Doğru kişi mi?"],
  [
    "الرسالة بتبدأ باسم حساب غير صاحب هالمحادثة. تأكّد إنك بالمحادثة الصح.",
    "Your message starts with someone else's username. Make sure you're in the right chat.",
    "Mesajın başka birinin kullanıcı adıyla başlıyor. Doğru sohbette olduğundan emin ol.",
  ],
  ["رجوع للرسالة", "Back to the message", "Mesaja dön"],
  ["إرسال رغم التنبيه", "Send anyway", "Yine de gönder"],

  ["إشارة إلى عضو", "Mention a member", "Bir üyeden bahset"],
];
