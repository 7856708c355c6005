/**
 * Lists the sentences of the room's screens in Arabic, English and Turkish, in that order. The
 * Arabic repeats wording used in the code, such as the label for stopping an upload, so both have
 * to be changed together.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["إيقاف للجميع", "Pause for everyone", "Herkes için duraklat"],
  ["تشغيل للجميع", "Play for everyone", "Herkes için oynat"],
  ["الفيلم في الطريق", "The film is on its way", "Film yolda"],
  ["يُرفع الفيلم إلى الغرفة", "Uploading the film to the room", "Film odaya yükleniyor"],
  ["إيقاف الرفع", "Stop uploading", "Yüklemeyi durdur"],
  ["تعذر تحديث الغرفة.", "Couldn't update the room.", "Oda güncellenemedi."],
  ["فيديو الغرفة", "Room video", "Oda videosu"],
  [
    "فيديو رفعه صاحب الغرفة؛ يتزامن تشغيله مع الجميع.",
    "A video that the room's owner uploaded. It plays in sync for everyone.",
    "Oda sahibinin yüklediği bir video. Herkeste eşzamanlı oynatılır.",
  ],
];
