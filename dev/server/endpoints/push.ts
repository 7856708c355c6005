import type { Endpoints } from "../call";
import { type Account, records } from "../state";

/** What wakes somebody's phones. Nothing here does. */
export const pushTokens = records<Account, Set<string>>(() => new Set());

export const endpoints: Endpoints = {
  "POST /push register": ({ me, text }) => {
    pushTokens(me).add(text("token"));
  },
  "POST /push unregister": ({ me, text }) => {
    pushTokens(me).delete(text("token"));
  },
};
