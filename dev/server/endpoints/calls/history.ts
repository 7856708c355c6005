/*
 * Shows people their ended calls and lets two friends arrange to talk after a missed one. The
 * caller opens a request, each side shares for how long they are free, and the request is ready
 * while both times still run. All routes start from `pastCalls`; those for callbacks narrow it
 * further with `callbackCalls`. A request therefore drops out of reach once its call is a day old
 * or the friendship ends, even though its entry in `callbacks` remains.
 */
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { accountOf, areFriends, personCard } from "../../people";
import { DAY_MS, MINUTE_MS } from "../../spans";
import { records, type State } from "../../state";
import { newCall, otherSide, type PlacedCall, placedCalls, resultOf } from "./placed";

const SHARE_MINUTES = [5, 15, 30];

/** Two people who want to talk once both are free: until when each has said to be so, by the id of the call they missed. */
const callbacks = records<State, Map<string, { freeUntil: Map<string, number> }>>(() => new Map());

/** The calls that the conversations tell of. */
export function seed({ state, newId }: Town): void {
  for (const { scope, members, messages } of state.chats.values())
    for (const { payload, sender, created_at } of messages) {
      // The sender of the row is the caller, so the other member is the one who was called.
      const callee = [...members.keys()].find((id) => id !== sender);
      if (scope !== "dm" || payload?.type !== "call" || !callee) continue;
      // The row holds seconds and is taken as written at the end of the call. With a duration of
      // 120, the call was placed 120000 ms before `created_at`.
      const lasted = (payload.duration ?? 0) * 1000;
      const call = newCall({ id: newId(), caller: sender, callee, mode: payload.mode, placedAt: created_at - lasted });
      // Only these two are kept, as `resultOf` works out "missed" and "completed" from
      // `acceptedAt`.
      const outcome = payload.outcome === "busy" || payload.outcome === "declined" ? payload.outcome : undefined;
      // Set to the start of the call, so that `resultOf` gives the same duration as the row: 120
      // seconds in, 120 out.
      const acceptedAt = payload.outcome === "completed" ? call.placedAt : 0;
      placedCalls(state).push(Object.assign(call, { outcome, acceptedAt, endedAt: created_at }));
    }
  // The loop goes chat by chat, but the list has to be oldest first: `pastCalls` only reverses it.
  placedCalls(state).sort((one, other) => one.placedAt - other.placedAt);
}

/** The person's calls that are over, newest first. */
function pastCalls({ desk: { state }, me }: Call): PlacedCall[] {
  // Filtering makes a new array, so `reverse` leaves the stored order alone. Calls with a deleted
  // account are left out, since a peer is looked up for each one shown.
  return placedCalls(state)
    .filter((call) => call.endedAt && (call.caller === me.id || call.callee === me.id))
    .filter((call) => state.accounts.has(otherSide(call, me.id)))
    .reverse();
}

/** The missed calls of one day after which two friends may let each other know when they are free. */
const callbackCalls = (call: Call) =>
  pastCalls(call).filter((past) => {
    const isRecent = call.desk.now() - past.placedAt < DAY_MS;
    return isRecent && !past.acceptedAt && areFriends(call.desk.state, past.caller, past.callee);
  });

function callbackOf(call: Call) {
  const id = call.text("callId");
  // The call must still qualify and a request for it must be open; if either fails, the answer is
  // the same 404.
  const open = callbackCalls(call).some((past) => past.id === id) && callbacks(call.desk.state).get(id);
  return open || refuse(404, "هذا الطلب لم يعد قائماً.", "not-found");
}

export const endpoints: Endpoints = {
  "POST /calls history": (call) => {
    // Hiding affects this list only. A hidden call can still be used for a callback.
    const shown = pastCalls(call).filter(({ hiddenFrom }) => !hiddenFrom.has(call.me.id));
    return {
      calls: shown.map((past) => {
        const { type: _, ...result } = resultOf(past);
        const peer = personCard(call.desk, accountOf(call.desk.state, otherSide(past, call.me.id)));
        return {
          id: past.id,
          peer,
          at: past.placedAt,
          direction: past.caller === call.me.id ? "out" : "in",
          ...result,
        };
      }),
    };
  },

  "POST /calls hide-calls": (call) => {
    const ids = call.field("ids");
    // Without a list of ids the whole history is hidden; an empty list hides nothing. The other
    // person still sees the calls.
    for (const { id, hiddenFrom } of pastCalls(call))
      if (!Array.isArray(ids) || ids.includes(id)) hiddenFrom.add(call.me.id);
  },

  "POST /calls callback-list": (call) => {
    const { desk, me } = call;
    const nameOf = (past: PlacedCall) => accountOf(desk.state, otherSide(past, me.id)).name;
    // Nothing shared counts as 0, which is past. A time that has run out needs no clearing away.
    const isFree = (id: string, who: string) => (callbacks(desk.state).get(id)?.freeUntil.get(who) ?? 0) > desk.now();
    const all = callbackCalls(call);
    const open = all.filter(({ id }) => callbacks(desk.state).has(id));
    // Collected by person and not by call, so a friend with an open request isn't offered again
    // for another missed call.
    const asked = new Set(open.map((past) => otherSide(past, me.id)));
    const unanswered = all.filter(({ caller, callee }) => caller === me.id && !asked.has(callee));
    // Keeps one call for each friend. The list is newest first, so the first one found is the
    // latest.
    const candidates = unanswered.filter(
      (past, index) => unanswered.findIndex(({ callee }) => callee === past.callee) === index,
    );
    return {
      requests: open.map((past) => {
        const { id, caller, callee } = past;
        // `ready` needs both people to be free right now, while `shared` below tells only of the
        // one who asks.
        const ready = isFree(id, caller) && isFree(id, callee);
        return { id, peerName: nameOf(past), ready, shared: isFree(id, me.id) };
      }),
      candidates: candidates.map((past) => ({ id: past.id, peerName: nameOf(past), callAt: past.placedAt })),
    };
  },

  "POST /calls callback-open": (call) => {
    const id = call.text("callId");
    // Only the caller can open a request; the person who missed the call can then share and
    // revoke.
    if (!callbackCalls(call).some((past) => past.id === id && past.caller === call.me.id))
      refuse(409, "لا يمكن طلب تنبيه لهذه المكالمة.", "bad-call");
    const all = callbacks(call.desk.state);
    // Opening it a second time must not wipe the times that were already shared.
    if (!all.has(id)) all.set(id, { freeUntil: new Map() });
  },

  "POST /calls callback-share": (call) => {
    const minutes = call.number("minutes");
    if (!SHARE_MINUTES.includes(minutes)) refuse(400, "مدة غير معروفة.", "bad-minutes");
    // Sharing again replaces the earlier time: 5 minutes after 30 leaves 5 from now.
    callbackOf(call).freeUntil.set(call.me.id, call.desk.now() + minutes * MINUTE_MS);
  },

  "POST /calls callback-revoke": (call) => {
    // Called for its check alone: it refuses unless the request is open and the call belongs to
    // the person who asks. Either of the two may revoke, and that drops the times of both.
    callbackOf(call);
    callbacks(call.desk.state).delete(call.text("callId"));
  },
};

export const sentences: Sentence[] = [
  ["لا يمكن طلب تنبيه لهذه المكالمة.", "You can't ask to be told for this call.", "Bu arama için bildirim istenemez."],
  ["مدة غير معروفة.", "Unknown duration.", "Bilinmeyen süre."],
  ["هذا الطلب لم يعد قائماً.", "This request is no longer open.", "Bu istek artık açık değil."],
];
