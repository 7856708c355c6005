/*
 * Uploads a file in chunks and picks up where an earlier try stopped. A session comes from memory
 * or is started anew; `finish` then sends the missing chunks and asks the server to complete the
 * file. The set `received` steers all of this and is replaced by the server's own list after each
 * chunk and status request. Small files, files without a hash, and servers that answer the start
 * with 404 take the single request instead. A 404 later on begins the whole procedure again, up to
 * three starts.
 */
import { type Clock, timeoutSignal } from "../device";
import { pause } from "../pause";
import type { StoredFile, UploadSession } from "../records";
import { ApiError, isBusy, statusOf } from "./answer";
import { type ReportBytes, TransferError } from "./transfer";

export const RESUMABLE_MIN_BYTES = 768 * 1024;
const UPLOAD_ATTEMPTS = 4;
const UPLOAD_RETRY_BASE_MS = 400;
const COMPLETE_PASSES = 3;
const SESSION_STARTS = 3;
const STATUS_TIMEOUT_MS = 30_000;
const MAX_CHUNK_BYTES = 16 * 1024 * 1024;
const MAX_CHUNKS = 32_768;
const MAX_ID_LENGTH = 160;

export type SendFile = (
  scope: string,
  id: string,
  file: File,
  sha256?: string,
  onBytes?: ReportBytes,
  signal?: AbortSignal,
) => Promise<StoredFile>;

export interface ResumableOptions {
  call<Answer>(path: string, body?: unknown, options?: RequestInit): Promise<Answer>;
  /** the whole file in one request */
  single: SendFile;
  sendPiece<Answer>(
    path: string,
    bytes: Uint8Array<ArrayBuffer>,
    headers: Record<string, string>,
    onSent: (bytes: number) => void,
    signal?: AbortSignal,
  ): Promise<Answer>;
  /** remembers unfinished uploads; never fails */
  memory: { get(key: string): string | null; set(key: string, uploadId: string): void; remove(key: string): void };
  /** the owner of the upload */
  identity: string;
  hash(bytes: Uint8Array<ArrayBuffer>): Promise<string>;
  clock: Clock;
  onBytes?: ReportBytes;
  signal?: AbortSignal;
}

type Session = Required<UploadSession>;

/** A file's type without its parameters. */
export const mimeOf = (file: Blob) => file.type.split(";")[0]?.trim() || "application/octet-stream";

/** Sends a file in verified chunks, of which an earlier try may have left some at the server. */
export async function uploadResumable(
  scope: string,
  id: string,
  file: File,
  sha256: string | undefined,
  options: ResumableOptions,
  start = 1,
): Promise<StoredFile> {
  const { call, clock, identity, memory, onBytes, signal } = options;
  const size = file.size;
  const whole = () => options.single(scope, id, file, sha256, onBytes, signal);
  if (!sha256 || size < RESUMABLE_MIN_BYTES) return whole();

  // Owner, destination and content are all part of the key, so a changed file or another account
  // never continues a session that isn't its own.
  const place = `zorva.upl.${identity}.${scope}.${id}.${sha256}.${size}`;

  function checkAbort(): void {
    if (signal?.aborted) throw new TransferError("aborted");
  }

  // Tries a step up to four times, with pauses of 400, 800 and 1 600 ms between them. An abort
  // during a pause is noticed by the check before the next try.
  async function withRetries<Result>(step: (attempt: number) => Promise<Result>): Promise<Result> {
    for (let attempt = 1; ; attempt++) {
      checkAbort();
      try {
        return await step(attempt);
      } catch (error) {
        if (signal?.aborted || !isTransient(error) || attempt === UPLOAD_ATTEMPTS) throw error;
        await pause(clock, UPLOAD_RETRY_BASE_MS * 2 ** (attempt - 1));
      }
    }
  }

  const readStatus = (uploadId: string, limit?: AbortSignal) =>
    call<UploadSession>(`/upload-session?upload=${encodeURIComponent(uploadId)}`, undefined, { signal: limit });

  async function resumed(): Promise<Session | undefined> {
    const known = memory.get(place);
    if (!known) return undefined;
    try {
      return checkSession(await withRetries(() => readStatus(known)), size, known);
    } catch (error) {
      // The server no longer knows the session: forget it and let `started` make a new one. Other
      // failures end the upload but leave the key for a later try.
      if (statusOf(error) !== 404) throw error;
      memory.remove(place);
      return undefined;
    }
  }

  async function started(): Promise<Session | undefined> {
    const wanted = { action: "start", scope, id, name: file.name, mime: mimeOf(file), size, sha256 };
    try {
      const session = checkSession(await withRetries(() => call<UploadSession>("/upload-session", wanted)), size);
      // Remembered before the first chunk goes out, so that an upload broken off at any later
      // point can be resumed.
      memory.set(place, session.uploadId);
      return session;
    } catch (error) {
      // There are no sessions to be had here; undefined makes the caller send the whole file at
      // once.
      if (statusOf(error) !== 404) throw error;
      return undefined;
    }
  }

  const session = (await resumed()) ?? (await started());
  if (!session) return whole();

  const { uploadId, chunkSize, total } = session;
  // The last chunk may be shorter: with 1 000 000 bytes and chunks of 400 000, index 2 gives 1 000
  // 000 - 800 000 = 200 000.
  const lengthOf = (index: number) => Math.min(size, (index + 1) * chunkSize) - index * chunkSize;
  let received = new Set(session.received);

  async function refresh(limit?: AbortSignal): Promise<void> {
    const now = checkSession(await readStatus(uploadId, limit), size, uploadId);
    // With another chunk size the same indexes would mean other bytes, and the file would be put
    // together wrongly.
    if (now.chunkSize !== chunkSize || now.total !== total) throw unverified();
    received = new Set(now.received);
  }

  function report(sentNow = 0): void {
    // Counted anew from `received` each time, not added up, so a repeated chunk isn't counted
    // twice and a resumed upload includes what was already there.
    let done = sentNow;
    for (const index of received) done += lengthOf(index);
    onBytes?.(Math.min(size, done), size);
  }

  async function sendChunk(index: number): Promise<void> {
    const start = index * chunkSize;
    // Read and hashed once, outside the retries: each try sends the same bytes with the same hash.
    const bytes = new Uint8Array(await file.slice(start, start + lengthOf(index)).arrayBuffer());
    const headers = { "Content-Type": "application/octet-stream", "X-Chunk-SHA256": await options.hash(bytes) };
    await withRetries(async (attempt) => {
      if (attempt > 1) {
        // Only the answer may have been lost.
        await refresh(limited(clock, STATUS_TIMEOUT_MS, signal));
        checkAbort();
        // The chunk did arrive the last time, so it isn't sent again.
        if (received.has(index)) return;
      }
      const path = `/upload-chunk?upload=${encodeURIComponent(uploadId)}&idx=${index}`;
      const sent = (count: number) => report(Math.min(count, bytes.length));
      const answer = await options.sendPiece<{ received: number[] }>(path, bytes, headers, sent, signal);
      // The server's list replaces ours. Should it lack this chunk, the loop in `sendMissing`
      // still goes on, and a later pass of `finish` can send it.
      received = new Set(checkReceived(answer.received, total));
    });
  }

  async function sendMissing(): Promise<void> {
    for (let index = 0; index < total; index++) {
      checkAbort();
      if (!received.has(index)) await sendChunk(index);
      report();
    }
  }

  // Completes the file, for which the server may answer 409. The list is then read again and what
  // it lacks is sent, in at most three passes.
  async function finish(pass = 1): Promise<StoredFile> {
    await sendMissing();
    try {
      return await withRetries(() => call<StoredFile>("/upload-session", { action: "complete", uploadId }));
    } catch (error) {
      // After a 422 the session isn't to be resumed, so the next upload of this file starts from
      // nothing.
      if (statusOf(error) === 422) memory.remove(place);
      if (statusOf(error) !== 409 || pass === COMPLETE_PASSES) throw error;
    }
    await withRetries(() => refresh());
    return finish(pass + 1);
  }

  try {
    const stored = await finish();
    memory.remove(place);
    return stored;
  } catch (error) {
    if (statusOf(error) !== 404) throw error;
    // Must go before the new start, or `resumed` would first ask for the same session again.
    memory.remove(place);
  }
  // The session has expired, or the file is complete and only the answer was lost. Neither is the sender's fault.
  if (start === SESSION_STARTS) throw new TransferError("network");
  return uploadResumable(scope, id, file, sha256, options, start + 1);
}

function isTransient(error: unknown): boolean {
  const status = statusOf(error);
  // An error without a status brought no answer from the server, so it is worth another try.
  return status === undefined || isBusy(status);
}

const unverified = () => new ApiError("تعذّر التحقق من أجزاء الملف.", 422);

const isWhole = (value: unknown, from: number, to: number): value is number =>
  Number.isInteger(value) && (value as number) >= from && (value as number) <= to;

function checkReceived(received: unknown, total: number): number[] {
  // Refuses duplicates and indexes outside 0 to `total - 1`; either would distort the progress and
  // the choice of what to send.
  const valid =
    Array.isArray(received) &&
    received.length <= total &&
    new Set(received).size === received.length &&
    received.every((index) => isWhole(index, 0, total - 1));
  if (!valid) throw unverified();
  return received;
}

/** The answer may leave out an id that is known already. */
function checkSession(answer: UploadSession, size: number, known?: string): Session {
  // Checks the answer before any of it is used. The number of chunks must follow from the size: 1
  // 000 000 bytes in chunks of 400 000 make 3. The chunk size is checked first, so the division
  // never meets a zero.
  const { chunkSize, total } = answer;
  const uploadId = known ?? answer.uploadId;
  const valid =
    typeof uploadId === "string" &&
    isWhole(uploadId.length, 1, MAX_ID_LENGTH) &&
    (answer.uploadId ?? uploadId) === uploadId &&
    isWhole(chunkSize, 1, MAX_CHUNK_BYTES) &&
    isWhole(total, 1, MAX_CHUNKS) &&
    total === Math.ceil(size / chunkSize);
  if (!valid) throw unverified();
  return { uploadId, chunkSize, total, received: checkReceived(answer.received, total) };
}

/** Fires after the time, or with the other signal. */
function limited(clock: Clock, ms: number, signal?: AbortSignal): AbortSignal {
  const limit = timeoutSignal(clock, ms);
  if (!signal) return limit;
  // Whichever signal fires first passes on its reason. That abort also removes both listeners, so
  // they don't stay on the upload's own signal.
  const either = new AbortController();
  for (const one of [limit, signal])
    one.addEventListener("abort", () => either.abort(one.reason), { signal: either.signal });
  return either.signal;
}
