import type { SocialGraph } from "../../../src/core/records";
import { type Call, type Endpoints, refuse, type Sentence } from "../call";
import { accountOf, areFriends, friendsOf, hasAsked, hasBlocked, personCard } from "../people";
import { type Account, pairOf, type State } from "../state";
import { endHelp, helps, sideOf } from "./assist/help";
import { endCall, placedCalls } from "./calls/placed";
import { stopPlaces } from "./responses";

/** The person whom a social action is about. */
function targetOf({ desk, me, text }: Call): Account {
  const target = accountOf(desk.state, text("target"));
  return target === me ? refuse(400, "لا يمكنك إضافة نفسك.", "self") : target;
}

function dropRequests({ desk: { state } }: Call, one: string, other: string): void {
  state.requests = state.requests.filter(({ from, to }) => pairOf(from, to) !== pairOf(one, other));
}

/** Who is no friend any more doesn't go on seeing where the other is. */
function part({ desk, me }: Call, other: Account): void {
  const pair = pairOf(me.id, other.id);
  desk.state.friends.delete(pair);
  const chat = desk.state.chats.get(`dm:${pair}`);
  if (chat) stopPlaces(chat, desk.now());
}

/** What the two are in together ends with a block. */
function hangUp({ desk, me }: Call, other: Account): void {
  for (const call of placedCalls(desk.state))
    if (!call.endedAt && pairOf(call.caller, call.callee) === pairOf(me.id, other.id)) endCall(desk, call);
  for (const help of helps(desk.state))
    if (sideOf(help, me.id) && sideOf(help, other.id))
      endHelp(desk, help, { endReason: "ended-by-user", endedBy: me.id });
}

const tellBoth = ({ desk, me }: Call, other: Account) => desk.tell([me.id, other.id], { t: "social" });

/** Whether the two have already decided about each other. */
const isSettled = (state: State, me: string, other: string) =>
  areFriends(state, me, other) ||
  [
    [me, other],
    [other, me],
  ].some(([one = "", two = ""]) => hasAsked(state, one, two) || hasBlocked(state, one, two));

export const endpoints: Endpoints = {
  "GET /social": ({ desk, me }): SocialGraph => {
    const { state } = desk;
    const card = (id: string) => personCard(desk, accountOf(state, id));
    const sent = state.requests.filter(({ from }) => from === me.id);
    return {
      friends: friendsOf(state, me.id).map((friend) => personCard(desk, friend)),
      requests: state.requests.filter(({ to }) => to === me.id).map(({ from }) => card(from)),
      pending: sent.map(({ to }) => to),
      added: sent.map(({ to }) => card(to)),
      suggestMe: me.suggestMe,
    };
  },

  "POST /social request": (call) => {
    const { desk, me } = call;
    const target = targetOf(call);
    if (hasBlocked(desk.state, target.id, me.id)) refuse(403, "لا يمكنك إضافة هذا الشخص.", "blocked");
    if (areFriends(desk.state, me.id, target.id)) return { state: "friends" };
    if (hasAsked(desk.state, target.id, me.id)) {
      dropRequests(call, me.id, target.id);
      desk.state.friends.add(pairOf(me.id, target.id));
      tellBoth(call, target);
      return { state: "friends" };
    }
    if (!hasAsked(desk.state, me.id, target.id)) {
      desk.state.requests.push({ from: me.id, to: target.id, at: desk.now() });
      tellBoth(call, target);
    }
    return { state: "added" };
  },

  "POST /social accept": (call) => {
    const { desk, me } = call;
    const target = targetOf(call);
    // The answer to the first try was lost.
    if (areFriends(desk.state, me.id, target.id)) return;
    if (!hasAsked(desk.state, target.id, me.id)) refuse(409, "سُحب طلب الإضافة.", "gone");
    dropRequests(call, me.id, target.id);
    desk.state.friends.add(pairOf(me.id, target.id));
    tellBoth(call, target);
  },

  "POST /social reject": (call) => {
    const target = targetOf(call);
    dropRequests(call, call.me.id, target.id);
    tellBoth(call, target);
  },

  /** Ends a friendship, or takes back one's own request. */
  "POST /social remove": (call) => {
    const target = targetOf(call);
    dropRequests(call, call.me.id, target.id);
    part(call, target);
    tellBoth(call, target);
  },

  "POST /social block": (call) => {
    const { state } = call.desk;
    const target = targetOf(call);
    if (!hasBlocked(state, call.me.id, target.id)) state.blocks.push({ by: call.me.id, whom: target.id });
    dropRequests(call, call.me.id, target.id);
    part(call, target);
    hangUp(call, target);
    tellBoth(call, target);
  },

  "POST /social unblock": (call) => {
    const { state } = call.desk;
    const target = targetOf(call);
    state.blocks = state.blocks.filter(({ by, whom }) => by !== call.me.id || whom !== target.id);
  },

  "POST /social blocked-list": ({ desk: { state }, me }) => {
    const blocked = state.blocks.filter(({ by }) => by === me.id).map(({ whom }) => accountOf(state, whom));
    return { blocked: blocked.map(({ id, name, username }) => ({ id, name, username })) };
  },

  /** Friends of friends who want to be found, those with most friends in common first. */
  "POST /social suggestions": ({ desk, me }) => {
    const { state } = desk;
    const mine = friendsOf(state, me.id);
    const isOpen = ({ id, username, suggestMe, banned }: Account) =>
      id !== me.id && username !== undefined && suggestMe && !banned && !isSettled(state, me.id, id);
    const suggestions = [...state.accounts.values()].filter(isOpen).map((person) => {
      const mutual = mine.filter((friend) => areFriends(state, friend.id, person.id)).length;
      return { ...personCard(desk, person), mutual };
    });
    const known = suggestions.filter(({ mutual }) => mutual > 0);
    return { suggestions: known.sort((one, other) => other.mutual - one.mutual) };
  },

  "POST /social suggest-me": ({ me, field }) => {
    me.suggestMe = field("on") === true;
  },

  "GET /contacts": ({ desk, me, text }) => {
    const name = text("username").toLowerCase();
    const found = [...desk.state.accounts.values()].find(({ id, username }) => id === text("id") || username === name);
    const isHidden = !found?.username || found.banned || hasBlocked(desk.state, found.id, me.id);
    return { contact: isHidden ? null : personCard(desk, found) };
  },
};

export const sentences: Sentence[] = [
  ["سُحب طلب الإضافة.", "This friend request was withdrawn.", "Bu arkadaşlık isteği geri çekildi."],
  ["لا يمكنك إضافة نفسك.", "You can't add yourself.", "Kendini ekleyemezsin."],
  ["لا يمكنك إضافة هذا الشخص.", "You can't add this person.", "Bu kişiyi ekleyemezsin."],
];
