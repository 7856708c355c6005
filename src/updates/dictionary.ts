/**
 * Gives two Arabic lines about statuses and channels their English and Turkish wording.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["حالات أصدقائك", "Your friends' statuses", "Arkadaşlarının durumları"],
  ["حالات أصدقائك وقنواتك", "Your friends' statuses and your channels", "Arkadaşlarının durumları ve kanalların"],
];
