import { whileSignedIn } from "../../core/app";
import type { Person } from "../../core/records";
import { createStore } from "../../core/store";

export interface AddFriend {
  open: boolean;
  /** a user name, an account's link or its id, as typed */
  field: string;
  found: Person | undefined;
  /** the field came from a link or a code, and waits to be looked up */
  named: boolean;
  /** the own code shows, or the camera looks for a friend's */
  code: "" | "mine" | "scan";
}

const START: AddFriend = { open: false, field: "", found: undefined, named: false, code: "" };

export const addFriend = createStore(START);
export const patchAddFriend = (part: Partial<AddFriend>) => addFriend.set((now) => ({ ...now, ...part }));
export const openAddFriend = () => patchAddFriend({ open: true });
/** Opens the dialog on the person whom a link or a code names. */
export const findFriend = (text: string) => addFriend.set({ ...START, open: true, field: text, named: true });
export const closeAddFriend = () => patchAddFriend({ open: false, code: "" });
/** The next account begins with an empty field. */
whileSignedIn(() => () => addFriend.set(START));
