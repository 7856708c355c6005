export const rows: [arabic: string, english: string, turkish: string][] = [
  ["إيقاف عرض الشرائح", "Stop slideshow", "Slayt gösterisini durdur"],
  ["تشغيل عرض الشرائح", "Start slideshow", "Slayt gösterisini başlat"],
  ["معلومات الصورة", "Picture facts", "Fotoğraf bilgileri"],
  ["الصورة السابقة", "Previous picture", "Önceki fotoğraf"],
  ["الصورة التالية", "Next picture", "Sonraki fotoğraf"],
  [
    "تعذر عرض الصورة. قد يكون الرابط منتهياً أو أن الصيغة غير مدعومة على هذا الجهاز.",
    "Couldn't show the picture. Its link may have expired, or this phone doesn't know the format.",
    "Fotoğraf gösterilemedi. Bağlantının süresi dolmuş veya bu telefon biçimi tanımıyor olabilir.",
  ],
  ["تدوير الصورة", "Turn picture", "Fotoğrafı döndür"],
  ["الدقة", "Size", "Çözünürlük"],
  ["الصيغة", "Format", "Biçim"],
  ["غير معروف", "Unknown", "Bilinmiyor"],
];
