/** The staff's short names of the reasons for a report. */
export const REPORT_REASON_LABELS: Record<string, string> = {
  abuse: "إساءة",
  spam: "إزعاج",
  sexual: "غير لائق",
  violence: "تهديد",
  scam: "احتيال",
  other: "آخر",
};

/** What can be done about a report, with the titles of its dialogs. */
export const REPORT_ACTIONS = {
  "delete-message": "حذف الرسالة",
  warn: "تحذير المُبلَّغ عنه",
  ban: "حظر الحساب",
  dismiss: "تجاهل البلاغ",
} as const;
export type ReportAction = keyof typeof REPORT_ACTIONS;
