export interface StatusItem {
  id: string;
  kind: "text" | "image" | "video";
  /** the status itself, or what is said of its picture or film */
  text: string;
  /** the ground of a text */
  bg?: string;
  file_id?: string;
  created_at: number;
  /** of others: this account has seen it */
  seen?: boolean;
  /** of one's own: how many have */
  views?: number;
}

export interface StatusPerson {
  id: string;
  name: string;
  avatarUrl?: string | undefined;
}

/** One person's statuses, oldest first. */
export interface StatusGroup {
  user: StatusPerson;
  items: StatusItem[];
  allSeen: boolean;
}

export interface StatusFeed {
  mine: StatusItem[];
  people: StatusGroup[];
}

/** The grounds of a text, as the styles paint them. */
export const STATUS_BGS = ["g1", "g2", "g3", "g4", "g5", "g6"] as const;

export const STATUS_TEXT_MAX = 280;
export const STATUS_TEXT_MS = 6_000;
export const STATUS_PICTURE_MS = 7_500;
export const STATUS_FILM_MAX_S = 30;

/** How long a film is shown: its own length, as far as that is known. */
export const filmMs = (seconds: number): number =>
  1_000 * (seconds > 0 ? Math.min(STATUS_FILM_MAX_S, seconds) : STATUS_FILM_MAX_S);

/** Where to begin: where it was asked to, else at the first that is new. */
export function firstPlace(items: readonly StatusItem[], start?: number): number {
  if (start !== undefined) return Math.min(start, items.length - 1);
  return Math.max(
    0,
    items.findIndex(({ seen }) => !seen),
  );
}
