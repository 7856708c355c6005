import { chatRef } from "../../core/chatRef";
import type { ChatScope, MessagePayload } from "../../core/records";
import { isBusy } from "../../core/server/answer";
import type { PrepareOptions } from "../../media/files/prepare/options";

export interface ChatKey {
  scope: ChatScope;
  scopeId: string;
}

/** An own message on its way. The thread makes it, the send queue owns it. */
export interface PendingMessage {
  /** "pending-" and the client id; the server's id once the message is posted */
  id: string;
  clientId: string;
  /** for a file its caption; empty beside a payload */
  text: string;
  payload?: MessagePayload;
  /** as the person chose it */
  file?: File;
  options?: PrepareOptions;
  replyTo?: string;
  sender: string;
  name: string;
  created_at: number;
  /** the time of the newest message its writer had; by the server's clock it comes later than that one */
  after?: number;
  phase: "sending" | "paused" | "failed" | "sent";
  /** the step within "sending" */
  stage?: SendStage;
  error?: string;
  /** sending it again later can't cure the failure */
  final?: boolean;
  /** 0 to 1 */
  progress?: number;
  sentBytes?: number;
  /** the prepared file's size */
  totalBytes?: number;
  /** an interrupted upload goes on where it stopped */
  resumes?: boolean;
  /** what is uploaded in place of `file`; kept for the next try */
  prepared?: File;
  /** It has left for the server, which hasn't said that it refuses it: it may stand there without our knowing. */
  posted?: boolean;
  /** the how-manieth to leave in this run; nothing: it has left in an earlier one */
  left?: number;
  /** every file id with which it has left: a later run uploads the file anew, and the server may have the first one */
  leftWith?: string[];
  /** the server's id of the uploaded file, which this run never uploads twice */
  fileId?: string;
}

export type SendStage = "waiting" | "preparing" | "uploading" | "posting";

export const SEND_RETRIES = 4;

export const chatKeyOf = ({ scope, scopeId }: ChatKey): string => chatRef(scope, scopeId);

export const isAbortFailure = (error: unknown): boolean => (error as Failure)?.reason === "aborted";

export function isTransientFailure(error: unknown): boolean {
  const status = (error as Failure)?.status;
  return !isAbortFailure(error) && (!status || isBusy(status));
}

/** The next try may go better. */
export const mayPass = (error: unknown): boolean => isAbortFailure(error) || isTransientFailure(error);

/** The server speaks of the sign-in, of a ban or of the app's version, not of the message. */
const saysNothingOfIt = (error: unknown) =>
  [401, 426].includes((error as Failure)?.status ?? 0) || (error as Failure)?.code === "banned";

/** Whether sending the same again later can't help either. */
export const isFinalFailure = (error: unknown): boolean => !mayPass(error) && !saysNothingOfIt(error);

export const retryDelay = (tries: number): number => Math.min(8_000, 1_000 * 2 ** tries);

/** What the server client and the uploads tell about a failure. */
export type Failure = { status?: number; code?: string; reason?: string } | null | undefined;

export const byAge = (one: PendingMessage, other: PendingMessage) => one.created_at - other.created_at;
