/*
 * Decides which actions a selection of messages gets, and carries them out. Each entry of `OFFERS`
 * pairs a `fits` check with a `run` that calls the thread's actions or opens a dialog through
 * them. The checks are built from small predicates, each narrowing the one before: settled, then
 * message, then pinnable. Reacting has a check of its own, `canReact`, outside the table.
 */
import {
  Copy,
  EllipsisVertical,
  Forward,
  Info,
  Languages,
  type LucideIcon,
  Pencil,
  Pin,
  PinOff,
  Reply,
  Star,
  Trash2,
} from "lucide-react";
import type { Message } from "../../core/records";
import { lazyScreen } from "../../ui/lazy";
import { isPending } from "../thread/rows";
import { canDeleteForEveryone, canEditMessage, isCopyable, isDeleted, type Situation } from "../thread/selection";
import type { RowMessage, Thread } from "../thread/types";
import { DeleteDialog, MessageInfoDialog, MoreDialog } from "./MessageDialogs";

/**
 * The dialog's module is imported on demand and isn't part of this one's static imports.
 */
const ForwardDialog = lazyScreen(async () => (await import("../dialogs/ForwardDialog")).ForwardDialog);

/** The selected messages, and all that decides what can be done with them. */
export interface Choice extends Situation {
  rows: RowMessage[];
  /** the first of them */
  one: RowMessage;
}

/** One thing that can be done with the selected messages: a new one is a new entry, and nothing else. */
interface Offer {
  label: string;
  /** under the icon, where the label is long */
  word?: string;
  Icon: LucideIcon;
  className?: string;
  fits(choice: Choice): boolean;
  /**
   * Entries for a single message take the first of `messages` and do nothing when the list is
   * empty.
   */
  run(actions: Thread["actions"], messages: Message[], choice: Choice): void;
}

const isOne = ({ rows }: Choice) => rows.length === 1;
const isTicket = ({ scope }: Choice) => scope === "ticket";
/**
 * Looks at the first message alone, so it says something about the selection only together with
 * `isOne`, as in `info` and `more`.
 */
const isOwn = ({ one, me }: Choice) => one.sender === me;
const isCall = ({ payload }: RowMessage) => payload?.type === "call";
/**
 * Not every row has the field, hence the `in`; an empty value counts as not pinned.
 */
const isPinned = ({ one }: Choice) => "pinned_at" in one && !!one.pinned_at;
/**
 * `one` stands for the whole selection only after `isOne` has passed, so that check comes first.
 */
const isSettled = (choice: Choice) => isOne(choice) && !isDeleted(choice.one) && !isPending(choice.one);
const isMessage = (choice: Choice) => isSettled(choice) && !isCall(choice.one);
const isPinnable = (choice: Choice) => isMessage(choice) && !choice.closed && !isTicket(choice);
/**
 * One message without a star is enough for false: with rows 1 and 2 and only 1 starred, `star` is
 * offered and `unstar` is not. For an empty selection `every` gives true.
 */
const areStarred = ({ rows, stars }: Choice) => rows.every(({ id }) => stars.includes(id));

export const canReact = (choice: Choice): boolean => isMessage(choice) && !isTicket(choice) && !choice.closed;

/** in the toolbar's order */
export const OFFERS: Record<string, Offer> = {
  edit: {
    label: "تعديل",
    Icon: Pencil,
    fits: (choice) => isOne(choice) && !choice.closed && canEditMessage(choice.one, choice),
    run: (actions, [one]) => one && actions.startEdit(one),
  },
  pin: {
    label: "تثبيت",
    Icon: Pin,
    fits: (choice) => isPinnable(choice) && !isPinned(choice),
    run: (actions, [one]) => one && actions.togglePin(one),
  },
  unpin: {
    label: "إلغاء التثبيت",
    word: "إزالة",
    Icon: PinOff,
    // The exact counterpart of `pin`: a pinnable message gets one of the two, and both call the
    // same toggle.
    fits: (choice) => isPinnable(choice) && isPinned(choice),
    run: (actions, [one]) => one && actions.togglePin(one),
  },
  reply: {
    // the mark \u200f, which nobody sees, tells a reply from the answer to a call: other languages have two words
    label: "رد\u200f",
    Icon: Reply,
    className: "is-ahead",
    // Builds on `isSettled`, not `isMessage`, so a call can be replied to, and so can a message in
    // a ticket.
    fits: (choice) => isSettled(choice) && !choice.closed,
    run: (actions, [one]) => one && actions.replyTo(one),
  },
  translate: {
    label: "ترجمة",
    Icon: Languages,
    fits: (choice) => isOne(choice) && isCopyable(choice.one),
    run: (actions, [one]) => one && actions.translateMessage(one),
  },
  copy: {
    label: "نسخ",
    Icon: Copy,
    // One copyable message is enough: a text selected with a deleted message still offers copying,
    // and `copyMessages` is handed both.
    fits: ({ rows }) => rows.some(isCopyable),
    run: (actions, messages) => actions.copyMessages(messages),
  },
  star: {
    label: "تمييز بنجمة",
    word: "نجمة",
    Icon: Star,
    fits: (choice) => !isTicket(choice) && !areStarred(choice),
    run: (actions, messages) => actions.toggleStars(messages),
  },
  unstar: {
    label: "إزالة النجمة",
    word: "بلا نجمة",
    Icon: Star,
    className: "is-solid",
    fits: (choice) => !isTicket(choice) && areStarred(choice),
    run: (actions, messages) => actions.toggleStars(messages),
  },
  forward: {
    label: "إعادة توجيه",
    word: "توجيه",
    Icon: Forward,
    className: "is-ahead",
    // Unlike copying, one deleted, pending or call row takes the offer away from the whole
    // selection.
    fits: (choice) =>
      !isTicket(choice) && choice.rows.every((row) => !isDeleted(row) && !isCall(row) && !isPending(row)),
    // The dialog holds on to `messages` itself, so clearing the selection first doesn't take them
    // from it.
    run(actions, messages) {
      actions.clearSelection();
      actions.openDialog(({ profile }) => (
        <ForwardDialog messages={messages} profile={profile} onClose={actions.closeDialog} onDone={actions.forwarded} />
      ));
    },
  },
  delete: {
    label: "حذف",
    Icon: Trash2,
    fits: () => true,
    run(actions, messages, choice) {
      // Worked out once, when delete is pressed; the dialog gets the result and not the choice.
      const forEveryone = canDeleteForEveryone(messages, choice);
      actions.openDialog(({ thread }) => (
        <DeleteDialog thread={thread} messages={messages} forEveryone={forEveryone} />
      ));
    },
  },
  info: {
    label: "معلومات الرسالة",
    word: "معلومات",
    Icon: Info,
    // `isMessage` already limits this to one message, so `isOwn` may look at the first alone.
    fits: (choice) => isMessage(choice) && isOwn(choice) && (choice.scope === "dm" || choice.scope === "group"),
    run: (actions, [one]) =>
      one && actions.openDialog(({ thread }) => <MessageInfoDialog thread={thread} message={one} />),
  },
  more: {
    label: "المزيد",
    Icon: EllipsisVertical,
    // `isOwn` is negated here and required in `info`, so the two never show together. A closed
    // chat doesn't take this one away.
    fits: (choice) =>
      isOne(choice) && !isTicket(choice) && !isDeleted(choice.one) && !isOwn(choice) && !isCall(choice.one),
    run: (actions, [one]) => one && actions.openDialog(({ thread }) => <MoreDialog thread={thread} message={one} />),
  },
};
