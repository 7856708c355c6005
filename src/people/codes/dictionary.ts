/**
 * Gives each Arabic phrase of the invitation with its English and Turkish wording.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["نُسخ الرابط.", "Link copied.", "Bağlantı kopyalandı."],
  ["تم فتح المشاركة.", "Sharing opened.", "Paylaşım açıldı."],
  ["دعوة إلى زورفا", "Join me on ZORVA", "ZORVA'da bana katıl"],
];
