/**
 * Holds sentences of the shared-content and report sheets in three languages. The first cell
 * repeats the Arabic that the components write, down to vowel marks and full stops, so new wording
 * there needs the same change here. Small differences matter: the row title for saving to
 * favourites and the notice after it are two entries. A {} stands where the code puts in a value,
 * here the friend's name, and each language places it where its grammar wants it. All three cells
 * are plain strings, so the compiler won't notice when English and Turkish are swapped.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // from another app
  ["وصلك محتوى من تطبيق آخر", "Something arrived from another app", "Başka bir uygulamadan içerik geldi"],
  [
    "لم نجد رابطاً أو ملفاً مدعوماً فيما شاركته. نستقبل روابط HTTPS والصور والفيديوهات والملفات الصوتية.",
    "There's no link or file that we support in what you shared. We take HTTPS links, photos, videos and audio files.",
    "Paylaştıklarında desteklenen bir bağlantı veya dosya bulamadık. HTTPS bağlantıları, fotoğraf, video ve ses dosyaları alırız.",
  ],
  ["مشاهدة الآن", "Watch now", "Şimdi izle"],
  ["المشاهدة مع الأصدقاء", "Watch with friends", "Arkadaşlarınla izle"],
  [
    "المشاهدة مع الأصدقاء (يتطلب حساباً)",
    "Watch with friends (needs an account)",
    "Arkadaşlarınla izle (hesap gerekir)",
  ],
  ["إرسال إلى محادثة", "Send to a chat", "Bir sohbete gönder"],
  ["إضافة إلى قائمة المشاهدة", "Add to a watch list", "Bir izleme listesine ekle"],
  ["حفظ في المفضلة", "Save to favourites", "Favorilere kaydet"],
  ["حُفظ في المفضلة.", "Saved to favourites.", "Favorilere kaydedildi."],
  [
    "الملفات المُشارَكة تُشغَّل من هاتفك فقط ولا تُرفع إلى الخادم، لذلك لا تتوفر المشاركة مع الأصدقاء لها.",
    "Shared files only play from your phone and aren't uploaded, so you can't watch them with friends.",
    "Paylaşılan dosyalar yalnızca telefonundan oynatılır ve yüklenmez; bu yüzden arkadaşlarınla izleyemezsin.",
  ],
  [
    "لا أصدقاء لإرسال الرابط إليهم بعد.",
    "You have no friends yet to send the link to.",
    "Bağlantıyı gönderecek arkadaşın henüz yok.",
  ],
  ["أُرسل الرابط إلى {}.", "Link sent to {}.", "Bağlantı gönderildi: {}."],
  ["تعذر الإرسال.", "Couldn't send it.", "Gönderilemedi."],

  // a report
  ["إبلاغ عن المحتوى", "Report content", "İçeriği bildir"],
  ["غير قانوني", "Illegal", "Yasa dışı"],
  ["جنسي", "Sexual", "Cinsel"],
  ["عنف", "Violence", "Şiddet"],
  ["كراهية", "Hate", "Nefret"],
  ["مزعج", "Annoying", "Rahatsız edici"],
  ["حقوق نشر", "Copyright", "Telif hakkı"],
  ["غير ذلك", "Something else", "Başka bir şey"],
  ["اشرح السبب بكلماتك", "Tell us why in your own words", "Nedenini kendi sözlerinle anlat"],
  ["تعذر إرسال البلاغ.", "Couldn't send the report.", "Bildirim gönderilemedi."],
];
