/**
 * Gives the name of the season's look in Arabic, English and Turkish.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["احتفال التحرير", "Liberation Day", "Kurtuluş Günü"],
];
