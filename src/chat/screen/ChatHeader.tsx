import { ArrowRight, EllipsisVertical, Phone, Video } from "lucide-react";
import { useState } from "react";
import { isTyping } from "../../core/app";
import { startVoiceCall } from "../../core/media";
import type { Person } from "../../core/records";
import { useLiveRefresh } from "../../core/server/liveHooks";
import { UserBadges } from "../../people/badges/UserBadges";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { noI18n } from "../../ui/noI18n";
import { useOnline } from "../../ui/useOnline";
import { ChatMenu } from "./ChatMenu";
import type { ChatScreenDialog, ConversationScreenProps } from "./props";

interface Props extends ConversationScreenProps {
  chatId: string;
  onDialog(dialog: ChatScreenDialog): void;
}

const MENU_GAP = 6;

export function ChatHeader({ chatId, onDialog, ...chat }: Props) {
  const { kind, person, features, onBack, onInfo, canRing = true } = chat;
  const isGroup = kind === "group";
  const [menuTop, setMenuTop] = useState<number>();
  return (
    <>
      <header className="v2-chat-head">
        <button type="button" className="v2-icon-button" aria-label="الرجوع للمحادثات" onClick={onBack}>
          <ArrowRight className="zv-flip" />
        </button>
        <button
          type="button"
          className="v2-chat-who"
          aria-label={isGroup ? "معلومات المجموعة" : `معلومات ${person.name}`}
          disabled={!onInfo}
          onClick={onInfo}
        >
          <ChatAvatar person={person} group={isGroup} />
          <span>
            <span className="v2-chat-name">
              <b dir="auto" {...noI18n(true)}>
                {person.name}
              </b>
              {!isGroup && <UserBadges still person={person as Person} />}
            </span>
            <Presence kind={kind} person={person} chatId={chatId} />
          </span>
        </button>
        {!isGroup && canRing && features.audio && (
          <button
            type="button"
            className="v2-icon-button"
            aria-label="اتصال صوتي"
            onClick={() => startVoiceCall(person)}
          >
            <Phone />
          </button>
        )}
        {!isGroup && canRing && features.video && (
          <button
            type="button"
            className="v2-icon-button"
            aria-label="مكالمة فيديو"
            onClick={() => startVoiceCall(person, "video")}
          >
            <Video />
          </button>
        )}
        <button
          type="button"
          className="v2-icon-button"
          aria-label="خيارات المحادثة"
          aria-haspopup="menu"
          aria-expanded={menuTop !== undefined}
          onClick={({ currentTarget }) =>
            setMenuTop(Math.round(currentTarget.getBoundingClientRect().bottom + MENU_GAP))
          }
        >
          <EllipsisVertical />
        </button>
      </header>
      {menuTop !== undefined && (
        <ChatMenu {...chat} chatId={chatId} top={menuTop} onDialog={onDialog} onClose={() => setMenuTop(undefined)} />
      )}
    </>
  );
}

/** Draws itself anew when somebody types; the rest of the screen doesn't. */
function Presence({ kind, person, chatId }: Pick<Props, "kind" | "person" | "chatId">) {
  useLiveRefresh();
  const isConnected = useOnline();
  if (isTyping(kind, chatId)) return <small className="is-typing">يكتب…</small>;
  if (kind === "group") return <small>اضغط هنا لمعلومات المجموعة</small>;
  // Nobody is known to be there while we aren't.
  if (!isConnected) return <small>في انتظار الشبكة…</small>;
  const { busy, online } = person as Person;
  if (busy) return <small className="is-busy">مشغول</small>;
  return online ? <small className="is-on">متصل الآن</small> : <small>غير متصل الآن</small>;
}
