/*
 * Turns a table of people, keyed by user name, into the accounts a server starts with. Everything
 * about time is given as a distance and subtracted from `now`, so the town looks equally fresh
 * whenever it is seeded. Ids are made from user names in one place, and the other seeds use the
 * same function to point at these people.
 */
import type { AccountRole, CallPolicy } from "../../../src/core/records";
import { DAY_MS, MINUTE_MS } from "../spans";
import { type Account, newAccount } from "../state";

/**
 * What is missing here gets its default in seedPeople: the role "member", calls from "friends", no
 * age.
 */
interface Start {
  name: string;
  country: string;
  bio: string;
  age?: number;
  /** a file of `pictures/` */
  picture?: string;
  /** minutes since the last sign of life; always about when missing */
  away?: number;
  /** days since they joined; long ago when missing */
  joined?: number;
  busy?: true;
  calls?: CallPolicy;
  role?: AccountRole;
}

/** By user name. */
export const people: Record<string, Start> = {
  sara: {
    name: "سارة العلي",
    country: "SY",
    bio: "مصممة. قهوة سادة وصباحات طويلة.",
    age: 27,
    picture: "moon",
  },
  ahmad: {
    name: "أحمد منصور",
    country: "JO",
    bio: "أكتب برامج وأطبخ مقلوبة.",
    age: 29,
    picture: "mount",
  },
  layla: { name: "ليلى خوري", country: "LB", bio: "Flowers, books & sea ☀️", age: 25, picture: "flower" },
  omar: { name: "عمر حداد", country: "SY", bio: "مفاتيح البيت عند أبو يزن", picture: "coffee", busy: true },
  souad: { name: "سعاد العلي", country: "SY", bio: "", picture: "jasmine", away: 42, calls: "everyone" },
  yazan: { name: "يزن درويش", country: "DE", bio: "برلين، بتوقيت الشام", age: 31, away: 9 * 60 },
  heba: { name: "هبة سلّوم", country: "SY", bio: "سنة رابعة صيدلة", age: 22, away: 3 },
  maher: { name: "ماهر الأتاسي", country: "AE", bio: "", picture: "dunes", away: 2 * 24 * 60, calls: "nobody" },
  rana_q: { name: "رنا القاسم", country: "SA", bio: "طالبة طب أسنان", age: 23, joined: 5 },
  tariq: { name: "طارق بن يوسف", country: "MA", bio: "عود وكمنجة", away: 25, joined: 12 },
  abeer: { name: "عبير نصّار", country: "SY", bio: "أغني كل ليلة", picture: "jasmine", age: 34, joined: 9 },
  adnan: { name: "عدنان الحلبي", country: "SY", bio: "عود منذ ١٩٩٨", age: 51, joined: 9 },
  adel: { name: "عادل صبّاغ", country: "EG", bio: "", joined: 2 },
  zaid: { name: "زيد الخطيب", country: "SY", bio: "إدارة زورفا", role: "owner" },
  mazen: { name: "مازن القباني", country: "SY", bio: "", role: "director", away: 18 },
  layan: { name: "ليان الشامي", country: "SY", bio: "", role: "deputy", away: 4 },
  ayoubi: { name: "نور الدين الأيوبي", country: "SY", bio: "", role: "admin" },
  shihabi: { name: "عبد الرحمن الشهابي", country: "JO", bio: "", role: "moderator", away: 3 * 24 * 60 },
  dana: { name: "دانا قباني", country: "LB", bio: "", role: "support_lead" },
  rami: { name: "رامي الأسعد", country: "SY", bio: "", role: "support", away: 55 },
  samer: { name: "سامر غانم", country: "TR", bio: "", away: 5 * 24 * 60 },
};

/** Someone who signs in for the first time, and has no profile yet. */
export const newcomer = { id: "user-nour", email: "nour.haddad@gmail.com", name: "نور حداد" };

/**
 * Makes the id without looking whether such a person exists, so a mistyped name shows up later, as
 * an account that can't be found.
 */
export const idOf = (username: string) => `user-${username}`;

export function seedPeople(now: number): Map<string, Account> {
  const accounts = new Map<string, Account>();
  for (const [username, start] of Object.entries(people)) {
    // Without `joined` an account is 400 days old, which is older than the security entry below.
    const { joined = 400 } = start;
    const account = newAccount(idOf(username), `${username}@gmail.com`, start.name, now - joined * DAY_MS);
    const { country, bio, age = null, picture, away, busy, calls = "friends", role = "member" } = start;
    Object.assign(account, { username, countryCode: country, bio, age, callPolicy: calls, role });
    // An endless time means busy until it is changed, 0 means not busy.
    account.busyUntil = busy ? Number.POSITIVE_INFINITY : 0;
    // Compared with undefined so that 0 would still be a real time. Souad, away for 42 minutes,
    // was last seen at now minus 2,520,000 ms; Sara, who has no `away`, is seen later than any
    // clock can say.
    account.seenAt = away === undefined ? Number.POSITIVE_INFINITY : now - away * MINUTE_MS;
    // The id has to be a key in files.ts: "moon" becomes "picture-moon".
    if (picture) account.picture = { file: `picture-${picture}`, version: 1 };
    account.devices = [{ id: `tablet-${username}`, label: "SM-X200", seenAt: now - 6 * DAY_MS, revokedAt: 0 }];
    account.securityLog = [{ kind: "new-device", at: now - 30 * DAY_MS }];
    accounts.set(account.id, account);
  }
  // Added outside the loop, so none of the profile fields, devices or log entries above are set
  // for them.
  accounts.set(newcomer.id, newAccount(newcomer.id, newcomer.email, newcomer.name, now));
  const samer = accounts.get(idOf("samer"));
  // The ban is the text of its reason, and is set afterwards because the table has no field for
  // it.
  if (samer) samer.banned = "أُوقف حسابك بسبب رسائل مزعجة متكررة.";
  return accounts;
}
