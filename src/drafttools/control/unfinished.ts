/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f18: "unfinished",
  f37: "unfinished",
  f75: "unfinished",
  f83: "unfinished",
  f84: "unfinished",
  f93: "unfinished",
} as const;
