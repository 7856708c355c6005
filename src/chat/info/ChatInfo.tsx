/*
 * Shows the information screen of a private chat or a group. Two thin wrappers work out the scope,
 * the id and the line under the name, and hand them to one shared screen. Its pin and timer values
 * come from a hook that asks the server on opening and then follows chat-action events. Search and
 * pins go the other way: they close the screen and emit such an event for the chat.
 */
import { Pin, Search, Timer } from "lucide-react";
import { useEffect, useState } from "react";
import { api } from "../../core/app";
import { chatRef, privateChatId } from "../../core/chatRef";
import { emit, listen } from "../../core/events";
import type { GroupChat, MessagesAnswer, Person } from "../../core/records";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { noI18n } from "../../ui/noI18n";
import { InfoSheet, ProfileHero } from "../../ui/profile";
import { Group, Row } from "../../ui/rows";
import { DisappearingMessagesSheet } from "../conversation/DisappearingMessagesSheet";
import { disappearingLabel } from "../conversation/timer";

interface ContactInfoProps {
  person: Person;
  currentUserId: string;
  onClose(): void;
}

/**
 * A private chat has no id of its own in the person's record, so it is made from the ids of both
 * people; a group brings its own.
 */
export function ContactInfo({ person, currentUserId, onClose }: ContactInfoProps) {
  return (
    <ChatInfo scope="dm" scopeId={privateChatId(currentUserId, person.id)} person={person} onClose={onClose}>
      {person.username && <bdi dir="ltr">@{person.username}</bdi>}
    </ChatInfo>
  );
}

export function GroupInfo({ person, onClose }: { person: GroupChat; onClose(): void }) {
  return (
    <ChatInfo scope="group" scopeId={person.id} person={person} onClose={onClose}>
      {`مجموعة · ${person.memberCount} عضو`}
    </ChatInfo>
  );
}

interface ChatInfoProps {
  scope: "dm" | "group";
  scopeId: string;
  person: Person | GroupChat;
  onClose(): void;
  children: React.ReactNode;
}

/** Who a chat is with, and what can be done in it. */
function ChatInfo({ scope, scopeId, person, onClose, children }: ChatInfoProps) {
  const { pins, disappear } = useChatFacts(scope, scopeId);
  const [showsTimer, setShowsTimer] = useState(false);
  // Makes a press handler for an action. The screen is closed before the event goes out, and the
  // key lets listeners of other chats ignore it.
  const leaveTo = (action: string) => () => {
    onClose();
    emit("chat-action", { key: chatRef(scope, scopeId), action });
  };
  return (
    <InfoSheet title={scope === "group" ? "معلومات المجموعة" : "معلومات المحادثة"} onBack={onClose}>
      <ProfileHero
        avatar={<ChatAvatar person={person} group={scope === "group"} />}
        name={<span {...noI18n(true)}>{person.name}</span>}
      >
        <p data-tpl="">{children}</p>
      </ProfileHero>
      <Group>
        <Row icon={<Search />} title="بحث في المحادثة" onClick={leaveTo("search")} />
        <Row
          icon={<Pin />}
          title="الرسائل المثبتة"
          value={pins || "لا شيء"}
          onClick={pins ? leaveTo("pin") : undefined}
        />
        <Row
          icon={<Timer />}
          title="الرسائل المؤقتة"
          value={disappearingLabel(disappear)}
          onClick={() => setShowsTimer(true)}
        />
      </Group>
      {showsTimer && (
        <DisappearingMessagesSheet
          scope={scope}
          scopeId={scopeId}
          value={disappear}
          onClose={() => setShowsTimer(false)}
        />
      )}
    </InfoSheet>
  );
}

function useChatFacts(scope: "dm" | "group", scopeId: string) {
  // Until an answer comes, and after a failed one, the zeros make the pin row say that there is
  // nothing and leave it without a press handler.
  const [facts, setFacts] = useState({ pins: 0, disappear: 0 });
  useEffect(() => {
    // The cleanup sets this to false, so a late answer for the former chat can't overwrite the
    // facts of the next one.
    let isCurrent = true;
    api<MessagesAnswer>(`/messages?scope=${scope}&id=${encodeURIComponent(scopeId)}`).then(
      ({ pinned = [], disappear = 0 }) => isCurrent && setFacts({ pins: pinned.length, disappear }),
      () => {
        // Without an answer the rows say that there is nothing.
      },
    );
    const stopListening = listen("chat-action", ({ key, action, seconds }) => {
      // Compared with undefined because 0 seconds is a value too and has to get through.
      if (key !== chatRef(scope, scopeId) || action !== "disappear" || seconds === undefined) return;
      // Changes the timer alone: with 2 pins and a timer of 0, an event with 86,400 seconds leaves
      // the 2 pins as they were.
      setFacts((now) => ({ ...now, disappear: seconds }));
    });
    return () => {
      isCurrent = false;
      stopListening();
    };
  }, [scope, scopeId]);
  return facts;
}
