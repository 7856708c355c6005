/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f11: "unfinished",
  f12: "unfinished",
  f26: "unfinished",
  f40: "unfinished",
  f44: "unfinished",
  f50: "unfinished",
  f51: "unfinished",
  f98: "unfinished",
} as const;
