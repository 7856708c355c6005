export const rows: [arabic: string, english: string, turkish: string][] = [
  ["إيقاف للجميع", "Pause for all", "Herkes için duraklat"],
  ["تشغيل للجميع", "Play for all", "Herkes için oynat"],
  ["تعذر تحديث الغرفة.", "Couldn't update the room.", "Oda güncellenemedi."],
  ["فيديو الغرفة", "The room's video", "Odanın videosu"],
  [
    "فيديو رفعه صاحب الغرفة؛ يتزامن تشغيله مع الجميع.",
    "A video uploaded by the room's owner; it plays in step for everybody.",
    "Odanın sahibinin yüklediği bir video; herkes için eşzamanlı oynar.",
  ],
];
