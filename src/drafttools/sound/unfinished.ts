/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  f16: "unfinished",
  f22: "unfinished",
  f39: "unfinished",
  f41: "unfinished",
  f45: "unfinished",
  f64: "unfinished",
  f76: "unfinished",
  f81: "unfinished",
} as const;
