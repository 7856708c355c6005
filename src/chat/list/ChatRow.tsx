/*
 * Draws one chat as a single button: picture, name, a second line, and the time with its marks. It
 * holds no chat data of its own; the whole props object is handed on to the parts, which pick what
 * they need. The second line is either the typing notice or the preview, never both. Clicking and
 * holding share the button through `useHold`.
 */
import {
  BellOff,
  Check,
  FileText,
  Image,
  type LucideIcon,
  Mic,
  Phone,
  PhoneMissed,
  Pin,
  Sticker,
  UsersRound,
  Video,
} from "lucide-react";
import type { ReactNode } from "react";
import { type Preview, type PreviewKind, previewKind } from "../../settings/language/format";
import { Count } from "../../ui/Count";
import { FlagText } from "../../ui/flags";
import { noI18n } from "../../ui/noI18n";
import { MessageText } from "../bubble/MessageText";
import { useHold } from "./useHold";
import "./ChatRow.css";

/**
 * Partial on purpose: a kind that is not listed, such as text, has no icon and the line starts
 * with its words.
 */
const KIND_ICONS: Partial<Record<PreviewKind, LucideIcon>> = {
  image: Image,
  audio: Mic,
  video: Video,
  file: FileText,
  sticker: Sticker,
  call: Phone,
  missed: PhoneMissed,
};

interface ChatRowProps {
  avatar: ReactNode;
  title: string;
  subtitle?: string | undefined;
  /** what the second line shows; without it the subtitle says */
  preview?: Preview | undefined;
  typing?: boolean;
  /** the second line is the app's own words with values inside */
  label?: boolean;
  /** the last message is the user's */
  mine?: boolean | undefined;
  /**
   * Ready to show, as a label; an empty one leaves a blank span in its place, so the marks stay
   * the second child of the side column.
   */
  time?: string;
  unread?: number | undefined;
  onClick(): void;
  onHold?: (() => void) | undefined;
  trailing?: ReactNode;
  pinned?: boolean;
  muted?: boolean;
  tag?: string | undefined;
  /** follows the name */
  after?: ReactNode;
}

export function ChatRow(props: ChatRowProps) {
  const { avatar, title, typing = false, unread = 0, time, tag, after, onClick, onHold } = props;
  // Falsy entries are filtered out below, the number 0 included: `unread` 0 with `typing` true
  // gives "zv-chat is-typing".
  const classes = ["zv-chat", unread && "is-unread", typing && "is-typing"];
  return (
    <button type="button" className={classes.filter(Boolean).join(" ")} {...useHold(onClick, onHold)}>
      <span className="zv-chat-avatar">{avatar}</span>
      <span className="zv-chat-main">
        <span className="zv-chat-name">
          <b dir="auto" {...noI18n(true)}>
            {/* One row that came without a name would take its whole page away. */}
            <FlagText text={title ?? ""} />
          </b>
          {after}
          {tag && <em className="zv-chat-tag">{tag}</em>}
        </span>
        {typing ? <TypingLine /> : <PreviewLine {...props} />}
      </span>
      <span className="zv-chat-side">
        {time ? <time>{time}</time> : <span />}
        <Marks {...props} />
      </span>
    </button>
  );
}

function TypingLine() {
  return (
    <span className="zv-chat-line">
      <span>يكتب الآن</span>
      <span className="zv-dots" aria-hidden="true">
        <i />
        <i />
        <i />
      </span>
    </span>
  );
}

/**
 * The order of the defaults matters: `preview` is worked out from `subtitle`, which must have its
 * value by then. They apply only to undefined, so a preview that is passed in wins over the
 * subtitle.
 */
function PreviewLine({ subtitle = "", preview = previewKind(subtitle), label = false }: ChatRowProps) {
  const Icon = KIND_ICONS[preview.kind];
  // A deleted message comes as ordinary text with this fixed sentence. Those are the app's words
  // and not a person's, so they are kept out of `noI18n`. The comparison is exact: if the sentence
  // is reworded where it is made, it must change here too.
  const isWritten = preview.kind === "text" && preview.text !== "حُذفت هذه الرسالة";
  return (
    <span className={preview.kind === "missed" ? "zv-chat-line is-missed" : "zv-chat-line"}>
      {Icon && <Icon />}
      <span dir="auto" data-tpl={label ? "" : undefined} {...noI18n(!label && isWritten)}>
        <MessageText text={preview.text} />
      </span>
    </span>
  );
}

/**
 * The last place holds one thing only: an unread count comes before the sent tick, and the tick
 * before `trailing`. With 3 unread messages and `mine` true, the count 3 shows and no tick. Muting
 * doesn't hide the count but makes it quiet.
 */
function Marks({ muted, pinned, unread, mine, trailing }: ChatRowProps) {
  return (
    <span className="zv-chat-marks">
      {muted && <BellOff role="img" aria-label="مكتومة" />}
      {pinned && <Pin role="img" aria-label="مثبتة" />}
      {unread ? (
        <Count of={unread} quiet={muted} />
      ) : mine ? (
        <Check className="zv-chat-sent" role="img" aria-label="أُرسلت" />
      ) : (
        trailing
      )}
    </span>
  );
}

/** Stands for a group where a person's picture would be. */
export function GroupMark() {
  return (
    <span className="wa-face wa-face-group" aria-hidden="true">
      <UsersRound size={22} />
    </span>
  );
}
