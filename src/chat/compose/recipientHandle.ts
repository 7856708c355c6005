// nothing here is translated: words by which a text addresses someone

/** More than the longest address takes. */
const FILE_BYTES = 512;

const ADDRESS = /(?:إلى|الى|لِ|to)[ \t]{0,6}[:：][ \t]{0,8}/;
const GREETING = /(?:يا|مرحباً|مرحبا|أهلاً|أهلا|hi|hello)[ \t]{1,8}/;
const LEADING_HANDLE = new RegExp(
  `^\\s{0,32}(?:${ADDRESS.source}|${GREETING.source})?@([a-z0-9_]{1,32})(?=[ \\t\\r\\n,،:!؟]|$)`,
  "i",
);

/** Whom a text addresses with its first words: the handle in lower case, without its "@". */
export function leadingRecipientHandle(text: unknown): string | undefined {
  if (typeof text !== "string") return undefined;
  return LEADING_HANDLE.exec(text)?.[1]?.toLowerCase();
}

export const isPlainTextFile = (file: File | null | undefined): boolean => file?.type === "text/plain" && file.size > 0;

// biome-ignore lint/suspicious/noControlCharactersInRegex: a file that holds them is no text
const CONTROL = /[\0-\x08\x0b\x0c\x0e-\x1f\x7f]/;

/** Whom a text file addresses, with the "@". Never fails. */
export async function readFileRecipientHandle(file: File): Promise<string | undefined> {
  if (!isPlainTextFile(file)) return undefined;
  try {
    const bytes = await file.slice(0, FILE_BYTES).arrayBuffer();
    // The cut may go through a letter.
    const text = new TextDecoder("utf-8", { fatal: true }).decode(bytes, { stream: file.size > FILE_BYTES });
    const handle = CONTROL.test(text) ? undefined : leadingRecipientHandle(text);
    return handle && `@${handle}`;
  } catch {
    return undefined;
  }
}
