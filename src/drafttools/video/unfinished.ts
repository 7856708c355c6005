/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f34: "unfinished",
  f36: "unfinished",
  f72: "unfinished",
} as const;
