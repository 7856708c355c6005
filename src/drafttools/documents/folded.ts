import { fold } from "../kit/fold";

/** How words of documents and messages are compared. */
export const foldDocText = (text: string): string => fold(text, { alef: "أإآٱ", spaces: "single" });
