import { toAsciiDigits } from "./digits";

/** Marks on a letter, like vowels, hamza and accents; what nobody sees; the stroke that only stretches a word. */
const LEFT_OUT = /[\p{Script=Inherited}\p{Cf}\u0656-\u065f\u06d6-\u06ed\u0621ـ]/gu;

// not translated: letters
const WRITTEN = "ٱىیێةەہھۃکگپچڕژڤڵۆ";
// not translated: below each, the one that people type for it, or that another keyboard has
const TYPED = "ايييهههههككبجرزفلو";
const TYPED_OTHERWISE = new RegExp(`[${WRITTEN}]`, "g");

/** Text as every search compares it: nobody types a name just as somebody else has written it. */
export function searchText(text = ""): string {
  const letters = text.normalize("NFKD").replace(LEFT_OUT, "");
  return (
    toAsciiDigits(letters)
      .replace(TYPED_OTHERWISE, (letter) => TYPED[WRITTEN.indexOf(letter)] ?? letter)
      // In capitals, as only there ı is an I, and ß an SS.
      .toUpperCase()
      .trim()
      .replace(/^@/, "")
      .replace(/\s+/g, " ")
      // "عبد الله" and "عبدالله" are one name, in "وعبد الله" too.
      .replace(/(?<=عبد) /g, "")
  );
}

/** Makes the searches of a list. What each thing says is written for them once, and not anew at every letter. */
export function searchOf<Thing extends object>(textOf: (thing: Thing) => string) {
  const texts = new WeakMap<Thing, string>();
  return (query: string) => {
    const wanted = searchText(query);
    return (thing: Thing): boolean => {
      if (!wanted) return true;
      const text = texts.get(thing) ?? searchText(textOf(thing));
      texts.set(thing, text);
      return text.includes(wanted);
    };
  };
}

/** Finds people and groups. */
export const namedLike = searchOf(
  ({ name, username = "" }: { name: string; username?: string }) => `${name} ${username}`,
);
