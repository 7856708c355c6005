import type { PhotoLayer } from "./layers";

interface EditHistory {
  /** in the order in which they were drawn; a new list after every change */
  readonly list: readonly PhotoLayer[];
  /** what `redo` would bring back, the next one last */
  readonly undone: readonly PhotoLayer[];
  readonly canUndo: boolean;
  readonly canRedo: boolean;
  add(layer: PhotoLayer): void;
  /** True when something moved, as for `redo`. */
  undo(): boolean;
  redo(): boolean;
}

export function createEditHistory(layers: readonly PhotoLayer[] = []): EditHistory {
  let list = layers;
  let undone: readonly PhotoLayer[] = [];
  return {
    get list() {
      return list;
    },
    get undone() {
      return undone;
    },
    get canUndo() {
      return list.length > 0;
    },
    get canRedo() {
      return undone.length > 0;
    },
    add(layer) {
      list = [...list, layer];
      undone = [];
    },
    undo() {
      const last = list.at(-1);
      if (!last) return false;
      list = list.slice(0, -1);
      undone = [...undone, last];
      return true;
    },
    redo() {
      const last = undone.at(-1);
      if (!last) return false;
      undone = undone.slice(0, -1);
      list = [...list, last];
      return true;
    },
  };
}
