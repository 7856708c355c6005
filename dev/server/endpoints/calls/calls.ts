/*
 * Takes a call between two people from ringing to its end. "start" stores it with the caller's
 * offer, "accept" adds the answer, and both phones fetch these by asking `GET /calls` with the id,
 * which also shows that they are still there. The state lies in two times: `acceptedAt` and
 * `endedAt` are 0 until they happen. Calls are closed through `endCall`, which also writes the row
 * in the chat and tells both sides, and `due` closes those that nobody ends.
 */
import type { CallRecord } from "../../../../src/calls/records";
import type { CallMode } from "../../../../src/core/records";
import { type Call, type Desk, type Endpoints, phoneOf, refuse, type Sentence } from "../../call";
import { accountOf, areApart, areFriends, personCard } from "../../people";
import { MINUTE_MS } from "../../spans";
import type { Account, State } from "../../state";
import { iceServers } from "../admin/services";
import { roomWith, seeOut } from "../rooms/room";
import { endCall, newCall, otherSide, type PlacedCall, placedCalls, tellBoth } from "./placed";

const RING_MS = 60_000;
/** A phone in a call that is silent for so long is gone. */
const SILENCE_MS = 30_000;

/**
 * Calls that still ring count as live too, for the caller and for the person called.
 */
const liveCallsOf = (state: State, account: string) =>
  placedCalls(state).filter(({ caller, callee, endedAt }) => !endedAt && (caller === account || callee === account));

/** Nobody's phone rings for ever, and nobody talks to one that is gone. */
export function due(desk: Desk): void {
  const since = (time: number) => desk.now() - time;
  for (const call of placedCalls(desk.state)) {
    if (call.endedAt) continue;
    // One silent phone is enough, even if the other still asks.
    const isSilent = [...call.phones.values()].some(({ askedAt }) => since(askedAt) >= SILENCE_MS);
    // While it rings, only the ringing time counts, and silence doesn't matter until somebody has
    // accepted. No outcome is passed, so an unanswered call is recorded as missed and an accepted
    // one as completed.
    if (call.acceptedAt ? isSilent : since(call.placedAt) >= RING_MS) endCall(desk, call);
  }
}

/** This phone is in the call, and there. */
const join = (request: Call, { phones }: PlacedCall) =>
  phones.set(request.me.id, { id: phoneOf(request), askedAt: request.desk.now() });

/** Who begins to talk here leaves the voice room on another phone. The one on this phone the app leaves itself. */
function leaveOtherRoom(request: Call): void {
  const { desk, me } = request;
  const room = roomWith(desk.state, me.id);
  if (room && room.guests.get(me.id)?.phone !== phoneOf(request)) seeOut(desk, room, me.id, "left");
}

/**
 * Compares the phone and not just the person, so a second device of the same account is not in the
 * call.
 */
const isIn = (request: Call, { phones }: PlacedCall) => phones.get(request.me.id)?.id === phoneOf(request);

export function forget(desk: Desk, account: string): void {
  for (const call of liveCallsOf(desk.state, account)) endCall(desk, call);
}

function record({ desk, me }: Call, call: PlacedCall): CallRecord {
  const { id, mode, offer, answer, delivered, outcome, acceptedAt, endedAt } = call;
  // `endedAt` is tested first, because an ended call keeps its `acceptedAt`.
  const status = endedAt ? "ended" : acceptedAt ? "accepted" : "ringing";
  const peer = personCard(desk, accountOf(desk.state, otherSide(call, me.id)));
  return { id, peer, incoming: call.callee === me.id, status, mode, offer, answer, delivered, outcome };
}

/**
 * The call with the id of the request, for either of its two people. An unknown id gives 404,
 * somebody else's call 403.
 */
function callOf({ desk, me, text }: Call): PlacedCall {
  const call = placedCalls(desk.state).find(({ id }) => id === text("id"));
  if (!call) return refuse(404, "هذه المكالمة غير موجودة.", "not-found");
  return [call.caller, call.callee].includes(me.id) ? call : refuse(403, "هذه ليست مكالمتك.", "forbidden");
}

/** A call that still waits for an answer of the person who asks. */
function ringingCallOf(call: Call): PlacedCall {
  const found = callOf(call);
  if (found.callee !== call.me.id) refuse(403, "هذه ليست مكالمتك.", "forbidden");
  // Also stops a second phone from accepting a call that the first one has already taken.
  return found.acceptedAt || found.endedAt ? refuse(409, "لم تعد المكالمة ترن.", "over") : found;
}

/** Whoever has placed or taken a call is rung on no other device either. */
const isInCall = (state: State, account: string) =>
  liveCallsOf(state, account).some(({ phones }) => phones.has(account));

/**
 * Throws if `me` may not ring `target`. The first two cases get the same answer, so the caller
 * can't tell a closed line from a block between the two.
 */
function checkMayRing(state: State, me: Account, target: Account): void {
  if (target.callPolicy === "nobody" || areApart(state, me.id, target.id))
    refuse(403, "لا يمكنك الاتصال بهذا الشخص.", "call-policy");
  if (target.callPolicy === "friends" && !areFriends(state, me.id, target.id))
    refuse(403, "يستقبل هذا الشخص مكالمات أصدقائه فقط.", "call-policy");
}

export const endpoints: Endpoints = {
  "GET /calls/config": (call) => ({ audio: true, video: true, iceServers: iceServers(call) }),

  /** Nothing here can wake a phone, so `push` never promises it. */
  "GET /calls": (call) => {
    if (call.text("id")) {
      const found = callOf(call);
      // Only a phone that is already in the call renews its time. Other devices can look at the
      // call without joining it or keeping it alive.
      if (isIn(call, found)) join(call, found);
      return { call: record(call, found), push: false };
    }
    const live = liveCallsOf(call.desk.state, call.me.id);
    // A call that rings for this person comes before any other, so that it can be answered;
    // failing that, the newest one, as calls are stored oldest first.
    const current = live.find(({ callee, acceptedAt }) => callee === call.me.id && !acceptedAt) ?? live.at(-1);
    return { call: current ? record(call, current) : null, push: false };
  },

  "POST /calls start": (request) => {
    const { desk, me, text, field } = request;
    const { state } = desk;
    const target = accountOf(state, text("target"));
    const offer = field("offer") as RTCSessionDescriptionInit | undefined;
    if (target === me || offer?.type !== "offer" || !offer.sdp) refuse(400, "طلب اتصال غير مفهوم.", "bad-call");
    checkMayRing(state, me, target);
    // A call that is ringing for the caller counts as well, so it has to be answered or ended
    // first.
    if (liveCallsOf(state, me.id).length > 0) refuse(409, "أنت في مكالمة أخرى.", "self-busy");
    const mode: CallMode = text("mode") === "video" ? "video" : "audio";
    const call = newCall({ id: desk.newId(), caller: me.id, callee: target.id, mode, placedAt: desk.now() });
    // Stored even if the other side turns out to be busy, so that the caller can still ask for the
    // result by its id and the history has it.
    placedCalls(state).push(Object.assign(call, { offer }));
    // Puts the caller's phone into the call, which from now on makes the caller count as in a call
    // for others.
    join(request, call);
    leaveOtherRoom(request);
    // Somebody whose phone merely rings is not busy yet, since no phone of theirs has joined. The
    // caller gets an id in either case and reads "busy" from the call itself.
    if (target.busyUntil > desk.now() || isInCall(state, target.id)) endCall(desk, call, "busy");
    else tellBoth(desk, call);
    return { id: call.id };
  },

  "POST /calls accept": (call) => {
    const found = ringingCallOf(call);
    const answer = call.field("answer") as RTCSessionDescriptionInit | undefined;
    if (answer?.type !== "answer" || !answer.sdp) refuse(400, "طلب اتصال غير مفهوم.", "bad-call");
    Object.assign(found, { answer, acceptedAt: call.desk.now() });
    // Silence starts to count from here. A phone that last asked 40 seconds ago, while it rang,
    // would otherwise be over the limit of 30 and `due` would end the fresh call.
    for (const phone of found.phones.values()) phone.askedAt = call.desk.now();
    join(call, found);
    leaveOtherRoom(call);
    tellBoth(call.desk, found);
  },

  "POST /calls busy": (call) => endCall(call.desk, ringingCallOf(call), "busy"),

  "POST /calls delivered": (call) => {
    const found = ringingCallOf(call);
    // Several devices may report the same call; only the first report is passed on.
    if (found.delivered) return;
    found.delivered = true;
    tellBoth(call.desk, found);
  },

  "POST /calls end": (call) => {
    const found = callOf(call);
    if (found.endedAt) refuse(410, "انتهت المكالمة.", "over");
    // While it rings, any device of the two people may end it. Once accepted, only a phone that is
    // in it can, so a second device can't cut off the first.
    if (found.acceptedAt && !isIn(call, found)) refuse(403, "هذه المكالمة على هاتف آخر لك.", "elsewhere");
    // If the person called ends it before accepting, it is declined. If the caller does, no
    // outcome is set and it counts as missed.
    const isDeclined = !found.acceptedAt && found.callee === call.me.id;
    endCall(call.desk, found, isDeclined ? "declined" : undefined);
  },

  "POST /calls end-stuck": ({ desk, me }) => {
    // Doesn't ask which phone is in the call, so a call left open on a lost device can be cleared
    // from another one.
    for (const call of liveCallsOf(desk.state, me.id)) endCall(desk, call);
  },

  "POST /calls availability": ({ desk, me, field, number }) => {
    // Without a number of minutes, or with 0, it holds for 120. Anything but true for `busy` ends
    // it at once.
    me.busyUntil = field("busy") === true ? desk.now() + (number("minutes") || 120) * MINUTE_MS : 0;
  },
};

export const sentences: Sentence[] = [
  ["أنت في مكالمة أخرى.", "You're in another call.", "Başka bir görüşmedesin."],
  ["انتهت المكالمة.", "The call has ended.", "Görüşme sona erdi."],
  ["طلب اتصال غير مفهوم.", "This call request can't be read.", "Bu arama isteği okunamadı."],
  ["لا يمكنك الاتصال بهذا الشخص.", "You can't call this person.", "Bu kişiyi arayamazsın."],
  ["لم تعد المكالمة ترن.", "This call is no longer ringing.", "Bu arama artık çalmıyor."],
  ["هذه المكالمة غير موجودة.", "This call doesn't exist.", "Böyle bir görüşme yok."],
  ["هذه المكالمة على هاتف آخر لك.", "This call is on another phone of yours.", "Bu görüşme başka bir telefonunda."],
  ["هذه ليست مكالمتك.", "This isn't your call.", "Bu senin görüşmen değil."],
  [
    "يستقبل هذا الشخص مكالمات أصدقائه فقط.",
    "This person only takes calls from friends.",
    "Bu kişi yalnızca arkadaşlarından arama alıyor.",
  ],
];
