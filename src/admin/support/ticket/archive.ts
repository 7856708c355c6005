import type { Ticket } from "../../../core/records";
import { savePrivateFile } from "../../kit/savePrivateFile";

/** Saves the record of a closed ticket on the device. */
export const downloadTicketArchive = ({ id, number }: Ticket): Promise<void> =>
  savePrivateFile(`/api/ticket-pdf/${id}`, `${number}.pdf`, "سجّل الدخول لحفظ الأرشيف.");
