const ARABIC = /\p{Script=Arabic}/u;

/** The platform words its own failures in English, and for programmers. */
const isPlatforms = (error: Error) =>
  (error instanceof DOMException || error instanceof TypeError) && !ARABIC.test(error.message);

/** What to tell a person of a failure: its own words, where it has any that are meant for people. */
export const errorText = (error: unknown, fallback = "تعذر تنفيذ العملية."): string =>
  (error instanceof Error && !isPlatforms(error) && error.message) || fallback;
