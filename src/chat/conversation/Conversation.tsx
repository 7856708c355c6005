import { type ReactNode, useMemo } from "react";
import type { AppUser, ChatScope, Person } from "../../core/records";
import { useStore } from "../../core/store";
import type { Thread } from "../thread/types";
import { useThread } from "../thread/useThread";
import { Composer } from "./Composer";
import { MessageList } from "./MessageList";
import { PinnedBar } from "./PinnedBar";
import { SearchPanel } from "./SearchPanel";
import { SelectionBar } from "./SelectionBar";
import { ThreadDialogs } from "./ThreadDialogs";
import { ToolsBar } from "./ToolsBar";
import { useTicketWall } from "./useTicketWall";
import "./Conversation.css";

export interface ConversationProps {
  scope: ChatScope;
  scopeId: string;
  /** for which the chat is opened */
  message?: string | undefined;
  profile: AppUser;
  /** the person may read but not write */
  closed?: boolean;
  /** may delete the messages of others for everyone */
  canModerate?: boolean;
  /** in the place of the composer while closed */
  closedMessage?: ReactNode;
  /** the chat has a screen of its own, whose menus hold the tools */
  fullscreen?: boolean;
  /** the other person of a private chat */
  peerName?: string;
  /** above the first message, once nothing older is left */
  intro?: ReactNode;
  reviewRecipient?: { id: string; username?: string } | undefined;
  reviewContacts?: Person[] | undefined;
  onNavigateVoice?: ((target: string) => void) | undefined;
  /** hears when the toolbar of selected messages covers the head of the chat's screen, and when it is gone */
  onHeadCovered?: ((isCovered: boolean) => void) | undefined;
}

/** The messages of one chat with the composer under them. Another chat needs another key. */
export function Conversation(props: ConversationProps) {
  const { scope, scopeId, message, profile, closed, canModerate, ...view } = props;
  const thread = useThread({ scope, scopeId, message, profile, closed, canModerate });
  return <ThreadScreen thread={thread} profile={profile} closed={closed} {...view} />;
}

interface ThreadScreenProps extends Omit<ConversationProps, "scope" | "scopeId" | "message" | "canModerate"> {
  thread: Thread;
}

export function ThreadScreen({ thread, profile, fullscreen = false, peerName = "", ...more }: ThreadScreenProps) {
  const { closed, closedMessage = "التذكرة مغلقة. يمكنك قراءة السجل.", intro, onHeadCovered, ...composer } = more;
  const wall = useTicketWall(thread);
  const hasMessages = useStore(thread, (view) => view.list === "rows");
  const { name, avatarUrl = "" } = profile;
  const common = useMemo(() => ({ meName: name, mePhoto: avatarUrl, peerName }), [name, avatarUrl, peerName]);
  return (
    <section
      tabIndex={-1}
      className={`v2-conversation${fullscreen ? " v2-conversation-fullscreen" : ""}${hasMessages ? " has-messages" : ""}`}
      style={wall.address ? { background: `linear-gradient(#09090dcc, #09090dcc), url(${wall.address})` } : undefined}
    >
      {!fullscreen && <ToolsBar thread={thread} wall={wall} />}
      <SearchPanel thread={thread} />
      <PinnedBar thread={thread} />
      <MessageList thread={thread} common={common} intro={intro} />
      <Lines thread={thread} />
      {closed ? <Closed>{closedMessage}</Closed> : <Composer {...composer} {...{ thread, profile, peerName }} />}
      <SelectionBar thread={thread} onCover={onHeadCovered} />
      <ThreadDialogs thread={thread} profile={profile} />
    </section>
  );
}

function Lines({ thread }: { thread: Thread }) {
  const { error, notice, noticed } = useStore(thread, ({ list, error, notice, noticed }) => ({
    // An empty chat says it in its middle.
    error: list === "failed" ? "" : error,
    notice,
    noticed,
  }));
  return (
    <>
      {error && (
        <p className="v2-chat-error" role="alert">
          {error}
        </p>
      )}
      {notice && (
        <div className="v2-chat-told">
          <p key={noticed} className="v2-chat-notice" role="status" data-tpl="">
            {notice}
          </p>
        </div>
      )}
    </>
  );
}

const Closed = ({ children }: { children: ReactNode }) =>
  typeof children === "string" ? <p className="v2-chat-closed">{children}</p> : children;
