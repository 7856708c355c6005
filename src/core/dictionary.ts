/**
 * Holds one interface text in Arabic, English and Turkish, column by column.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["مظهر الإدارة", "The staff's look", "Yönetimin görünümü"],
];
