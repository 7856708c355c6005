/**
 * Pairs the id of each kind of formal ticket with its Arabic label; an empty draft starts with
 * "technical".
 */
export const WORKFLOW_KINDS: readonly (readonly [id: string, label: string])[] = [
  ["technical", "مشكلة تقنية"],
  ["account", "الحساب والدخول"],
  ["development", "التطوير"],
  ["payment", "المدفوعات"],
  ["suggestion", "اقتراح"],
  ["abuse", "إساءة أو تهديد"],
  ["security", "أمان التطبيق"],
  ["staff_misconduct", "شكوى ضد الإدارة"],
  ["ticket_appeal", "اعتراض على تذكرة"],
  ["other", "أخرى"],
];
