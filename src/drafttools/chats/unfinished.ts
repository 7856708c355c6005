/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f14: "unfinished",
  f15: "unfinished",
  f17: "unfinished",
  f23: "unfinished",
  f28: "unfinished",
  f29: "unfinished",
  f31: "unfinished",
  f32: "unfinished",
} as const;
