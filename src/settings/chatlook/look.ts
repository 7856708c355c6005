import { themeCatalog } from "../themes/catalog";
import { isColor } from "../themes/colors";
import { BUBBLE_SHAPES, type BubbleShape } from "./shapes";
import { wallById } from "./walls";

export type WallSetting =
  /** hides the wallpaper of all chats in one of them */
  | { kind: "none" }
  /** a file from the phone */
  | { kind: "photo" | "video" }
  | { kind: "lib"; id: string }
  | { kind: "color"; color: string }
  | { kind: "gradient"; from: string; to: string };

/** What a person changed about a chat. What is missing follows the theme. */
export interface LookSettings {
  wall?: WallSetting;
  /** percent of black over the wallpaper; below 0 of white */
  dim?: number;
  /** px */
  blur?: number;
  /** percent */
  opacity?: number;
  /** px */
  font?: number;
  out?: string;
  inc?: string;
  outText?: string;
  incText?: string;
  accent?: string;
  shape?: BubbleShape;
  /** id of the theme that colours this chat */
  theme?: string;
  motion?: false;
}

export interface ChatLookRecord {
  all: LookSettings;
  /** by chat key */
  chats: Record<string, LookSettings>;
}

const CHAT_KEY = /^(dm|group|ticket):[A-Za-z0-9_~.-]{1,200}$/;

type Fields = Record<string, unknown>;
const fieldsOf = (value: unknown): Fields => (typeof value === "object" && value !== null ? (value as Fields) : {});
const colorOf = (value: unknown) => (isColor(value) ? value.toLowerCase() : undefined);

export function normalizeWall(value: unknown): WallSetting | undefined {
  const wall = fieldsOf(value);
  switch (wall.kind) {
    case "none":
    case "photo":
    case "video":
      return { kind: wall.kind };
    case "lib":
      return typeof wall.id === "string" && wallById(wall.id) ? { kind: "lib", id: wall.id } : undefined;
    case "color": {
      const color = colorOf(wall.color);
      return color ? { kind: "color", color } : undefined;
    }
    case "gradient": {
      const [from, to] = [colorOf(wall.from), colorOf(wall.to)];
      return from && to ? { kind: "gradient", from, to } : undefined;
    }
    default:
      return undefined;
  }
}

/** Keeps what is sound of anything that was stored or chosen. */
export function normalizeLook(value: unknown): LookSettings {
  const look = fieldsOf(value);
  const number = (field: unknown, min: number, max: number, usual?: number) => {
    if (typeof field !== "number" || !Number.isFinite(field)) return undefined;
    const kept = Math.min(max, Math.max(min, Math.round(field)));
    return kept === usual ? undefined : kept;
  };
  const settings: LookSettings = {
    wall: normalizeWall(look.wall),
    dim: number(look.dim, -60, 85, 0),
    blur: number(look.blur, 0, 18, 0),
    opacity: number(look.opacity, 45, 100, 100),
    font: number(look.font, 13, 22),
    out: colorOf(look.out),
    inc: colorOf(look.inc),
    outText: colorOf(look.outText),
    incText: colorOf(look.incText),
    accent: colorOf(look.accent),
    shape: BUBBLE_SHAPES.find(({ id }) => id === look.shape)?.id,
    theme: themeCatalog.find(({ id }) => id === look.theme)?.id,
    motion: look.motion === false ? false : undefined,
  };
  return withoutGaps(settings);
}

const withoutGaps = (settings: LookSettings): LookSettings =>
  Object.fromEntries(Object.entries(settings).filter(([, value]) => value !== undefined));

const isEmpty = (settings: LookSettings) => Object.keys(settings).length === 0;

export function normalizeRecord(value: unknown): ChatLookRecord {
  const record = fieldsOf(value);
  const chats = Object.entries(fieldsOf(record.chats))
    .filter(([key]) => CHAT_KEY.test(key))
    .map(([key, look]) => [key, normalizeLook(look)] as const)
    .filter(([, look]) => !isEmpty(look));
  return { all: normalizeLook(record.all), chats: Object.fromEntries(chats) };
}

/**
 * Changes one chat or all of them; a field named without a value goes back to the default. What is chosen for all
 * chats replaces what single chats had of their own.
 */
export function applyLookPatch(
  record: ChatLookRecord,
  scope: "all" | "chat",
  chatKey: string,
  patch: LookSettings,
): ChatLookRecord {
  if (scope === "chat") {
    const own = { ...record.chats[chatKey], ...patch };
    return normalizeRecord({ all: record.all, chats: { ...record.chats, [chatKey]: own } });
  }
  const chats = Object.entries(record.chats).map(([key, own]) => [
    key,
    Object.fromEntries(Object.entries(own).filter(([field]) => !(field in patch))),
  ]);
  return normalizeRecord({ all: { ...record.all, ...patch }, chats: Object.fromEntries(chats) });
}

export const isFileWall = (wall?: WallSetting): boolean => wall?.kind === "photo" || wall?.kind === "video";

/** Whose stored photo or video a chat shows: its own, that of all chats, or none. */
export function wallFileOwner({ all, chats }: ChatLookRecord, chatKey: string): string | undefined {
  const own = chats[chatKey]?.wall;
  // A chat may have kept a picture without any settings.
  if (isFileWall(own) || (!own && !all.wall)) return chatKey;
  return !own && isFileWall(all.wall) ? "all" : undefined;
}

/** The look of one chat: that of all chats, overlaid by its own. */
export function lookOf({ all, chats }: ChatLookRecord, chatKey: string, file: { video: boolean } | null): LookSettings {
  const settings = { ...all, ...chats[chatKey] };
  if (settings.wall || !file) return settings;
  return { ...settings, wall: { kind: file.video ? "video" : "photo" }, dim: settings.dim ?? 80 };
}
