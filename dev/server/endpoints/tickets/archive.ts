/*
 * Writes a one-page PDF by hand: five numbered objects, a table of where each one starts, and a
 * trailer that points to the table.
 */
import type { StoredMessage } from "../../state";
import type { TicketRecord } from "./desk";

/** One page that names the ticket. Its fonts know no Arabic, so what people wrote isn't on it. */
export function archiveOf({ number, created_at, closed }: TicketRecord, messages: readonly StoredMessage[]): string {
  const day = (time = 0) => new Date(time).toISOString().slice(0, 10);
  const lines = [`ZORVA ${number}`, `${day(created_at)} - ${day(closed?.at)}`, `Messages: ${messages.length}`];
  // Lines go down the page by 28 points each: 740, 712, 684.
  const drawn = lines.map((line, index) => `BT /F1 18 Tf 72 ${740 - index * 28} Td (${line}) Tj ET`).join("\n");
  const objects = [
    "<< /Type /Catalog /Pages 2 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
    "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>",
    `<< /Length ${drawn.length} >>\nstream\n${drawn}\nendstream`,
    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
  ];
  let file = "%PDF-1.4\n";
  const places = objects.map((object, index) => {
    // PDF counts offsets in bytes, and `length` counts characters, so the two agree only while the
    // text is plain ASCII. The first object starts at 9, right after the header.
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    // An entry must be exactly 20 bytes, which is why a space stands before the line break.
    return `${String(place).padStart(10, "0")} 00000 n \n`;
  });
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join("")}`;
  return `${file}${table}trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
}
