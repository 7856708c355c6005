/*
 * Reads the sample pictures, voices and films from disk when the module is loaded, draws a small
 * PDF in memory, and hands each caller a new map of stored files. A file missing on disk therefore
 * fails at import. The records in each map are new, but their bytes are shared, so nobody may
 * change them in place.
 */
import { readFileSync } from "node:fs";
import type { StoredBytes } from "../state";

const voice = (name: string) => readFileSync(new URL(`./voices/${name}.ogg`, import.meta.url));
const picture = (name: string) => readFileSync(new URL(`./pictures/${name}`, import.meta.url));
const wallpaper = (id: string) => readFileSync(new URL(`../../../public/walls/${id}.webp`, import.meta.url));

/** A page with one line of text. */
function pdf(line: string): Uint8Array {
  // The line goes in unescaped: it has to be ASCII, without backslashes or unpaired parentheses.
  const drawing = `BT /F1 20 Tf 60 760 Td (${line}) Tj ET`;
  const objects = [
    "<< /Type /Catalog /Pages 2 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
    "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>",
    `<< /Length ${drawing.length} >>\nstream\n${drawing}\nendstream`,
    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
  ];
  let text = "%PDF-1.4\n";
  // Each object's offset is noted before it is appended, so the order matters. The first one
  // starts at 9, the length of the header. Characters are counted as bytes, which holds for ASCII
  // alone.
  const places = objects.map((object, index) => {
    const place = text.length;
    text += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, "0")} 00000 n \n`;
  });
  // Six entries for five objects, since entry 0 is the head of the free list. The table directly
  // follows the text, so text.length is also the offset that startxref needs.
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join("")}`;
  return Buffer.from(
    `${text}${table}trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${text.length}\n%%EOF`,
  );
}

interface Content {
  name: string;
  mime: string;
  bytes: Uint8Array;
}

const photo = (name: string, shown: string): Content => {
  return { name: shown, mime: "image/webp", bytes: picture(`${name}.webp`) };
};
const view = (id: string, shown: string): Content => ({ name: shown, mime: "image/webp", bytes: wallpaper(id) });

/** Made once for all servers of this process. */
const contents: Record<string, Content> = {
  "picture-moon": photo("moon", "قمر.webp"),
  "picture-mount": photo("mount", "جبل.webp"),
  "picture-flower": photo("flower", "زهرة.webp"),
  "picture-coffee": photo("coffee", "قهوة.webp"),
  "picture-jasmine": photo("jasmine", "ياسمين.webp"),
  "picture-dunes": photo("dunes", "رمال.webp"),
  "photo-corniche": photo("corniche", "IMG_2041.webp"),
  "voice-1": { name: "voice-1.ogg", mime: "audio/ogg", bytes: voice("coffee") },
  "voice-2": { name: "voice-2.ogg", mime: "audio/ogg", bytes: voice("mother") },
  "view-lake": view("w47", "IMG_3310.webp"),
  "view-flowers": view("w48", "IMG_3322.webp"),
  "view-city": view("w50", "IMG_3347.webp"),
  "film-beach": { name: "VID_0118.webm", mime: "video/webm", bytes: picture("beach.webm") },
  "film-night": { name: "VID_0124.webm", mime: "video/webm", bytes: picture("night.webm") },
  notes: { name: "ملخص المحاضرة الرابعة.pdf", mime: "application/pdf", bytes: pdf("Pharmacology, lecture 4") },
};

/**
 * The key of the content is also the id by which accounts and messages refer to the file.
 */
export const seedFiles = (): Map<string, StoredBytes> =>
  new Map(Object.entries(contents).map(([id, content]) => [id, { id, owner: "", target: "", ...content }]));
