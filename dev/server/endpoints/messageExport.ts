import type { ContactPayload, EventPayload } from "../../../src/core/records";
import { Bytes, type Endpoints, refuse, type Sentence } from "../call";
import type { StoredMessage } from "../state";
import { payloadOf } from "./responses";

const LINE_BYTES = 75;

/** Contacts and calendars read lines of at most 75 bytes; a longer one goes on behind a space. */
function file(lines: string[]): string {
  const folded = lines.flatMap((line) => {
    const parts = [""];
    for (const sign of line) {
      if (Buffer.byteLength((parts.at(-1) ?? "") + sign) > LINE_BYTES) parts.push(" ");
      parts.push((parts.pop() ?? "") + sign);
    }
    return parts;
  });
  return folded.map((line) => `${line}\r\n`).join("");
}

const escaped = (text: string) => text.replace(/[\\,;]/g, "\\$&").replace(/\r?\n/g, "\\n");
const moment = (time: number) => new Date(time).toISOString().replace(/[-:]|\.\d+/g, "");

const contactFile = ({ name, phone }: ContactPayload) =>
  file([
    "BEGIN:VCARD",
    "VERSION:3.0",
    `N:;${escaped(name)};;;`,
    `FN:${escaped(name)}`,
    `TEL;TYPE=CELL:${phone.replace(/[^+\d]/g, "")}`,
    "END:VCARD",
  ]);

const eventFile = ({ title, startsAt, place, description }: EventPayload, { id, created_at }: StoredMessage) =>
  file([
    "BEGIN:VCALENDAR",
    "VERSION:2.0",
    "PRODID:-//ZORVA//Events//AR",
    "BEGIN:VEVENT",
    `UID:${id}@zorva`,
    `DTSTAMP:${moment(created_at)}`,
    `DTSTART:${moment(startsAt)}`,
    "DURATION:PT1H",
    `SUMMARY:${escaped(title)}`,
    ...(place ? [`LOCATION:${escaped(place)}`] : []),
    ...(description ? [`DESCRIPTION:${escaped(description)}`] : []),
    "END:VEVENT",
    "END:VCALENDAR",
  ]);

export const endpoints: Endpoints = {
  "GET /message-export/*": (call) => {
    const [id = "", extension] = call.rest.split(".");
    const { message, payload } = payloadOf(call, id);
    if (payload.type === "contact" && extension === "vcf") return new Bytes(contactFile(payload), "text/vcard");
    if (payload.type === "event" && extension === "ics") return new Bytes(eventFile(payload, message), "text/calendar");
    return refuse(404, "لا ملف لهذه الرسالة.", "not-found");
  },
};

export const sentences: Sentence[] = [
  ["لا ملف لهذه الرسالة.", "There's no file for this message.", "Bu mesajın dosyası yok."],
];
