/**
 * Gives the Arabic labels of `REPORT_REASON_LABELS` and `REPORT_ACTIONS` in English and Turkish.
 * The Arabic is spelled exactly as there, vowel marks included.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["إساءة", "Abuse", "Hakaret"],
  ["إزعاج", "Spam", "Spam"],
  ["غير لائق", "Indecent", "Uygunsuz"],
  ["تهديد", "Threat", "Tehdit"],
  ["احتيال", "Scam", "Dolandırıcılık"],
  ["آخر", "Other", "Diğer"],
  ["حذف الرسالة", "Delete the message", "Mesajı sil"],
  ["تحذير المُبلَّغ عنه", "Warn the reported person", "Bildirilen kişiyi uyar"],
  ["حظر الحساب", "Ban the account", "Hesabı engelle"],
  ["تجاهل البلاغ", "Dismiss the report", "Bildirimi yok say"],
];
