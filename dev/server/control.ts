import type { Fate } from "./call";
import { uploads } from "./endpoints/files";
import { findPerson } from "./people";
import type { Settings } from "./settings";
import type { Account, State } from "./state";

/** What a test or a person can do to the server. Every field is a wish of its own; people go by their user name. */
export interface Command extends Partial<Omit<Settings, "features" | "app">> {
  /** so many ms pass at once on the server's clock; what has come due happens at the next request */
  ahead?: number;
  /** the next answers of a path go wrong */
  next?: Mishap | Mishap[];
  /** closes the live sockets of one person, or all */
  dropSockets?: string | true;
  /** the reason; empty lifts the ban */
  ban?: { who: string; reason: string };
  /** ends every sign-in of a person */
  revoke?: string;
  features?: Record<string, boolean>;
  app?: Settings["app"];
  /** forgets the uploads that are under way */
  loseUploads?: true;
  /** a request in another person's name; its answer is the command's answer */
  call?: { as: string; path: string; body?: object };
  /** everything as it was at the start */
  reset?: true;
}

export interface Mishap {
  /** as in "/messages", or "*" */
  path: string;
  method?: string;
  /** how many answers; one unless given */
  times?: number;
  /** refuses with this status, without doing what was asked */
  status?: number;
  body?: unknown;
  /** does what was asked, but the answer is cut in the middle, late (in ms) or never comes */
  fate?: Fate;
}

export function takeMishap(mishaps: Mishap[], method: string, path: string): Mishap | undefined {
  const found = mishaps.find(
    (one) => (one.times ?? 1) > 0 && (one.path === "*" || one.path === path) && (one.method ?? method) === method,
  );
  if (found) found.times = (found.times ?? 1) - 1;
  return found;
}

export function findOrFail(state: State, who: string): Account {
  const account = findPerson(state, who);
  if (!account) throw new Error(`Nobody here is called "${who}".`);
  return account;
}

const PLAIN_SETTINGS = [
  "maintenance",
  "emergency",
  "release",
  "minBuild",
  "releaseNotice",
  "restart",
  "updateRequired",
  "stepUp",
  "chunkSize",
  "cutOff",
] as const;

const WISHES: readonly string[] = [
  ...PLAIN_SETTINGS,
  ...(["ahead", "next", "dropSockets", "ban", "revoke", "features", "app", "loseUploads", "call", "reset"] as const),
] satisfies (keyof Command)[];

/** A misspelt wish would pass for one that was granted. */
export function refuseUnknownWishes(command: object): void {
  const unknown = Object.keys(command).find((wish) => !WISHES.includes(wish));
  if (unknown) throw new Error(`There is no wish called "${unknown}". There are: ${[...WISHES].sort().join(", ")}.`);
}

/** The wishes that only change what is stored. */
export function change(state: State, command: Command, now: number): void {
  const { ban, revoke, features, app, loseUploads } = command;
  if (ban) findOrFail(state, ban.who).banned = ban.reason || undefined;
  if (revoke) findOrFail(state, revoke).revokedAt = now;
  if (loseUploads) uploads(state).clear();
  Object.assign(state.settings.features, features);
  Object.assign(state.settings.app, app);
  for (const name of PLAIN_SETTINGS)
    if (command[name] !== undefined) Object.assign(state.settings, { [name]: command[name] });
}
