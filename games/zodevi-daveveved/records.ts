import {
  type ChapterCampaign,
  loadCampaign,
  mergeCampaign,
  migrateChapters,
  newCampaign,
  recordStage,
  saveCampaign,
  stageUnlocked,
} from "./campaign";
import {
  type CareerProgress,
  type ClosedCase,
  hasWon,
  loadProgress,
  newProgress,
  recordResult,
  saveProgress,
} from "./career";

const STATS_KEY = "zorva.detective.stats.v1";
const CAREER_KEY = "zorva.detective.progress.v1";
const CAMPAIGN_KEY = "zorva.detective.campaign.v1";
const OLD_CHAPTERS_KEY = "zorva.detective.chapters.v1";

export type CaseStats = { played: number; wins: number };

/** What the player's account keeps of the solo game. */
export type DetectiveCloudCopy = { stats: CaseStats; progress: CareerProgress; campaign: ChapterCampaign };

export type RecordsDevice = {
  /** The phone's storage; both throw where it is refused. */
  read(key: string): string | null;
  write(key: string, text: string): void;
  saveToAccount(copy: DetectiveCloudCopy): void;
};

/** The name of the text that says how the records fare. */
export type SaveStatus = "" | "loadFail" | "saveFail" | "cloudRestored";

function attempt<T>(run: () => T): T | undefined {
  try {
    return run();
  } catch {
    return undefined; // the caller says what that means
  }
}

function statsFrom(value: unknown): CaseStats | undefined {
  const { played, wins } = (value ?? {}) as CaseStats;
  const areCounts = Number.isInteger(played) && Number.isInteger(wins) && wins >= 0 && wins <= played;
  return areCounts ? { played, wins } : undefined;
}

const counted = ({ played, wins }: CaseStats, closed: ClosedCase): CaseStats => ({
  played: played + 1,
  wins: wins + Number(hasWon(closed)),
});

/** The counts, the career and the campaign, on this phone and in the player's account. */
export function createRecords(device: RecordsDevice) {
  const read = (key: string): string | null => attempt(() => device.read(key)) ?? null;
  let status: SaveStatus = "";
  let hostHeard = false;
  /** Closed since the page opened, and not yet in the account. */
  let unsent: ClosedCase[] = [];

  /** An unreadable record is left where it is: a fresh one is played with, and not kept. */
  function load<Record>(text: string | null, parse: (text: string) => Record, fresh: Record) {
    const value = text === null ? fresh : attempt(() => parse(text));
    if (value === undefined) status = "loadFail";
    return { value: value ?? fresh, isKept: value !== undefined };
  }

  let stats = attempt(() => statsFrom(JSON.parse(read(STATS_KEY) ?? "null"))) ?? { played: 0, wins: 0 };
  const career = load(read(CAREER_KEY), loadProgress, newProgress());
  const stored = read(CAMPAIGN_KEY);
  const campaign =
    stored === null
      ? load(read(OLD_CHAPTERS_KEY), (text) => migrateChapters(JSON.parse(text)), newCampaign())
      : load(stored, loadCampaign, newCampaign());

  const write = (key: string, text: string): void => {
    try {
      device.write(key, text);
    } catch {
      status = "saveFail";
    }
  };
  const keepStats = (next: CaseStats): void => {
    stats = next;
    write(STATS_KEY, JSON.stringify(stats));
  };
  const keepCareer = (next: CareerProgress): void => {
    career.value = next;
    if (career.isKept) write(CAREER_KEY, saveProgress(next));
  };
  const keepCampaign = (next: ChapterCampaign): void => {
    campaign.value = next;
    if (campaign.isKept) write(CAMPAIGN_KEY, saveCampaign(next));
  };

  const cloudCopy = (): DetectiveCloudCopy => ({ stats, progress: career.value, campaign: campaign.value });

  /**
   * The account is left alone until the host has shown what it holds: a new phone would replace the very career that
   * it is about to fetch.
   */
  function send(): void {
    if (!hostHeard || !career.isKept || !campaign.isKept) return;
    unsent = [];
    device.saveToAccount(cloudCopy());
  }

  /** Takes whatever is further along in the account's copy. Cases that it can't know of yet are added to it. */
  function restoreCloud(save: unknown): boolean {
    const state = (save as { state?: unknown } | null | undefined)?.state;
    if (typeof state !== "object" || state === null) return false;
    const copy = state as Record<keyof DetectiveCloudCopy, unknown>;
    let isTaken = false;

    const cloudStats = statsFrom(copy.stats);
    if (cloudStats && cloudStats.played > stats.played - unsent.length) {
      keepStats(unsent.reduce(counted, cloudStats));
      isTaken = true;
    }
    const cloudCareer = attempt(() => loadProgress(JSON.stringify(copy.progress)));
    if (cloudCareer && cloudCareer.rounds > career.value.rounds - unsent.length) {
      career.isKept = true;
      keepCareer(unsent.reduce(recordResult, cloudCareer));
      isTaken = true;
    }
    const merged = attempt(() => mergeCampaign(campaign.value, loadCampaign(JSON.stringify(copy.campaign))));
    if (merged && saveCampaign(merged) !== saveCampaign(campaign.value)) {
      campaign.isKept = true;
      keepCampaign(merged);
      isTaken = true;
    }
    if (isTaken) status = "cloudRestored";
    return isTaken;
  }

  return {
    stats: (): CaseStats => stats,
    career: (): CareerProgress => career.value,
    campaign: (): ChapterCampaign => campaign.value,
    status: (): SaveStatus => status,
    cloudCopy,
    restoreCloud,

    /** Books a closed case; for one of the campaign, says whether it has opened the next. */
    book(closed: ClosedCase, stage: number | null, stars: number): { isNextOpened: boolean } {
      if (status === "saveFail") status = "";
      unsent.push(closed);
      keepStats(counted(stats, closed));
      keepCareer(recordResult(career.value, closed));
      let isNextOpened = false;
      if (stage !== null) {
        const wasOpen = stageUnlocked(campaign.value, stage + 1);
        keepCampaign(recordStage(campaign.value, stage, stars));
        isNextOpened = !wasOpen && stageUnlocked(campaign.value, stage + 1);
      }
      send();
      return { isNextOpened };
    },

    /** The host has opened the page, perhaps with the account's copy. */
    openedByHost(save: unknown): void {
      hostHeard = true;
      restoreCloud(save);
      if (unsent.length > 0) send();
    },
  };
}

export type Records = ReturnType<typeof createRecords>;
