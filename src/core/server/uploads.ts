/*
 * Sends files to the server whole, in chunks, or as an app package with its version. All three
 * ways go through `untilSignedOut`, which puts an abort function into the shared `running` set,
 * and their bytes go through `apiUpload`, which adds the identity and may turn to a second origin.
 * When the account leaves, everything in `running` is aborted. `uploadLarge` hands `upload` on as
 * its way without chunks, so the two can be nested.
 */
import type { Device } from "../device";
import type { StoredFile } from "../records";
import { holdPage } from "../restart";
import type { Storage } from "../storage/storage";
import { ApiError } from "./answer";
import { mimeOf, RESUMABLE_MIN_BYTES, type ResumableOptions, type SendFile, uploadResumable } from "./resumable";
import type { Server } from "./server";
import { type ReportBytes, TransferError, xhrTransfer } from "./transfer";

interface ReleaseDraft {
  version: string;
  versionCode: number;
  notes: string;
}

/**
 * Both limits are themselves allowed: 1,024 and 41,943,040 bytes pass.
 */
const PACKAGE_MIN_BYTES = 1_024;
const PACKAGE_MAX_BYTES = 40 * 1024 * 1024;
const MAX_VERSION_CODE = 2_147_483_647;

/** Sends files to the server. An upload ends with the session that it began in. */
export function createUploads(device: Device, server: Server, storage: Storage) {
  const running = new Set<() => void>();
  // Registered once for all accounts; the inner function runs when one of them leaves.
  storage.whileSignedIn(() => () => {
    for (const end of running) end();
  });

  /** Keeps the page from starting anew while it runs, too. */
  async function untilSignedOut<Result>(
    signal: AbortSignal | undefined,
    run: (signal: AbortSignal) => Promise<Result>,
  ): Promise<Result> {
    // A controller of its own joins two reasons to stop, the caller's signal and the sign-out.
    // `run` must heed the signal it is given, as nothing else stops it.
    const ended = new AbortController();
    const end = () => ended.abort();
    // A signal that has already fired sends no further event.
    if (signal?.aborted) end();
    signal?.addEventListener("abort", end);
    running.add(end);
    const letGo = holdPage();
    try {
      // Without `await` the `finally` would run at once, and a sign-out would no longer find the
      // upload.
      return await run(ended.signal);
    } finally {
      letGo();
      running.delete(end);
      // A caller's signal may outlive many uploads and would otherwise gather their listeners.
      signal?.removeEventListener("abort", end);
    }
  }

  const apiUpload = <Answer>(
    path: string,
    body: Blob | Uint8Array<ArrayBuffer>,
    headers: Record<string, string>,
    onProgress?: ReportBytes,
    signal?: AbortSignal,
  ): Promise<Answer> =>
    server.identified(async (identity, began) => {
      await server.ensureServerOrigin();
      // The session can change while the origin is awaited, so `began` is handed over after that
      // wait and before any byte leaves.
      server.stay(began);
      // Identity comes last and wins over a header of the same name.
      const sent = { headers: { ...headers, ...identity }, body, onProgress, signal };
      const send = (origin: string) => xhrTransfer({ url: `${origin}/api${path}`, ...sent }, device);
      // Kept, because `fallBack` has to hear which origin failed, and `origin()` may differ
      // afterwards.
      const first = server.origin();
      const { status, text } = await send(first).catch((error) => {
        // Only a transfer without an answer may move to the other origin. A failure there isn't
        // caught again, so the body goes out twice at most.
        const unanswered = error instanceof TransferError && error.reason !== "aborted";
        if (unanswered && server.fallBack(first)) return send(server.origin());
        throw error;
      });
      // Every answer to a body says something: an empty one was cut off.
      return server.readAnswer<Answer>(status, text || undefined);
    });

  const upload: SendFile = (scope, id, file, sha256, onProgress, signal) =>
    untilSignedOut(signal, async (signal) => {
      const path = `/upload?scope=${encodeURIComponent(scope)}&id=${encodeURIComponent(id)}`;
      const headers = { "Content-Type": mimeOf(file), "X-File-Name": encodeURIComponent(file.name) };
      const plain = () => apiUpload<StoredFile>(path, file, headers, onProgress, signal);
      // `acceptsDigest` has three states. Only a plain `false` skips the digest; while it is
      // unknown, the digest is tried.
      if (!sha256 || server.acceptsDigest() === false) return plain();
      try {
        return await apiUpload<StoredFile>(path, file, { ...headers, "X-File-SHA256": sha256 }, onProgress, signal);
      } catch (error) {
        const perhapsRefused = error instanceof TransferError && error.reason !== "aborted";
        // A server known to take digests, an answer with an error and an abort all end here. What
        // is left is a failed transfer to a server that hasn't said.
        if (server.acceptsDigest() || !perhapsRefused) throw error;
      }
      // A server that doesn't know the digest's header refuses the browser the whole request.
      const stored = await plain();
      // Noted only after the plain upload worked. Had that failed too, the connection may have
      // been at fault, and the digest stays undecided.
      server.refuseDigest();
      return stored;
    });

  const memory: ResumableOptions["memory"] = {
    // Null both when nothing is kept and when the storage throws.
    get: (key) => quietly(() => device.storage.getItem(key)),
    set: (key, uploadId) => void quietly(() => device.storage.setItem(key, uploadId)),
    remove: (key) => void quietly(() => device.storage.removeItem(key)),
  };

  const uploadLarge: SendFile = (scope, id, file, sha256, onBytes, signal) => {
    if (!server.serverHas("resumableUpload")) return upload(scope, id, file, sha256, onBytes, signal);
    // The device's owner is read once, as the upload begins, and is part of the key its session is
    // remembered under.
    return untilSignedOut(signal, (signal) =>
      uploadResumable(scope, id, file, sha256, {
        call: server.api,
        single: upload,
        sendPiece: (path, bytes, headers, onSent, signal) => apiUpload(path, bytes, headers, onSent, signal),
        memory,
        identity: storage.deviceOwner(),
        hash: device.sha256,
        clock: device.clock,
        onBytes,
        signal,
      }),
    );
  };

  async function uploadReleaseDraft(
    file: File,
    { version, versionCode, notes }: ReleaseDraft,
    onProgress?: ReportBytes,
    signal?: AbortSignal,
  ): Promise<unknown> {
    if (!/\.apk$/i.test(file.name) || file.size < PACKAGE_MIN_BYTES || file.size > PACKAGE_MAX_BYTES)
      throw new Error("اختر ملف APK صالحاً لا يتجاوز 40 ميغابايت.");
    // `isInteger` also turns away NaN and fractions.
    const validCode = Number.isInteger(versionCode) && versionCode >= 1 && versionCode <= MAX_VERSION_CODE;
    // Three numbers, then optionally a dash or dot with letters, digits and dots: "1.2.3-Beta.1"
    // passes, "1.2" doesn't.
    if (!validCode || !/^\d+\.\d+\.\d+([-.][a-z\d.]+)?$/i.test(version.trim()))
      throw new Error("رقم الإصدار أو البناء غير صالح.");
    const query = new URLSearchParams({
      version: version.trim(),
      versionCode: String(versionCode),
      package: "com.zorva.app",
      notes: notes.trim(),
      required: "false",
    });
    // Taken before the first wait, so that the second step is asked for in the session that began
    // the upload.
    const began = storage.generation();
    return untilSignedOut(signal, async (signal) => {
      const headers = { "Content-Type": "application/octet-stream" };
      const send = () => apiUpload(`/release-upload?${query}`, file, headers, onProgress, signal);
      try {
        return await send();
      } catch (error) {
        // After an abort nobody is asked for a second step.
        if (!(error instanceof ApiError && error.code === "step-up-required") || signal.aborted) throw error;
      }
      await server.stepUp(began);
      // Outside the `try`: a second demand for the step goes to the caller instead of round again.
      return send();
    });
  }

  return {
    untilSignedOut,
    upload,
    uploadLarge,
    uploadReleaseDraft,
    /** Whether `uploadLarge` sends a file of this size in chunks that survive a restart. */
    uploadResumes: (size: number) => server.serverHas("resumableUpload") && size >= RESUMABLE_MIN_BYTES,
  };
}

/**
 * For storage that an upload can do without: a phone that refuses costs the resuming, not the
 * upload.
 */
function quietly<Result>(run: () => Result): Result | null {
  try {
    return run();
  } catch {
    // Without memory an upload starts from the beginning.
    return null;
  }
}
