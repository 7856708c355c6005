import { counted, createAccount, type Tally, tallyAhead, tallyFrom } from "../account";
import { applyResult, type MatchResult, merge, type Progress, type Reward, sameProgress, sanitize } from "./campaign";

const STATS_KEY = "zorva.draw.stats.v1";
const CAMPAIGN_KEY = "zorva.draw.campaign.v1";

/** What the player's account keeps. */
export type DrawCloudCopy = { stats: Tally; campaign: Progress };

type RecordDevice = {
  /** The phone's storage; both throw where it is refused. */
  read(key: string): string | null;
  write(key: string, text: string): void;
  saveToAccount(copy: DrawCloudCopy): void;
};

type Played = {
  isWon: boolean;
  /** Of a match against the robot, with the campaign as it stood before. */
  result: MatchResult | undefined;
  before: Progress;
};

/** What a match earns; nothing when it was no match against the robot or the campaign refuses its result. */
function rewardOf(campaign: Progress, result: MatchResult | undefined): Reward | undefined {
  try {
    return result && applyResult(campaign, result);
  } catch {
    return undefined;
  }
}

/** The counts of matches and the campaign, on this phone and in the player's account. */
export function createRecord(device: RecordDevice) {
  const account = createAccount<DrawCloudCopy, Played>(device.saveToAccount);

  const read = (key: string): unknown => {
    try {
      return JSON.parse(device.read(key) ?? "null");
    } catch {
      return null; // Unreadable or refused: it starts anew.
    }
  };
  const write = (key: string, value: unknown): void => {
    try {
      device.write(key, JSON.stringify(value));
    } catch {
      // The page goes on with what it knows, and the account keeps the copy.
    }
  };

  let stats = tallyFrom(read(STATS_KEY)) ?? { played: 0, wins: 0 };
  let campaign = sanitize(read(CAMPAIGN_KEY));
  let areStatsShown = false;

  const keepStats = (next: Tally): void => {
    stats = next;
    write(STATS_KEY, stats);
  };
  const keepCampaign = (next: Progress): void => {
    campaign = next;
    write(CAMPAIGN_KEY, campaign);
  };
  const save = (): void => account.save({ stats, campaign });

  return {
    stats: (): Tally => stats,
    campaign: (): Progress => campaign,

    /** Books a finished match; one against the robot brings a reward. */
    book(isWon: boolean, result?: MatchResult): Reward | undefined {
      account.played({ isWon, result, before: campaign });
      const reward = rewardOf(campaign, result);
      keepStats(counted(stats, isWon));
      if (reward) keepCampaign(reward.progress);
      save();
      return reward;
    },

    /** The host has opened the page, perhaps with the account's copy. */
    openedByHost(state: unknown): void {
      const copy = (typeof state === "object" && state !== null ? state : {}) as Record<keyof DrawCloudCopy, unknown>;
      const unsent = account.unsent();
      account.shown();

      // Later copies are this page's own.
      if (copy.stats !== undefined && !areStatsShown) {
        areStatsShown = true;
        const ahead = tallyAhead(
          stats,
          copy.stats,
          unsent.map(({ isWon }) => isWon),
        );
        if (ahead) keepStats(ahead);
      }
      const hasCampaign = typeof copy.campaign === "object" && copy.campaign !== null;
      if (hasCampaign) {
        const known = merge(unsent[0]?.before ?? campaign, copy.campaign);
        const played = unsent.reduce((progress, { result }) => rewardOf(progress, result)?.progress ?? progress, known);
        const joined = merge(campaign, played);
        if (!sameProgress(joined, campaign)) keepCampaign(joined);
      }
      if (unsent.length > 0 || (hasCampaign && !sameProgress(campaign, copy.campaign))) save();
    },
  };
}

export type DrawRecord = ReturnType<typeof createRecord>;
