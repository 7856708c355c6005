import { ownFields } from "../../src/core/identity/profile";
import type { Person, ServerProfile } from "../../src/core/records";
import { type Call, type Desk, refuse } from "./call";
import { forbid, mayTouch, rightsOf } from "./staff";
import { type Account, pairOf, type State } from "./state";

/** So long after their last sign of life somebody counts as being there. */
export const ABOUT_MS = 120_000;

export const areFriends = (state: State, one: string, other: string) => state.friends.has(pairOf(one, other));

export const hasAsked = (state: State, from: string, to: string) =>
  state.requests.some((request) => request.from === from && request.to === to);

export const hasBlocked = (state: State, by: string, whom: string) =>
  state.blocks.some((block) => block.by === by && block.whom === whom);

/** One of them has blocked the other. */
export const areApart = (state: State, one: string, other: string) =>
  hasBlocked(state, one, other) || hasBlocked(state, other, one);

export const friendsOf = (state: State, id: string) =>
  [...state.accounts.values()].filter((account) => areFriends(state, id, account.id));

export function accountOf(state: State, id: string): Account {
  return state.accounts.get(id) ?? refuse(404, "هذا الحساب غير موجود.", "not-found");
}

/** Finds a person by user name, account id or the part of the e-mail address before the "@". */
export function findPerson(state: State, name: string): Account | undefined {
  return (
    state.accounts.get(name) ??
    [...state.accounts.values()].find(({ username, email }) => username === name || email.split("@")[0] === name)
  );
}

export const avatarUrl = ({ id, picture }: Account) => picture && `/api/avatar/${id}?v=${picture.version}`;

/** A person as others see them. */
export function personCard(desk: Desk, account: Account): Person {
  const isAbout = desk.isConnected(account.id) || desk.now() - account.seenAt < ABOUT_MS;
  return {
    id: account.id,
    name: account.name,
    username: account.username,
    avatarUrl: avatarUrl(account),
    frame: account.frame,
    countryCode: account.showCountry ? account.countryCode : undefined,
    online: isAbout && !account.hidePresence,
    busy: account.busyUntil > desk.now(),
    callPolicy: account.callPolicy,
    bio: account.bio,
    role: account.role,
    badges: account.badges,
    staffIdentity: account.staffIdentity,
  };
}

/** The account's own profile; nothing until the person has set one up. */
export function profileOf(desk: Desk, account: Account): ServerProfile | undefined {
  if (!account.username) return undefined;
  const { id, frame, email, createdAt, role } = account;
  const rights = rightsOf({ desk, me: account });
  const read = rights.has("tickets");
  return {
    ...ownFields(account),
    id,
    frame,
    email,
    createdAt,
    role,
    staffIdentity: account.staffIdentity,
    joinedAt: createdAt,
    avatarUrl: avatarUrl(account),
    adminPanel: rights.size > 0,
    ticketPowers: { read, reply: read, assign: rights.has("tickets.assign") },
    busy: account.busyUntil > desk.now(),
  };
}

/** The account that is meant, if one may do something to it. */
export function touchable(call: Call): Account {
  const account = accountOf(call.desk.state, call.text("id"));
  return mayTouch(call, account) ? account : forbid();
}
