/**
 * Holds the texts around gifts and entrances, each row saying the same in Arabic, English and
 * Turkish, in that order. The gaps `{}` have no names, so a row needs the same number of them in
 * the same order in all three languages. One Arabic text ends in an invisible right-to-left mark,
 * which makes it a different string from the bare word.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // sending a gift
  ["أرسل هدية", "Send a gift", "Hediye gönder"],
  ["رصيدك", "Your balance", "Bakiyen"],
  [
    "لا يوجد أحد غيرك في الغرفة الآن.",
    "There is nobody else in the room right now.",
    "Şu an odada senden başka kimse yok.",
  ],
  ["إلى\u200f", "To", "Kime"],
  ["الهدية", "Gift", "Hediye"],
  ["العدد", "How many", "Kaç tane"],
  [
    "رصيدك لا يكفي لإرسال هذه الهدية.",
    "You don't have enough coins for this gift.",
    "Bu hediye için jetonun yetmiyor.",
  ],
  ["اختر هدية", "Choose a gift", "Bir hediye seç"],
  ["إرسال ({} عملة)", "Send ({} coins)", "Gönder ({} jeton)"],
  ["أرسلت {} إلى", "You sent {} to", "Gönderdin: {} →"],
  ["أرسلت {} ×{} إلى", "You sent {} ×{} to", "Gönderdin: {} ×{} →"],

  // the gifts of the catalogue
  ["قَلب", "Heart", "Kalp"],
  ["نجمة", "Star", "Yıldız"],
  ["تاج", "Crown", "Taç"],
  ["ماسة", "Diamond", "Elmas"],
  ["كأس", "Trophy", "Kupa"],
  ["صاروخ", "Rocket", "Roket"],
  ["مجرّة", "Galaxy", "Galaksi"],

  // what the room sees; a name stands before and after
  ["هدية", "Gift", "Hediye"],
  ["أرسل {} إلى", "sent {} to", "gönderdi: {} →"],
  ["أرسل {} ×{} إلى", "sent {} ×{} to", "gönderdi: {} ×{} →"],
  ["دخل الغرفة", "entered the room", "odaya girdi"],
];
