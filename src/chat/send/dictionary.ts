/**
 * What sending can report, each row one sentence in Arabic, English and Turkish.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["تعذر تأكيد الإرسال.", "Couldn't confirm that it was sent.", "Gönderildiği doğrulanamadı."],
  ["لم يؤكد الخادم الاستلام.", "The server didn't confirm it.", "Sunucu onaylamadı."],
];
