/*
 * Draws the bar above a conversation: the way back, the other side's picture, name and presence,
 * the call buttons and the menu button. A press on the menu button measures where that button ends
 * on the screen, and the one number both opens ChatMenu and places it. What is chosen there goes
 * to the parent through onDialog. The presence line subscribes to live changes in a component of
 * its own, and presenceOf picks its words: the first state that applies wins.
 */
import { ArrowRight, EllipsisVertical, Phone, Video } from "lucide-react";
import { useId, useState } from "react";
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
  /** by the toolbar of selected messages */
  isCovered: boolean;
  onDialog(dialog: ChatScreenDialog): void;
}

/**
 * Pixels between the lower edge of the menu button and the menu.
 */
const MENU_GAP = 6;

export function ChatHeader({ chatId, isCovered, onDialog, ...chat }: Props) {
  // Left out, canRing counts as true, so a caller has to pass false to hide the calls. Even then
  // each call button also needs its own feature and a private chat.
  const { kind, person, features, onBack, onInfo, canRing = true } = chat;
  const isGroup = kind === "group";
  // Undefined is closed, a number is open. A button that ends at 51.6 gives Math.round(51.6 + 6) =
  // 58. The tests below compare with undefined because a top of 0 would still mean an open menu.
  const [menuTop, setMenuTop] = useState<number>();
  // The aria-label of the name button replaces its content for screen readers, so the presence
  // inside would go unheard without this link.
  const presence = useId();
  return (
    <>
      <header className="v2-chat-head" inert={isCovered}>
        <button type="button" className="v2-icon-button" aria-label="الرجوع للمحادثات" onClick={onBack}>
          <ArrowRight className="zv-flip" />
        </button>
        <button
          type="button"
          className="v2-chat-who"
          aria-label={isGroup ? "معلومات المجموعة" : `معلومات ${person.name}`}
          aria-describedby={presence}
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
            <Presence id={presence} kind={kind} person={person} chatId={chatId} />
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

type Chat = Pick<Props, "kind" | "person" | "chatId">;

/** Draws itself anew when somebody types; the rest of the screen doesn't. */
function Presence({ id, ...chat }: Chat & { id: string }) {
  useLiveRefresh();
  // The hook is called here, at each drawing, and its result handed on: presenceOf returns early
  // and so must not call hooks itself.
  const [text, className] = presenceOf(chat, useOnline());
  return (
    <small id={id} className={className}>
      {text}
    </small>
  );
}

function presenceOf({ kind, person, chatId }: Chat, isConnected: boolean): [text: string, className?: string] {
  if (isTyping(kind, chatId)) return ["يكتب…", "is-typing"];
  if (kind === "group") return ["اضغط هنا لمعلومات المجموعة"];
  // Nobody is known to be there while we aren't.
  if (!isConnected) return ["في انتظار الشبكة…"];
  // Groups have returned above, so the cast holds.
  const { busy, online } = person as Person;
  // Busy goes before online: somebody who is both is shown as busy.
  if (busy) return ["مشغول", "is-busy"];
  return online ? ["متصل الآن", "is-on"] : ["غير متصل الآن"];
}
