export const rows: [arabic: string, english: string, turkish: string][] = [
  ["معلومات المحادثة", "Chat info", "Sohbet bilgisi"],
  ["الرسائل المثبتة", "Pinned messages", "Sabitlenmiş mesajlar"],
  ["الرسائل المؤقتة", "Disappearing messages", "Kaybolan mesajlar"],
  ["لا شيء", "None", "Yok"],
];
