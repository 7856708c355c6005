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

export const addFriend = createStore<AddFriend>({ open: false, field: "", found: undefined, code: "" });
export const patchAddFriend = (part: Partial<AddFriend>) => addFriend.set((now) => ({ ...now, ...part }));
export const openAddFriend = () => patchAddFriend({ open: true });
