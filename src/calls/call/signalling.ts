import { isTransientFailure } from "../../chat/send/pending";
import { type Device, withinTime } from "../../core/device";
import type { Description } from "../../core/device/media";
import { pause } from "../../core/pause";
import type { CallMode } from "../../core/records";
import { statusOf } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
import type { CallRecord } from "../records";

/** A look that takes longer is taken again. */
const LOOK_LASTS_MS = 10_000;
const ACCEPT_AGAIN_MS = 1_000;

const PUSH_TOKEN_KEY = "zorva2.push.token";

interface CallAnswer {
  call: CallRecord | null;
  /** the server can wake this phone when somebody calls */
  push?: boolean;
}

const pathOf = (id = "") => (id ? `/calls?id=${encodeURIComponent(id)}` : "/calls");

/** What is said to the server about calls. */
export function createSignalling({ clock, storage }: Pick<Device, "clock" | "storage">, api: Api) {
  const act = (action: string, fields: object = {}) => api<unknown>("/calls", { action, ...fields });
  let isPushed = false;
  let deliveredId = "";

  /** The server may have it, though its word of that was lost. */
  async function accept(id: string, answer: Description, isOver: () => boolean): Promise<void> {
    try {
      await act("accept", { id, answer }).catch(async (error) => {
        const { call } = await api<CallAnswer>(pathOf(id));
        if (call?.answer?.sdp !== answer.sdp) throw error;
      });
    } catch (error) {
      if (!isTransientFailure(error)) throw error;
      await pause(clock, ACCEPT_AGAIN_MS);
      if (!isOver()) await accept(id, answer, isOver);
    }
  }

  return {
    /** The call of this id, or whatever call the account is in. */
    async look(id?: string): Promise<{ call: CallRecord | null }> {
      const ask = (signal: AbortSignal) => api<CallAnswer>(pathOf(id), undefined, { signal });
      const { call, push } = await withinTime(clock, LOOK_LASTS_MS, ask);
      isPushed = push === true;
      return { call };
    },

    /** Somebody's call reaches this phone without its asking. */
    canWake(): boolean {
      try {
        return isPushed && Boolean(storage.getItem(PUSH_TOKEN_KEY));
      } catch {
        return false;
      }
    },

    /** When its answer is lost on the way, the server is asked what has become of the call. */
    start: (target: string, mode: CallMode, offer: Description): Promise<{ id: string }> =>
      api<{ id: string }>("/calls", { action: "start", target, mode, offer }).catch(async (error) => {
        const { call } = statusOf(error) ? { call: null } : await api<CallAnswer>(pathOf());
        if (call?.offer?.sdp === offer.sdp) return call;
        throw error;
      }),

    /** Says it again and again, until the server has it or refuses it. */
    accept,

    sayBusy: (id?: string) => act("busy", { id }),

    /** Once a call. */
    sayDelivered(id: string): void {
      if (deliveredId === id) return;
      deliveredId = id;
      act("delivered", { id }).catch(() => {
        deliveredId = "";
      });
    },

    endStuck: () => act("end-stuck"),
  };
}
