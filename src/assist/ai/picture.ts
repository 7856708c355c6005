import { device, serverOrigin } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { download } from "../../media/files/exportAttachment";
import { inOwnLanguage } from "../../settings/language/builtIn";

/** The server may name its own pictures without its origin, which can change. */
export const pictureAddress = (image: string) => new URL(image, serverOrigin).href;

/** Brings a drawn picture out of the app, by the phone's share sheet where there is one. */
export async function saveOrShareImage(image: string): Promise<void> {
  const url = pictureAddress(image);
  try {
    const picture = await (await fetch(url)).blob();
    const name = `zorva-${Date.now()}.${picture.type.includes("png") ? "png" : "jpg"}`;
    if (isNativeShell()) {
      // The web view itself can neither save nor share a file. Who downloads it shows the person's token.
      const idToken = new URL(url).origin === new URL(serverOrigin).origin && (await device.identity.token());
      if (idToken) await ZorvaRuntime.exportPrivateFile({ url, idToken, name, action: "share" });
      return;
    }
    const files = [new File([picture], name, { type: picture.type })];
    if (navigator.canShare?.({ files })) {
      await navigator.share({ files, title: await inOwnLanguage("صورة من ذكاء زورفا") });
    } else download(picture, name);
  } catch {
    // Whoever closes the share sheet wants nothing more; the picture stays where it is.
  }
}
