import type { SharePlugin } from "@capacitor/share";
import { nativePlugin } from "../../core/native/shell";
import { inOwnLanguage } from "../language/builtIn";

/** Gives the words that say what happened; fails when the person closes the share sheet. */
export async function shareInvite(url: string): Promise<string> {
  const invitation = { title: await inOwnLanguage("دعوة إلى زورفا"), url };
  const plugin = nativePlugin<SharePlugin>("Share");
  if (plugin) await plugin.share(invitation);
  else if ("share" in navigator) await navigator.share(invitation);
  else {
    await (navigator as Navigator).clipboard.writeText(url);
    return "نُسخ الرابط.";
  }
  return "تم فتح المشاركة.";
}
