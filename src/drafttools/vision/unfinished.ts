/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f47: "unfinished",
  f57: "unfinished",
  f65: "unfinished",
  f69: "unfinished",
} as const;
