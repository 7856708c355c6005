/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  forms: "unfinished",
  topics: "unfinished",
  glossary: "unfinished",
  lessons: "unfinished",
} as const;
