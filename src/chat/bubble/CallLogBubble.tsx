/*
 * Draws a call as a row of its own among the messages: an icon, a heading, the time and, in a
 * private chat, a button to call back. The payload's outcome and the side one was on pick icon,
 * tone and heading together in outcomeOf, while detailOf writes the smaller line. The same outcome
 * reads differently to each side, so own has to say who called.
 */
import {
  Clock,
  type LucideIcon,
  Phone,
  PhoneIncoming,
  PhoneMissed,
  PhoneOff,
  PhoneOutgoing,
  Video,
} from "lucide-react";
import { startVoiceCall } from "../../core/media";
import type { CallLogPayload, CallMode, Message } from "../../core/records";
import { formatTime } from "../../settings/language/format";
import { Pill } from "../../ui/buttons";
import { formatCallDuration } from "./progress";
import "./CallLogBubble.css";

interface CallLogBubbleProps {
  message: Pick<Message, "id" | "created_at"> & { payload?: Message["payload"] };
  /** the person made the call */
  own: boolean;
  /** in a private chat */
  peer?: { id: string; name: string } | undefined;
}

interface Outcome {
  Icon: LucideIcon;
  /**
   * Becomes part of the row's class, such as is-warn.
   */
  tone: "ok" | "warn" | "bad" | "muted";
  heading: string;
}

/**
 * The satisfies clause makes a CallMode without headings a type error and still keeps the exact
 * keys.
 */
const HEADINGS = {
  audio: {
    outgoing: "مكالمة صوتية صادرة",
    incoming: "مكالمة صوتية واردة",
    unanswered: "مكالمة صوتية لم يُرد عليها",
    missed: "مكالمة صوتية فائتة",
  },
  video: {
    outgoing: "مكالمة فيديو صادرة",
    incoming: "مكالمة فيديو واردة",
    unanswered: "مكالمة فيديو لم يُرد عليها",
    missed: "مكالمة فيديو فائتة",
  },
} satisfies Record<CallMode, object>;

/** The row of a call among the messages. */
export function CallLogBubble({ message, own, peer }: CallLogBubbleProps) {
  // Not checked here: the caller has to have made sure that the payload is a call.
  const call = message.payload as CallLogPayload;
  // Whatever isn't "video" counts as audio, so HEADINGS has an entry for it.
  const mode = call.mode === "video" ? "video" : "audio";
  const { Icon, tone, heading } = outcomeOf(call, mode, own, peer?.name);
  return (
    <div className={`zv-call is-${tone}`} id={`message-${message.id}`} role="note">
      <span className="zv-call-ico" aria-hidden="true">
        <Icon />
      </span>
      <span className="zv-call-text">
        <b data-tpl="">{heading}</b>
        <small data-tpl="">
          {detailOf(call, formatTime(message.created_at, { hour: "2-digit", minute: "2-digit" }))}
        </small>
      </span>
      {peer && <CallBack peer={peer} mode={mode} again={own && call.outcome !== "completed"} />}
    </div>
  );
}

function CallBack({ peer, mode, again }: { peer: { id: string; name: string }; mode: CallMode; again: boolean }) {
  return (
    <Pill
      mini
      icon={mode === "video" ? <Video /> : <Phone />}
      aria-label={again ? `إعادة الاتصال ${peer.name}` : `اتصال ${peer.name}`}
      onClick={() => startVoiceCall(peer, mode)}
    >
      {again ? "إعادة الاتصال" : "اتصال"}
    </Pill>
  );
}

function outcomeOf(call: CallLogPayload, mode: CallMode, own: boolean, peerName?: string): Outcome {
  const headings = HEADINGS[mode];
  switch (call.outcome) {
    case "completed":
      return own
        ? { Icon: PhoneOutgoing, tone: "ok", heading: headings.outgoing }
        : { Icon: PhoneIncoming, tone: "ok", heading: headings.incoming };
    case "declined":
      return own
        ? { Icon: PhoneOff, tone: "warn", heading: "رفض المكالمة" }
        : { Icon: PhoneOff, tone: "muted", heading: "رفضت المكالمة" };
    case "busy": {
      const theyWere = peerName ? `${peerName} مشغول` : "الشخص مشغول";
      return { Icon: Clock, tone: "warn", heading: own ? theyWere : "ردّيت بـ«مشغول»" };
    }
    // Takes a missed call and also any outcome not named above, so that the row still has
    // something to show.
    default:
      return own
        ? { Icon: PhoneMissed, tone: "warn", heading: headings.unanswered }
        : { Icon: PhoneMissed, tone: "bad", heading: headings.missed };
  }
}

/**
 * Only a completed call shows a duration. With 0, or none given, it just says that the call ended;
 * a missed one shows the time alone.
 */
function detailOf({ outcome, duration = 0 }: CallLogPayload, time: string): string {
  if (outcome !== "completed") return time;
  return duration > 0 ? `المدة ${formatCallDuration(duration)} · ${time}` : `انتهت · ${time}`;
}
