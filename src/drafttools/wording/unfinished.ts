/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f2: "unfinished",
  f6: "unfinished",
  f8: "unfinished",
  f24: "unfinished",
  f25: "unfinished",
  f35: "unfinished",
  f43: "unfinished",
  f49: "unfinished",
} as const;
