import { device, privateFile, serverOrigin } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import type { ContactPayload, EventPayload } from "../../core/records";
import { download } from "../../media/files/exportAttachment";

// Brings what a card holds out of the app.

/** The phone offers to add it to its own contacts. */
export async function saveContact(messageId: string, { name, phone }: ContactPayload): Promise<void> {
  if (isNativeShell()) await ZorvaRuntime.saveContact({ name, phone });
  else await saveCardFile(messageId, "vcf");
}

/** Inside the phone's shell. */
export async function saveToCalendar(event: EventPayload): Promise<void> {
  await ZorvaRuntime.openCalendarEvent(event);
}

/** The server writes a contact as vCard and an event as iCalendar. */
export async function saveCardFile(messageId: string, extension: "vcf" | "ics"): Promise<void> {
  const path = `/api/message-export/${encodeURIComponent(messageId)}.${extension}`;
  const name = `Zorva-${messageId}.${extension}`;
  if (!isNativeShell()) return download(await privateFile(path), name);
  const idToken = await device.identity.token();
  if (!idToken) throw new Error("سجّل الدخول لحفظ البطاقة.");
  await ZorvaRuntime.exportPrivateFile({ url: serverOrigin + path, idToken, name, action: "save" });
}
