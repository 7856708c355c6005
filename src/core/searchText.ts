import { toAsciiDigits } from "./digits";

/** Marks on a letter, like vowels, hamza and accents; what nobody sees; the stroke that only stretches a word. */
const LEFT_OUT = /[\p{Script=Inherited}\p{Cf}ـ]/gu;

// not translated: by letter, the one that people type for it, or that another keyboard has
const TYPED: Record<string, string> = { ٱ: "ا", ى: "ي", ی: "ي", ک: "ك", ة: "ه", ە: "ه", ہ: "ه", ھ: "ه" };
const TYPED_OTHERWISE = new RegExp(`[${Object.keys(TYPED).join("")}]`, "g");

/** Text as every search compares it: nobody types a name just as somebody else has written it. */
export function searchText(text = ""): string {
  const letters = text.normalize("NFKD").replace(LEFT_OUT, "");
  return (
    toAsciiDigits(letters)
      .replace(TYPED_OTHERWISE, (letter) => TYPED[letter] ?? letter)
      // In capitals, as only there ı is an I, and ß an SS.
      .toUpperCase()
      .trim()
      .replace(/^@/, "")
      .replace(/\s+/g, " ")
  );
}
