import { chatRef } from "../../core/chatRef";
import type { KeyValue } from "../../core/device";
import type { Undo } from "../../core/events";
import type { ChatScope } from "../../core/records";
import { isRefusal } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { OWN } from "../../core/storage/storage";
import { createStore, type Readable } from "../../core/store";
import { HOUR_MS } from "../../drafttools/composer/times";

export interface ScheduledMessage {
  id: string;
  text: string;
  sendAt: number;
  /** "failed", or anything else while it waits */
  status: string;
  /** why the server couldn't send it */
  error?: string;
}

interface SendPreset {
  id: "hour" | "tonight" | "morning";
  label: string;
  at: number;
}

const MINUTE_MS = 60_000;

export function scheduleSendPresets(now: number): SendPreset[] {
  const tonight = new Date(now).setHours(21, 0, 0, 0);
  const morning = new Date(now);
  morning.setDate(morning.getDate() + 1);
  return [
    { id: "hour", label: "بعد ساعة", at: now + HOUR_MS },
    ...(tonight - now > 90 * MINUTE_MS ? [{ id: "tonight", label: "الليلة 9 مساءً", at: tonight } as const] : []),
    { id: "morning", label: "غداً 9 صباحاً", at: morning.setHours(9, 0, 0, 0) },
  ];
}

interface ScheduledMessages extends Readable<ScheduledMessage[]> {
  /** Loads the list. Until the undo, `takeBack` gets what isn't to go out any more; false where it has no room. */
  open(takeBack: (text: string) => boolean): Undo;
  schedule(text: string, sendAt: number): Promise<void>;
  /** Takes a waiting message back, or hides a failed one. */
  cancel(message: ScheduledMessage): Promise<void>;
}

interface Deps {
  api: Api;
  storage: KeyValue;
  /** the server's time */
  now(): number;
}

/** What the server is to send to one chat later. A request that fails may have been heard all the same. */
export function createScheduledMessages(
  { api, storage, now }: Deps,
  scope: ChatScope,
  scopeId: string,
): ScheduledMessages {
  const list = createStore<ScheduledMessage[]>([]);
  /** asked for, without an answer that it was heard */
  let doubtful: { text: string; sendAt: number; before: Set<string> } | undefined;
  let takeBack: ((text: string) => boolean) | undefined;

  // What was asked back, until it's known what became of it: the answer may be lost and the dialog closed, or the app
  // ended, while the server has the text no more.
  const key = `${OWN}recalled:${chatRef(scope, scopeId)}`;
  let recalled = (readLocalJson(key, storage) ?? []) as ScheduledMessage[];
  function remember(messages: ScheduledMessage[]): void {
    recalled = messages;
    tryLocalJson(key, messages, storage);
  }
  const forget = (id: string) => remember(without(recalled, id));
  /** What was due may have gone out, and been changed or deleted in the chat since. */
  const mayBeSent = ({ status, sendAt }: ScheduledMessage) => status !== "failed" && sendAt <= now();

  async function load(): Promise<void> {
    const address = `/scheduled?scope=${scope}&id=${encodeURIComponent(scopeId)}`;
    const { scheduled } = await api<{ scheduled: ScheduledMessage[] }>(address);
    for (const message of recalled)
      if (!has(scheduled, message.id) && (mayBeSent(message) || takeBack?.(message.text))) forget(message.id);
    list.set(scheduled);
  }

  /** The doubtful message, if the server has it. */
  async function findDoubtful(): Promise<ScheduledMessage | undefined> {
    if (!doubtful) return undefined;
    const { text, sendAt, before } = doubtful;
    await load();
    return list.get().find((one) => one.text === text && isSameTime(one.sendAt, sendAt) && !before.has(one.id));
  }

  const withdraw = (id: string) => api("/scheduled", { action: "cancel", id });

  async function cancel(message: ScheduledMessage): Promise<void> {
    const { id, text } = message;
    const isFirst = !has(recalled, id);
    if (isFirst) remember([...recalled, message]);
    try {
      await withdraw(id);
    } catch (error) {
      // It was sent, or another device has taken it back.
      if (isFirst && isRefusal(error)) forget(id);
      await load();
      if (has(list.get(), id)) throw error;
      return;
    }
    list.set(without(list.get(), id));
    if (takeBack) {
      // Whoever writes something else by now has given it up.
      takeBack(text);
      forget(id);
    }
    await load().catch(() => {
      // What is gone is gone.
    });
  }

  async function create(text: string, sendAt: number): Promise<void> {
    doubtful = { text, sendAt, before: new Set(list.get().map(({ id }) => id)) };
    try {
      await api("/scheduled", { action: "create", scope, scopeId, text, sendAt });
    } catch (error) {
      if (!(await findDoubtful())) throw error;
    }
  }

  return {
    get: list.get,
    subscribe: list.subscribe,
    open(run) {
      takeBack = run;
      load().catch(() => {
        // The list is a convenience: a message can be scheduled without it.
      });
      return () => {
        takeBack = undefined;
      };
    },
    cancel,
    async schedule(text, sendAt) {
      const earlier = await findDoubtful();
      const isDone = earlier !== undefined && isSameTime(earlier.sendAt, sendAt);
      if (earlier && !isDone)
        await withdraw(earlier.id).catch(async (error) => {
          if (await findDoubtful()) throw error;
        });
      if (!isDone) await create(text, sendAt);
      doubtful = undefined;
    },
  };
}

const has = (list: ScheduledMessage[], wanted: string) => list.some(({ id }) => id === wanted);
const without = (list: ScheduledMessage[], unwanted: string) => list.filter(({ id }) => id !== unwanted);
const isSameTime = (one: number, other: number) => Math.abs(one - other) < MINUTE_MS;
