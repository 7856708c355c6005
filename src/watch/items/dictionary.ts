/**
 * Gives the provider names and status lines that the watch items carry, in English and Turkish.
 * The Arabic cell has to stay letter for letter the same as the string in the item code.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["من جهازك", "From your device", "Cihazından"],
  [
    "يُشغَّل من هاتفك مباشرة ولا يُرفع إلى الخادم.",
    "Plays straight from your phone and isn't uploaded.",
    "Doğrudan telefonundan oynatılır, sunucuya yüklenmez.",
  ],
  ["مُشارَك إلى زورفا", "Shared to ZORVA", "ZORVA ile paylaşıldı"],
  [
    "وصل من تطبيق آخر ويُشغَّل من هاتفك مباشرة ولا يُرفع إلى الخادم.",
    "Came from another app. It plays straight from your phone and isn't uploaded.",
    "Başka bir uygulamadan geldi. Doğrudan telefonundan oynatılır, sunucuya yüklenmez.",
  ],
  ["موقع", "Website", "Web sitesi"],
];
