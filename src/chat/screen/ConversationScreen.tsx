/*
 * Puts a whole conversation together: wallpaper, header, notices, dialogs, messages and an
 * optional footer. One chat id is worked out from the kind and the person, and the header, the
 * dialogs and Conversation share it. Header and menu just name a dialog; the state here shows it,
 * so no two are open at once. In the other direction Conversation tells when the header is
 * covered, and the header then becomes inert.
 */
import { useState } from "react";
import { chatRef, privateChatId } from "../../core/chatRef";
import type { GroupChat, Person } from "../../core/records";
import { BlockPersonDialog } from "../../people/dialogs/BlockDialogs";
import { ClearChatDialog } from "../../people/dialogs/ClearChatDialog";
import { ReportPersonFlow } from "../../people/dialogs/ReportPersonFlow";
import { ChatWall } from "../../settings/chatlook/ChatWall";
import { lookProps } from "../../settings/chatlook/paint";
import { useChatLook } from "../../settings/chatlook/useChatLook";
import { BrandLogo } from "../../ui/brand";
import { ConnectionNotice } from "../../ui/ConnectionNotice";
import { Note } from "../../ui/rows";
import { Conversation } from "../conversation/Conversation";
import { ChatHeader } from "./ChatHeader";
import { FriendRequestBar } from "./FriendRequestBar";
import { GroupIntro } from "./GroupIntro";
import type { ChatScreenDialog, ConversationScreenProps } from "./props";
import { useOwnViewport } from "./useOwnViewport";
import "./ConversationScreen.css";

/** A private chat or a group over the whole app. */
export function ConversationScreen(props: ConversationScreenProps) {
  // The defaults describe a friend's chat that is open for writing. Only canWrite closes a private
  // chat; relation merely picks the words that explain it, so a caller has to pass both for a
  // request.
  const { kind, person, profile, onBack, onInfo, relation = "friend", canWrite = true, footer } = props;
  const isGroup = kind === "group";
  // A private chat is named after both people, a group by its own id. What belongs to the chat
  // therefore takes chatId, not person.id.
  const chatId = isGroup ? person.id : privateChatId(profile.id, person.id);
  // The look is kept per account and chat, under the same chatRef that the menu sends with its
  // wallpaper event.
  const { painted, file } = useChatLook(profile.id, chatRef(kind, chatId));
  const screen = useOwnViewport();
  const [dialog, setDialog] = useState<ChatScreenDialog>();
  // Conversation sets it and the header reads it: while it is true, neither a press nor the Tab
  // key reaches the header's buttons.
  const [isHeadCovered, setHeadCovered] = useState(false);
  const closeDialog = () => setDialog(undefined);
  // Follows a block, whether made directly or from a report. The dialog closes first, so none is
  // left open if the caller keeps this screen mounted after onBack.
  const leave = () => {
    closeDialog();
    onBack();
  };

  // Exactly one of group and peer is set. The casts are needed because kind and person are
  // separate props, so checking one doesn't narrow the other for the compiler.
  const group = isGroup ? (person as GroupChat) : undefined;
  const peer = isGroup ? undefined : (person as Person);
  // Added but not accepted yet. Without canWrite this picks the closed message; with it, the note
  // in the intro.
  const isAwaited = !isGroup && relation === "added";
  return (
    <section
      ref={screen}
      className="v2-chat-screen"
      role="dialog"
      aria-modal="true"
      aria-label={isGroup ? `مجموعة ${person.name}` : `محادثة ${person.name}`}
      tabIndex={-1}
      {...lookProps(painted)}
    >
      <ChatWall painted={painted} file={file} />
      <ChatHeader {...props} chatId={chatId} isCovered={isHeadCovered} onDialog={setDialog} />
      <ConnectionNotice>أنت غير متصل. ما تكتبه يُرسل عند عودة الاتصال.</ConnectionNotice>
      {dialog === "clear" && (
        <ClearChatDialog scope={kind} scopeId={chatId} name={person.name} onClose={closeDialog} onDone={closeDialog} />
      )}
      {peer && dialog === "block" && <BlockPersonDialog person={peer} onClose={closeDialog} onDone={leave} />}
      {peer && dialog === "report" && (
        <ReportPersonFlow scopeId={chatId} person={peer} onClose={closeDialog} onBlocked={leave} />
      )}
      <Conversation
        key={`${kind}:${person.id}`}
        scope={kind}
        scopeId={chatId}
        message={props.message}
        profile={profile}
        fullscreen
        peerName={peer?.name}
        reviewRecipient={peer}
        reviewContacts={props.reviewContacts}
        onNavigateVoice={props.onNavigateVoice}
        onHeadCovered={setHeadCovered}
        canModerate={group?.role === "owner" || group?.role === "admin"}
        closed={!isGroup && !canWrite}
        closedMessage={
          peer && relation === "request" ? (
            <FriendRequestBar person={peer} onAnswered={props.onAnswered} onBlock={() => setDialog("block")} />
          ) : isAwaited ? (
            "تبدأ المراسلة عندما يقبل إضافتك."
          ) : (
            "هذا الشخص ليس في أصدقائك الآن. أضفه من جديد لتراسله."
          )
        }
        intro={
          group ? (
            <GroupIntro group={group} onInfo={onInfo} />
          ) : (
            isAwaited && canWrite && <Note>أضفته ولم يقبل بعد. تصله رسائلك الآن، وتُفتح المكالمات عندما يقبل.</Note>
          )
        }
      />
      <BrandLogo className="v2-chat-wm" />
      {footer && <footer className="v2-chat-footer">{footer}</footer>}
    </section>
  );
}
