/*
 * Connects the send queue to the app by turning the device, the api and the upload function into
 * the callbacks that the queue expects. The only state is a running count of the server's answers:
 * two equal readings mean that none came in between. Failures go to reportSendFailure, which boils
 * them down to one line of facts.
 */
import type { Device } from "../../core/device";
import { reportError } from "../../core/errors/report";
import { pause } from "../../core/pause";
import type { SendFile } from "../../core/server/resumable";
import type { Api } from "../../core/server/server";
import { ATTACHMENT_SIZE_LIMIT, fileKindOf } from "../../media/files/kinds";
import { prepareImageForUpload } from "../../media/files/prepare/image";
import { contentSha256 } from "../../media/files/prepare/sha256";
import type { Failure, PendingMessage } from "./pending";
import type { SendQueueOptions } from "./queue";

interface SendServices {
  device: Pick<Device, "clock" | "events" | "network" | "sha256">;
  api: Api;
  uploadLarge: SendFile;
  uploadResumes(size: number): boolean;
  /** keeps an uploaded file at hand for showing it */
  remember?(fileId: string, file: File): void;
}

/** The queue's tasks over the app's server. */
export function sendQueueOptions(services: SendServices): SendQueueOptions {
  const { api, device, remember, uploadLarge, uploadResumes } = services;
  let answers = 0;
  device.events.listen("server-answered", () => void answers++);
  return {
    answers: () => answers,
    wait: (ms) => pause(device.clock, ms),
    prepare: prepareImageForUpload,
    async hash(file) {
      // Nothing larger was let in to be sent, and it might not fit in memory.
      if (file.size > ATTACHMENT_SIZE_LIMIT) throw new RangeError("too large to hash");
      return contentSha256(file, device.sha256);
    },
    upload: ({ scope, scopeId }, file, hash, onProgress, signal) =>
      uploadLarge(scope, scopeId, file, hash, onProgress, signal),
    resumable: ({ size }) => uploadResumes(size),
    post: (body) => api("/messages", body),
    uploaded: remember,
    // The network is asked at the moment of the report, not when the queue is set up.
    report: (row, failure, tries) => reportSendFailure(row, failure, tries, device.network.online()),
  };
}

export function reportSendFailure(row: PendingMessage, failure: unknown, tries: number, online: boolean): void {
  // Anything can be thrown, even null or undefined; the empty object keeps the destructuring from
  // failing on those.
  const { status, reason } = (failure as Failure) ?? {};
  // With || a total of 0 also falls through to the file's own size. A text ends at 0, which the
  // percentage below checks before it divides.
  const size = row.totalBytes || row.file?.size || 0;
  // The file's name serves to find its kind and isn't reported itself. A status without a reason
  // counts as "server", neither of them as "no-answer". The order here is the order in the report.
  const facts = {
    stage: row.stage,
    kind: row.file ? fileKindOf(row.file.name, row.file.type) : row.payload ? "payload" : "text",
    status: status || "none",
    reason: reason || (status ? "server" : "no-answer"),
    sent: `${size ? Math.round(((row.sentBytes ?? 0) / size) * 100) : 0}pct`,
    size: `${Math.round(size / 1024)}KB`,
    tries,
    online,
  };
  const pairs = Object.entries(facts).map(([name, value]) => ` ${name}=${value}`);
  reportError("send", new Error(`send failed:${pairs.join("")}`));
}
