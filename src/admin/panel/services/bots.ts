import type { FlagTone } from "../../kit/marks";

export interface HostedBot {
  id: string;
  name: string;
  /** their name */
  owner: string;
  ownerUsername: string;
  free: boolean;
  state: string;
  /** "run": its owner wants it running */
  want: string;
}

export interface BotHostOverview {
  runnerOnline: boolean;
  /** to everybody; else only the staff host bots, for nothing */
  open: boolean;
  /** coins for 30 days, by size */
  prices: number[];
  /** the most that may run */
  max: number;
  bots: HostedBot[];
}

export const BOT_STATES: Record<string, readonly [label: string, tone: FlagTone]> = {
  draft: ["بانتظار ملف البوت", "na"],
  stopped: ["متوقف", "na"],
  starting: ["جارٍ التجهيز…", "warn"],
  building: ["جارٍ البناء…", "warn"],
  running: ["يعمل", "good"],
  error: ["خطأ", "bad"],
  suspended: ["انتهى الاشتراك", "bad"],
};
