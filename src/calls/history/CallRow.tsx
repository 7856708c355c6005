/*
 * Shows one call of the history as a row: who it was with, what became of it, how long it took and
 * when. `callOutcomeLook` turns outcome and direction into a tone for the class, a word and an
 * icon name, which `ICONS` turns into a component. `isChosen` decides how the row is pressed:
 * while undefined it carries a call button and a tick button, otherwise the whole row is the
 * toggle.
 */
import {
  CircleMinus,
  type LucideIcon,
  Phone,
  PhoneIncoming,
  PhoneMissed,
  PhoneOff,
  PhoneOutgoing,
  Video,
} from "lucide-react";
import { formatCallDuration } from "../../chat/bubble/progress";
import { startVoiceCall } from "../../core/media";
import { formatTime } from "../../settings/language/format";
import { IconButton } from "../../ui/buttons";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { Row } from "../../ui/rows";
import { type CallHistoryRow, type CallOutcomeLook, callOutcomeLook } from "./rules";
import "./CallRow.css";

/**
 * Keyed by the icon names of `CallOutcomeLook`, so a name added there doesn't compile until it has
 * a picture here.
 */
const ICONS: Record<CallOutcomeLook["icon"], LucideIcon> = {
  outgoing: PhoneOutgoing,
  incoming: PhoneIncoming,
  declined: PhoneOff,
  busy: CircleMinus,
  missed: PhoneMissed,
};

interface CallRowProps {
  row: CallHistoryRow;
  /** nothing while none is being chosen */
  isChosen: boolean | undefined;
  /**
   * Gets the call's id, not the person's. The tick button and the chosen row both call it, so it
   * has to work as a toggle.
   */
  onChoose(id: string): void;
}

export function CallRow({ row, isChosen, onChoose }: CallRowProps) {
  const { id, peer, at, mode, outcome, duration } = row;
  const { icon, tone, word } = callOutcomeLook(row);
  const Icon = ICONS[icon];
  // No-break spaces keep the hour and a following day-half mark on one line in a narrow row.
  const time = formatTime(at, { hour: "2-digit", minute: "2-digit" }).replaceAll(" ", "\u00a0");
  return (
    <Row
      className={`zv-cl is-${tone}`}
      lead={<ChatAvatar person={peer} />}
      title={peer.name}
      titleDir="auto"
      noI18n="title"
      hint={
        <>
          <Icon aria-hidden="true" />
          <span>
            <b>{word}</b> · <i>{mode === "video" ? "فيديو" : "صوتية"}</i>
          </span>{" "}
          {outcome === "completed" && !!duration && (
            <>
              <span>
                <bdi dir="ltr">{formatCallDuration(duration)}</bdi>
              </span>{" "}
            </>
          )}
          <span>
            <time>{time}</time>
          </span>
        </>
      }
      {...(isChosen === undefined
        ? {
            trailing: (
              <>
                <IconButton
                  tone="main"
                  label={`اتصال بـ ${peer.name}`}
                  icon={mode === "video" ? <Video /> : <Phone />}
                  onClick={() => startVoiceCall({ id: peer.id, name: peer.name }, mode)}
                />
                <button type="button" className="zv-btn zv-pick" aria-label="تحديد" onClick={() => onChoose(id)}>
                  <span className="zv-tick" aria-hidden="true" />
                </button>
              </>
            ),
          }
        : { selected: isChosen, multi: true, onClick: () => onChoose(id) })}
    />
  );
}
