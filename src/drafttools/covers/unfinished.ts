/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  audio: "unfinished",
  photo: "unfinished",
  duplicates: "unfinished",
} as const;
