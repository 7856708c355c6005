/*
 * Lets staff bring people back to their accounts: find the account, compare what somebody claims
 * with the residence on record, lead another e-mail to it, or correct its names and residence. The
 * links map ties this together: link-email and unlink write it, search shows it, and accountBehind
 * reads it to settle which account a sign-in opens. Each write gets its account from touchable and
 * ends with an entry in the staff log.
 */
import type { Claim, ClaimMatch, RecoveryResult } from "../../../../src/admin/panel/recovery/records";
import { countryByCode } from "../../../../src/core/countries";
import { searchText } from "../../../../src/core/searchText";
import type { Residence } from "../../../../src/people/profile/residence";
import { type Endpoints, refuse, type Sentence } from "../../call";
import { touchable } from "../../people";
import { behind, log } from "../../staff";
import { type Account, records, type State } from "../../state";
import { checkName } from "../account";
import { silence } from "../push";
import { homes } from "../residence";

const MOST_FOUND = 10;

/** By account, the address that leads to it in place of its own. */
const links = records<State, Map<string, string>>(() => new Map());

/** The account that somebody gets into who signs in as this one; nothing when its address leads nowhere any more. */
export function accountBehind(state: State, signedIn: Account): Account | undefined {
  // A link goes before the account's own address. If A is linked to the address of B, signing in
  // as B opens A.
  const linked = [...links(state)].find(([, email]) => email === signedIn.email)?.[0];
  if (linked) return state.accounts.get(linked);
  // Once A has a link, its former address opens nothing, hence undefined. Without a link, people
  // get into the account they signed in as.
  return links(state).has(signedIn.id) ? undefined : signedIn;
}

/**
 * Each part has three outcomes: null when nothing was claimed, otherwise true or false. Null must
 * not be read as a mismatch.
 */
function matchOf(claim: Partial<Claim>, home: Residence): ClaimMatch {
  const isSame = (said: string | undefined, ...known: (string | undefined)[]) =>
    searchText(said) === "" ? null : known.some((one) => searchText(one) === searchText(said));
  // The residence keeps a country code, so a claim counts as the same whether it gives the code or
  // the country's name.
  return {
    country: isSame(claim.country, home.country, countryByCode(home.country)?.name),
    governorate: isSame(claim.governorate, home.governorate),
    city: isSame(claim.city, home.city),
  };
}

function find({ accounts }: State, linked: Map<string, string>, query: string): Account[] {
  const wanted = query.trim().toLowerCase().replace(/^@/, "");
  // Accounts without a username are never found.
  const people = [...accounts.values()].filter(({ username }) => username);
  const exact = people.filter(({ id, username, email }) =>
    [id, username, email, linked.get(id)].some((one) => one?.toLowerCase() === wanted),
  );
  // One exact hit hides all partial ones. Ids and linked addresses are compared whole only; the
  // partial search below looks at username and own e-mail.
  if (exact.length > 0) return exact;
  // The line break between the two keeps a one-line query from matching across the end of one and
  // the start of the other.
  return people.filter(({ username, email }) => `${username}\n${email}`.toLowerCase().includes(wanted));
}

export const endpoints: Endpoints = behind("recovery", {
  "POST /admin-recovery search": ({ desk: { state, now }, text, field }): { results: RecoveryResult[] } => {
    // Optional: without a claim the results carry no match at all.
    const claim = field("claim") as Partial<Claim> | undefined;
    if (text("q").trim().length < 3) refuse(400, "اكتب ثلاثة أحرف على الأقل.", "short-query");
    const found = find(state, links(state), text("q")).slice(0, MOST_FOUND);
    return {
      results: found.map((account) => {
        const { id, name, username = "", email, role, banned, createdAt, seenAt } = account;
        const residence = homes(account);
        return {
          ...{ id, name, username, email, role, createdAt, residence },
          linkedEmail: links(state).get(id),
          active: !banned,
          seenAt: Math.min(seenAt, now()),
          ...(claim && { match: matchOf(claim, residence) }),
        };
      }),
    };
  },

  "POST /admin-recovery link-email": (call) => {
    const { state } = call.desk;
    const account = touchable(call);
    // Lower case matters because accountBehind compares the stored address exactly.
    const email = call.text("email").trim().toLowerCase();
    if (!/^\S+@\S+\.\S+$/.test(email)) refuse(400, "هذا البريد غير صالح.", "bad-email");
    // An address is taken if some account is already linked to it, this one included, or if an
    // account with a username has it as its own. An account without a username doesn't stand in
    // the way.
    const isTaken =
      [...links(state).values()].includes(email) ||
      [...state.accounts.values()].some((other) => other.email === email && other.username);
    if (isTaken) refuse(409, "لهذا البريد حساب آخر.", "email-taken");
    // An account has one link at most; a new one replaces the old.
    links(state).set(account.id, email);
    silence(state, account.id);
    log(call, "recovery-link", `@${account.username}`);
  },

  "POST /admin-recovery unlink": (call) => {
    const account = touchable(call);
    // From here on accountBehind lets the account's own address in again. Without a link this
    // changes nothing, yet is logged.
    links(call.desk.state).delete(account.id);
    silence(call.desk.state, account.id);
    log(call, "recovery-unlink", `@${account.username}`);
  },

  "POST /admin-recovery update-data": (call) => {
    const { desk, text } = call;
    const account = touchable(call);
    // Comes before the residence is written, so if checkName throws, nothing has changed yet.
    Object.assign(account, checkName(desk.state, account, text("name"), text("username")));
    const home = { country: text("resCountry"), governorate: text("governorate"), city: text("city") };
    // Overwrites these three parts in the stored residence and leaves others alone.
    Object.assign(homes(account), home);
    log(call, "recovery-update", `@${account.username}`);
  },
});

export const sentences: Sentence[] = [
  [
    "انتقل هذا الحساب إلى بريد آخر.",
    "This account has moved to another e-mail.",
    "Bu hesap başka bir e-postaya taşındı.",
  ],
  ["اكتب ثلاثة أحرف على الأقل.", "Write at least three letters.", "En az üç harf yaz."],
  ["هذا البريد غير صالح.", "This e-mail isn't valid.", "Bu e-posta geçerli değil."],
  ["لهذا البريد حساب آخر.", "This e-mail has another account.", "Bu e-postanın başka bir hesabı var."],
];
