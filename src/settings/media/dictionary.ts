/**
 * Gives the English and Turkish wording for the Arabic names and hints of the quality choices. The
 * Arabic text comes first in a row, and the tuple type fixes the order of the three.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["الأصلية", "Original", "Orijinal"],
  ["إرسال بالجودة الكاملة دون ضغط", "Sent in full quality, not compressed", "Sıkıştırılmadan, tam kalitede gönderilir"],
  ["عالية (HD)", "High (HD)", "Yüksek (HD)"],
  ["جودة مرتفعة بحجم أقل", "High quality, smaller size", "Daha küçük boyutta yüksek kalite"],
  ["عادية", "Standard", "Standart"],
  ["توازن بين الجودة والحجم", "A balance of quality and size", "Kalite ve boyut dengesi"],
  ["موفرة للبيانات", "Data saver", "Veri tasarrufu"],
  ["جودة مناسبة لأقل استهلاك للبيانات", "Good enough, uses the least data", "Yeterli kalite, en az veri"],
];
