import { Archive, ArrowRight } from "lucide-react";
import { chatRef } from "../../core/chatRef";
import { LongList } from "../../ui/LongList";
import { Row } from "../../ui/rows";
import { ListedRow, timeOf } from "./ListedRow";
import type { ShownChats } from "./rules";
import { openArchive } from "./state";

interface ChatPanelProps extends ShownChats {
  scope: "dm" | "group";
  search?: string;
  now: number;
}

/** The rows of one list with the way into its archive and back. */
export function ChatPanel({ rows, archived, inArchive, scope, search, now }: ChatPanelProps) {
  if (rows.length === 0 && archived === 0) return null;
  return (
    <div className="zv-list">
      {inArchive ? (
        <Row
          className="is-archive"
          icon={<ArrowRight className="zv-flip" />}
          title={scope === "dm" ? "رجوع إلى الرسائل" : "رجوع إلى المجموعات"}
          chevron={false}
          onClick={() => openArchive("")}
        />
      ) : (
        archived > 0 && (
          <Row
            className="is-archive"
            icon={<Archive />}
            title="المؤرشفة"
            badge={archived}
            onClick={() => openArchive(scope)}
          />
        )
      )}
      <LongList items={rows} search={search}>
        {(chat) => <ListedRow key={chatRef(chat.scope, chat.id)} {...chat} {...timeOf(chat, now)} />}
      </LongList>
    </div>
  );
}
