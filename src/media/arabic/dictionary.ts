/**
 * Holds the suggestion fold's texts in three languages. Each `{}` stands where the component puts
 * in a word: first the one written, then its replacement.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["اقتراحات عربية للنص", "Suggestions for the Arabic text", "Arapça metin için öneriler"],
  [
    "اقتراحات محدودة. الكلمة ما بتتغيّر إلا إذا اخترت بديلها.",
    "Only a few words are known. A word changes only when you tap its suggestion.",
    "Yalnızca birkaç sözcük bilinir. Bir sözcük, ancak önerisine dokunursan değişir.",
  ],
  ["اعرض بدائل فصحى اختيارية", "Also show formal words", "Resmî sözcükleri de göster"],
  ["تصحيح: {} ← {}", "Spelling: {} ← {}", "Yazım: {} ← {}"],
  ["فصحى: {} ← {}", "Formal: {} ← {}", "Resmî: {} ← {}"],
];
