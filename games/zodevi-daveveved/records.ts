import { counted, createAccount, type Tally, tallyAhead, tallyFrom } from "../account";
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

/** What the player's account keeps of the solo game. */
export type DetectiveCloudCopy = { stats: Tally; progress: CareerProgress; campaign: ChapterCampaign };

type RecordsDevice = {
  /** The phone's storage; both throw where it is refused. */
  read(key: string): string | null;
  write(key: string, text: string): void;
  saveToAccount(copy: DetectiveCloudCopy): void;
};

/** The name of the text that says how the records fare. */
type SaveStatus = "" | "loadFail" | "saveFail" | "cloudRestored";

function attempt<T>(run: () => T): T | undefined {
  try {
    return run();
  } catch {
    return undefined; // the caller says what that means
  }
}

/** The counts, the career and the campaign, on this phone and in the player's account. */
export function createRecords(device: RecordsDevice) {
  const read = (key: string): string | null => attempt(() => device.read(key)) ?? null;
  const account = createAccount<DetectiveCloudCopy, ClosedCase>(device.saveToAccount);
  let status: SaveStatus = "";

  /** An unreadable record is left where it is: a fresh one is played with, and not kept. */
  function load<Record>(text: string | null, parse: (text: string) => Record, fresh: Record) {
    const value = text === null ? fresh : attempt(() => parse(text));
    if (value === undefined) status = "loadFail";
    return { value: value ?? fresh, isKept: value !== undefined };
  }

  let stats = attempt(() => tallyFrom(JSON.parse(read(STATS_KEY) ?? "null"))) ?? { played: 0, wins: 0 };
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
  const keepStats = (next: Tally): void => {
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

  /** An unreadable record keeps the account's copy from being replaced. */
  function send(): void {
    if (career.isKept && campaign.isKept) account.save(cloudCopy());
  }

  /** Takes whatever is further along in the account's copy. Cases that it can't know of yet are added to it. */
  function restoreCloud(save: unknown): boolean {
    const state = (save as { state?: unknown } | null | undefined)?.state;
    if (typeof state !== "object" || state === null) return false;
    const copy = state as Record<keyof DetectiveCloudCopy, unknown>;
    const unsent = account.unsent();
    let isTaken = false;

    const ahead = tallyAhead(stats, copy.stats, unsent.map(hasWon));
    if (ahead) {
      keepStats(ahead);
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
    stats: (): Tally => stats,
    career: (): CareerProgress => career.value,
    campaign: (): ChapterCampaign => campaign.value,
    status: (): SaveStatus => status,
    cloudCopy,
    restoreCloud,

    /** Books a closed case; for one of the campaign, says whether it has opened the next. */
    book(closed: ClosedCase, stage: number | null, stars: number): { isNextOpened: boolean } {
      if (status === "saveFail") status = "";
      account.played(closed);
      keepStats(counted(stats, hasWon(closed)));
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
      account.shown();
      restoreCloud(save);
      if (account.unsent().length > 0) send();
    },
  };
}

export type Records = ReturnType<typeof createRecords>;
