/*
 * Sends one body by POST and settles its promise once: with status and text, whatever the status,
 * or with a TransferError holding the reason and the bytes sent. A tick each second adds to a
 * quiet time that every sign of life sets back to zero. Too much quiet or an aborted signal ends
 * the transfer.
 */
import type { Device, PostRequest } from "../device";

const REASONS = {
  aborted: "أُلغي الرفع.",
  stalled: "توقف الرفع: لم يصل شيء منذ مدة.",
  network: "انقطع الاتصال أثناء الرفع.",
};

export class TransferError extends Error {
  override name = "TransferError";
  constructor(
    readonly reason: keyof typeof REASONS,
    /** the bytes sent before the failure */
    readonly sent = 0,
  ) {
    super(REASONS[reason]);
  }
}

export type ReportBytes = (sent: number, total: number) => void;

interface Transfer extends PostRequest {
  onProgress?: ReportBytes;
  signal?: AbortSignal;
  stallMs?: number;
  answerMs?: number;
}

const STALL_MS = 30_000;
const WATCH_MS = 1_000;

/** The longest quiet time after the whole body was sent. */
const answerWait = (bytes: number) => Math.min(120_000, 25_000 + 1_000 * Math.ceil(bytes / 51_200));

/** One POST that reports its progress and gives up when nothing moves any more. */
export function xhrTransfer(
  { onProgress, signal, stallMs = STALL_MS, answerMs, ...request }: Transfer,
  { network, clock }: Pick<Device, "network" | "clock">,
): Promise<{ status: number; text: string }> {
  const total = request.body instanceof Blob ? request.body.size : request.body.byteLength;
  // For 1,048,576 bytes `answerWait` counts 21 steps of 51,200 and gives 46,000 ms.
  const patience = answerMs ?? answerWait(total);
  return new Promise((resolve, reject) => {
    if (signal?.aborted) return reject(new TransferError("aborted"));
    let sent = 0;
    let uploaded = false;
    let settled = false;
    /** how long nothing has moved; counted, since the phone's clock may be turned */
    let quietMs = 0;

    const settle = (finish: () => void) => {
      if (settled) return;
      settled = true;
      stopWatching();
      signal?.removeEventListener("abort", cancel);
      finish();
    };
    const fail = (reason: TransferError["reason"]) => settle(() => reject(new TransferError(reason, sent)));
    const giveUp = (reason: TransferError["reason"]) => {
      // Settled before the abort, so a failure that the abort itself reports can't replace the
      // reason.
      fail(reason);
      post?.abort();
    };
    const cancel = () => giveUp("aborted");
    const progress = (bytes: number) => {
      if (settled) return;
      quietMs = 0;
      // Never falls back and never exceeds the body's size, whatever the network reports.
      sent = Math.max(sent, Math.min(bytes, total));
      onProgress?.(sent, total);
    };
    const stopWatching = clock.every(WATCH_MS, () => {
      quietMs += WATCH_MS;
      // With the default 30,000 this strikes at the 31st quiet tick, not the 30th.
      if (quietMs > (uploaded ? patience : stallMs)) giveUp("stalled");
    });
    signal?.addEventListener("abort", cancel);

    let post: { abort(): void } | undefined;
    try {
      post = network.post(request, {
        sent: progress,
        uploaded() {
          uploaded = true;
          progress(total);
        },
        alive() {
          quietMs = 0;
        },
        done: (status, text) => settle(() => resolve({ status, text })),
        failed: fail,
      });
    } catch {
      fail("network");
    }
  });
}

/** The whole percent to show; 100 only once the upload is done. */
export function uploadProgressPercent(sent: number, total: number, done = false): number {
  if (done) return 100;
  // Also catches an empty body, which would otherwise divide by zero.
  if (!(sent > 0 && total > 0)) return 0;
  // 999 of 1,000 bytes give 99, and so do all 1,000 until `done` is set.
  return Math.min(99, Math.floor((sent / total) * 100));
}
