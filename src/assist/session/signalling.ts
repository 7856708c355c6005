import { type Device, withinTime } from "../../core/device";
import type { Life } from "../../core/life";
import { pause } from "../../core/pause";
import { isBusy, isNetworkFailure, isRefusal, statusOf } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
import type { AssistDescription, AssistPerms, AssistScope, AssistSessionRecord } from "./record";

const OPENING_MS = 15_000;
const ANSWER_MS = 10_000;
const AGAIN_MS = 1_000;

/** What the server gives whoever begins or joins a session. */
export interface Opened {
  id: string;
  code?: string;
  /** on the server's clock */
  expiresAt?: number;
}

interface Consent {
  scope: AssistScope;
  appLabel?: string | undefined;
  appPackage?: string | undefined;
  perms: AssistPerms;
}

interface Acts {
  consent: Consent;
  offer: { sdp: AssistDescription };
  answer: { sdp: AssistDescription };
  /** `screen`: it is being captured; `control`: the phone's service is on */
  "os-state": { screen: boolean; control: boolean };
  "grant-control": object;
  "stop-control": object;
}

/** The server has understood and says no. */
const saysNo = (error: unknown): boolean => isRefusal(error) && !isBusy(statusOf(error) ?? 0);

/** What the app tells the server of remote help, and asks it. */
export function createSignalling(api: Api, clock: Device["clock"]) {
  const open = (action: string, fields: object) =>
    withinTime(clock, OPENING_MS, (signal) => api<Opened>("/assist", { ...fields, action }, { signal }));
  const act = <Action extends keyof Acts>(id: string, action: Action, fields: Acts[Action]) =>
    withinTime(clock, ANSWER_MS, (signal) => api("/assist", { ...fields, action, id }, { signal }));

  /** What was answered last, by what was asked: the same text needn't be read again. */
  let known = { path: "", last: {} };

  return {
    /** Only its answer holds the code: of one that got lost nobody has anything. The next one takes its place. */
    createCode: () =>
      open("create", { origin: "code" }).catch((error) => {
        if (!isNetworkFailure(error)) throw error;
        return open("create", { origin: "code" });
      }),
    invite: (callId: string) => open("create", { origin: "call", callId }),
    request: (callId: string) => open("request", { callId }),
    join: (code: string) => open("join", { code }),

    /** Without an id, the session that the person is in now. */
    async look(id?: string): Promise<AssistSessionRecord | null> {
      const path = id ? `/assist?id=${encodeURIComponent(id)}` : "/assist";
      if (path !== known.path) known = { path, last: {} };
      const { last } = known;
      const ask = (signal: AbortSignal) =>
        api<{ session?: AssistSessionRecord | null }>(path, undefined, { signal, last });
      return (await withinTime(clock, ANSWER_MS, ask)).session ?? null;
    },

    act,

    /** The same, over a network that fails now and then: until it is done, refused, too late or over. */
    async insist<Action extends keyof Acts>(
      life: Life,
      id: string,
      action: Action,
      fields: Acts[Action],
      ms = 15_000,
    ): Promise<void> {
      let isLate = false;
      const stop = life.own(
        clock.after(ms, () => {
          isLate = true;
        }),
      );
      try {
        for (;;) {
          try {
            await life.until(act(id, action, fields));
            return;
          } catch (error) {
            if (saysNo(error) || isLate) throw error;
          }
          await life.until(pause(clock, AGAIN_MS));
        }
      } finally {
        stop();
      }
    },

    /** It is carried out even while the page goes away. */
    end: (id: string, action: "end" | "cancel-code" | "decline", reason: string) =>
      api("/assist", { action, id, reason }, { keepalive: true }),
  };
}

export type Signalling = ReturnType<typeof createSignalling>;
