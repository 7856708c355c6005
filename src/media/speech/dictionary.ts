/**
 * The Arabic column matches the values of `LOCAL_SPEECH_LANGUAGES` letter for letter.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["العربية", "Arabic", "Arapça"],
  ["الإنجليزية", "English", "İngilizce"],
  ["التركية", "Turkish", "Türkçe"],
  ["الفرنسية", "French", "Fransızca"],
];
