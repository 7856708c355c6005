import type { Clock } from "../../core/device";
import type { Undo } from "../../core/events";
import type { Api } from "../../core/server/server";
import { createStore, keepIfSame, type Readable } from "../../core/store";
import { type BadgeTypes, parseBadgeType } from "./badgeTypes";

const BATCH_MS = 250;
const BATCH_SIZE = 100;
const MOST_HELD = 6;
const NONE: readonly string[] = [];

/**
 * Which badges there are, and who holds which. Whoever draws a person's marks follows that person; those whose badges
 * nobody told yet are asked for together.
 */
export function createBadges({ api, clock }: { api: Api; clock: Clock }) {
  const types = createStore<BadgeTypes>(new Map());
  /** by user id: who redraws when that person's badges change */
  const followers = new Map<string, Set<() => void>>();
  let isOn = false;
  // Whoever forgets, begins a new object: a late answer goes into the one that its request began with.
  let account: { loading?: Promise<void>; hasTypes?: boolean } | undefined;
  let holders = noHolders();
  let stopTimer: Undo | undefined;

  function redraw(userIds: Iterable<string>): void {
    for (const id of userIds) for (const run of [...(followers.get(id) ?? [])]) run();
  }

  async function loadTypes(mine: NonNullable<typeof account>): Promise<void> {
    try {
      const answer = await api<{ types?: unknown[] }>("/badges");
      if (mine !== account) return;
      const before = types.get();
      const given = (answer.types ?? []).flatMap((value) => parseBadgeType(value) ?? []);
      types.set(new Map(given.map((type) => [type.id, keepIfSame(before.get(type.id) ?? type, type)])));
      mine.hasTypes = true;
    } catch {
      // The marks stay away until a later load succeeds.
    } finally {
      mine.loading = undefined;
    }
  }

  async function loadBadgeTypes(force = false): Promise<void> {
    if (!isOn || !account || (account.hasTypes && !force)) return;
    account.loading ??= loadTypes(account);
    await account.loading;
  }

  function want(userIds: Iterable<string>): void {
    if (!isOn || !account) return;
    const { known, asked, waiting } = holders;
    for (const id of userIds) if (!known.has(id) && !asked.has(id)) waiting.add(id);
    if (waiting.size > 0) stopTimer ??= clock.after(BATCH_MS, askForWaiting);
  }

  function askForWaiting(): void {
    stopTimer = undefined;
    // Since then some were told by their own record, others scrolled out of sight.
    const due = [...holders.waiting].filter((id) => !holders.known.has(id) && followers.has(id));
    holders.waiting.clear();
    if (due.length === 0) return;
    void loadBadgeTypes(); // in case they failed
    void askFor(due.slice(0, BATCH_SIZE));
    want(due.slice(BATCH_SIZE));
  }

  async function askFor(userIds: string[]): Promise<void> {
    const { known, asked } = holders;
    for (const id of userIds) asked.add(id);
    try {
      const list = userIds.map(encodeURIComponent).join(",");
      const answer = await api<{ holders?: Record<string, unknown> }>(`/badges?users=${list}`);
      for (const id of userIds) known.set(id, readIds(answer.holders?.[id]) ?? NONE);
    } catch {
      // They are wanted again when they are drawn anew, or when the connection is back.
    }
    for (const id of userIds) asked.delete(id);
    redraw(userIds);
  }

  function stopAsking(): void {
    stopTimer?.();
    stopTimer = undefined;
    holders.waiting.clear();
  }

  /** Asks for what is still missing: nothing was asked yet, or it failed. */
  function askForMissing(): void {
    void loadBadgeTypes();
    want(followers.keys());
  }

  /** The server's switch. Off, nobody is asked for, and only what people's own records tell is shown. */
  function setBadgesEnabled(on: boolean): void {
    if (on === isOn) return;
    isOn = on;
    if (on) askForMissing();
    else stopAsking();
    redraw(followers.keys());
  }

  /** Forgets who holds what, and asks anew for those in sight. */
  function clearBadgeHolders(): void {
    holders = noHolders();
    redraw(followers.keys());
    want(followers.keys());
  }

  /** Takes over what a person's own record tells. */
  function rememberBadgeHolders(userId: string | undefined, badges: unknown): void {
    const ids = readIds(badges);
    if (!userId || !ids) return;
    const before = holders.known.get(userId);
    if (before && keepIfSame(before, ids) === before) return;
    holders.known.set(userId, ids);
    redraw([userId]);
  }

  /** One person's badges, as far as they are known. Following them asks for them. */
  function badgeHolderIds(userId: string | undefined): Readable<readonly string[]> {
    return {
      get: () => (isOn && userId && holders.known.get(userId)) || NONE,
      subscribe(run) {
        if (!userId) return () => {};
        const mine = followers.get(userId) ?? new Set();
        followers.set(userId, mine.add(run));
        want([userId]);
        return () => {
          mine.delete(run);
          if (mine.size === 0) followers.delete(userId);
        };
      },
    };
  }

  /** All of it is asked in the name of an account, and forgotten with it. */
  function startBadges(): Undo {
    account = {};
    askForMissing();
    return () => {
      stopAsking();
      account = undefined;
      types.set(new Map());
      clearBadgeHolders();
    };
  }

  return {
    badgeTypes: types as Readable<BadgeTypes>,
    badgeHolderIds,
    rememberBadgeHolders,
    clearBadgeHolders,
    loadBadgeTypes,
    askForMissing,
    setBadgesEnabled,
    startBadges,
  };
}

const noHolders = () => ({
  known: new Map<string, readonly string[]>(),
  /** on their way */
  asked: new Set<string>(),
  waiting: new Set<string>(),
});

const readIds = (value: unknown): readonly string[] | undefined =>
  Array.isArray(value) ? value.filter((id) => typeof id === "string").slice(0, MOST_HELD) : undefined;
