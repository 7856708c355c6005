import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import type { MessagePayload } from "../../core/records";
import { isRefusal } from "../../core/server/answer";
import { createSlots } from "../../core/slots";
import type { PrepareOptions } from "../../media/files/prepare/options";
import { createLines } from "./lines";
import type { Outbox } from "./outbox";
import { createPatience, type Patience } from "./patience";
import {
  byAge,
  type ChatKey,
  chatKeyOf,
  isFinalFailure,
  mayPass,
  type PendingMessage,
  retryDelay,
  SEND_RETRIES,
} from "./pending";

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
  /** how often the server has answered anything */
  answers?(): number;
}

export type SendQueue = ReturnType<typeof createSendQueue>;

/** An own message that the chat's list of the server doesn't show yet. */
interface Unsent {
  chat: ChatKey;
  /** another object after every change */
  message: PendingMessage;
  run?: Run;
  patience: Patience;
}

interface Run {
  abort: AbortController;
  /** why it is to end before the message is posted */
  stop?: "paused" | "ended";
}

const sleep = (ms: number) => new Promise((resume) => setTimeout(resume, ms));

/**
 * Owns every own message from the moment it is written until the server's list shows it, whether its chat is open or
 * not, and carries it there: files side by side, the posts of one chat one after the other. The outbox keeps it meanwhile.
 */
export function createSendQueue(options: SendQueueOptions, outbox: Outbox) {
  const { wait = sleep, retries = SEND_RETRIES, answers = () => 0 } = options;
  /** by client id, in the order of writing */
  const unsent = new Map<string, Unsent>();
  /** what the server calls a message, to what the phone called it */
  let confirmed: ReadonlyMap<string, string> = new Map();
  const shown = new Map<string, PendingMessage[]>();
  const watchers = new Map<string, Set<() => void>>();
  const lines = createLines(retries, wait);
  let departures = 0;
  let session = {};
  const takeSlot = createSlots(options.slots ?? 2);

  function tell(chat: ChatKey): void {
    const key = chatKeyOf(chat);
    shown.delete(key);
    for (const changed of [...(watchers.get(key) ?? [])]) quietly(changed);
  }

  function change(entry: Unsent, fields: Partial<PendingMessage>): void {
    entry.message = { ...entry.message, ...fields };
    if (unsent.get(entry.message.clientId) === entry) tell(entry.chat);
  }

  /** It is no longer shown or carried; what is under way ends by itself. */
  function drop(entry: Unsent): void {
    stop(entry, "ended");
    unsent.delete(entry.message.clientId);
    tell(entry.chat);
  }

  function stop({ run }: Unsent, reason: NonNullable<Run["stop"]>): void {
    if (!run) return;
    run.stop = reason;
    run.abort.abort();
  }

  /** One try of a step. Gives what went wrong when the message may leave later all the same. */
  async function attempt(entry: Unsent, run: Run, tries: number, step: () => Promise<void>): Promise<unknown> {
    const { sender, clientId } = entry.message;
    // That may have happened in another tab.
    if (!run.stop && outbox.isTakenBack(sender, clientId)) drop(entry);
    if (run.stop) return undefined;
    try {
      await step();
    } catch (error) {
      if (run.stop) return undefined;
      entry.patience.noteFailure(error);
      if (!isFinalFailure(error)) return error;
      fail(entry, error, tries);
    }
    return undefined;
  }

  function fail(entry: Unsent, error: unknown, tries: number): void {
    const final = isFinalFailure(error);
    const reason = errorText(error, "تعذر تأكيد الإرسال.");
    // Its writer finds it in the chat with the reason, in whatever run of the app.
    if (final) outbox.holdBack(entry.message.sender, entry.message.clientId, reason);
    else entry.patience.rest();
    change(entry, { phase: "failed", error: reason, final });
    quietly(() => options.report?.(entry.message, error, tries));
  }

  async function upload(entry: Unsent, run: Run, file: File): Promise<void> {
    if (run.stop) return;
    const isFirstTry = !entry.message.prepared;
    if (isFirstTry) change(entry, { stage: "preparing" });
    const prepared = entry.message.prepared ?? (await options.prepare(file, entry.message.options));
    const hash = await options.hash(prepared).catch(() => undefined);
    if (run.stop) return;
    const resumes = hash !== undefined && quietly(() => options.resumable?.(prepared)) === true;
    // A later try may meet no network either: it waits until something moves.
    change(entry, { prepared, totalBytes: prepared.size, resumes, ...(isFirstTry && { stage: "uploading" }) });

    let shownPercent: number | undefined;
    const progress = (sent: number, total: number) => {
      if (run.stop || entry.message.fileId) return;
      const part = total > 0 ? Math.min(1, sent / total) : 0;
      const percent = Math.floor(part * 100);
      const fields = {
        stage: "uploading",
        sentBytes: Math.min(sent, total),
        totalBytes: total,
        progress: part,
      } as const;
      if (percent === shownPercent) Object.assign(entry.message, fields);
      else change(entry, fields);
      shownPercent = percent;
    };
    const { id } = checked(await options.upload(entry.chat, prepared, hash, progress, run.abort.signal));
    if (run.stop === "ended") return;
    change(entry, { fileId: id, progress: 1, sentBytes: prepared.size });
    quietly(() => options.uploaded?.(id, prepared));
  }

  async function post(entry: Unsent): Promise<void> {
    const { sender, clientId, text, payload, fileId, replyTo, posted = false, leftWith = [] } = entry.message;
    outbox.notePosted(sender, clientId, fileId);
    if (!posted) departures++;
    change(entry, {
      stage: "posting",
      posted: true,
      ...(!posted && { left: departures }),
      ...(fileId && { leftWith: [...new Set([...leftWith, fileId])] }),
    });
    try {
      const { id } = checked(await options.post({ ...entry.chat, text, payload, fileId, replyTo, clientId }));
      confirmed = new Map(confirmed).set(id, clientId);
      outbox.dropFromOutbox(sender, clientId, id);
      change(entry, { id, phase: "sent" });
    } catch (error) {
      // An earlier try may have arrived all the same.
      if (isRefusal(error)) entry.message = { ...entry.message, posted };
      throw error;
    }
  }

  async function carryFile(entry: Unsent, run: Run, file: File): Promise<void> {
    for (let tries = 1; !run.stop; tries++) {
      const trouble = await attempt(entry, run, tries, () => takeSlot(() => upload(entry, run, file)));
      if (trouble === undefined) return;
      // What has rested is tried once: a film weighs a lot.
      if (tries > retries || entry.patience.hasRested() || !mayPass(trouble)) return fail(entry, trouble, tries);
      change(entry, { stage: "waiting" });
      await wait(retryDelay(tries - 1));
    }
  }

  async function carry(entry: Unsent, run: Run): Promise<void> {
    const { file, created_at } = entry.message;
    if (file && needsUpload(entry.message)) await carryFile(entry, run, file);
    if (!run.stop && entry.message.phase === "sending")
      await lines.leave(chatKeyOf(entry.chat), {
        writtenAt: file ? undefined : created_at,
        isDoubtful: entry.patience.isDoubtful,
        post: (tries) => attempt(entry, run, tries, () => post(entry)),
        giveUp: (error, tries) => !run.stop && fail(entry, error, tries),
      });
    if (entry.run === run) entry.run = undefined;
    if (run.stop === "paused" && entry.message.phase === "sending") {
      outbox.holdBack(entry.message.sender, entry.message.clientId);
      change(entry, { phase: "paused" });
    }
  }

  /** The texts that failed before it go with it: none overtakes another. */
  function start(entry: Unsent): Promise<void> {
    const isText = ({ message }: Unsent) => !message.file;
    if (isText(entry)) for (const one of inChat(entry.chat)) if (isText(one) && isWaiting(one.message)) void begin(one);
    return begin(entry);
  }

  function begin(entry: Unsent): Promise<void> {
    if (entry.run || entry.message.phase === "sent") return Promise.resolve();
    const run: Run = { abort: new AbortController() };
    entry.run = run;
    entry.patience.begin();
    if (entry.message.phase !== "sending") outbox.letGo(entry.message.sender, entry.message.clientId);
    change(entry, {
      phase: "sending",
      error: undefined,
      final: false,
      stage: needsUpload(entry.message) ? "waiting" : "posting",
      ...(!entry.message.fileId && { progress: 0, sentBytes: 0 }),
    });
    return carry(entry, run);
  }

  const inChat = (chat: ChatKey) => {
    const key = chatKeyOf(chat);
    return [...unsent.values()].filter((entry) => chatKeyOf(entry.chat) === key);
  };

  function resendFailed(chat: ChatKey): void {
    for (const entry of inChat(chat)) {
      const { message, patience } = entry;
      if (isWaiting(message) && !(message.file && patience.isResting())) void begin(entry);
    }
  }

  function take(chat: ChatKey, message: PendingMessage): Promise<void> {
    const entry: Unsent = { chat, message, patience: createPatience({ wait, answers, retries }) };
    unsent.set(message.clientId, entry);
    if (message.phase === "sending") return start(entry);
    tell(chat);
    return Promise.resolve();
  }

  return {
    /** Resolves when the way of the message ends, however it does. */
    send(chat: ChatKey, message: PendingMessage): Promise<void> {
      outbox.saveToOutbox(chat, message);
      return take(chat, message);
    },

    /** What an earlier run left unsent in a chat goes out, and what had failed is tried again. */
    async restoreOutbox(chat: ChatKey, writer: string): Promise<void> {
      confirmed = new Map([...outbox.sentBy(writer), ...confirmed]);
      resendFailed(chat);
      const takeNew = (message: PendingMessage) => {
        if (!unsent.has(message.clientId)) void take(chat, message);
      };
      outbox.textsOf(chat, writer).forEach(takeNew);
      const began = session;
      const files = await outbox.filesOf(chat, writer);
      // Its writer may have left meanwhile.
      if (began === session) files.forEach(takeNew);
    },

    /** The chats in which something has failed and may be tried again by now. */
    stuck(): ChatKey[] {
      const waiting = [...unsent.values()].filter(({ message }) => isWaiting(message));
      const resting = waiting.filter(({ patience }) => patience.isResting());
      // What stands behind a text that rests does so, too.
      const lines = new Set(resting.flatMap(({ chat, message }) => (message.file ? [] : chatKeyOf(chat))));
      return waiting.flatMap((one) =>
        resting.includes(one) || (!one.message.file && lines.has(chatKeyOf(one.chat))) ? [] : one.chat,
      );
    },

    /** Sends a failed or paused message again. */
    retry(clientId: string): void {
      const entry = unsent.get(clientId);
      entry?.patience.wake();
      if (entry) void start(entry);
    },

    /** The phone has found a network: whatever rests may be tried at once. */
    wake(): void {
      for (const { patience } of unsent.values()) patience.wake();
    },

    /** Only an upload in progress can pause; `retry` resumes it. */
    pause(clientId: string): boolean {
      const entry = unsent.get(clientId);
      const { phase, stage, fileId } = entry?.message ?? {};
      if (!entry?.run || phase !== "sending" || stage !== "uploading" || fileId) return false;
      stop(entry, "paused");
      return true;
    },

    /** Refused once the message is being posted. */
    cancel(clientId: string): boolean {
      const entry = unsent.get(clientId);
      const { phase, stage } = entry?.message ?? {};
      if (!entry || phase === "sent" || (phase === "sending" && stage === "posting")) return false;
      outbox.takeBack(entry.message.sender, clientId);
      drop(entry);
      return true;
    },

    /** What a chat's list of the server doesn't show yet, oldest first; the same list while nothing changes. */
    unsentIn(chat: ChatKey): PendingMessage[] {
      const key = chatKeyOf(chat);
      const list =
        shown.get(key) ??
        inChat(chat)
          .map(({ message }) => message)
          .sort(byAge);
      shown.set(key, list);
      return list;
    },

    /** Which messages of the server are the person's own and confirmed, with what the phone called them. */
    confirmed: () => confirmed,

    /** how many messages have left in this run */
    departures: () => departures,

    /** The server's list shows these by now. */
    arrived(chat: ChatKey, ids: ReadonlySet<string>): void {
      const known = inChat(chat).filter(({ message }) => message.phase === "sent" && ids.has(message.id));
      for (const { message } of known) unsent.delete(message.clientId);
      if (known.length > 0) tell(chat);
    },

    /** While a chat is open. */
    watch(chat: ChatKey, changed: () => void): Undo {
      const key = chatKeyOf(chat);
      const others = watchers.get(key) ?? new Set();
      watchers.set(key, others.add(changed));
      return () => void others.delete(changed);
    },

    /**
     * At sign-out. What is not posted yet would go out in the next account's name: it ends here, and the outbox keeps
     * it for its writer.
     */
    endSession(): void {
      for (const entry of unsent.values()) stop(entry, "ended");
      unsent.clear();
      shown.clear();
      lines.forget();
      confirmed = new Map();
      session = {};
    },
  };
}

const needsUpload = ({ file, fileId }: PendingMessage) => file !== undefined && !fileId;
const isWaiting = ({ phase, final }: PendingMessage) => phase === "failed" && !final;

/** An answer without an id confirms nothing. */
function checked<Answer extends { id?: unknown }>(answer: Answer): Answer {
  if (typeof answer?.id !== "string" || !answer.id) throw new Error("لم يؤكد الخادم الاستلام.");
  return answer;
}

/** For what others hand in: their trouble must not stop a message. */
function quietly<Result>(run: () => Result): Result | undefined {
  try {
    return run();
  } catch {
    return undefined;
  }
}
