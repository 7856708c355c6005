import type { ReactNode } from "react";
import type { Undo } from "../../core/events";
import type { AppUser, ChatScope, Message, MessagePayload } from "../../core/records";
import type { Readable } from "../../core/store";
import type { PendingMessage } from "../send/pending";

// What a screen sees of an open chat, and what it can ask for.
//
//   const thread = useThread({ scope, scopeId, profile, closed, canModerate });
//   const rows = useStore(thread, (view) => view.rows);      // redraws only when this part changes
//   rows.map(({ key, ...row }) => <MessageBubble key={key} {...row} {...sameForAll} actions={thread.bubble} />)
//   <button onClick={thread.actions.loadOlderMessages}>
//
// `actions` and `bubble` are the same objects for the life of the thread. No action ever fails: what goes wrong is
// in `view.error`.

/** A message that is nothing but a short text. */
export interface PlainMessage {
  id: string;
  text: string;
}

export interface Thread extends Readable<ThreadView> {
  readonly chat: ThreadChat;
  readonly actions: ThreadActions;
  readonly bubble: BubbleActions;
  /** What the newest messages say; the same list until one of the rows changes. */
  plainMessages(): PlainMessage[];
  /** Loads the chat and keeps it fresh until the undo is called. `at`: the message that its reader comes for. */
  open(at?: string): Undo;
  /** Rights may change while the chat is open. */
  setRights(rights: ThreadRights): void;
  /** The app's lock, a call or something else lies over the open chat, or no longer. */
  setCovered(isCovered: boolean): void;
}

export interface ThreadChat {
  scope: ChatScope;
  scopeId: string;
  /** who is signed in */
  me: { id: string; name: string };
}

export interface ThreadRights {
  /** the person may read but not write */
  closed?: boolean;
  /** may delete the messages of others for everyone */
  canModerate?: boolean;
}

/** A row of the list is a message of the server, or one of the person's own that is still on its way. */
export type RowMessage = Message | PendingMessage;

export interface ThreadView {
  list: "loading" | "failed" | "empty" | "rows";
  /** what stands above the first row: nothing older, a button for older messages, or that they are being loaded */
  older: "none" | "more" | "loading";
  /** the rows near the reader, oldest first */
  rows: ShownRow[];
  /** the rows come from the device, the server can't be reached */
  offline: boolean;
  /** the reader is at the end of the list, which follows new messages */
  atBottom: boolean;
  /** new messages stand below what the reader sees */
  newBelow: boolean;
  /** where the list is to scroll; each wish is a new object */
  scroll?: ScrollTarget;

  /** in the order of selection */
  selected: RowMessage[];
  /** ids of the messages with a star */
  stars: string[];
  composer: ComposerView;
  search: SearchView;
  pins: Message[];
  /** which pin the bar shows, from 0 */
  pin: number;
  /** seconds until a new message disappears; 0: never */
  disappear: number;
  dialog?: ThreadDialog;
  /** the two lines under the list */
  error: string;
  notice: string;
  /** grows with each notice, so that the same one shows again */
  noticed: number;
  closed: boolean;
  canModerate: boolean;
}

/** The bubble's own props. The object stays the same while nothing in it changes. */
export interface ShownRow {
  /** stays the same when the server confirms the message */
  key: string;
  message: RowMessage;
  /** the first row of its day */
  showDay: boolean;
  picked: boolean;
  /** some row is selected */
  selecting: boolean;
  starred: boolean;
  /** "…" while it is being fetched */
  translation: string | undefined;
  /** of own messages only */
  read: boolean;
  delivered: boolean;
  /** minutes to UTC: after a flight every row shows another hour */
  zone: number;
  /** an edit is being saved; told to failed rows only, whose retry has to wait */
  busy: boolean;
}

export type ScrollTarget =
  | { to: "bottom"; smooth: boolean }
  /** to the middle of the list, with a flash */
  | { to: "message"; id: string };

export interface ComposerView {
  /** at most as long as a message may be; empties when it was sent: the text box goes back to its resting height */
  draft: string;
  caret: number;
  /** grows each time the text box is to take the focus and put its caret at `caret` */
  focus: number;
  purpose: ComposerPurpose;
}

export type ComposerPurpose =
  | { kind: "write"; replyTo?: Message | undefined }
  /** `saving`: everything that sends is disabled; `before`: what was being written until then */
  | { kind: "edit"; message: Message; saving: boolean; before: Draft };

export interface Draft {
  text: string;
  replyTo?: Message | undefined;
  /** an edit that was begun after it */
  edit?: { message: Message; text: string } | undefined;
}

export type SearchView =
  { state: "closed" } | { state: "open"; query: string; searching: boolean; results: SearchResult[] };

export type SearchResult = Pick<Message, "id" | "name" | "text" | "file_name" | "created_at">;

/** Draws the one thing that is open over the thread. */
export type ThreadDialog = (place: { thread: Thread; profile: AppUser }) => ReactNode;

/** What a message is made of; nothing: the draft, or the edit that is under way. */
export interface Sendable {
  file?: File;
  caption?: string;
  options?: PendingMessage["options"];
  payload?: MessagePayload;
  /** a sticker's code; the draft stays */
  sticker?: string;
}

export interface ThreadActions {
  // The list
  refreshThread(): void;
  loadOlderMessages(): void;
  jumpToMessage(id: string): void;
  /** The button under the list: down to the newest message. */
  jumpToNewest(): void;
  /** The pinned bar was pressed. */
  jumpToNextPin(): void;
  /** The list has been scrolled, or its end has come into view. */
  scrolled(place: ScrollPlace): void;
  sawBottom(): void;

  openSearch(): void;
  closeSearch(): void;
  search(query: string): void;
  pickResult(id: string): void;

  // What can be done with messages
  clearSelection(): void;
  replyTo(message: Message): void;
  togglePin(message: Message): void;
  /** All of them lose their star when each has one; else all have one afterwards. */
  toggleStars(messages: RowMessage[]): void;
  copyMessages(messages: RowMessage[]): void;
  translateMessage(message: RowMessage): void;
  /** Toggles the person's one reaction. */
  toggleReaction(message: RowMessage, emoji: string): void;
  /** The delete dialog's two buttons: for this person only, or for everyone. */
  removeMessages(action: "hide" | "delete", messages: RowMessage[]): void;

  // The composer
  /** The text box changed. */
  type(draft: string, caret: number): void;
  moveCaret(caret: number): void;
  /** Puts a text in the place of the draft and focuses the box; false when it is blank or too long. */
  takeText(text: string, caret?: number): boolean;
  /** The same for a text that isn't to go out any more; false also where something else is being written. */
  takeBack(text: string): boolean;
  /** The same on a new line under the draft. `quietly`: without moving the focus. */
  addText(text: string, how?: "quietly"): boolean;
  /** Puts a text in the place of a part of the draft, the caret behind it. */
  insertText(text: string, from: number, to: number): void;
  startEdit(message: Message): void;
  cancelEdit(): void;
  cancelReply(): void;
  /** Sends, or saves the edit that is under way. */
  sendFromComposer(content?: Sendable): void;

  // Dialogs. Their outcomes are told here: they close, say so in the notice line and refresh.
  openDialog(dialog: ThreadDialog): void;
  closeDialog(): void;
  forwarded(): void;
  senderBlocked(name: string): void;
  timerChanged(seconds: number): void;
  messageScheduled(): void;
  /** Puts a text in the error line. */
  showError(text: string): void;
}

export interface ScrollPlace {
  /** px above the visible part */
  above: number;
  /** px below it */
  below: number;
}

/** What the bubbles call. They follow the pointer events of a row and turn them into presses and selections. */
export interface BubbleActions {
  /** `selecting` as the row was drawn with: a press on its options button selects it and ends here, too */
  tap(event: PressEvent, message: RowMessage, selecting: boolean): void;
  hold(event: PressEvent, message: RowMessage): void;
  cancelHold(): void;
  move(event: PressEvent): void;
  /** `only`: the row becomes the whole selection; else it joins the others */
  pick(message: RowMessage, only: boolean): void;
  react(message: RowMessage, emoji: string): void;
  retry(message: RowMessage): void;
  pause(message: RowMessage): void;
  resume(message: RowMessage): void;
  cancel(message: RowMessage): void;
}

/** The part of a pointer or mouse event that counts here. */
export interface PressEvent {
  button: number;
  clientX: number;
  clientY: number;
  target: EventTarget | null;
}
