import { device, privateFile, serverOrigin } from "../../../core/app";
import { ZorvaRuntime } from "../../../core/native/runtime";
import { isNativeShell } from "../../../core/native/shell";
import type { Ticket } from "../../../core/records";
import { download } from "../../../media/files/exportAttachment";

/** Saves the record of a closed ticket on the device. */
export async function downloadTicketArchive({ id, number }: Ticket): Promise<void> {
  const path = `/api/ticket-pdf/${id}`;
  const name = `${number}.pdf`;
  if (!isNativeShell()) return download(await privateFile(path), name);
  const idToken = await device.identity.token();
  if (!idToken) throw new Error("سجّل الدخول لحفظ الأرشيف.");
  await ZorvaRuntime.exportPrivateFile({ url: serverOrigin + path, idToken, name, action: "save" });
}
