// An unchanged object redraws nothing: these keep the one from before.

/** Gives the previous list when the next one holds the same objects. */
export function keepIfSameItems<Item>(previous: Item[], next: Item[]): Item[] {
  const isSame = previous.length === next.length && previous.every((item, index) => item === next[index]);
  return isSame ? previous : next;
}

/** Gives the object from before for every row that says the same, and the same list when all of them do. */
export function createRowMemo<Row extends { id: string }>() {
  let kept = new Map<string, { row: Row; text: string }>();
  let list: Row[] = [];
  return {
    take(rows: Row[]): Row[] {
      const next = new Map<string, { row: Row; text: string }>();
      for (const row of rows) {
        const text = JSON.stringify(row);
        const before = kept.get(row.id);
        next.set(row.id, before?.text === text ? before : { row, text });
      }
      kept = next;
      list = keepIfSameItems(
        list,
        rows.map((row) => next.get(row.id)?.row ?? row),
      );
      return list;
    },
    clear(): void {
      kept = new Map();
      list = [];
    },
  };
}
