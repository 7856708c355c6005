import type { Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { MessageSync } from "../../core/messages/sync";
import { wasUnanswered } from "../../core/server/answer";
import type { Server } from "../../core/server/server";
import type { Storage } from "../../core/storage/storage";
import type { PendingMessage } from "../send/pending";
import type { SendQueue } from "../send/queue";
import { composerOf } from "./composer";
import { type History, NO_HISTORY } from "./history";
import type { Sightings, Twins } from "./twins";
import type { ComposerView, Draft, ScrollTarget, SearchView, ThreadChat, ThreadDialog, ThreadRights } from "./types";
import { NEW_READER, type Reader } from "./window";

/** Everything that a thread works with. */
export interface ThreadDeps {
  device: Pick<Device, "clock" | "events" | "page" | "storage" | "uuid">;
  api: Server["api"];
  storage: Pick<Storage, "localRead" | "localWrite" | "snapshotKey">;
  store(): Promise<Pick<MessageSync, "open" | "refresh" | "older" | "forget">>;
  queue: SendQueue;
  live: { isConnected(): boolean; typing(scope: string, scopeId: string): void };
  translateText(text: string): Promise<string>;
  copyText(text: string): Promise<void>;
  /** a long press has selected a message */
  feelHold(): void;
}

export interface ThreadState {
  history: History;
  /** whether anything is known of the chat yet */
  loaded: "not yet" | "failed" | "yes";
  isLoadingOlder: boolean;
  /** what the send queue says of this chat */
  pending: PendingMessage[];
  sightings: Sightings;
  twins: Twins;
  reader: Reader;
  /** something lies over the chat: nobody reads it */
  isCovered: boolean;
  scroll?: ScrollTarget;
  selected: string[];
  stars: string[];
  translations: ReadonlyMap<string, string>;
  composer: ComposerView;
  search: SearchView;
  pin: number;
  dialog?: ThreadDialog;
  error: string;
  /** the last error that told of no answer, and since when: it goes when the server answers again */
  unanswered: { error: string; since: number };
  notice: string;
  noticed: number;
  rights: Required<ThreadRights>;
}

export const firstState = (stars: string[], draft: Draft): ThreadState => ({
  history: NO_HISTORY,
  loaded: "not yet",
  isLoadingOlder: false,
  pending: [],
  sightings: { confirmed: new Map(), seen: new Map() },
  twins: new Map(),
  reader: NEW_READER,
  isCovered: false,
  selected: [],
  stars,
  translations: new Map(),
  composer: composerOf(draft),
  search: { state: "closed" },
  pin: 0,
  error: "",
  unanswered: { error: "", since: 0 },
  notice: "",
  noticed: 0,
  rights: { closed: false, canModerate: false },
});

/** Tells of something that the person did, and that failed. */
export function failureLine(reason: unknown, otherwise: string, since: number): Partial<ThreadState> {
  const error = errorText(reason, otherwise);
  return wasUnanswered(reason) ? { error, unanswered: { error, since } } : { error };
}

/** What the parts of one thread share. */
export interface ThreadContext {
  deps: ThreadDeps;
  chat: ThreadChat;
  get(): ThreadState;
  set(change: Partial<ThreadState>): void;
  isOpen(): boolean;
}

/** Asks the server even while an earlier request runs, whose answer no longer counts. */
export type RefreshNow = () => void;
