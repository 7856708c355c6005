/**
 * Gives a text in Arabic, English and Turkish; its position in the row tells the language.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  [
    "أنت غير متصل بالإنترنت. الألعاب المحلية متاحة، والتواصل والمشاهدة المشتركة يحتاجان اتصالاً.",
    "You're offline. Local games still work; messages and watching together need a connection.",
    "Çevrimdışısın. Yerel oyunlar açık; mesajlar ve birlikte izleme için bağlantı gerekir.",
  ],
];
