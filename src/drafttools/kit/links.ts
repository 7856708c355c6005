const LINK = /https?:\/\/[^\s"'<>«»]*[^\s"'<>«»،.!؟?),;؛]/gi;

/** The links in a text, without the signs that end a sentence. */
export const linksOf = (text: string): string[] => text.match(LINK) ?? [];

export const withoutLinks = (text: string): string => text.replace(LINK, " ");
