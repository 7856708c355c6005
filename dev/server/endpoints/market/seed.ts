/*
 * Fills a new town's market with apps, a log, flags and one ban, so that the shop and the
 * moderation desk have something to show. Most of an app's fields come from defaults in seed, and
 * the table states only what differs. The log and the flags are written directly, without note, so
 * neither produces the other and they have to be kept in agreement by hand. Times count back from
 * the town's now.
 */
import { readFileSync } from "node:fs";
import type { Town } from "../../families";
import { idOf } from "../../seed/people";
import { DAY_MS, MINUTE_MS } from "../../spans";
import { digestOf } from "../files";
import { flagLabel, type StoredApp, shelf } from "./shelf";

const MB = 1_048_576;

/** An archive without anything inside, which is how the smallest package begins and ends. */
const EMPTY_PACKAGE = Buffer.concat([Buffer.from("PK\x05\x06"), Buffer.alloc(18)]);

/**
 * Read at once and relative to this module; an app in the table without a picture of its key's
 * name makes seeding fail.
 */
const icon = (name: string) => readFileSync(new URL(`../../seed/pictures/app-${name}.webp`, import.meta.url));

/**
 * What an app must state for itself; the rest may be left to the defaults in seed.
 */
type Start = Partial<StoredApp> & Pick<StoredApp, "name" | "category" | "description" | "size">;

/**
 * The key becomes part of the id and of the icon's file name: "dice" gives "app-dice" and
 * app-dice.webp. An ownerId makes it a community app, and a review makes it a draft. The size is
 * only what the card shows, as the file behind each app is the same empty archive.
 */
const APPS: Record<string, Start> = {
  dice: {
    name: "طاولة الزهر",
    kind: "game",
    category: "ألغاز",
    description: "محبوسة وفرنجية وإفرنجي، وحدك أو مع من يجلس بجانبك.",
    size: 18 * MB,
    downloads: 9302,
    version: "2.4.0",
  },
  weather: {
    name: "طقس الشام",
    category: "أدوات",
    description: "طقس مدينتك ساعة بساعة، مع تنبيه قبل المطر.",
    size: 8.4 * MB,
    downloads: 4210,
    version: "1.9.2",
  },
  race: {
    name: "سباق الرمال",
    kind: "game",
    category: "سباق",
    description: "ثماني حلبات في البادية، وسيارة تصلحها بنفسك.",
    size: 42 * MB,
    downloads: 3874,
    version: "1.3.0",
  },
  book: {
    name: "رفّ الكتب",
    category: "تعليم",
    description: "كتب عربية مجانية تُقرأ بلا إنترنت.",
    size: 12 * MB,
    downloads: 1956,
    version: "3.0.1",
    access: "restricted",
    allowed: new Set(["zaid", "sara", "omar", "heba"].map(idOf)),
  },
  moon: {
    name: "مواقيت حلب",
    category: "أدوات",
    description: "مواقيت الصلاة في حلب وريفها، بلا إعلانات وبلا إنترنت. ينبّهك قبل الأذان بالدقائق التي تختارها.",
    size: 6.7 * MB,
    downloads: 88,
    version: "1.2.0",
    package: "sy.ramias.mawaqit",
    ownerId: idOf("rami"),
  },
  ledger: {
    name: "دفتر الحساب",
    category: "إنتاجية",
    description: "دفتر ديون الدكان: من أخذ ومن دفع، بلا حساب ولا إنترنت.",
    size: 5.2 * MB,
    version: "0.9",
    package: "sy.dana.ledger",
    ownerId: idOf("dana"),
    review: "pending",
  },
  words: {
    name: "كلمات متقاطعة",
    kind: "game",
    category: "ألغاز",
    description: "كلمات متقاطعة جديدة كل صباح.",
    size: 9.1 * MB,
    ownerId: idOf("yazan"),
    review: "pending",
  },
};

/** Minutes ago, who, what, and with which app. */
const EVENTS: [number, string, string, string?][] = [
  [19, "adel", "denied-flood", "dice"],
  [19, "adel", "flag"],
  [20, "sara", "download", "book"],
  [48, "rami", "approved", "moon"],
  [62, "adnan", "upload-refused"],
  [90, "dana", "upload", "ledger"],
  [125, "omar", "download", "race"],
  [160, "maher", "ban"],
  [300, "yazan", "upload", "words"],
];

export function seed({ state, now }: Town): void {
  const market = shelf(state);
  // Order matters: the defaults come first, the app's own values replace them, and `allowed` comes
  // last. It is a new Set each time, because the desk adds and removes people in it and would
  // otherwise change the table itself for the next town. Thus "moon" has an owner but no review
  // and ends up as a published community app, while "ledger" is a pending draft.
  market.apps = Object.entries(APPS).map(([id, start]) => ({
    id: `app-${id}`,
    kind: "app",
    store: start.ownerId ? "community" : "official",
    downloads: 0,
    sha256: digestOf(EMPTY_PACKAGE),
    updatedAt: now - DAY_MS,
    access: "public",
    review: "approved",
    state: start.review ? "draft" : "published",
    ownerId: idOf("zaid"),
    file: EMPTY_PACKAGE,
    icon: icon(id),
    ...start,
    allowed: new Set(start.allowed),
  }));
  // The table is already newest first, as the shelf requires; an entry without an app gets no
  // appId at all.
  market.events = EVENTS.map(([minutes, who, kind, app], index) => ({
    id: `market-event-${index}`,
    at: now - minutes * MINUTE_MS,
    userId: idOf(who),
    kind,
    ...(app && { appId: `app-${app}` }),
  }));
  // The hits are set freely: 64 here, although the log holds a single "denied-flood".
  market.flags = [
    { userId: idOf("adel"), reason: "denied-flood", hits: 64, lastAt: now - 19 * MINUTE_MS },
    { userId: idOf("adnan"), reason: "upload-refused", hits: 9, lastAt: now - 62 * MINUTE_MS },
  ].map((flag) => ({ ...flag, label: flagLabel(flag.reason) }));
  // Only downloads are barred, so this person can still upload.
  market.bans.set(idOf("maher"), { scope: "download", reason: "تنزيلات كثيرة" });
}
