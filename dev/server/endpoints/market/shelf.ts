/*
 * Holds the market's state and the rules shared by the shop, the uploads and the desk. The other
 * market modules get the same live shelf from shelf(state) and change it in place. Two tests
 * decide who sees an app, and appCard strips what people shouldn't get. The log does double duty:
 * note writes to it, then counts its recent entries through countOf to decide whether somebody is
 * flagged.
 */
import type { DeskApp, MarketEvent, MarketFlag } from "../../../../src/admin/market/desk/overview";
import type { MarketApp, MarketBan } from "../../../../src/admin/market/market";
import { type Call, type Desk, refuse, type Sentence } from "../../call";
import { accountOf } from "../../people";
import { HOUR_MS } from "../../spans";
import { records, type State } from "../../state";

// What the market keeps, and who sees what of it.

const OFTEN = { "denied-flood": 1, "denied-banned": 5, "denied-access": 5, "upload-refused": 5 };

/**
 * The stored form keeps the bytes and the ids; the card types have only flags and a count in their
 * place.
 */
export interface StoredApp extends Omit<DeskApp, "publisher" | "hasIcon" | "allowed" | "hasFile"> {
  file?: Uint8Array;
  icon?: Uint8Array;
  /** who may see it while it is restricted */
  allowed: Set<string>;
}

interface Shelf {
  /** the newest first */
  apps: StoredApp[];
  /**
   * By account id, so one ban per person.
   */
  bans: Map<string, MarketBan>;
  /** the newest first */
  events: MarketEvent[];
  flags: MarketFlag[];
  communityOpen: boolean;
}

export const shelf = records<State, Shelf>(() => ({
  apps: [],
  bans: new Map(),
  events: [],
  flags: [],
  communityOpen: true,
}));

/**
 * Both are needed: an approved app can be withdrawn, and a new official one is approved but still
 * a draft.
 */
export const isOnShow = ({ review, state }: StoredApp) => review === "approved" && state === "published";

export const isOpenTo = ({ access, allowed, ownerId }: StoredApp, account: string) =>
  access === "public" || allowed.has(account) || ownerId === account;

/** As people see it. */
export function appCard(desk: Desk, { file: _, icon, allowed: __, ownerId, ...app }: StoredApp): MarketApp {
  // For official apps this is false, and spreading false adds nothing.
  const publisher = app.store === "community" && { publisher: { name: accountOf(desk.state, ownerId).name } };
  return { ...app, ...publisher, hasIcon: icon !== undefined };
}

export function appOf({ desk }: Pick<Call, "desk">, id: string): StoredApp {
  const app = shelf(desk.state).apps.find((one) => one.id === id);
  return app ?? refuse(404, "لم يعد هذا التطبيق موجوداً.", "not-found");
}

/** Writes into the market's log. What somebody does again and again where they may not catches the eye. */
export function note({ desk }: Pick<Call, "desk">, kind: string, userId: string, appId?: string): void {
  const { events, flags } = shelf(desk.state);
  const at = desk.now();
  // Added before counting, so the hits include this entry.
  events.unshift({ id: desk.newId(), at, userId, kind, ...(appId && { appId }) });
  const hits = countOf(desk, kind, userId, HOUR_MS);
  // Kinds without a limit compare with infinity and stop here.
  if (hits < (OFTEN[kind as keyof typeof OFTEN] ?? Number.POSITIVE_INFINITY)) return;
  const known = flags.find((flag) => flag.userId === userId && flag.reason === kind);
  // A known flag counts on by itself, not from the last hour: raised at 5, it goes to 6 with the
  // next hit, even after its first entries have grown too old to count.
  if (known) return void Object.assign(known, { hits: known.hits + 1, lastAt: at });
  flags.unshift({ userId, reason: kind, label: flagLabel(kind), hits, lastAt: at });
  // Written directly and only for a new flag, so the log doesn't repeat it with each hit.
  events.unshift({ id: desk.newId(), at, userId, kind: "flag" });
}

const FLAGS: Record<string, Sentence> = {
  "denied-flood": ["تنزيلات كثيرة خلال وقت قصير", "Many downloads in a short time", "Kısa sürede çok indirme"],
  "denied-banned": [
    "محاولات تنزيل رغم الحظر",
    "Tries to download in spite of a ban",
    "Yasağa rağmen indirme denemeleri",
  ],
  "denied-access": [
    "محاولات تنزيل ما هو لغيره",
    "Tries to download what is for others",
    "Başkaları için olanı indirme denemeleri",
  ],
  "upload-refused": [
    "محاولات رفع ملفات مرفوضة",
    "Refused uploads again and again",
    "Tekrar tekrar reddedilen yüklemeler",
  ],
};
/**
 * The Arabic wording, or the bare reason when there is none.
 */
export const flagLabel = (reason: string): string => FLAGS[reason]?.[0] ?? reason;
export const sentences = Object.values(FLAGS);

export const countOf = (desk: Desk, kind: string, userId: string, lastMs: number) =>
  shelf(desk.state).events.filter(
    (event) => event.kind === kind && event.userId === userId && event.at > desk.now() - lastMs,
  ).length;

export function removeApp(state: State, app: StoredApp): void {
  const { apps } = shelf(state);
  // The app must be on the shelf: for a missing one indexOf gives -1, and splice would take the
  // last app. Cutting in place keeps an `apps` that a caller already holds valid; the upload still
  // adds to it afterwards.
  apps.splice(apps.indexOf(app), 1);
}
