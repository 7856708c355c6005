/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f3: "unfinished",
  f20: "unfinished",
  f33: "unfinished",
  f59: "unfinished",
} as const;
