/**
 * Holds the texts of the dialogs for reporting, blocking and clearing a chat, one row per text in
 * Arabic, English and Turkish. The tuple type makes the compiler refuse a row that lacks a
 * language. Where a text names somebody, {} stands once in each of the three, at the place its own
 * grammar wants: for Omar, the row "Block {}" reads "Engelle: Omar" in Turkish, where the colon
 * spares the name a case ending. Two Arabic rows share the English "Report {}", so English can't
 * tell rows apart, while each Arabic text occurs once. The words for "this person" equal the
 * fallback of senderName; change both together.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // reports
  ["الإبلاغ عن رسالة", "Report a message", "Mesajı bildir"],
  ["الإبلاغ عن {}", "Report {}", "Bildir: {}"],
  ["إبلاغ عن {}", "Report {}", "Bildir: {}"],
  ["جارٍ التحقق من المحادثة…", "Checking the chat…", "Sohbet kontrol ediliyor…"],
  ["مرفق", "Attachment", "Ek"],
  ["هذا الشخص", "this person", "bu kişi"],
  ["سبب البلاغ", "Reason for the report", "Bildirme nedeni"],
  ["تفاصيل إضافية (اختياري)", "More details (optional)", "Ek ayrıntılar (isteğe bağlı)"],
  ["حظر {} أيضاً", "Also block {}", "Ayrıca engelle: {}"],
  ["إرسال البلاغ", "Send report", "Bildirimi gönder"],
  ["إبلاغ وحظر", "Report and block", "Bildir ve engelle"],
  ["جارٍ الإرسال…", "Sending…", "Gönderiliyor…"],
  ["اختر سبب البلاغ.", "Choose a reason.", "Bir neden seç."],
  ["تعذر إرسال البلاغ. حاول مرة أخرى.", "Couldn't send the report. Try again.", "Bildirim gönderilemedi. Tekrar dene."],
  ["تم إرسال البلاغ", "Report sent", "Bildirim gönderildi"],
  [
    "وصل بلاغك إلى فريق زورفا وسيراجع الرسالة. لن يعرف {} من أبلغ عنه.",
    "The ZORVA team has your report and will look at the message. {} won't know who reported it.",
    "Bildirimin ZORVA ekibine ulaştı, mesaj incelenecek. {} kimin bildirdiğini bilmeyecek.",
  ],
  [
    "وصل بلاغك إلى فريق زورفا. لن يعرف {} من أبلغ عنه، وسنخبرك بالنتيجة.",
    "The ZORVA team has your report. {} won't know who sent it, and we'll tell you the outcome.",
    "Bildirimin ZORVA ekibine ulaştı. {} kimin bildirdiğini bilmeyecek; sonucu sana haber vereceğiz.",
  ],
  [
    "هل تريد أيضاً حظر {}؟ لن تصلك رسائله أو مكالماته.",
    "Do you also want to block {}? You won't get their messages or calls.",
    "{} ayrıca engellensin mi? Mesajları ve aramaları sana ulaşmaz.",
  ],
  ["لا، شكراً", "No, thanks", "Hayır, teşekkürler"],
  ["تم", "Done", "Tamam"],

  // blocking
  ["حظر", "Block", "Engelle"],
  ["حظر {}", "Block {}", "Engelle: {}"],
  ["حظر {}؟", "Block {}?", "{} engellensin mi?"],
  [
    "لن تصلك رسائله أو مكالماته، ولن يستطيع التواصل معك. يمكنك التراجع من الدعم.",
    "You won't get their messages or calls, and they can't reach you. Support can undo this.",
    "Mesajları ve aramaları sana ulaşmaz, seninle iletişim kuramaz. Destek üzerinden geri alabilirsin.",
  ],
  [
    "لن يستطيع مراسلتك أو الاتصال بك، وتختفي رسائله من محادثاتك. يمكنك إلغاء الحظر لاحقاً من الإعدادات ثم الخصوصية.",
    "They can't message or call you, and their messages disappear from your chats. You can unblock them later in Settings > Privacy.",
    "Sana yazamaz, seni arayamaz ve mesajları sohbetlerinden kaybolur. Engeli sonra Ayarlar > Gizlilik'ten kaldırabilirsin.",
  ],
  ["الحظر ينهي الصداقة.", "Blocking ends a friendship.", "Engellemek arkadaşlığı bitirir."],
  ["تعذر الحظر.", "Couldn't block.", "Engellenemedi."],
  ["تعذر الحظر. حاول مرة أخرى.", "Couldn't block. Try again.", "Engellenemedi. Tekrar dene."],

  // clearing a chat
  ["حذف المحادثة؟", "Delete this chat?", "Sohbet silinsin mi?"],
  ["مسح محتوى الدردشة؟", "Clear this chat?", "Sohbet temizlensin mi?"],
  ["مسح المحتوى", "Clear chat", "Sohbeti temizle"],
  [
    "ستختفي كل الرسائل الحالية من هذه المجموعة عندك فقط، وتبقى عضواً فيها.",
    "All messages so far disappear from this group for you only. You stay a member.",
    "Bu gruptaki mevcut mesajlar yalnızca senden silinir. Üyeliğin sürer.",
  ],
  [
    "ستختفي كل الرسائل الحالية من هذه المحادثة عندك فقط، ولن تتأثر نسخة الطرف الآخر.",
    "All messages so far disappear from this chat for you only. The other person keeps theirs.",
    "Bu sohbetteki mevcut mesajlar yalnızca senden silinir. Karşı taraftakiler kalır.",
  ],
  [
    "صاحبها يبقى في «أصدقائي»، وتستطيع مراسلته والاتصال به متى شئت.",
    "They stay in “My friends”, and you can message or call them any time.",
    "Kişi “Arkadaşlarım”da kalır; dilediğinde yazabilir veya arayabilirsin.",
  ],
  ["تعذر مسح المحادثة.", "Couldn't clear the chat.", "Sohbet temizlenemedi."],
];
