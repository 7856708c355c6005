/**
 * Holds the texts of the friends page and the add-friend dialog, from the search and its failures
 * to requests and their outcomes, as flat rows of Arabic, English and Turkish. The Arabic entry
 * repeats the wording in the components, such as the subtitle of the people tab, so both have to
 * change together. The row with {} carries that placeholder in all three languages, each where its
 * own sentence wants the value; a translation without it would have no place for one. A request
 * that already lets messages through and one that waits for acceptance have separate texts, since
 * they promise different things.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["الرسائل وأصدقائي", "Messages and friends", "Mesajlar ve arkadaşlar"],
  ["كل من أضفتهم، للمراسلة والاتصال", "Everyone you added, to message and call", "Eklediğin herkes: yaz veya ara"],
  ["أشخاص يريدون إضافتك", "People who want to add you", "Seni eklemek isteyenler"],
  ["دعوة الأصدقاء", "Invite friends", "Arkadaşlarını davet et"],
  ["شارك رابطك أو رمز QR", "Share your link or QR code", "Bağlantını veya QR kodunu paylaş"],

  // the add-friend dialog
  ["اسم مستخدم صديقك", "Your friend's username", "Arkadaşının kullanıcı adı"],
  ["بحث", "Search", "Ara"],
  ["مشاركة رابط حسابي", "Share my account link", "Hesap bağlantımı paylaş"],
  [
    "ابحث باسم المستخدم (@handle)، أو الصق رابط حساب صديقك، أو معرّف حسابه.",
    "Search by username (@handle), or paste your friend's account link or account id.",
    "Kullanıcı adıyla (@handle) ara veya arkadaşının hesap bağlantısını ya da kimliğini yapıştır.",
  ],
  [
    "اكتب اسم مستخدم صحيحاً، أو الصق رابط حساب من زورفا.",
    "Type a valid username or paste a ZORVA account link.",
    "Geçerli bir kullanıcı adı yaz veya bir ZORVA hesap bağlantısı yapıştır.",
  ],
  ["لم نجد هذا المعرّف.", "No account has this id.", "Bu kimlikte bir hesap yok."],
  ["لم نجد اسم المستخدم.", "No one has this username.", "Bu kullanıcı adında kimse yok."],
  [
    "انسخ رابط صديقك أولاً، ثم اضغط هنا.",
    "Copy your friend's link first, then tap here.",
    "Önce arkadaşının bağlantısını kopyala, sonra buraya dokun.",
  ],
  [
    "الصق رابط صديقك في خانة البحث.",
    "Paste your friend's link into the search field.",
    "Arkadaşının bağlantısını arama alanına yapıştır.",
  ],
  ["إضافة", "Add", "Ekle"],
  ["قبول", "Accept", "Kabul et"],
  ["رفض", "Decline", "Reddet"],
  ["طلبات الصداقة {}", "Friend requests: {}", "Arkadaşlık istekleri: {}"],
  ["أصبحتما صديقين.", "You're friends now.", "Artık arkadaşsınız."],
  [
    "أُضيف إلى أصدقائك. يمكنك مراسلته الآن.",
    "Added to your friends. You can message them now.",
    "Arkadaşlarına eklendi. Artık yazabilirsin.",
  ],
  ["أُرسل طلب الصداقة.", "Friend request sent.", "Arkadaşlık isteği gönderildi."],
  [
    "هو الآن في أصدقائي. تصله رسائلك مباشرة، وتُفتح المكالمات عندما يقبل.",
    "Now in “My friends”. They get your messages right away; you can call once they accept.",
    "Artık “Arkadaşlarım”da. Mesajların hemen ulaşır; kabul edince arayabilirsin.",
  ],
  [
    "طلبك قيد الانتظار. تبدأ المراسلة عندما يقبل.",
    "Your request is waiting. You can chat once they accept.",
    "İsteğin bekliyor. Kabul edince yazışabilirsiniz.",
  ],
];
