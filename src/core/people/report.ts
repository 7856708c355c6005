/*
 * Lists the reasons for a report as pairs of id and label, and blocks a person through the social
 * endpoint.
 */
import { api } from "../app";

export const REPORT_REASONS: readonly (readonly [id: string, label: string])[] = [
  ["abuse", "إساءة أو تنمّر"],
  ["spam", "إزعاج أو رسائل مزعجة"],
  ["sexual", "محتوى غير لائق"],
  ["violence", "تهديد أو عنف"],
  ["scam", "احتيال"],
  ["other", "سبب آخر"],
];

export async function blockPerson(userId: string): Promise<void> {
  await api("/social", { action: "block", target: userId });
}
