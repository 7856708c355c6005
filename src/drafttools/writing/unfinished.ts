/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  writing: "unfinished",
  style: "unfinished",
  study: "unfinished",
  career: "unfinished",
} as const;
