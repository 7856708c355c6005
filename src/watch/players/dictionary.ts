export const rows: [arabic: string, english: string, turkish: string][] = [
  // TikTok
  [
    "تعذر تأكيد تشغيل الفيديو. أعد المحاولة أو افتحه على TikTok.",
    "Couldn't tell whether the video plays. Try again, or open it on TikTok.",
    "Videonun oynadığı doğrulanamadı. Yeniden dene veya TikTok'ta aç.",
  ],
  [
    "تعذر اتصال المشغل الرسمي. العرض البديل غير متزامن؛ يمكنك إعادة المحاولة أو الفتح على TikTok.",
    "Couldn't reach the official player. This other view isn't in sync; try again, or open it on TikTok.",
    "Resmî oynatıcıya ulaşılamadı. Bu görünüm eşzamanlı değil; yeniden dene veya TikTok'ta aç.",
  ],

  // YouTube
  ["تعذر تهيئة مشغل YouTube.", "Couldn't set up the YouTube player.", "YouTube oynatıcısı hazırlanamadı."],
  [
    "تعذر تحميل واجهة YouTube الرسمية.",
    "Couldn't load YouTube's official player.",
    "YouTube'un resmî oynatıcısı yüklenemedi.",
  ],
];
