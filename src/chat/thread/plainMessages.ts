import { isPending } from "./rows";
import type { PlainMessage, RowMessage } from "./types";

const LAST = 120;
const LONGEST_ID = 160;
const LONGEST_TEXT = 300;

/** What the newest messages say, oldest first, for tools that compare a draft with them. */
export function plainVisibleMessages(rows: RowMessage[]): PlainMessage[] {
  return rows.slice(-LAST).flatMap((row) => {
    if (isPending(row) || row.deleted_at || row.hidden || row.payload || row.file_id || row.forwarded) return [];
    const { id, text } = row;
    const isPlain = id && id.length <= LONGEST_ID && typeof text === "string" && text.length <= LONGEST_TEXT;
    return isPlain ? [{ id, text }] : [];
  });
}
