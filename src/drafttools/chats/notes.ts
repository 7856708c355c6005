export interface MemoryNote {
  id: number;
  name: string;
  note: string;
}

// Notes are in Arabic, whatever the interface speaks.
const lower = (text: string) => text.toLocaleLowerCase("ar");

export function findNotes(notes: MemoryNote[], query: string, isNewestFirst: boolean): MemoryNote[] {
  const found = notes.filter(({ name, note }) => lower(`${name} ${note}`).includes(lower(query.trim())));
  return isNewestFirst ? found.reverse() : found;
}
