import { device, serverOrigin } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import type { Message } from "../../core/records";
import { plainFileName } from "./kinds";

export type ExportAction = "save" | "share";
type ExportStatus = "saved" | "shared" | "cancelled";

/** A download may still be reading the file after it was started. */
const DOWNLOAD_MS = 30_000;

/** Brings an attachment out of the app. Fails with an "AbortError" when the person closes the share sheet. */
export async function exportAttachment(
  message: Pick<Message, "file_id" | "file_name">,
  blob: Blob,
  action: ExportAction,
): Promise<{ status: ExportStatus }> {
  const name = plainFileName(message.file_name) || "ملف";
  if (isNativeShell()) {
    const idToken = await device.identity.token();
    if (!idToken) throw new Error("سجّل الدخول لحفظ المرفق.");
    const url = `${serverOrigin}/api/file/${message.file_id}`;
    return ZorvaRuntime.exportPrivateFile({ url, idToken, name, action });
  }
  const files = [new File([blob], name, { type: blob.type })];
  if (action === "share" && navigator.canShare?.({ files })) {
    await navigator.share({ files });
    return { status: "shared" };
  }
  download(blob, name);
  return { status: "saved" };
}

export function download(blob: Blob, name: string): void {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(blob);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), DOWNLOAD_MS);
}
