/*
 * Shows one room of the list as a single button, with its owner, its state in chips and whether
 * one can enter. Everything is derived from the props, and entering is left to onJoin.
 */
import { Lock, Mail, Mic, UserRound, UserRoundX } from "lucide-react";
import { noI18n } from "../../ui/noI18n";
import { RoomFace } from "../effects/RoomFace";
import { displayName } from "../effects/room";
import { privacyOf } from "./privacy";
import { RoomChip } from "./RoomChip";
import type { RoomListItem } from "./view";
import "./VoiceRoomRow.css";

interface VoiceRoomRowProps {
  room: RoomListItem;
  busy: boolean;
  /** the person is in another room */
  blocked: boolean;
  onJoin(): void;
}

export function VoiceRoomRow({ room, busy, blocked, onJoin }: VoiceRoomRowProps) {
  const { title, owner, count, maxPeople, onSeats, locked, full, invited, mine } = room;
  // Being in another room closes every row, even one's own. Otherwise one's own room is open even
  // when full or locked. For the rest, an invitation gets past the lock but not past a full room:
  // locked and invited is open, full and invited is closed.
  const isClosed = blocked || (!mine && (full || (locked && !invited)));
  // A room counts as alive when somebody is on a seat; listeners alone don't make it so.
  const classes = ["rm-row", invited && "is-invited", onSeats > 0 && "is-alive"].filter(Boolean).join(" ");
  const privacy = privacyOf(room.privacy);
  // Busy disables the button as well, but isn't part of isClosed, so the text doesn't switch to
  // "not available" while a request is running.
  return (
    <button type="button" className={classes} disabled={busy || isClosed} onClick={() => onJoin()}>
      <RoomFace person={owner} />
      <span className="rm-text" {...noI18n(true)}>
        <b dir="auto">{title}</b>
        <small>{displayName(owner)}</small>
      </span>
      <span className="rm-go">{mine ? "العودة إلى غرفتك" : isClosed ? "غير متاحة" : "دخول"}</span>
      <span className="rm-chips">
        <RoomChip icon={privacy.icon}>{privacy.title}</RoomChip>
        <RoomChip icon={<UserRound />}>{`${count}/${maxPeople}`}</RoomChip>
        {onSeats > 0 && (
          <RoomChip icon={<Mic />} tone="hot">
            {onSeats}
          </RoomChip>
        )}
        {locked && (
          <RoomChip icon={<Lock />} tone="warn">
            مقفلة
          </RoomChip>
        )}
        {full && (
          <RoomChip icon={<UserRoundX />} tone="warn">
            ممتلئة
          </RoomChip>
        )}
        {invited && (
          <RoomChip icon={<Mail />} tone="hot">
            مدعو
          </RoomChip>
        )}
      </span>
    </button>
  );
}
