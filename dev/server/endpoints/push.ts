import { type Endpoints, phoneOf } from "../call";
import type { Family } from "../families";
import { records, type State } from "../state";

interface Registration {
  account: string;
  phone: string;
  at: number;
}

/** What wakes people's phones, each for whoever registered it last. Nothing here does. */
export const pushTokens = records<State, Map<string, Registration>>(() => new Map());

/** A phone that was lost, or signed out without a network, can't take back its token itself. */
export const due: Family["due"] = ({ state }) => {
  for (const [token, { account, phone, at }] of pushTokens(state)) {
    const owner = state.accounts.get(account);
    const device = owner?.devices.find(({ id }) => id === phone);
    if (!owner || owner.banned || !device || Math.max(owner.revokedAt, device.revokedAt) >= at)
      pushTokens(state).delete(token);
  }
};

/** Nothing wakes an account's phones until they register anew. */
export function silence(state: State, id: string): void {
  for (const [token, { account }] of pushTokens(state)) if (account === id) pushTokens(state).delete(token);
}

export const endpoints: Endpoints = {
  "POST /push register": (call) => {
    const { desk, me, text } = call;
    pushTokens(desk.state).set(text("token"), { account: me.id, phone: phoneOf(call), at: desk.now() });
  },
  "POST /push unregister": ({ desk, me, text }) => {
    const tokens = pushTokens(desk.state);
    if (tokens.get(text("token"))?.account === me.id) tokens.delete(text("token"));
  },
};
