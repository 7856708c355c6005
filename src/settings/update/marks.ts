import type { KeyValue } from "../../core/device";
import type { Release, ReleaseNotice } from "../../core/records";
import { readLocalJson } from "../../core/storage/localJson";

/** Something remembered of one version for a while. */
export interface UpdateMark {
  /** the release's version code */
  code: number;
  until: number;
}

type Storage = Pick<KeyValue, "getItem" | "setItem" | "removeItem">;

/** The person has put the offer off. */
export const LATER_KEY = "zorva2.update.later";
export const UPDATE_LATER_MS = 24 * 3_600_000;
/** The install waits until the person has allowed installs from this app. */
export const PENDING_KEY = "zorva2.update.pending";
export const UPDATE_PENDING_MS = 15 * 60_000;

const NO_MARK: Readonly<UpdateMark> = { code: 0, until: 0 };

export function readUpdateMark(storage: Storage, key: string): UpdateMark {
  const kept = readLocalJson(key, storage) as UpdateMark | null;
  return Number.isFinite(kept?.code) && Number.isFinite(kept?.until) ? (kept as UpdateMark) : NO_MARK;
}

export function writeUpdateMark(storage: Storage, key: string, mark: UpdateMark | null): void {
  try {
    if (mark) storage.setItem(key, JSON.stringify(mark));
    else storage.removeItem(key);
  } catch {
    // The person is asked once more.
  }
}

interface WithdrawnBuild {
  userId: string;
  installed: number;
  notice?: ReleaseNotice | undefined;
  release?: Release | undefined;
}

/** Where it is kept that a person has read the notice of a withdrawn build. */
export function rollbackKey({ userId, installed, notice, release }: WithdrawnBuild): string {
  const subject = notice ? ["notice", notice.id] : [release?.id || release?.version_code || ""];
  return `zorva2.rollback.dismissed.${[userId, ...subject, installed].map(encodeURIComponent).join(".")}`;
}
