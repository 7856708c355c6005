/**
 * Pairs each Arabic text that the stage's cards, dock and player code show or throw with its
 * English and Turkish wording. The first column has to repeat the text in the code letter for
 * letter, so a change of wording there needs the same change here. Each {} stands where the code
 * puts in a value; with two of them, the position comes before the duration in all three
 * languages.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // in the dock
  ["العودة إلى المشغل", "Back to the player", "Oynatıcıya dön"],
  ["تصغير المشغل", "Shrink player", "Oynatıcıyı küçült"],
  ["تكبير المشغل", "Enlarge player", "Oynatıcıyı büyüt"],
  ["إغلاق المشغل", "Close player", "Oynatıcıyı kapat"],

  // what plays elsewhere
  ["فتح في المصدر", "Open at its source", "Kaynağında aç"],
  ["مشاركة الرابط", "Share link", "Bağlantıyı paylaş"],
  ["تشغيل بملء الشاشة", "Play full screen", "Tam ekran oynat"],
  ["متابعة التشغيل", "Continue", "Devam et"],
  ["من البداية", "From the start", "Baştan"],
  ["انتهى التشغيل", "Finished", "Oynatma bitti"],
  ["توقف عند {}", "Stopped at {}", "Durduğu yer: {}"],
  ["توقف عند {} / {}", "Stopped at {} / {}", "Durduğu yer: {} / {}"],

  // the phone's own player
  ["مشغل Media3 غير متوفر في هذه النسخة.", "This version has no Media3 player.", "Bu sürümde Media3 oynatıcısı yok."],
  ["المشغل مفتوح بالفعل.", "The player is already open.", "Oynatıcı zaten açık."],
  [
    "هذا الرابط غير مقبول للتشغيل: نقبل روابط HTTPS العامة فقط.",
    "This link can't be played: only public HTTPS links are accepted.",
    "Bu bağlantı oynatılamaz: yalnızca herkese açık HTTPS bağlantıları kabul edilir.",
  ],
  [
    "تعذر فتح المشغل. يمكنك فتح الرابط في مصدره.",
    "Couldn't open the player. You can open the link at its source.",
    "Oynatıcı açılamadı. Bağlantıyı kaynağında açabilirsin.",
  ],
];
