/**
 * Holds the wording of the chat info screens as rows of Arabic, English and Turkish, in that fixed
 * order, which the tuple type can't check because all three are strings. The Arabic column repeats
 * what the components render, down to the punctuation, so a changed sentence has to change in both
 * places. `{}` marks where a value goes and stands in all three columns of such a row, though its
 * position may differ: "Muted until {}" begins with `{}` in Turkish. With two friends chosen, the
 * add button renders "إضافة 2", which fits the row "إضافة {}" and its English "Add {}".
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // what a chat holds
  ["معلومات المحادثة", "Chat info", "Sohbet bilgisi"],
  ["الوسائط والملفات", "Media and files", "Medya ve dosyalar"],
  ["الرسائل المثبتة", "Pinned messages", "Sabitlenmiş mesajlar"],
  ["الرسائل المؤقتة", "Disappearing messages", "Kaybolan mesajlar"],
  ["الرسائل المميّزة بنجمة", "Starred messages", "Yıldızlı mesajlar"],
  ["لا شيء", "None", "Yok"],
  ["مكتوم حتى {}", "Muted until {}", "{} tarihine kadar sessizde"],
  ["جودة إرسال الوسائط", "Media upload quality", "Medya gönderme kalitesi"],
  [
    "تنطبق على الصور التي ترسلها من هذا التطبيق في كل المحادثات. الفيديو والملفات تُرسل كما هي.",
    "For photos you send from this app, in every chat. Videos and files are sent as they are.",
    "Bu uygulamadan tüm sohbetlerde gönderdiğin fotoğraflar için geçerlidir. Videolar ve dosyalar olduğu gibi gönderilir.",
  ],
  ["الجودة", "Quality", "Kalite"],

  // a person
  ["عرض الصورة", "View photo", "Fotoğrafı gör"],
  ["مكالمة مرئية", "Video call", "Görüntülü arama"],
  [
    "مشغول الآن؛ قد لا يرد على المكالمات.",
    "Busy right now and may not answer calls.",
    "Şu an meşgul; aramalara yanıt vermeyebilir.",
  ],
  ["تم مسح محتوى الدردشة.", "Chat cleared.", "Sohbet temizlendi."],
  ["صورة {}", "Photo of {}", "{} fotoğrafı"],
  ["تعذر تحميل الصورة.", "Couldn't load the photo.", "Fotoğraf yüklenemedi."],
  [
    "الصورة محمية: لا يمكن حفظها أو التقاط شاشتها.",
    "This photo is protected: it can't be saved or captured.",
    "Bu fotoğraf korunuyor: kaydedilemez, ekran görüntüsü alınamaz.",
  ],

  // a group
  ["مجموعة · {}", "Group · {}", "Grup · {}"],
  ["مالك المجموعة", "Owner", "Sahibi"],
  ["مشرف المجموعة", "Admin", "Yönetici"],
  ["تعديل الاسم", "Edit name", "Adı düzenle"],
  ["إضافة وصف للمجموعة", "Add a group description", "Grup açıklaması ekle"],
  ["إعدادات المجموعة", "Group settings", "Grup ayarları"],
  ["أذونات المجموعة", "Group permissions", "Grup izinleri"],
  ["إضافة أعضاء", "Add members", "Üye ekle"],
  ["من قائمة أصدقائك", "From your friends", "Arkadaşlarından"],
  ["مشاركة رابط الدعوة", "Share invite link", "Davet bağlantısını paylaş"],
  [
    "أي شخص يفتح الرابط ينضم إلى المجموعة",
    "Anyone who opens the link joins the group",
    "Bağlantıyı açan herkes gruba katılır",
  ],
  ["تعديل الاسم والوصف والصورة", "Edit name, description and photo", "Adı, açıklamayı ve fotoğrafı düzenle"],
  ["أُنشئت في {}", "Created {}", "Oluşturulma: {}"],
  ["تم حفظ التغيير.", "Change saved.", "Değişiklik kaydedildi."],
  ["الخروج من المجموعة", "Leave group", "Gruptan ayrıl"],
  ["مغادرة المجموعة؟", "Leave this group?", "Gruptan ayrılmak istiyor musun?"],
  ["مغادرة", "Leave", "Ayrıl"],
  ["حذف المجموعة", "Delete group", "Grubu sil"],
  ["حذف المجموعة للجميع؟", "Delete the group for everyone?", "Grup herkes için silinsin mi?"],

  // its members
  ["ابحث في الأعضاء", "Search members", "Üyelerde ara"],
  ["تحميل المزيد", "Load more", "Daha fazla yükle"],
  ["تعيين مشرفاً", "Make admin", "Yönetici yap"],
  ["إزالة الإشراف", "Remove as admin", "Yöneticilikten çıkar"],
  ["نقل الملكية", "Transfer ownership", "Sahipliği devret"],
  ["نقل ملكية المجموعة؟", "Transfer the group?", "Grup devredilsin mi?"],
  [
    "ستنتقل الملكية إلى {}، وتصبح أنت مشرفاً.",
    "{} will own the group, and you become an admin.",
    "Grubun yeni sahibi {} olur, sen yönetici olursun.",
  ],
  ["إزالة من المجموعة", "Remove from group", "Gruptan çıkar"],
  ["إزالة عضو من المجموعة؟", "Remove this member?", "Bu üye çıkarılsın mı?"],
  ["سيُزال {} من المجموعة.", "{} will be removed from the group.", "{} gruptan çıkarılacak."],
  ["إضافة {}", "Add {}", "Ekle: {}"],
  [
    "كل أصدقائك أعضاء بالفعل، أو لم تضف أصدقاء بعد. شارك رابط الدعوة ليدخل الآخرون.",
    "All your friends are already members, or you have none yet. Share the invite link to let others in.",
    "Tüm arkadaşların zaten üye ya da henüz arkadaşın yok. Başkaları için davet bağlantısını paylaş.",
  ],

  // what they may do
  ["يستطيع الأعضاء:", "Members can:", "Üyeler şunları yapabilir:"],
  ["تعديل إعدادات المجموعة", "Edit group settings", "Grup ayarlarını düzenleme"],
  ["يتضمن الاسم والوصف والصورة.", "The name, description and photo.", "Ad, açıklama ve fotoğraf."],
  ["إرسال رسائل جديدة", "Send new messages", "Yeni mesaj gönderme"],
  ["إضافة أعضاء آخرين", "Add other members", "Başka üyeler ekleme"],
  ["من قائمة أصدقائهم.", "From their friends.", "Kendi arkadaşlarından."],
  [
    "يغيّر هذه الأذونات مالك المجموعة والمشرفون فقط.",
    "Only the owner and admins can change these.",
    "Bunları yalnızca grubun sahibi ve yöneticiler değiştirebilir.",
  ],

  // its name, description and picture
  ["تعديل المجموعة", "Edit group", "Grubu düzenle"],
  ["وصف المجموعة", "Group description", "Grup açıklaması"],
  ["تغيير صورة المجموعة", "Change group photo", "Grup fotoğrafını değiştir"],
  ["إزالة الصورة", "Remove photo", "Fotoğrafı kaldır"],
  ["JPG أو PNG أو WebP", "JPG, PNG or WebP", "JPG, PNG veya WebP"],
  ["تم اختيار الصورة", "Photo chosen", "Fotoğraf seçildi"],
];
