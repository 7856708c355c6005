import type { Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import { type Undo, undoAll } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import type { MessagePayload } from "../../core/records";
import { wasUnanswered } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
import { createStore, keepIfSame, type Readable } from "../../core/store";

/** What people answered to a poll or an event. */
export interface Responses {
  /** how many chose each option */
  counts: number[];
  /** the person's own option */
  mine: number | null;
  total: number;
}

/** What the server says of a structured message. */
interface MessageResponses<Payload = MessagePayload> {
  payload?: Payload | null;
  responses?: Responses;
}

export interface CardMessage<Payload extends MessagePayload = MessagePayload> {
  id: string;
  created_at: number;
  payload: Payload;
}

export interface CardView<Payload extends MessagePayload = MessagePayload> {
  payload: Payload;
  responses: Responses;
  /** something that the person asked for is under way, or the message itself is */
  busy: boolean;
  /** the option that is on its way to the server */
  choosing?: number | undefined;
  error: string;
}

/** What a message carries, as the server has it now. */
export interface Card<Payload extends MessagePayload = MessagePayload> extends Readable<CardView<Payload>> {
  readonly id: string;
  /** The message isn't confirmed: nobody can answer it, and the server has nothing to tell of it. */
  readonly isPending: boolean;
  /** Shows a payload that didn't come from here. */
  take(payload: Payload): void;
  /** Asks for news again and again until the undo is called. */
  follow(): Undo;
  /** The same again with another option changes the answer. */
  vote(choice: number): void;
  /** Ends the poll for everyone. */
  close(): void;
  /** Does one thing at a time, and tells of its failure. */
  act(task: () => Promise<unknown>): void;
}

const PLACE_MS = 5_000;
const ANSWERS_MS = 10_000;
/** The last place may arrive a little after the end. */
const PLACE_AFTER_MS = 15_000;

export function createCard<Payload extends MessagePayload>(
  { clock, page, api }: Pick<Device, "clock" | "page"> & { api: Api },
  { id, payload: first }: CardMessage<Payload>,
): Card<Payload> {
  type Answer = MessageResponses<Payload>;
  const isPending = id.startsWith("pending-");
  const view = createStore<CardView<Payload>>({
    payload: first,
    responses: { counts: [], mine: null, total: 0 },
    busy: isPending,
    error: "",
  });
  let isReading = false;
  /** the error tells of a refresh or of a dead network, and goes with the next good answer */
  let isStale = false;
  /** grows whenever something that the person did begins or ends */
  let deeds = 0;

  const change = (part: Partial<CardView<Payload>>) => view.set((now) => keepIfSame(now, { ...now, ...part }));
  const take = ({ payload, responses }: Answer) => {
    const now = view.get();
    change({
      payload: keepIfSame(now.payload, payload ?? now.payload),
      responses: keepIfSame(now.responses, responses ?? now.responses),
    });
  };
  const read = () => api<Answer>(`/message-response?id=${encodeURIComponent(id)}`);
  const tell = (action: string, fields = {}) => api<Answer>("/message-response", { action, id, ...fields });

  async function refresh(): Promise<void> {
    if (isReading || isPending || !page.visible() || isSettled(view.get().payload, clock.now())) return;
    isReading = true;
    const began = deeds;
    try {
      const answer = await read();
      // It may be older than what the person has just done.
      if (began !== deeds) return;
      take(answer);
      if (isStale) change({ error: "" });
      isStale = false;
    } catch (error) {
      if (began !== deeds || (view.get().error && !isStale)) return;
      isStale = true;
      change({ error: errorText(error, "تعذر تحديث الردود.") });
    } finally {
      isReading = false;
    }
  }

  async function act(task: () => Promise<unknown>, choosing?: number): Promise<void> {
    if (view.get().busy) return;
    deeds++;
    isStale = false;
    change({ busy: true, choosing, error: "" });
    let error = "";
    try {
      await task();
    } catch (reason) {
      error = errorText(reason, "تعذرت العملية.");
      isStale = wasUnanswered(reason);
    }
    deeds++;
    change({ busy: false, choosing: undefined, error });
  }

  /** What failed may still have arrived: then only the answer was lost. */
  async function settle(deed: Promise<Answer>, isDone: (now: Answer) => unknown): Promise<void> {
    try {
      take(await deed);
    } catch (error) {
      const now = await read().catch(() => undefined);
      if (now) take(now);
      if (!now || !isDone(now)) throw error;
    }
  }

  return {
    id,
    isPending,
    get: view.get,
    subscribe: view.subscribe,
    take: (payload) => take({ payload }),
    follow() {
      void refresh();
      const pace = first.type === "location" ? PLACE_MS : ANSWERS_MS;
      return undoAll([everyVisible({ clock, page }, refresh, pace), page.onVisibility(refresh)]);
    },
    vote: (choice) =>
      void act(() => settle(tell("vote", { choice }), ({ responses }) => responses?.mine === choice), choice),
    close: () => void act(() => settle(tell("close"), ({ payload }) => payload?.type === "poll" && payload.closed)),
    act: (task) => void act(task),
  };
}

/** Nothing about it will change any more. */
const isSettled = (payload: MessagePayload, now: number): unknown =>
  payload.type === "location" && (payload.stopped || now > (payload.until ?? 0) + PLACE_AFTER_MS);
