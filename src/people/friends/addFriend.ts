import { whileSignedIn } from "../../core/app";
import type { Person } from "../../core/records";
import { createStore } from "../../core/store";

export interface AddFriend {
  open: boolean;
  /** a user name, an account's link or its id, as typed */
  field: string;
  found: Person | undefined;
  /** the own code shows, or the camera looks for a friend's */
  code: "" | "mine" | "scan";
}

const START: AddFriend = { open: false, field: "", found: undefined, code: "" };

export const addFriend = createStore(START);
export const patchAddFriend = (part: Partial<AddFriend>) => addFriend.set((now) => ({ ...now, ...part }));
export const openAddFriend = () => patchAddFriend({ open: true });
export const closeAddFriend = () => patchAddFriend({ open: false, code: "" });
/** The next account begins with an empty field. */
whileSignedIn(() => () => addFriend.set(START));
