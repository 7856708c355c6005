/*
 * Runs an invite scheme in which a person's code is computed from their account id and not stored.
 * The one thing kept is a map per state from guest to inviter and time, which seed fills,
 * redeeming adds to and forget trims. GET reads the map both ways: by inviter for those who joined
 * through the caller, by guest for whoever invited the caller. Redeeming recomputes the codes of
 * the accounts until one matches.
 */
import { createHash } from "node:crypto";
import { type Desk, type Endpoints, refuse, type Sentence } from "../call";
import type { Town } from "../families";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { DAY_MS } from "../spans";
import { type Account, records, type State } from "../state";

const REDEEM_MS = 14 * DAY_MS;
/**
 * Exactly 32 characters, so a byte modulo 32 picks each equally often; byte 200 gives index 8, the
 * J.
 */
const LETTERS = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

/** Who came through whom: by the id of the one who was invited. */
const invitations = records<State, Map<string, { inviter: string; at: number }>>(() => new Map());

export function seed({ state, now }: Town): void {
  const through = { sara: "layla", heba: "sara", rana_q: "sara", ahmad: "omar" };
  // The index spaces the dates out: 300, 220, 140 and 60 days before now.
  for (const [index, [guest, inviter]] of Object.entries(through).entries())
    invitations(state).set(idOf(guest), { inviter: idOf(inviter), at: now - (300 - 80 * index) * DAY_MS });
}

export function forget({ state }: Desk, account: string): void {
  // Only the entry as a guest goes. Those whom this account invited keep theirs, so they still
  // can't redeem a second time.
  invitations(state).delete(account);
}

const codeOf = ({ id }: Account) =>
  [...createHash("sha256").update(`invite ${id}`).digest().subarray(0, 8)].map((byte) => LETTERS[byte % 32]).join("");

/**
 * Once per account, and only while it is younger than 14 days; at exactly 14 days it is too late.
 */
const mayRedeem = ({ state, now }: Desk, { id, createdAt }: Account) =>
  !invitations(state).has(id) && now() - createdAt < REDEEM_MS;

export const endpoints: Endpoints = {
  "GET /invites": ({ desk, me }) => {
    const all = invitations(desk.state);
    const joined = [...all].flatMap(([guest, { inviter, at }]) => {
      const { id, name, username } = accountOf(desk.state, guest);
      return inviter === me.id ? { id, name, username, joinedAt: at } : [];
    });
    // Without an inviter the lookup falls back to an id of "", and invitedBy stays undefined when
    // no account is found.
    const inviter = desk.state.accounts.get(all.get(me.id)?.inviter ?? "");
    const invitedBy = inviter && { name: inviter.name, username: inviter.username };
    return { code: codeOf(me), count: joined.length, joined, invitedBy, canRedeem: mayRedeem(desk, me) };
  },

  "POST /invites redeem": ({ desk, me, text }) => {
    const inviter = [...desk.state.accounts.values()].find((account) => codeOf(account) === text("code"));
    if (!inviter) return refuse(404, "رمز الدعوة غير صحيح.", "not-found");
    if (inviter === me) refuse(400, "هذا رمزك أنت.", "self");
    if (!mayRedeem(desk, me)) refuse(409, "انتهت مهلة استخدام رمز دعوة، أو استخدمت رمزاً من قبل.", "too-late");
    invitations(desk.state).set(me.id, { inviter: inviter.id, at: desk.now() });
    return { inviter: { name: inviter.name, username: inviter.username } };
  },
};

export const sentences: Sentence[] = [
  [
    "انتهت مهلة استخدام رمز دعوة، أو استخدمت رمزاً من قبل.",
    "It's too late to use an invite code, or you've already used one.",
    "Davet kodu kullanma süresi doldu veya daha önce bir kod kullandın.",
  ],
  ["رمز الدعوة غير صحيح.", "This invite code is wrong.", "Davet kodu yanlış."],
  ["هذا رمزك أنت.", "This is your own code.", "Bu senin kendi kodun."],
];
