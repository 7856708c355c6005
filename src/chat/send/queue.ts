import { errorText } from "../../core/errors/text";
import type { MessagePayload } from "../../core/records";
import type { PrepareOptions } from "../files/prepare/options";
import {
  type ChatKey,
  chatKeyOf,
  isAbortFailure,
  isFinalFailure,
  isTransientFailure,
  type PendingMessage,
  retryDelay,
  SEND_RETRIES,
} from "./pending";

/** Hears of the operations that it was sent with. What it throws is ignored. */
export interface SendWatcher {
  changed(operation: PendingMessage): void;
  sent(operation: PendingMessage): void;
  /** a cancelled operation has ended */
  dropped(clientId: string): void;
}

export interface PostBody extends ChatKey {
  text: string;
  payload?: MessagePayload;
  fileId?: string;
  replyTo?: string;
  clientId: string;
}

export interface SendQueueOptions {
  wait?(ms: number): Promise<unknown>;
  /** of one step, after failures that may pass */
  retries?: number;
  /** uploads at the same time */
  slots?: number;
  prepare(file: File, options?: PrepareOptions): Promise<File>;
  hash(file: File): Promise<string>;
  upload(
    chat: ChatKey,
    file: File,
    hash: string | undefined,
    onProgress: (sent: number, total: number) => void,
    signal: AbortSignal,
  ): Promise<{ id: string }>;
  resumable?(file: File): boolean;
  post(body: PostBody): Promise<{ id: string }>;
  uploaded?(fileId: string, file: File): void;
  report?(operation: PendingMessage, error: unknown, tries: number): void;
}

/** What keeps unsent messages over a restart. */
export interface Keeper {
  forget(clientId: string): void;
}

export type SendQueue = ReturnType<typeof createSendQueue>;

interface Run {
  operation: PendingMessage;
  chat: ChatKey;
  keeper: Keeper;
  watchers: Set<SendWatcher>;
  abort: AbortController;
  /** why it is to end before the message is posted */
  stop?: "paused" | "cancelled" | "signed out";
  done: Promise<void>;
}

const sleep = (ms: number) => new Promise((resume) => setTimeout(resume, ms));
const byAge = (one: PendingMessage, other: PendingMessage) => one.created_at - other.created_at;

/**
 * Carries every own message to the server, whether its chat is open or not: files side by side, the posts of one chat
 * one after the other.
 */
export function createSendQueue(options: SendQueueOptions) {
  const { wait = sleep, retries = SEND_RETRIES } = options;
  const live = new Map<string, Run>();
  const paused = new Map<string, { operation: PendingMessage; chat: ChatKey }>();
  const lastPosts = new Map<string, Promise<void>>();
  const takeSlot = createSlots(options.slots ?? 2);

  function tell({ watchers }: Run, news: (watcher: SendWatcher) => void): void {
    for (const watcher of watchers) quietly(() => news(watcher));
  }
  const changed = (run: Run) => tell(run, (watcher) => watcher.changed(run.operation));
  const forget = ({ keeper, operation }: Run) => quietly(() => keeper.forget(operation.clientId));

  function stop(run: Run, reason: NonNullable<Run["stop"]>): void {
    run.stop = reason;
    run.abort.abort();
  }

  /** False when the step failed for good or its operation is to end. */
  async function attempt(run: Run, step: () => Promise<void>): Promise<boolean> {
    for (let tries = 1; !run.stop; tries++) {
      try {
        await step();
        return true;
      } catch (error) {
        if (run.stop) return false;
        const mayPass = isAbortFailure(error) || isTransientFailure(error);
        if (!mayPass || tries > retries) {
          fail(run, error, isFinalFailure(error), tries);
          return false;
        }
      }
      await wait(retryDelay(tries - 1));
    }
    return false;
  }

  function fail(run: Run, error: unknown, final: boolean, tries: number): void {
    const message = errorText(error, "تعذر تأكيد الإرسال.");
    Object.assign(run.operation, { phase: "failed", error: message, final });
    if (final) forget(run);
    changed(run);
    quietly(() => options.report?.(run.operation, error, tries));
  }

  async function upload(run: Run, file: File): Promise<void> {
    const { operation, chat, abort } = run;
    if (run.stop) return;
    operation.stage = "preparing";
    changed(run);
    operation.prepared ??= await options.prepare(file, operation.options);
    const { prepared } = operation;
    const hash = await options.hash(prepared).catch(() => undefined);
    if (run.stop) return;
    operation.totalBytes = prepared.size;
    operation.resumes = hash !== undefined && quietly(() => options.resumable?.(prepared)) === true;
    operation.stage = "uploading";
    changed(run);

    let shownPercent: number | undefined;
    const progress = (sent: number, total: number) => {
      if (run.stop) return;
      const part = total > 0 ? Math.min(1, sent / total) : 0;
      Object.assign(operation, { sentBytes: Math.min(sent, total), totalBytes: total, progress: part });
      const percent = Math.floor(part * 100);
      if (percent === shownPercent) return;
      shownPercent = percent;
      changed(run);
    };
    const { id } = await options.upload(chat, prepared, hash, progress, abort.signal);
    Object.assign(operation, { fileId: id, progress: 1, sentBytes: operation.totalBytes });
    quietly(() => options.uploaded?.(id, prepared));
  }

  async function post(run: Run): Promise<void> {
    const { operation, chat } = run;
    operation.stage = "posting";
    changed(run);
    const { text, payload, fileId, replyTo, clientId } = operation;
    const { id } = await options.post({ ...chat, text, payload, fileId, replyTo, clientId });
    Object.assign(operation, { id, phase: "sent" });
    forget(run);
    changed(run);
  }

  /** After every earlier post of the same chat, however that one ended. */
  async function inTurn(chat: ChatKey, step: () => Promise<unknown>): Promise<void> {
    const key = chatKeyOf(chat);
    const turn = (lastPosts.get(key) ?? Promise.resolve()).then(async () => void (await step()));
    lastPosts.set(key, turn);
    await turn;
    if (lastPosts.get(key) === turn) lastPosts.delete(key);
  }

  async function carry(run: Run): Promise<void> {
    const { operation, chat } = run;
    const { file, clientId } = operation;
    const isReady = !needsUpload(operation) || (await attempt(run, () => takeSlot(() => upload(run, file as File))));
    if (isReady && !run.stop) await inTurn(chat, () => attempt(run, () => post(run)));

    if (live.get(clientId) === run) live.delete(clientId);
    if (operation.phase === "sent") tell(run, (watcher) => watcher.sent(operation));
    else if (run.stop === "cancelled") {
      forget(run);
      tell(run, (watcher) => watcher.dropped(clientId));
    } else if (run.stop === "paused") {
      operation.phase = "paused";
      paused.set(clientId, { operation, chat });
      changed(run);
    }
  }

  const inChat = (entries: Iterable<{ operation: PendingMessage; chat: ChatKey }>, chat: ChatKey) =>
    [...entries]
      .filter((entry) => chatKeyOf(entry.chat) === chatKeyOf(chat))
      .map(({ operation }) => operation)
      .sort(byAge);

  return {
    /** Resolves when the run ends, however it ends. An operation on its way already only gets the watcher. */
    send(chat: ChatKey, operation: PendingMessage, watcher: SendWatcher, keeper: Keeper): Promise<void> {
      const { clientId } = operation;
      const running = live.get(clientId);
      if (running) {
        running.watchers.add(watcher);
        quietly(() => watcher.changed(running.operation));
        return running.done;
      }
      paused.delete(clientId);
      const waits = needsUpload(operation);
      Object.assign(operation, {
        phase: "sending",
        error: undefined,
        final: false,
        stage: waits ? "waiting" : "posting",
      });
      if (!operation.fileId) Object.assign(operation, { progress: 0, sentBytes: 0 });
      const run: Run = {
        operation,
        chat,
        keeper,
        watchers: new Set([watcher]),
        abort: new AbortController(),
        done: Promise.resolve(),
      };
      live.set(clientId, run);
      changed(run);
      run.done = carry(run);
      return run.done;
    },

    /** Refused once the message is being posted. */
    cancel(clientId: string): boolean {
      const run = live.get(clientId);
      if (run?.operation.phase !== "sending" || run.operation.stage === "posting") return false;
      stop(run, "cancelled");
      return true;
    },

    /** Only an upload in progress can pause; `send` resumes it. */
    pause(clientId: string): boolean {
      const run = live.get(clientId);
      const { phase, stage, fileId } = run?.operation ?? {};
      if (!run || phase !== "sending" || stage !== "uploading" || fileId || run.stop === "cancelled") return false;
      stop(run, "paused");
      return true;
    },

    /** Forgets a paused operation. */
    discard: (clientId: string): void => void paused.delete(clientId),
    pausedFor: (chat: ChatKey): PendingMessage[] => inChat(paused.values(), chat),
    liveFor: (chat: ChatKey): PendingMessage[] => inChat(live.values(), chat),
    isLive: (clientId: string): boolean => live.has(clientId),

    unwatch(watcher: SendWatcher): void {
      for (const { watchers } of live.values()) watchers.delete(watcher);
    },

    /**
     * At sign-out. What is not posted yet would go out in the next account's name: it ends here, and the outbox keeps
     * it for its writer.
     */
    endSession(): void {
      for (const run of live.values()) {
        run.watchers.clear();
        stop(run, "signed out");
      }
      live.clear();
      paused.clear();
      lastPosts.clear();
    },
  };
}

const needsUpload = ({ file, fileId }: PendingMessage) => file !== undefined && !fileId;

/** Runs at most so many tasks at once, the others in the order in which they came. */
function createSlots(free: number) {
  const waiting: (() => void)[] = [];
  return async (task: () => Promise<void>): Promise<void> => {
    if (free > 0) free--;
    else await new Promise<void>((enter) => waiting.push(enter));
    try {
      await task();
    } finally {
      const next = waiting.shift();
      if (next) next();
      else free++;
    }
  };
}

/** For what others hand in: their trouble must not stop a message. */
function quietly<Result>(run: () => Result): Result | undefined {
  try {
    return run();
  } catch {
    return undefined;
  }
}
