import { shareSheet } from "../../core/people/share";
import { inOwnLanguage } from "../../settings/language/builtIn";

/** A link that was only copied was seen by nobody. */
export const LINK_COPIED = "نُسخ الرابط.";

/** Gives the words that say what happened; fails when the person closes the share sheet. */
export async function shareInvite(url: string): Promise<string> {
  const invitation = { title: await inOwnLanguage("دعوة إلى زورفا"), url };
  const share = shareSheet();
  if (share) {
    await share(invitation);
    return "تم فتح المشاركة.";
  }
  await navigator.clipboard.writeText(url).catch((error) => {
    throw new Error("تعذر النسخ. اضغط مطولاً على النص لنسخه.", { cause: error });
  });
  return LINK_COPIED;
}
