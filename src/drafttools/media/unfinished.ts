/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  "restore-photo": "unfinished",
  "audio-cleanup": "unfinished",
  "visual-hearing": "unfinished",
  provenance: "unfinished",
} as const;
