/**
 * Holds the texts of the friends list and of parting with a friend, one row for each text in
 * Arabic, English and Turkish. The compiler checks that a row has three strings, not which
 * language stands where, so a swapped pair would compile and show the wrong language. The row that
 * counts friends has `{}` where the number goes, and a translation has to keep that mark. The
 * longer rows tell apart similar situations: a request still waiting with or without messages
 * getting through, and the different results of blocking, withdrawing and removing. A change to
 * one language therefore needs the same change of meaning in the other two.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["أصدقائي", "My friends", "Arkadaşlarım"],
  ["بحث في أصدقائي", "Search my friends", "Arkadaşlarımda ara"],
  ["ابحث في أصدقائك", "Search your friends", "Arkadaşlarında ara"],
  ["طلبات الصداقة", "Friend requests", "Arkadaşlık istekleri"],
  ["أشخاص أضافوك وينتظرون ردك", "Waiting for your answer", "Yanıtını bekliyorlar"],
  ["عدد أصدقائك: {}", "Your friends: {}", "Arkadaşların: {}"],
  ["لا أحد في أصدقائك بعد", "No one here yet", "Henüz kimse yok"],
  [
    "ابحث باسم المستخدم وأضف من تعرفه، فيظهر هنا وتراسله وتتصل به متى شئت.",
    "Search by username and add people you know. They show up here, ready to message and call.",
    "Kullanıcı adıyla ara ve tanıdıklarını ekle. Burada görünürler; dilediğinde yaz, dilediğinde ara.",
  ],
  ["إضافة صديق", "Add a friend", "Arkadaş ekle"],
  ["مراسلة", "Message", "Mesaj gönder"],
  ["اتصال صوتي", "Voice call", "Sesli arama"],
  ["مكالمة فيديو", "Video call", "Görüntülü arama"],
  ["خيارات", "Options", "Seçenekler"],
  [
    "تبدأ المراسلة عندما يقبل إضافتك.",
    "You can chat once they accept your request.",
    "İsteğini kabul edince yazışabilirsiniz.",
  ],
  [
    "أضفته وهو لم يقبل بعد. تصله رسائلك الآن، وتُفتح المكالمات عند قبوله.",
    "They haven't accepted yet. They get your messages now; you can call once they accept.",
    "Henüz kabul etmedi. Mesajların şimdiden ulaşır; kabul edince arayabilirsin.",
  ],

  // parting
  ["إزالة من أصدقائي", "Remove from my friends", "Arkadaşlarımdan çıkar"],
  ["سحب الإضافة", "Withdraw request", "İsteği geri çek"],
  ["إزالة", "Remove", "Kaldır"],
  ["تراجع", "Go back", "Geri dön"],
  [
    "لن يستطيع مراسلتك أو الاتصال بك، ويخرج من أصدقائك. يمكنك إلغاء الحظر لاحقاً من الإعدادات ثم الخصوصية.",
    "They can't message or call you, and they're no longer your friend. You can unblock them later in Settings > Privacy.",
    "Sana yazamaz, seni arayamaz ve arkadaşlarından çıkar. Engeli sonra Ayarlar > Gizlilik'ten kaldırabilirsin.",
  ],
  [
    "يخرج من أصدقائك ولا تصله رسائل جديدة منك. يمكنك إضافته من جديد متى شئت.",
    "They're no longer in your friends and get no new messages from you. You can add them again any time.",
    "Arkadaşlarından çıkar ve senden yeni mesaj almaz. Dilediğinde yeniden ekleyebilirsin.",
  ],
  [
    "يخرج من أصدقائك وتتوقف المراسلة والمكالمات بينكما. رسائلكما تبقى محفوظة وتعود إذا أضفته من جديد وقبل.",
    "You can't message or call each other any more. Your messages are kept, and come back if you add them again and they accept.",
    "Artık birbirinize yazamaz ve birbirinizi arayamazsınız. Mesajlarınız saklanır; yeniden ekler ve kabul ederse geri gelir.",
  ],
  ["تم الحظر.", "Blocked.", "Engellendi."],
  ["سُحبت الإضافة.", "Request withdrawn.", "İstek geri çekildi."],
  ["أُزيل من أصدقائك.", "Removed from your friends.", "Arkadaşlarından çıkarıldı."],
  ["تعذر تنفيذ الطلب.", "That didn't work.", "İşlem yapılamadı."],
];
