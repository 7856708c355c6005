import { device, privateFile, serverOrigin } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { download } from "../../media/files/exportAttachment";

/** Saves a file on the device that only its reader may have. `path` begins with "/api". */
export async function savePrivateFile(path: string, name: string, signedOut = "سجّل الدخول أولاً."): Promise<void> {
  if (!isNativeShell()) return download(await privateFile(path), name);
  const idToken = await device.identity.token();
  if (!idToken) throw new Error(signedOut);
  await ZorvaRuntime.exportPrivateFile({ url: serverOrigin + path, idToken, name, action: "save" });
}
