export const DOC_TEXT_LIMIT = 16_000;

// biome-ignore lint/suspicious/noControlCharactersInRegex: a file that holds them is no text
const CONTROL = /[\0-\x08\x0b\x0c\x0e-\x1f]/;

/** Reads a small plain text file; fails with "unsupported" for anything else. */
export async function readTextFile(file: File): Promise<string> {
  const isText = /\.txt$/i.test(file.name) && (file.type === "" || file.type === "text/plain");
  if (!isText || file.size < 1 || file.size > DOC_TEXT_LIMIT) throw new Error("unsupported");
  const bytes = await file.arrayBuffer();
  let text: string;
  try {
    text = new TextDecoder("utf-8", { fatal: true }).decode(bytes);
  } catch {
    throw new Error("unsupported");
  }
  if (CONTROL.test(text)) throw new Error("unsupported");
  return text;
}
