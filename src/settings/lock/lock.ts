import { device } from "../../core/app";
import { hex } from "../../core/bytes";
import type { Undo } from "../../core/events";
import { tryLocalJson } from "../../core/storage/localJson";
import { readKept } from "./kept";
import { createManualLock, forgetManualLock } from "./manualLock";
import {
  afterWrongPin,
  hashLockPin,
  isLockPin,
  type LockFailures,
  type LockRecord,
  parseFailures,
  parseLock,
  waitSeconds,
} from "./pin";

const KEY = "zorva.lock.v1";
const FAILURES_KEY = `${KEY}.fails`;
export const BIOMETRIC_KEY = "zorva.lock.bio.v1";

const { storage, clock } = device;
const listeners = new Set<() => void>();
const write = (record: LockRecord) => storage.setItem(KEY, JSON.stringify(record));
const tell = () => {
  for (const run of [...listeners]) run();
};

export const readAppLock = (): LockRecord | null => parseLock(readKept(KEY));

/** Told when a PIN was set or removed, in this tab or in another. */
export function subscribeAppLock(run: () => void): Undo {
  const hear = ({ key }: StorageEvent) => {
    if (key === KEY || key === null) run();
  };
  listeners.add(run);
  addEventListener("storage", hear);
  return () => {
    listeners.delete(run);
    removeEventListener("storage", hear);
  };
}

export const appLock = { get: readAppLock, subscribe: subscribeAppLock };

export async function setAppLockPin(pin: string, after: number): Promise<void> {
  if (!isLockPin(pin)) throw new Error("الرمز من 4 إلى 6 أرقام.");
  const salt = hex(device.randomBytes(16));
  write({ salt, hash: await hashLockPin(pin, salt), after, len: pin.length });
  forgetFailures();
  tell();
}

export function setLockDelay(after: number): void {
  const lock = readAppLock();
  if (lock) write({ ...lock, after });
}

export function clearAppLock(): void {
  for (const key of [KEY, BIOMETRIC_KEY]) storage.removeItem(key);
  forgetFailures();
  forgetManualLock();
  tell();
}

type PinCheck = { ok: true } | { ok: false; wait: number };

/** The one place where a PIN is tried. Wrong ones are counted, and cost time that no restart gives back. */
export async function verifyLockPin(pin: string, now = clock.now()): Promise<PinCheck> {
  const lock = readAppLock();
  if (!lock) return { ok: true };
  const wait = lockWaitSeconds(now);
  if (wait > 0) return { ok: false, wait };
  if ((await hashLockPin(pin, lock.salt)) === lock.hash) {
    forgetFailures();
    return { ok: true };
  }
  const failures = afterWrongPin(readLockFailures(), now);
  unkept = tryLocalJson(FAILURES_KEY, failures, storage) ? undefined : failures;
  return { ok: false, wait: waitSeconds(failures, now) };
}

/** what the phone refused to keep counts as long as the page lives */
let unkept: LockFailures | undefined;

function forgetFailures(): void {
  storage.removeItem(FAILURES_KEY);
  unkept = undefined;
}

export const readLockFailures = (): LockFailures => unkept ?? parseFailures(readKept(FAILURES_KEY));

/** How long no PIN is taken. */
export const lockWaitSeconds = (now = clock.now()): number => waitSeconds(readLockFailures(), now);

/** Hides the screen at once, in every tab. False without a PIN: nothing could open it again. */
export function lockNow(): boolean {
  if (!readAppLock()) return false;
  createManualLock();
  return true;
}
