/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f5: "unfinished",
  f10: "unfinished",
  f85: "unfinished",
} as const;
