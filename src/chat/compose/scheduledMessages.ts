import type { ChatScope } from "../../core/records";
import { isRefusal } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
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
  load(): Promise<void>;
  schedule(text: string, sendAt: number): Promise<void>;
  /** Takes a waiting message back, or hides a failed one. False when it has left meanwhile. */
  cancel(id: string): Promise<boolean>;
}

/** What the server is to send to one chat later. A request that fails may have been heard all the same. */
export function createScheduledMessages(api: Api, scope: ChatScope, scopeId: string): ScheduledMessages {
  const list = createStore<ScheduledMessage[]>([]);
  /** asked for, without an answer that it was heard */
  let doubtful: { text: string; sendAt: number; before: Set<string> } | undefined;

  async function load(): Promise<void> {
    const address = `/scheduled?scope=${scope}&id=${encodeURIComponent(scopeId)}`;
    const { scheduled } = await api<{ scheduled: ScheduledMessage[] }>(address);
    list.set(scheduled);
  }

  /** The doubtful message, if the server has it. */
  async function findDoubtful(): Promise<ScheduledMessage | undefined> {
    if (!doubtful) return undefined;
    const { text, sendAt, before } = doubtful;
    await load();
    return list.get().find((one) => one.text === text && isSameTime(one.sendAt, sendAt) && !before.has(one.id));
  }

  async function cancel(id: string): Promise<boolean> {
    try {
      await api("/scheduled", { action: "cancel", id });
      await load();
      return true;
    } catch (error) {
      await load();
      if (list.get().some((one) => one.id === id)) throw error;
      return !isRefusal(error);
    }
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
    load,
    cancel,
    async schedule(text, sendAt) {
      const earlier = await findDoubtful();
      const isDone = earlier !== undefined && isSameTime(earlier.sendAt, sendAt);
      if (earlier && !isDone) await cancel(earlier.id);
      if (!isDone) await create(text, sendAt);
      doubtful = undefined;
    },
  };
}

const isSameTime = (one: number, other: number) => Math.abs(one - other) < MINUTE_MS;
