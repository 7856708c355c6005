import { clampNumber } from "../clampNumber";
import type { KeyValue } from "../device";
import type { AppUser, AvatarCrop, GameCounters, LocalProfile, OwnFields, ServerProfile } from "../records";
import { ApiError, noAnswer } from "../server/answer";
import { readLocalJson, writeLocalJson } from "../storage/localJson";

export const PROFILE_STORAGE_KEY = "zorva.profile.v1";

const GUEST_COLOR = "#753BE7";
const ACCOUNT_COLOR = "#9f1239";

export function saveLocalProfile(profile: LocalProfile, storage?: KeyValue): void {
  writeLocalJson(PROFILE_STORAGE_KEY, profile, storage);
}

/** The user that the device remembers, as sound as what was stored allows; other fields stay as they are. */
export function loadLocalProfile(storage?: KeyValue): LocalProfile | null {
  const stored = readLocalJson(PROFILE_STORAGE_KEY, storage) as Record<string, unknown> | null;
  const id = text(stored?.id);
  const name = text(stored?.name);
  if (!stored || !id?.trim() || !name?.trim()) return null;
  const { age, color } = stored;
  return {
    ...stored,
    id,
    name,
    avatar: text(stored.avatar) ?? name.trim().charAt(0),
    color: typeof color === "string" && /^#([0-9a-f]{3}|[0-9a-f]{6})$/i.test(color) ? color : GUEST_COLOR,
    joinedAt: wholeNumber(stored.joinedAt),
    ...countersOf(stored),
    username: text(stored.username),
    countryCode: text(stored.countryCode),
    bio: text(stored.bio),
    avatarUrl: text(stored.avatarUrl),
    avatarPath: text(stored.avatarPath),
    avatarCrop: cropOf(stored.avatarCrop),
    age: Number.isInteger(age) && Number(age) >= 1 && Number(age) <= 120 ? Number(age) : undefined,
  };
}

const text = (value: unknown) => (typeof value === "string" ? value : undefined);
const wholeNumber = (value: unknown) => (Number.isFinite(value) ? Math.max(0, Math.floor(Number(value))) : 0);

function countersOf(stored: { [Counter in keyof GameCounters]?: unknown }): GameCounters {
  const { badges } = stored;
  return {
    points: wholeNumber(stored.points),
    wins: wholeNumber(stored.wins),
    matches: wholeNumber(stored.matches),
    gamesPlayed: wholeNumber(stored.gamesPlayed),
    coins: wholeNumber(stored.coins),
    badges: Array.isArray(badges) ? badges.filter((badge) => typeof badge === "string") : [],
  };
}

function cropOf(stored: unknown): AvatarCrop | undefined {
  const { x, y, zoom } = (stored ?? {}) as AvatarCrop;
  if (![x, y, zoom].every(Number.isFinite)) return undefined;
  return { x: clampNumber(x, 0, 100), y: clampNumber(y, 0, 100), zoom: clampNumber(zoom, 1, 3) };
}

/** With every field, so that types name each place that a new one is missing from. */
export type AllOwnFields = { [Field in keyof Required<OwnFields>]: OwnFields[Field] };

/** Of anything that holds them. Whatever is sent to `/profile` goes through here. */
export const ownFields = ({ name, username, countryCode, showCountry, bio, age }: OwnFields): AllOwnFields => ({
  name,
  username,
  countryCode,
  showCountry,
  bio,
  age,
});

/** Of who is signed in; nothing for who has none yet. An answer without a body doesn't say that. */
export async function askProfile(api: <Answer>(path: string) => Promise<Answer>): Promise<ServerProfile | undefined> {
  const answer = await api<{ profile?: ServerProfile }>("/profile");
  if (answer === noAnswer) throw new ApiError(noAnswer.error);
  return answer.profile;
}

interface AppUserSource {
  /** where the server is now: avatar addresses are relative to it */
  origin: string;
  /** the kept user; its game counters count when it is the same account */
  local?: LocalProfile | null;
  now?: number;
}

/** The signed-in user, from the account's profile on the server. */
export function toAppUser(profile: ServerProfile, { origin, local, now = Date.now() }: AppUserSource): AppUser {
  const { id, name, role, staffIdentity, email, ticketPowers } = profile;
  return {
    ...ownFields(profile),
    id,
    role,
    staffIdentity,
    email,
    frame: profile.frame ?? "",
    avatar: nameInitial(name),
    avatarUrl: profile.avatarUrl ? new URL(profile.avatarUrl, origin).href : undefined,
    color: ACCOUNT_COLOR,
    joinedAt: profile.createdAt ?? profile.joinedAt ?? now,
    ...countersOf(local?.id === id ? local : {}),
    site: !!profile.site,
    adminPanel: profile.adminPanel === true,
    ticketPowers:
      ticketPowers && typeof ticketPowers === "object"
        ? {
            read: ticketPowers.read === true,
            reply: ticketPowers.reply === true,
            assign: ticketPowers.assign === true,
          }
        : undefined,
  };
}

// not translated: a letter where no name is
const NO_INITIAL = "أ";

/** One character in place of a picture: the name's first letter or digit. */
export function nameInitial(name: unknown, fallback = NO_INITIAL): string {
  const characters = [...(text(name) ?? "").trim()];
  return characters.find((character) => /[\p{L}\p{N}]/u.test(character)) ?? characters[0] ?? fallback;
}
