import { isolate } from "../../kit/texts";
import { type MarketApp, type MarketBan, REVIEW_LABELS } from "../market";

/** Something suspicious about one person. */
export interface MarketFlag {
  userId: string;
  /** a code */
  reason: string;
  /** the same in words */
  label: string;
  hits: number;
  lastAt: number;
}

export interface MarketEvent {
  id: string;
  at: number;
  userId: string;
  kind: string;
  appId?: string;
}

export interface DeskApp extends MarketApp {
  ownerId: string;
  /** how many may download it while it is restricted */
  allowed?: number;
  /** there is a package to publish */
  hasFile: boolean;
}

export type People = Record<string, { name: string; username?: string }>;

/** What the market's staff see of it. The figures are those of the last 24 hours. */
export interface MarketOverview {
  stats: { downloads: number; denied: number; uploads: number };
  flags: MarketFlag[];
  pending: number;
  apps: DeskApp[];
  people: People;
  bans: (MarketBan & { userId: string })[];
  events: MarketEvent[];
  communityOpen: boolean;
}

const SHORT_ID = 8;

export function personLabel(people: People, userId: string): string {
  const person = people[userId];
  if (!person) return userId.slice(0, SHORT_ID);
  return `${person.name} ${person.username ? isolate(`@${person.username}`) : ""}`.trim();
}

export function deskStatus({ review, state }: Pick<MarketApp, "review" | "state">): string {
  if (review !== "approved") return REVIEW_LABELS[review];
  return state === "published" ? "منشور" : "غير منشور";
}

const EVENT_LABELS: Record<string, string> = {
  download: "تنزيل\u200f",
  "download-own": "تنزيل ملفه",
  "denied-access": "رفض: غير مسموح له",
  "denied-banned": "رفض: محظور",
  "denied-flood": "رفض: تنزيلات كثيرة",
  upload: "رفع تطبيق",
  "upload-refused": "رفع مرفوض",
  approved: "قُبل تطبيقه",
  rejected: "رُفض تطبيقه",
  ban: "حُظر",
  unban: "رُفع الحظر",
  flag: "رصد",
  withdraw: "سحب تطبيقه",
  "delete-own": "حذف تطبيقه",
};

export const marketEventLabel = (kind: string): string => EVENT_LABELS[kind] ?? kind;

export const isMarketAlarm = (kind: string): boolean =>
  kind.startsWith("denied-") || kind === "flag" || kind === "upload-refused";

/** One thing that the staff do in the market: what is sent, what is said of it, and what follows once it is done. */
export type RunMarketAction = (
  body: { action: string; [field: string]: unknown },
  success?: string,
  done?: () => void,
) => Promise<boolean>;

/** What each of the desk's sections gets. */
export interface DeskProps {
  overview: MarketOverview;
  /** one thing is done at a time */
  busy: boolean;
  runMarketAction: RunMarketAction;
}
