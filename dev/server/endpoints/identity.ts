/*
 * Makes the card an account shows to others and finds a card by its number. The number isn't
 * stored but worked out from the account's id, so a lookup computes it for one account after
 * another until it matches. Style and tagline are kept apart from the account, in `looks`, and
 * merged in when cardOf() builds the card.
 */
import { createHash } from "node:crypto";
import { type Endpoints, refuse, type Sentence } from "../call";
import type { Town } from "../families";
import { accountOf, hasBlocked } from "../people";
import { idOf } from "../seed/people";
import { type Account, records } from "../state";

const STYLES = ["emerald", "night", "gold", "ocean", "rose", "sand"];
const MAX_TAGLINE = 40;

const looks = records<Account, { style: string; tagline: string }>(() => ({ style: "emerald", tagline: "" }));

export function seed({ state }: Town): void {
  const look = (who: string) => looks(accountOf(state, idOf(who)));
  Object.assign(look("sara"), { style: "rose", tagline: "من اللاذقية إلى كل مكان" });
  // Sets only the style; the tagline keeps its default.
  Object.assign(look("ahmad"), { style: "ocean" });
  Object.assign(look("layla"), { style: "sand", tagline: "ورد وبحر" });
}

/** The same eight digits for an account, always. */
const publicIdOf = ({ id }: Account) => {
  // Takes the first four bytes of the hash as a number and keeps its last eight digits:
  // 4,294,967,295 would give 94967295, and 1234 is padded to 00001234. Any change to this gives
  // people new numbers.
  const number = createHash("sha256").update(id).digest().readUInt32BE() % 100_000_000;
  return `ZV-${String(number).padStart(8, "0")}`;
};

function cardOf(account: Account) {
  const { id, name, username, bio, createdAt, picture } = account;
  // Fields are picked by name, so nothing else in the account gets into the card.
  const about = { userId: id, hasAvatar: picture !== undefined, name, username, bio };
  return { ...about, publicId: publicIdOf(account), since: createdAt, ...looks(account) };
}

export const endpoints: Endpoints = {
  "GET /identity": ({ me }) => ({ card: cardOf(me) }),

  "POST /identity style": ({ me, text }) => {
    if (!STYLES.includes(text("style"))) refuse(400, "شكل غير معروف.", "bad-style");
    const tagline = text("tagline").trim();
    // Measured after trimming, in UTF-16 units, so an emoji takes at least two in most cases.
    if (tagline.length > MAX_TAGLINE) refuse(400, "السطر طويل. الحد ٤٠ حرفاً.", "too-long");
    return Object.assign(looks(me), { style: text("style"), tagline });
  },

  "POST /identity lookup": ({ desk: { state }, me, text }) => {
    // People may type the number loosely: " zv-1234 5678" loses its prefix, then its dash and
    // space, and is compared as ZV-12345678. Bare digits work too.
    const digits = text("id")
      .replace(/^\s*ZV/i, "")
      .replace(/[\s-]/g, "");
    // Accounts without a username, or for which hasBlocked() holds, are passed over and look like
    // an unknown number.
    const found = [...state.accounts.values()].find(
      (account) => account.username && publicIdOf(account) === `ZV-${digits}` && !hasBlocked(state, account.id, me.id),
    );
    return found ? { card: cardOf(found) } : refuse(404, "لا بطاقة بهذا الرقم.", "not-found");
  },
};

export const sentences: Sentence[] = [
  ["السطر طويل. الحد ٤٠ حرفاً.", "The line is too long: 40 letters at most.", "Satır çok uzun: en fazla 40 harf."],
  ["شكل غير معروف.", "Unknown style.", "Bilinmeyen stil."],
  ["لا بطاقة بهذا الرقم.", "There's no card with this number.", "Bu numaralı bir kart yok."],
];
