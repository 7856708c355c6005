import type { ChatScope } from "../../core/records";
import { createStore } from "../../core/store";

export interface ChatTarget {
  scope: ChatScope;
  id: string;
  title: string;
}

/** The sheets and dialogs that the frame lays over the pages. One entry opens one layer; undefined closes it. */
export interface Sheets {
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
  /** the way to the staff's site */
  adminSite?: true;
}

export const sheets = createStore<Sheets>({});
export const openSheet = (part: Partial<Sheets>) => sheets.set((now) => ({ ...now, ...part }));
export const closeSheet = (...names: (keyof Sheets)[]) =>
  sheets.set((now) => {
    if (names.every((name) => now[name] === undefined)) return now;
    const next = { ...now };
    for (const name of names) delete next[name];
    return next;
  });
export const closeAllSheets = () => sheets.set((now) => (now.permissions ? { permissions: true } : {}));
