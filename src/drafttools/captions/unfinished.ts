/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f9: "unfinished",
  f21: "unfinished",
  f48: "unfinished",
  f53: "unfinished",
  f68: "unfinished",
} as const;
