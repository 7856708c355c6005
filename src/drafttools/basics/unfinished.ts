/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  schedule: "unfinished",
  practice: "unfinished",
  handoff: "unfinished",
  doc: "unfinished",
} as const;
