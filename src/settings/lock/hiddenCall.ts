import { createStore } from "../../core/store";

/** Whether there is a call behind the lock. Calls lie on a higher floor, and say so themselves. */
export const hasHiddenCall = createStore(false);
