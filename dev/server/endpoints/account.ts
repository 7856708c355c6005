/*
 * Lets people read and change their own profile and call policy, and delete their account. A
 * profile change passes through `checkName` before anything is stored, so a refusal leaves the
 * account as it was. Deletion also takes the account out of friendships, requests and chats, which
 * refer to it by id.
 */
import type { AllOwnFields } from "../../../src/core/identity/profile";
import { type Endpoints, refuse, type Sentence } from "../call";
import { profileOf } from "../people";
import { appSettings } from "../settings";
import type { Account, State } from "../state";

/**
 * Capitals don't match and nothing lowers them first, so "Sara" is refused where "sara" passes.
 */
const USERNAME = /^[a-z0-9_]{3,20}$/;

/** What somebody is called from now on, if they may be. */
export function checkName(state: State, account: Account, givenName: string, givenUsername: string) {
  // Trimmed before measuring, so " A " counts as one character and is refused. Callers should
  // store the returned values, not the given ones.
  const [name, username] = [givenName.trim(), givenUsername.trim()];
  if (name.length < 2 || name.length > 40) refuse(400, "اكتب اسماً من حرفين على الأقل.", "bad-name");
  if (!USERNAME.test(username)) refuse(400, "اسم المستخدم غير صالح.", "bad-username");
  // The account itself is skipped, or nobody could save a profile without changing their user
  // name.
  for (const other of state.accounts.values())
    if (other !== account && other.username === username) refuse(409, "اسم المستخدم محجوز.", "username-taken");
  return { name, username };
}

export const endpoints: Endpoints = {
  "GET /profile": ({ desk, me }) => ({ profile: profileOf(desk, me) }),

  "POST /profile": ({ desk, me, field, text }) => {
    // An account without a user name is still signing up; one that has it may edit even while
    // sign-up is stopped. A setting that is missing counts as open.
    const isOpen = me.username || appSettings(desk.state.settings).newAccounts !== false;
    if (!isOpen) refuse(403, "التسجيل الجديد متوقف مؤقتاً.", "accounts-off");
    // Taken raw, so that the type tells "not given" from "cleared": an empty country code or a
    // null age clears the old value.
    const [countryCode, showCountry, bio, age] = ["countryCode", "showCountry", "bio", "age"].map(field);
    // What isn't given stays as it is.
    const own: AllOwnFields = {
      ...checkName(desk.state, me, text("name"), text("username")),
      countryCode: typeof countryCode === "string" ? countryCode || undefined : me.countryCode,
      showCountry: typeof showCountry === "boolean" ? showCountry : me.showCountry,
      bio: typeof bio === "string" ? bio.slice(0, 200) : me.bio,
      age: age === null || typeof age === "number" ? age : me.age,
    };
    Object.assign(me, own);
    return { profile: profileOf(desk, me) };
  },

  "POST /account delete": ({ desk, me }) => {
    const { state } = desk;
    desk.forget(me.id);
    state.accounts.delete(me.id);
    // Split into whole ids, because a plain substring search would also hit an id that merely
    // begins with this one.
    state.friends = new Set([...state.friends].filter((pair) => !pair.split("~").includes(me.id)));
    state.requests = state.requests.filter(({ from, to }) => from !== me.id && to !== me.id);
    // A private chat goes altogether; groups and channels lose only the member, and the messages
    // stay. Deleting from a Map while looping over it is allowed.
    for (const [key, chat] of state.chats) {
      if (chat.scope === "dm" && chat.members.has(me.id)) state.chats.delete(key);
      chat.members.delete(me.id);
    }
  },

  "GET /call-policy": ({ me }) => ({ policy: me.callPolicy }),
  "POST /call-policy": ({ me, text }) => {
    const policy = text("policy");
    if (policy !== "friends" && policy !== "everyone" && policy !== "nobody") return refuse(400, "خيار غير معروف.");
    me.callPolicy = policy;
  },
};

export const sentences: Sentence[] = [
  ["التسجيل الجديد متوقف مؤقتاً.", "New accounts are stopped for now.", "Yeni hesap açma şimdilik durduruldu."],
  ["اسم المستخدم غير صالح.", "This username isn't valid.", "Bu kullanıcı adı geçerli değil."],
  ["اسم المستخدم محجوز.", "This username is taken.", "Bu kullanıcı adı alınmış."],
  ["خيار غير معروف.", "Unknown choice.", "Bilinmeyen seçenek."],
];
