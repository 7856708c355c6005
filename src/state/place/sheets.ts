import type { ChatScope, SharedContent } from "../../core/records";
import { createStore } from "../../core/store";

export interface ChatTarget {
  scope: ChatScope;
  id: string;
  title: string;
}

/** The sheets and dialogs that the frame lays over the pages. One entry opens one layer; undefined closes it. */
export interface Layers {
  /** the menu of a chat row that was held */
  chatMenu?: ChatTarget;
  catchUp?: ChatTarget;
  deleteChat?: ChatTarget;
  folders?: true;
  notifications?: true;
  /** the information sheet of the open chat */
  info?: true;
  /** the seasonal new-message dialog */
  compose?: true;
  /** a chat key: that chat's appearance */
  look?: string;
  /** the explanation of the phone's permissions */
  permissions?: true;
}

export const layers = createStore<Layers>({});
export const openLayer = (part: Partial<Layers>) => layers.set((now) => ({ ...now, ...part }));
export const closeLayer = (...names: (keyof Layers)[]) =>
  layers.set((now) => {
    if (names.every((name) => now[name] === undefined)) return now;
    const next = { ...now };
    for (const name of names) delete next[name];
    return next;
  });
export const closeAllLayers = () => layers.set((now) => (now.permissions ? { permissions: true } : {}));

/** The watch tab keeps playing beside the other pages once it was mounted. */
export interface WatchLayer {
  mounted: boolean;
  play?: { url: string; at: number };
  shared?: SharedContent;
}

export const watchLayer = createStore<WatchLayer>({ mounted: false });
export const patchWatch = (part: Partial<WatchLayer>) => watchLayer.set((now) => ({ ...now, ...part }));
