export const rows: [arabic: string, english: string, turkish: string][] = [
  // from another app
  ["وصلك محتوى من تطبيق آخر", "Something came from another app", "Başka bir uygulamadan bir şey geldi"],
  [
    "لم نجد رابطاً أو ملفاً مدعوماً فيما شاركته. نستقبل روابط HTTPS والصور والفيديوهات والملفات الصوتية.",
    "We found no supported link or file in what you shared. We take HTTPS links, photos, videos and sound files.",
    "Paylaştığında desteklenen bir bağlantı veya dosya bulamadık. HTTPS bağlantıları, fotoğraf, video ve ses dosyaları alırız.",
  ],
  ["مشاهدة الآن", "Watch now", "Şimdi izle"],
  ["المشاهدة مع الأصدقاء", "Watch with friends", "Arkadaşlarla izle"],
  ["المشاهدة مع الأصدقاء (يتطلب حساباً)", "Watch with friends (needs an account)", "Arkadaşlarla izle (hesap gerekir)"],
  ["إرسال إلى محادثة", "Send to a chat", "Bir sohbete gönder"],
  ["إضافة إلى قائمة المشاهدة", "Add to a watch list", "Bir izleme listesine ekle"],
  ["حفظ في المفضلة", "Save to favourites", "Favorilere kaydet"],
  ["حُفظ في المفضلة.", "Saved to favourites.", "Favorilere kaydedildi."],
  [
    "الملفات المُشارَكة تُشغَّل من هاتفك فقط ولا تُرفع إلى الخادم، لذلك لا تتوفر المشاركة مع الأصدقاء لها.",
    "Shared files play from your phone only and are not uploaded, so they can't be shared with friends.",
    "Paylaşılan dosyalar yalnızca telefonundan oynar ve yüklenmez; bu yüzden arkadaşlarla paylaşılamaz.",
  ],
  [
    "لا أصدقاء لإرسال الرابط إليهم بعد.",
    "You have no friends to send the link to yet.",
    "Bağlantıyı gönderecek arkadaşın henüz yok.",
  ],
  ["أُرسل الرابط إلى {}.", "The link was sent to {}.", "Bağlantı {} kişisine gönderildi."],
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
  ["اشرح السبب بكلماتك", "Explain in your own words", "Kendi sözlerinle açıkla"],
  ["تعذر إرسال البلاغ.", "Couldn't send the report.", "Bildirim gönderilemedi."],
];
