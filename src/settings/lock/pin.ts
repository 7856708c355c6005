import { fromHex, hex } from "../../core/bytes";

/** The lock as the phone keeps it. */
export interface LockRecord {
  /** 32 hex digits */
  salt: string;
  /** 64 hex digits */
  hash: string;
  /** how many seconds the app may stay in the background before it locks again */
  after: number;
  /** how many digits the PIN has */
  len: number;
}

export interface LockFailures {
  /** wrong PINs since the last right one */
  count: number;
  /** no PIN is taken before this time */
  until: number;
}

export const LOCK_PAD_KEYS = ["1", "2", "3", "4", "5", "6", "7", "8", "9", "", "0", "⌫"] as const;
export type LockPadKey = (typeof LOCK_PAD_KEYS)[number];

export const PIN_MIN = 4;
export const PIN_MAX = 6;
const ROUNDS = 120_000;
const BLOCK_EVERY = 5;
const FIRST_BLOCK_MS = 30_000;

export const isLockPin = (text: string): boolean => /^[0-9]{4,6}$/.test(text);

export const hashLockPin = (pin: string, salt: string): Promise<string> => stretchCode(pin, fromHex(salt), ROUNDS);

/** Takes its time, so that nobody tries all codes. Fails on pages without a secure address. */
export async function stretchCode(code: string, salt: Uint8Array<ArrayBuffer>, iterations: number): Promise<string> {
  const key = await crypto.subtle.importKey("raw", new TextEncoder().encode(code), "PBKDF2", false, ["deriveBits"]);
  const derivation = { name: "PBKDF2", hash: "SHA-256", salt, iterations };
  return hex(new Uint8Array(await crypto.subtle.deriveBits(derivation, key, 256)));
}

export function parseLock(text: string | null): LockRecord | null {
  const { salt, hash, after, len } = parse(text);
  if (typeof salt !== "string" || typeof hash !== "string") return null;
  const digits = Math.min(PIN_MAX, Math.max(PIN_MIN, Number(len) || PIN_MIN));
  return { salt, hash, after: Number(after) || 0, len: digits };
}

export function parseFailures(text: string | null): LockFailures {
  const { count, until } = parse(text);
  return { count: Number(count) || 0, until: Number(until) || 0 };
}

function parse(text: string | null): Record<string, unknown> {
  try {
    return JSON.parse(text ?? "{}") ?? {};
  } catch {
    return {};
  }
}

/** Every fifth wrong PIN closes the pad, each time for twice as long. */
export function afterWrongPin({ count, until }: LockFailures, now: number): LockFailures {
  const next = count + 1;
  const blocks = next / BLOCK_EVERY;
  const end = Number.isInteger(blocks) ? now + FIRST_BLOCK_MS * 2 ** (blocks - 1) : 0;
  // Another tab may have closed the pad while this one was checking.
  return { count: next, until: until > now ? Math.max(until, end) : end };
}

export const waitSeconds = ({ until }: LockFailures, now: number): number =>
  Math.max(0, Math.ceil((until - now) / 1000));
