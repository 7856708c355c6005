import { toAsciiDigits } from "../../core/digits";

const WESTERN = /[0-9]/g;
const ARABIC_INDIC_ZERO = 0x660;

/**
 * As they are written elsewhere, too: handles, e-mail addresses, links, versions, resolutions, and names like MP4, UTF-8
 * and 16-bit.
 */
const TYPED =
  /@[\w٠-٩.]+|[\w.+-]+@[\w.-]+\.\w+|https?:\/\/\S+|\d+(?:\.\d+){2,}|\b\d{3,4}p\b|[A-Za-z]+(?:-?[\d٠-٩])+|[\d٠-٩]+-[A-Za-z]+/g;
const HANDLE_START = /^[\w٠-٩.]+/;

export function toArabicIndicDigits(text: string): string {
  return text.replace(WESTERN, (digit) => String.fromCharCode(ARABIC_INDIC_ZERO + Number(digit)));
}

/** The digits of an Arabic text. `afterAt`: the text goes on with a handle whose "@" stands before it. */
export function shapeDigits(text: string, arabicDigits: boolean, afterAt = false): string {
  const handle = afterAt ? (HANDLE_START.exec(text)?.[0] ?? "") : "";
  const shape = arabicDigits ? toArabicIndicDigits : toAsciiDigits;
  let shaped = toAsciiDigits(handle);
  let done = handle.length;
  for (const typed of text.slice(done).matchAll(TYPED)) {
    const start = handle.length + typed.index;
    shaped += shape(text.slice(done, start)) + toAsciiDigits(typed[0]);
    done = start + typed[0].length;
  }
  return shaped + shape(text.slice(done));
}

/** A handle drawn as "@" with the name in a node of its own. */
export function followsAtSign(node: Text): boolean {
  const before = node.previousSibling;
  return before?.nodeType === Node.TEXT_NODE && (before as Text).data.endsWith("@");
}
