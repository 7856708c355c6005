import { searchText } from "../../core/searchText";

export interface MemoryNote {
  id: number;
  name: string;
  note: string;
}

export function findNotes(notes: MemoryNote[], query: string, isNewestFirst: boolean): MemoryNote[] {
  const wanted = searchText(query);
  const found = notes.filter(({ name, note }) => searchText(`${name} ${note}`).includes(wanted));
  return isNewestFirst ? found.reverse() : found;
}
