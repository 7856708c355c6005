/**
 * Holds interface texts, one meaning per row, in the fixed order Arabic, English, Turkish. Some
 * Arabic cells repeat what `friendStatusLine` and `mutualFriendsText` return, so a new wording has
 * to be made in both places to keep them equal. `{}` marks where the count goes: 5 gives "5 mutual
 * friends". One and two have rows of their own, because the Arabic words them without a number.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // reasons for a report
  ["إساءة أو تنمّر", "Abuse or bullying", "Taciz veya zorbalık"],
  ["إزعاج أو رسائل مزعجة", "Spam or unwanted messages", "Spam veya rahatsız edici mesajlar"],
  ["محتوى غير لائق", "Inappropriate content", "Uygunsuz içerik"],
  ["تهديد أو عنف", "Threats or violence", "Tehdit veya şiddet"],
  ["احتيال", "Scam", "Dolandırıcılık"],
  ["سبب آخر", "Something else", "Başka bir neden"],

  // copying
  ["نُسخ.", "Copied.", "Kopyalandı."],
  [
    "تعذر النسخ. اضغط مطولاً على النص لنسخه.",
    "Couldn't copy. Press and hold the text to copy it.",
    "Kopyalanamadı. Kopyalamak için metne basılı tut.",
  ],

  // a person's state
  ["بانتظار القبول", "Request sent", "Kabul bekleniyor"],
  ["مشغول", "Busy", "Meşgul"],
  ["متصل الآن", "Online", "Çevrimiçi"],
  ["صديق مشترك واحد", "1 mutual friend", "1 ortak arkadaş"],
  ["صديقان مشتركان", "2 mutual friends", "2 ortak arkadaş"],
  ["{} أصدقاء مشتركون", "{} mutual friends", "{} ortak arkadaş"],

  // roles
  ["المالك", "Owner", "Sahip"],
  ["مدير عام", "General manager", "Genel yönetici"],
  ["نائب المالك", "Deputy owner", "Sahip vekili"],
  ["أدمن", "Admin", "Yönetici"],
  ["مراقب", "Moderator", "Moderatör"],
  ["مشرف الدعم", "Support lead", "Destek sorumlusu"],
  ["دعم فني", "Support", "Teknik destek"],
  ["عضو", "Member", "Üye"],
];
