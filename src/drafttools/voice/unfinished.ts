/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f1: "unfinished",
  f7: "unfinished",
  f13: "unfinished",
  f19: "unfinished",
  f74: "unfinished",
} as const;
