/**
 * Holds the dialogs' texts in three languages, one row for each Arabic text. The Arabic is letter
 * for letter what the components render, so a change of wording there needs the same change here.
 * {} stands where a number comes in: "1 of 2, read by 1" fills the summary's three places, and
 * both translations keep them in that order. Different Arabic texts may share a translation, as
 * the two for "Not yet" do.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // Message info
  ["جارٍ التحميل…", "Loading…", "Yükleniyor…"],
  [
    "تعذر تحميل المعلومات. تحقق من الاتصال وأعد المحاولة.",
    "Couldn't load this. Check your connection and try again.",
    "Bilgiler yüklenemedi. Bağlantını kontrol edip tekrar dene.",
  ],
  ["أُرسلت", "Sent", "Gönderildi"],
  ["عُدّلت", "Edited", "Düzenlendi"],
  ["الملخص", "Summary", "Özet"],
  ["وصلت {} من {} · قرأها {}", "Delivered to {} of {} · read by {}", "{} / {} kişiye ulaştı · {} kişi okudu"],
  ["وصلت", "Delivered", "Ulaştı"],
  ["قُرئت", "Read", "Okundu"],
  ["لم تصل بعد", "Not yet", "Henüz değil"],
  ["لم تُقرأ بعد", "Not yet", "Henüz değil"],
  ["وصلت (الوقت غير مسجل لهذه الرسالة)", "Yes (time not recorded)", "Evet (zaman kaydedilmedi)"],
  ["قُرئت (الوقت غير مسجل لهذه الرسالة)", "Yes (time not recorded)", "Evet (zaman kaydedilmedi)"],
  ["مؤشرات القراءة متوقفة", "Read receipts are off", "Okundu bilgisi kapalı"],

  // Forwarding
  ["إعادة توجيه الرسالة", "Forward message", "Mesajı ilet"],
  ["بحث", "Search", "Ara"],
  ["اسم صديق أو مجموعة", "Friend or group", "Arkadaş veya grup"],
  ["مجموعة", "Group", "Grup"],
  ["لا نتائج.", "No results.", "Sonuç yok."],
  ["تعذر تحميل المحادثات.", "Couldn't load your chats.", "Sohbetler yüklenemedi."],
  ["تعذر إعادة التوجيه.", "Couldn't forward the message.", "Mesaj iletilemedi."],
];
