import { createAccount } from "../account";
import { type KingdomsProgress, loadProgress, mergeProgress, saveProgress, withEarned } from "./campaign";
import { type Kingdom, loadCampaign, saveCampaign } from "./kingdom";

const KINGDOMS_KEY = "zorva.kingdoms.campaign.v1";
const PROGRESS_KEY = "zorva.kingdoms.progress.v1";
const ACCOUNT_WAIT_MS = 30_000;

/** What the player's account keeps of the solo game: both save texts. */
export type CloudState = { campaign: string; progress?: string };

export type SaveDevice = {
  wallClock(): number;
  /** The phone's storage; both throw where it is refused. */
  read(key: string): string | null;
  write(key: string, text: string): void;
  saveToAccount(state: CloudState): void;
};

type Played = { player: Kingdom; rival: Kingdom; progress: KingdomsProgress };
type Kingdoms = ReturnType<typeof loadCampaign>;

function readable<T>(load: () => T): T | undefined {
  try {
    return load();
  } catch {
    return undefined; // the caller tells an unreadable save from none
  }
}

/** The two homes of the solo game: this phone and the player's account. */
export function createSaves(device: SaveDevice) {
  const openedAt = device.wallClock();
  const account = createAccount(device.saveToAccount);
  let refused = false;
  /** A stored text that could not be understood is left as it is. */
  let blocked = false;
  let progressBlocked = false;
  let mayTakeKingdoms = false;
  /** The account's kingdom, when the phone went on with its own. */
  let accountKingdom: { text: string; xp: number } | undefined;

  const read = (key: string): string | null => {
    try {
      return device.read(key);
    } catch {
      refused = true;
      return null;
    }
  };

  /** The account keeps the kingdom that is further along, with the campaign's bookmark at that kingdom's XP. */
  function cloudState(campaign: string, { player, progress }: Played): CloudState {
    const ahead = accountKingdom && accountKingdom.xp > player.xp ? accountKingdom : undefined;
    const state: CloudState = { campaign: ahead?.text ?? campaign };
    if (!progressBlocked) state.progress = saveProgress(ahead ? { ...progress, seenXp: ahead.xp } : progress);
    return state;
  }

  function takeKingdoms(campaign: unknown, isFirst: boolean, now: number): Kingdoms | undefined {
    if (typeof campaign !== "string") return undefined;
    const kingdoms = readable(() => loadCampaign(campaign, now));
    if (mayTakeKingdoms && device.wallClock() - openedAt <= ACCOUNT_WAIT_MS) {
      mayTakeKingdoms = false;
      return kingdoms;
    }
    if (isFirst && kingdoms) accountKingdom = { text: campaign, xp: kingdoms.player.xp };
    return undefined;
  }

  function joinProgress(copy: KingdomsProgress, { player, progress }: Played, tookKingdoms: boolean) {
    if (progressBlocked) {
      progressBlocked = false;
      return tookKingdoms ? copy : { ...copy, seenXp: player.xp };
    }
    const joined = tookKingdoms ? mergeProgress(copy, progress) : mergeProgress(progress, copy);
    return saveProgress(joined) === saveProgress(progress) ? undefined : joined;
  }

  return {
    /** What the phone holds from last time. */
    load(now: number) {
      const campaign = read(KINGDOMS_KEY);
      const record = read(PROGRESS_KEY);
      const kingdoms = campaign === null ? undefined : readable(() => loadCampaign(campaign, now));
      const progress = record === null ? undefined : readable(() => loadProgress(record));
      blocked = campaign !== null && !kingdoms;
      progressBlocked = record !== null && !progress;
      mayTakeKingdoms = campaign === null;
      return { kingdoms, progress, failed: blocked || refused };
    },

    /** Whether the phone took the save; nothing when there is an unreadable one to protect. */
    keep(played: Played): boolean | undefined {
      if (blocked) return undefined;
      try {
        const campaign = saveCampaign(played.player, played.rival);
        // The account comes first: its copy must not depend on the phone's room.
        account.save(cloudState(campaign, played));
        if (refused) return false;
        device.write(KINGDOMS_KEY, campaign);
        if (!progressBlocked) device.write(PROGRESS_KEY, saveProgress(played.progress));
        return true;
      } catch {
        return false;
      }
    },

    /** The player chose to begin again: older kingdoms need no protection. */
    beginAgain(): void {
      blocked = false;
      accountKingdom = undefined;
    },

    /** What of the account's copy replaces what is on screen. `opened` is the campaign as the page opened with it. */
    fromAccount(state: unknown, played: Played, opened: KingdomsProgress, now: number) {
      const isFirst = account.shown();
      const copy = (typeof state === "object" && state !== null ? state : {}) as Record<keyof CloudState, unknown>;
      const kingdoms = takeKingdoms(copy.campaign, isFirst, now);
      const text = copy.progress;
      const stored = typeof text === "string" ? readable(() => loadProgress(text)) : undefined;
      const known = stored && isFirst ? withEarned(stored, opened, played.progress) : stored;
      return { kingdoms, progress: known && joinProgress(known, played, kingdoms !== undefined) };
    },
  };
}
