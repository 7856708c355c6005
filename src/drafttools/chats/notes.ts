/*
 * Searches notes by title and text together, in the order they were added or reversed.
 */
import { searchOf } from "../../core/searchText";

export interface MemoryNote {
  id: number;
  name: string;
  note: string;
}

const notesLike = searchOf(({ name, note }: MemoryNote) => `${name} ${note}`);

export function findNotes(notes: MemoryNote[], query: string, isNewestFirst: boolean): MemoryNote[] {
  const found = notes.filter(notesLike(query));
  // Reverses in place, which is fine on the fresh array that filter returns.
  return isNewestFirst ? found.reverse() : found;
}
