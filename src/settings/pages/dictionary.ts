/**
 * Pairs the credits dialog's Arabic title with its English and Turkish wording.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["مصادر وترخيص المواد", "Sources and licences", "Kaynaklar ve lisanslar"],
];
