/** Not offered yet. Each tool goes from here when it works, and the file with the last of them. */
export const unfinished = {
  "link-review": "unfinished",
  "coercion-review": "unfinished",
  "media-search": "unfinished",
} as const;
