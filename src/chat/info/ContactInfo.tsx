/*
 * Shows the info sheet of a private chat: the person's picture, name, badges and presence, the
 * call and search actions, the chat's own rows, and the ways to clear, block or report. A single
 * `layer` state decides which dialog or viewer lies over the sheet, so two of them can't be open
 * together. The chat id is derived from both people's ids and goes to the search event, the rows,
 * and the clearing and reporting dialogs. Calls and search close the sheet before they start,
 * clearing keeps it open and reports through `Outcome`, and a block ends in `onRemoved`.
 */
import { Ban, Eraser, Flag, Phone, Search, Video } from "lucide-react";
import { useState } from "react";
import { chatRef, privateChatId } from "../../core/chatRef";
import { emit } from "../../core/events";
import { startVoiceCall } from "../../core/media";
import type { AccountFeatures, ChatPrefsPatch, ChatSummary, Person } from "../../core/records";
import { BadgeList } from "../../people/badges/BadgeList";
import { UserBadges } from "../../people/badges/UserBadges";
import { BlockPersonDialog } from "../../people/dialogs/BlockDialogs";
import { ClearChatDialog } from "../../people/dialogs/ClearChatDialog";
import { ReportPersonFlow } from "../../people/dialogs/ReportPersonFlow";
import { ActionButton, ActionGrid } from "../../ui/buttons";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { noI18n } from "../../ui/noI18n";
import { InfoSheet, ProfileHero } from "../../ui/profile";
import { Group, Note, Row } from "../../ui/rows";
import { useOnline } from "../../ui/useOnline";
import { ChatInfoRows } from "./ChatInfoRows";
import { Outcome } from "./Outcome";
import { ProtectedPhotoViewer } from "./ProtectedPhotoViewer";

interface ContactInfoProps {
  person: Person;
  currentUserId: string;
  /**
   * Left out, it hides both call buttons. `audio` and `video` each unlock their own button, and
   * both need `canRing` as well.
   */
  features?: AccountFeatures;
  chat?: ChatSummary | undefined;
  onSavePrefs(patch: ChatPrefsPatch): Promise<void>;
  onClose(): void;
  /** the person was blocked */
  onRemoved(): void;
  /** the person may be called */
  canRing?: boolean;
}

/**
 * What lies over the sheet; `undefined` in the state stands for nothing. "photo" is set only for a
 * person with an `avatarUrl`, since the hero gets no click handler otherwise.
 */
type Layer = "photo" | "clear" | "block" | "report";

/** Who a private chat is with, and what can be done in it. */
export function ContactInfo(props: ContactInfoProps) {
  // A caller that leaves `canRing` out allows calls, so it takes an explicit false to hide the
  // buttons.
  const { person, currentUserId, features, chat, onSavePrefs, onClose, onRemoved, canRing = true } = props;
  const [layer, setLayer] = useState<Layer>();
  // While this is empty, `Outcome` renders nothing.
  const [done, setDone] = useState("");
  // Built from the two ids rather than read from `chat`, which is optional, so the actions below
  // work without a summary.
  const chatId = privateChatId(currentUserId, person.id);
  const close = () => setLayer(undefined);
  // Shared by the block dialog and the report flow, because a report can end in a block too. The
  // layer goes first, then the parent hears of it.
  const removed = () => {
    close();
    onRemoved();
  };
  // Returns a handler instead of acting at once, because it is called while rendering. `onClose`
  // runs before the action, so the sheet is already told to go when the call starts or the search
  // event is sent.
  const leaveFor = (run: () => void) => () => {
    onClose();
    run();
  };
  return (
    <InfoSheet title="معلومات المحادثة" label={`معلومات ${person.name}`} onBack={onClose}>
      <ProfileHero
        avatar={<ChatAvatar person={person} />}
        onAvatar={person.avatarUrl ? () => setLayer("photo") : undefined}
        avatarLabel="عرض الصورة"
        name={
          <>
            <span {...noI18n(true)}>{person.name}</span>
            <UserBadges size={19} person={person} />
          </>
        }
      >
        {person.username && (
          <p {...noI18n(true)}>
            <bdi dir="ltr">@{person.username}</bdi>
          </p>
        )}
        <Presence person={person} />
      </ProfileHero>
      <BadgeList person={person} />
      <ActionGrid>
        {features?.audio && canRing && (
          <ActionButton icon={<Phone />} label="مكالمة صوتية" onClick={leaveFor(() => startVoiceCall(person))} />
        )}
        {features?.video && canRing && (
          <ActionButton
            icon={<Video />}
            label="مكالمة مرئية"
            onClick={leaveFor(() => startVoiceCall(person, "video"))}
          />
        )}
        <ActionButton
          icon={<Search />}
          label="بحث"
          onClick={leaveFor(() => emit("chat-action", { key: chatRef("dm", chatId), action: "search" }))}
        />
      </ActionGrid>
      <ChatInfoRows
        scope="dm"
        scopeId={chatId}
        person={person}
        currentUserId={currentUserId}
        chat={chat}
        onSavePrefs={onSavePrefs}
        onLeave={onClose}
      />
      <Group>
        <Row
          tone="danger"
          icon={<Eraser />}
          title="مسح محتوى الدردشة"
          chevron={false}
          onClick={() => setLayer("clear")}
        />
        <Row
          tone="danger"
          icon={<Ban />}
          title={`حظر ${person.name}`}
          chevron={false}
          onClick={() => setLayer("block")}
        />
        <Row
          tone="danger"
          icon={<Flag />}
          title={`إبلاغ عن ${person.name}`}
          chevron={false}
          onClick={() => setLayer("report")}
        />
      </Group>
      <Outcome done={done} />
      {layer === "photo" && <ProtectedPhotoViewer person={person} onClose={close} />}
      {layer === "clear" && (
        <ClearChatDialog
          scope="dm"
          scopeId={chatId}
          name={person.name}
          onClose={close}
          onDone={() => {
            // The sheet stays, so the dialog has to go for the outcome beneath it to be seen.
            close();
            setDone("تم مسح محتوى الدردشة.");
          }}
        />
      )}
      {layer === "block" && <BlockPersonDialog person={person} onClose={close} onDone={removed} />}
      {layer === "report" && <ReportPersonFlow scopeId={chatId} person={person} onClose={close} onBlocked={removed} />}
    </InfoSheet>
  );
}

/**
 * The checks run from the strongest to the weakest: our own connection, then `busy`, then
 * `online`. Someone with both `busy` and `online` set is shown as busy, and with our network down
 * neither flag counts.
 */
function Presence({ person: { busy, online } }: { person: Person }) {
  const isConnected = useOnline();
  // Nobody is known to be there while we aren't.
  if (!isConnected) return <span className="zv-state">في انتظار الشبكة…</span>;
  if (busy)
    return (
      <>
        <span className="zv-state is-busy">مشغول</span>
        <Note>مشغول الآن؛ قد لا يرد على المكالمات.</Note>
      </>
    );
  // Reached only while we are connected and the person isn't busy, so a missing `online` reads as
  // not being there.
  return online ? <span className="zv-state is-on">متصل الآن</span> : <span className="zv-state">غير متصل الآن</span>;
}
