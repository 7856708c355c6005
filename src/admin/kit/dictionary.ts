/**
 * Translates the two refresh failures that `useDeeds` tells; `{}` stands for its success text.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["{} تعذر تحديث الصفحة.", "{} The page couldn't be refreshed.", "{} Sayfa yenilenemedi."],
  ["تم، لكن تعذر تحديث الصفحة.", "Done, but the page couldn't be refreshed.", "Yapıldı, ama sayfa yenilenemedi."],
];
