import { type Clock, withinTime } from "../../core/device";
import type { Description } from "../../core/device/media";
import type { CallMode, CallRecord } from "../../core/records";
import type { Api } from "../../core/server/server";

/** A look that takes longer is taken again. */
const LOOK_LASTS_MS = 10_000;

interface CallAnswer {
  call: CallRecord | null;
  /** the server can wake this phone when somebody calls */
  push?: boolean;
}

const pathOf = (id = "") => (id ? `/calls?id=${encodeURIComponent(id)}` : "/calls");

/** What is said to the server about calls. */
export function createSignalling(api: Api, clock: Clock) {
  const act = (action: string, fields: object = {}) => api<unknown>("/calls", { action, ...fields });

  /** When an answer is lost on its way, the server is asked what has become of the request. */
  async function insist<Answer>(
    request: Promise<Answer>,
    id: string | undefined,
    isDone: (call: CallRecord) => boolean,
  ) {
    try {
      return await request;
    } catch (error) {
      if (statusOf(error)) throw error;
      const { call } = await api<CallAnswer>(pathOf(id));
      if (call && isDone(call)) return call;
      throw error;
    }
  }

  return {
    /** The call of this id, or whatever call the account is in. */
    look: (id?: string) =>
      withinTime(clock, LOOK_LASTS_MS, (signal) => api<CallAnswer>(pathOf(id), undefined, { signal })),
    start: (target: string, mode: CallMode, offer: Description): Promise<{ id: string }> =>
      insist(
        api<{ id: string }>("/calls", { action: "start", target, mode, offer }),
        undefined,
        (call) => call.offer?.sdp === offer.sdp,
      ),
    accept: (id: string, answer: Description) =>
      insist(act("accept", { id, answer }), id, (call) => call.answer?.sdp === answer.sdp),
    sayBusy: (id?: string) => act("busy", { id }),
    sayDelivered: (id: string) => act("delivered", { id }),
    endStuck: () => act("end-stuck"),
  };
}

export const statusOf = (error: unknown) => (error as { status?: number } | undefined)?.status;
