/**
 * Holds wording as rows of Arabic, English and Turkish. The order within a row is the rule to
 * keep: swapped texts would still pass the type check, being strings.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["الملف جاهز، تابع", "Ready. Continue", "Dosya hazır. Devam et"],
  ["تم الحفظ على جهازك.", "Saved to your device.", "Cihazına kaydedildi."],
  ["فُتحت المشاركة.", "Sharing is open.", "Paylaşım açıldı."],
  ["نُسخت الصورة.", "Photo copied.", "Fotoğraf kopyalandı."],
  ["تنزيل", "Download", "İndir"],
  ["معلومات", "Info", "Bilgi"],
  ["معلومات الملف", "File details", "Dosya bilgileri"],
  ["إغلاق المعلومات", "Close details", "Bilgileri kapat"],
  ["النوع", "Type", "Tür"],
  ["المرسل", "From", "Gönderen"],
  ["التاريخ", "Date", "Tarih"],
];
