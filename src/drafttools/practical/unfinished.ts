/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f38: "unfinished",
  f42: "unfinished",
  f46: "unfinished",
  f60: "unfinished",
  f61: "unfinished",
  f62: "unfinished",
  f80: "unfinished",
  f82: "unfinished",
} as const;
