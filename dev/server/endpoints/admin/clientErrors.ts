/*
 * Gathers errors that phones report and counts equal ones as a single fault, keyed by a
 * fingerprint of message and stack. The order of the map is the order of last sight, which both
 * the trimming and the list rely on. Operations are told only of a code that isn't in the map; a
 * repeat just raises its count.
 */
import type { ClientError } from "../../../../src/admin/panel/pulse/ClientErrorList";
import { errorFingerprint } from "../../../../src/core/errors/report";
import type { Endpoints, OpenEndpoints } from "../../call";
import type { Town } from "../../families";
import { MINUTE_MS } from "../../spans";
import { behind, forbid, rightsOf } from "../../staff";
import { records, type State } from "../../state";
import { tellOperations } from "./operations";

/**
 * Counts different faults, not reports.
 */
const MOST_KEPT = 200;

/** What broke on people's phones, by its code; the latest last. */
const faults = records<State, Map<string, ClientError>>(() => new Map());

export function seed({ state, now }: Town): void {
  // `last` and `first` are minutes before now: 26 and 400 mean last seen 26 minutes ago and first
  // seen 400 minutes ago.
  const add = (last: number, first: number, fault: Omit<ClientError, "first_at" | "last_at">) =>
    faults(state).set(fault.code, { ...fault, first_at: now - first * MINUTE_MS, last_at: now - last * MINUTE_MS });
  // The faults are added from the one seen longest ago to the most recent, as the order of the map
  // demands.
  add(25 * 60, 26 * 60, { code: "19D2AA05", scope: "updates", message: "تعذر تحميل الحالات", count: 4 });
  add(26, 400, {
    code: "C04E1B77",
    scope: "calls",
    message: "ICE failed: no relay candidate",
    count: 31,
    version: "7",
  });
  add(4, 180, {
    code: "7F3A91C2",
    scope: "chat",
    message: "Cannot read properties of undefined (reading 'scopeId')",
    count: 128,
    version: "8",
    component: "at MessageList (chat/thread/Thread)",
    stack: [
      "TypeError: Cannot read properties of undefined (reading 'scopeId')",
      "    at rowOf (Thread-b41c.js:118:22)",
      "    at Array.map (<anonymous>)",
      "    at Thread (Thread-b41c.js:204:9)",
    ].join("\n"),
  });
}

export const openEndpoints: OpenEndpoints = {
  // A phone may break before anybody has signed in.
  "POST /client-errors": ({ desk, headers, text }) => {
    const all = faults(desk.state);
    // Cut before the fingerprint is taken, so reports that differ only beyond these lengths count
    // as the same fault.
    const [message, stack] = [text("message").slice(0, 300), text("stack").slice(0, 1_500)];
    const code = errorFingerprint(message, stack);
    const known = all.get(code);
    // Setting a key that exists would leave it in its old place. Deleting it first moves the fault
    // to the end, away from the trimming.
    all.delete(code);
    all.set(code, {
      code,
      scope: text("scope").slice(0, 60),
      message,
      stack,
      component: text("component").slice(0, 800),
      version: headers["x-zorv-version"]?.slice(0, 20),
      count: (known?.count ?? 0) + 1,
      first_at: known?.first_at ?? desk.now(),
      last_at: desk.now(),
    });
    // With 201 codes the slice holds the first one; with 200 or fewer it is empty.
    for (const oldest of [...all.keys()].slice(0, -MOST_KEPT)) all.delete(oldest);
    // A fault that was resolved, cleared or trimmed counts as new when it comes back.
    if (!known) tellOperations(desk, "error", `عطل جديد ${code}`);
  },
};

export const endpoints: Endpoints = {
  "GET /client-errors": ({ desk, me }) => {
    // Any right at all is enough for reading; resolving and clearing are registered under
    // "releases".
    if (rightsOf({ desk, me }).size === 0) forbid();
    return { errors: [...faults(desk.state).values()].reverse() };
  },
  ...behind("releases", {
    "POST /client-errors resolve": ({ desk, text }) => void faults(desk.state).delete(text("code")),
    "POST /client-errors clear": ({ desk }) => faults(desk.state).clear(),
  }),
};
