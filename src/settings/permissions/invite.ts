import type { SharePlugin } from "@capacitor/share";
import { nativePlugin } from "../../core/native/shell";

/** Gives the words that say what happened; fails when the person closes the share sheet. */
export async function shareInvite(url: string): Promise<string> {
  // not translated: the phone's share sheet shows it
  const invitation = { title: "دعوة إلى زورفا", url };
  const plugin = nativePlugin<SharePlugin>("Share");
  if (plugin) await plugin.share(invitation);
  else if ("share" in navigator) await navigator.share(invitation);
  else {
    await (navigator as Navigator).clipboard.writeText(url);
    return "نُسخ الرابط.";
  }
  return "تم فتح المشاركة.";
}
