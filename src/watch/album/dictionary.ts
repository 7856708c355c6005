/**
 * Gives the album viewer's Arabic texts in English and Turkish. The first cell repeats a text
 * exactly as the viewer's markup spells it, full stops included, so a wording changed in one place
 * must change in the other.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["إيقاف عرض الشرائح", "Stop slideshow", "Slayt gösterisini durdur"],
  ["تشغيل عرض الشرائح", "Start slideshow", "Slayt gösterisini başlat"],
  ["معلومات الصورة", "Photo info", "Fotoğraf bilgileri"],
  ["الصورة السابقة", "Previous photo", "Önceki fotoğraf"],
  ["الصورة التالية", "Next photo", "Sonraki fotoğraf"],
  [
    "تعذر عرض الصورة. قد يكون الرابط منتهياً أو أن الصيغة غير مدعومة على هذا الجهاز.",
    "Couldn't show the photo. Its link may have expired, or this phone can't open the format.",
    "Fotoğraf gösterilemedi. Bağlantının süresi dolmuş veya bu telefon biçimi desteklemiyor olabilir.",
  ],
  ["تدوير الصورة", "Rotate photo", "Fotoğrafı döndür"],
  ["الدقة", "Resolution", "Çözünürlük"],
  ["الصيغة", "Format", "Biçim"],
  ["غير معروف", "Unknown", "Bilinmiyor"],
];
