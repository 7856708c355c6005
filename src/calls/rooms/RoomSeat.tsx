/*
 * Draws one place of the seat grid, either with its member or empty, as a single button. What a
 * tap means is decided by the parent through onTap; this code settles the look, the spoken name
 * and whether the button can be pressed. An occupied seat can always be pressed, an empty one just
 * when isForMe is set. Whether the member speaks is read straight from roomSession, so speech
 * needn't pass through the parent's props.
 */
import { Crown, Gift, Hand, Mic, MicOff, Plus, Shield } from "lucide-react";
import { useStore } from "../../core/store";
import { noI18n } from "../../ui/noI18n";
import { roomSession } from "../app";
import { RoomFace } from "../effects/RoomFace";
import { displayName } from "../effects/room";
import type { RoomSeatPlace } from "./seats";
import "./RoomSeat.css";

interface RoomSeatProps {
  place: RoomSeatPlace;
  isMine: boolean;
  /** the owner alone may take an empty first seat */
  isForMe: boolean;
  /** an empty one is asked for */
  request: boolean;
  onTap(): void;
}

export function RoomSeat({ place: { index, member, ownerSeat }, isMine, isForMe, request, onTap }: RoomSeatProps) {
  // Only the one who speaks is drawn anew.
  const isSpeaking = useStore(roomSession, ({ speaking }) => member !== null && speaking.includes(member.id));
  // The conditions leave false in the list, and filter(Boolean) drops those before joining: a free
  // seat gives "rm-seat is-free".
  const classes = ["rm-seat", !member && "is-free", isSpeaking && "is-speaking", isMine && "is-mine"];
  // Used for an ordinary empty seat; an empty owner's seat has its own name. An occupied one gets
  // no aria-label, so its name comes from the content, with the member's name in it.
  const emptyName = request ? "مقعد فارغ، اطلب الكلمة" : "مقعد فارغ، اجلس عليه";
  return (
    <button
      type="button"
      className={classes.filter(Boolean).join(" ")}
      data-seat={index}
      aria-label={member ? undefined : ownerSeat ? "مقعد صاحب الغرفة" : emptyName}
      disabled={!member && !isForMe}
      onClick={() => onTap()}
    >
      {member ? (
        <>
          <span className="rm-marked">
            <RoomFace person={member} />
            <span className={member.muted ? "rm-mark is-mic is-off" : "rm-mark is-mic"}>
              {member.muted ? <MicOff /> : <Mic />}
            </span>
            {member.role !== "member" && (
              <span
                className="rm-mark is-role"
                role="img"
                aria-label={member.role === "owner" ? "صاحب الغرفة" : "مشرف"}
              >
                {member.role === "owner" ? <Crown /> : <Shield />}
              </span>
            )}
          </span>
          <b className="zv-lean" dir="auto" {...noI18n(true)}>
            {displayName(member)}
          </b>
          <HonourChip value={member.received} />
        </>
      ) : (
        <>
          <span className="rm-empty-face">{ownerSeat ? <Crown /> : request ? <Hand /> : <Plus />}</span>
          <b>{ownerSeat ? "صاحب الغرفة" : "مقعد فارغ"}</b>
        </>
      )}
    </button>
  );
}

/** What the gifts were worth that somebody got in this room. */
function HonourChip({ value }: { value: number }) {
  // Without gifts there is no chip, not a chip with zero.
  if (!value) return null;
  return (
    <span className="rm-honour" title="قيمة الهدايا التي تلقّاها">
      <Gift />
      {shortCount(value)}
    </span>
  );
}

/**
 * Below a thousand the number stays whole; from there it is in thousands, with one decimal up to
 * 10,000 and none after that. So 999 gives "999", 1,000 gives "1.0K", 1,540 gives "1.5K" and
 * 12,340 gives "12K". There is no larger unit: 1,200,000 gives "1200K".
 */
export function shortCount(count: number): string {
  if (count < 1_000) return String(count);
  return `${(count / 1_000).toFixed(count < 10_000 ? 1 : 0)}K`;
}
