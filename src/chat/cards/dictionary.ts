/**
 * Holds the cards' texts, one row for each text, in the fixed order Arabic, English, Turkish. The
 * tuple type checks that there are three strings but not which language stands where, so swapped
 * columns would go unnoticed by the compiler. A `{}` marks where a value goes: the first row
 * becomes "موقع مباشر · يتبقى 1 س" for a share with an hour left. Rows with a placeholder have one
 * in each language, though its position may differ, as in "{} left" and "{} kaldı". The browser
 * tests find buttons and labels by the Arabic wording, so a change there must be made in them too.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // Places
  ["موقع مباشر · يتبقى {}", "Live location · {} left", "Canlı konum · {} kaldı"],
  ["توقفت المشاركة", "Sharing stopped", "Paylaşım durduruldu"],
  ["انتهى الموقع المباشر", "Live location ended", "Canlı konum sona erdi"],
  ["آخر تحديث {}", "Updated {}", "Güncellendi: {}"],
  ["فتح في الخرائط", "Open in Maps", "Haritalarda aç"],
  ["اتجاهات", "Directions", "Yol tarifi"],
  ["إيقاف المشاركة", "Stop sharing", "Paylaşımı durdur"],
  [
    "افتح المحادثة ليستمر تحديث موقعك.",
    "Open the chat to keep your location updated.",
    "Konumunun güncel kalması için sohbeti aç.",
  ],
  [
    "يُحدَّث موقعك من الجهاز الذي بدأت المشاركة منه.",
    "Your location comes from the device you started sharing on.",
    "Konumun, paylaşımı başlattığın cihazdan geliyor.",
  ],

  // Contacts
  ["اتصال بالهاتف", "Call", "Ara"],
  ["حفظ جهة الاتصال", "Save contact", "Kişiyi kaydet"],
  ["سجّل الدخول لحفظ البطاقة.", "Sign in to save the card.", "Kartı kaydetmek için giriş yap."],

  // Polls
  [
    "اختر إجابة واحدة · يمكنك تغيير اختيارك",
    "Choose one answer · You can change it",
    "Bir yanıt seç · Değiştirebilirsin",
  ],
  ["انتهى التصويت", "Poll ended", "Anket sona erdi"],
  ["المشاركات: {}", "Votes: {}", "Oylar: {}"],
  ["إنهاء التصويت", "End poll", "Anketi bitir"],
  ["إنهاء التصويت في هذا الاستطلاع؟", "End this poll?", "Bu anket bitsin mi?"],
  [
    "لن يتمكن أحد من التصويت بعد الآن، وتبقى النتائج ظاهرة للجميع.",
    "Nobody will be able to vote any more. Everyone still sees the results.",
    "Artık kimse oy veremez. Sonuçları herkes görmeye devam eder.",
  ],
  ["تعذر تحديث الردود.", "Couldn't update the answers.", "Yanıtlar güncellenemedi."],

  // Events
  ["سأحضر · {}", "Going · {}", "Geliyorum · {}"],
  ["ربما · {}", "Maybe · {}", "Belki · {}"],
  ["لن أحضر · {}", "Not going · {}", "Gelmiyorum · {}"],
  ["إضافة إلى التقويم", "Add to calendar", "Takvime ekle"],
  ["حفظ ملف الموعد", "Save file", "Dosyayı kaydet"],
  ["حفظ ملف التقويم", "Save calendar file", "Takvim dosyasını kaydet"],

  // Links
  ["تشغيل: {}", "Play: {}", "Oynat: {}"],
  ["تشغيل الرابط", "Play link", "Bağlantıyı oynat"],

  [
    "لا تعرض نسختك هذا النوع من الرسائل. حدّث التطبيق لتراه.",
    "Your version can't show this kind of message. Update the app to see it.",
    "Sürümün bu tür mesajları gösteremiyor. Görmek için uygulamayı güncelle.",
  ],
];
