/** What to tell a person of a failure: its own words, where it has any. */
export const errorText = (error: unknown, fallback = "تعذر تنفيذ العملية."): string =>
  (error instanceof Error && error.message) || fallback;
