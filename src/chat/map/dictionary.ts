/**
 * Gives the map's Arabic labels in English and Turkish, row by row.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["خريطة", "Map", "Harita"],
  ["تكبير", "Zoom in", "Yakınlaştır"],
  ["تصغير", "Zoom out", "Uzaklaştır"],
  ["العودة إلى الموقع", "Back to the place", "Konuma dön"],
];
