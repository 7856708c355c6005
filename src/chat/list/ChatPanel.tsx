/*
 * Draws the rows of one chat list under a row that leads into the archive or back out of it. Which
 * of the two is shown is decided outside and comes in as `inArchive`; the clicks only tell
 * `place`, and the change returns as new props.
 */
import { Archive, ArrowRight } from "lucide-react";
import { chatRef } from "../../core/chatRef";
import { place } from "../../state/app";
import { useIsInChat } from "../../state/place/shownChat";
import { LongList } from "../../ui/LongList";
import { useStepBack } from "../../ui/layers";
import { Row } from "../../ui/rows";
import { ListedRow, timeOf } from "./ListedRow";
import type { ShownChats } from "./rules";

interface ChatPanelProps extends ShownChats {
  scope: "dm" | "group";
  search?: string;
  now: number;
}

/** The rows of one list with the way into its archive and back. */
export function ChatPanel({ rows, archived, inArchive, scope, search, now }: ChatPanelProps) {
  const isInChat = useIsInChat();
  // The back step is taken here only while the archive shows and no chat is open; with a chat
  // open, the step is not the list's to take.
  useStepBack(inArchive && !isInChat, place.leaveArchive);
  // Stands after the hooks, which must run on every render. A list with no rows but 2 archived
  // chats is still drawn, or there would be no way to reach them.
  if (rows.length === 0 && archived === 0) return null;
  return (
    <div className="zv-list">
      {inArchive ? (
        <Row
          className="is-archive"
          icon={<ArrowRight className="zv-flip" />}
          title={scope === "dm" ? "رجوع إلى الرسائل" : "رجوع إلى المجموعات"}
          chevron={false}
          onClick={place.leaveArchive}
        />
      ) : (
        archived > 0 && (
          <Row
            className="is-archive"
            icon={<Archive />}
            title="المؤرشفة"
            badge={archived}
            onClick={place.openArchive}
          />
        )
      )}
      <LongList items={rows} search={search}>
        {(chat) => <ListedRow key={chatRef(chat.scope, chat.id)} {...chat} {...timeOf(chat, now)} />}
      </LongList>
    </div>
  );
}
