/**
 * Pairs the Arabic wording of the channel screens with English and Turkish, grouped by where it
 * shows. The first column repeats what the code itself writes, down to the errors thrown in
 * link.ts, so a wording changed there has to change here too. A {} stands where the code puts in a
 * value, and a row has as many in each language: with 3 and "يمكنك النشر" the followers row reads
 * "Followers: 3 · You can post" in English, the second part coming from a row of its own. The
 * tuple type makes a row without one of its languages a type error.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // the list
  ["القنوات", "Channels", "Kanallar"],
  [
    "لا توجد قنوات بعد. أنشئ قناة أو انضم برابط دعوة.",
    "No channels yet. Create one, or join with an invite link.",
    "Henüz kanal yok. Bir kanal oluştur veya davet bağlantısıyla katıl.",
  ],
  ["{} متابع · {}", "Followers: {} · {}", "{} takipçi · {}"],
  ["خاصة", "Private", "Özel"],
  ["عامة", "Public", "Herkese açık"],
  ["متابعة", "Follow", "Takip et"],

  // the ways to a channel
  ["استكشاف القنوات والانضمام وإنشاء قناة", "Find, join or create a channel", "Kanal bul, katıl veya oluştur"],
  ["البحث عن قناة", "Find a channel", "Kanal ara"],
  ["ابحث باسم قناة عامة", "Name of a public channel", "Herkese açık bir kanalın adı"],
  ["الانضمام بدعوة", "Join by invitation", "Davetle katıl"],
  ["رابط دعوة القناة", "The channel's invite link", "Kanalın davet bağlantısı"],
  ["متابعة القناة", "Follow the channel", "Kanalı takip et"],
  ["متابعة القناة؟", "Follow the channel?", "Kanal takip edilsin mi?"],
  ["استخدم رابط قناة زورفا.", "Use the link of a ZORVA channel.", "Bir ZORVA kanalının bağlantısını kullan."],
  ["رابط القناة غير صالح.", "This channel link isn't valid.", "Bu kanal bağlantısı geçersiz."],
  ["إنشاء قناة", "Create a channel", "Kanal oluştur"],
  ["اسم القناة", "Channel name", "Kanal adı"],
  ["وصف القناة", "Description", "Açıklama"],
  ["خاصة برابط دعوة", "Private, by invite link", "Özel, davet bağlantısıyla"],
  ["عامة قابلة للبحث", "Public, can be found", "Herkese açık, aramada çıkar"],
  ["إنشاء القناة", "Create the channel", "Kanalı oluştur"],

  // an open one
  ["يمكنك النشر", "You can post", "Paylaşım yapabilirsin"],
  ["للقراءة؛ النشر للمشرفين", "Read only; admins post", "Salt okunur; yöneticiler paylaşır"],
  ["تنبيهات المنشورات", "Post notifications", "Gönderi bildirimleri"],
  ["دعوة جديدة", "New invitation", "Yeni davet"],
  [
    "أنت تتابع هذه القناة. النشر متاح للمالك والمشرفين فقط.",
    "You follow this channel. Only its owner and admins post.",
    "Bu kanalı takip ediyorsun. Yalnızca sahibi ve yöneticileri paylaşım yapabilir.",
  ],

  // about it
  ["معلومات القناة", "Channel information", "Kanal bilgileri"],
  ["لا يوجد وصف.", "No description.", "Açıklama yok."],
  ["المتابعون", "Followers", "Takipçiler"],
  ["هويات المتابعين محمية.", "Followers stay anonymous.", "Takipçilerin kimliği gizli kalır."],
  ["فريق النشر", "Who posts", "Paylaşım ekibi"],
  ["مشرف", "Admin", "Yönetici"],
  ["تعيين مشرف من متابعي القناة", "Make a follower an admin", "Bir takipçiyi yönetici yap"],
  ["تعيين مشرف", "Make admin", "Yönetici yap"],
  ["سحب الإشراف", "Remove as admin", "Yöneticilikten çıkar"],
  ["حذف القناة", "Delete the channel", "Kanalı sil"],
  [
    "حذف القناة ومنشوراتها للجميع؟",
    "Delete the channel and its posts for everyone?",
    "Kanal ve gönderileri herkes için silinsin mi?",
  ],
  ["إلغاء المتابعة", "Unfollow", "Takibi bırak"],
  ["إلغاء متابعة القناة؟", "Unfollow the channel?", "Kanalın takibi bırakılsın mı?"],
];
