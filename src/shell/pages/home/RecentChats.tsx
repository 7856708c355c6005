import { useEffect, useState } from "react";
import { PlainRow, timeOf } from "../../../chat/list/ListedRow";
import { ChatBones } from "../../../chat/list/ListFaces";
import { RECENT_MAX } from "../../../chat/list/rules";
import { useRecentChats } from "../../../chat/list/useListed";
import { chatRef } from "../../../core/chatRef";
import { useStore } from "../../../core/store";
import { actions, fresh, place } from "../../../state/app";
import { Group, Row } from "../../../ui/rows";
import { keepRows, rowsKept } from "./rowsKept";

export function RecentChats() {
  const { recent, now } = useRecentChats();
  const known = useStore(fresh, ({ listed }) => listed.chats && listed.social);
  const failed = useStore(actions, ({ error }) => error !== "");
  const waiting = !known && !failed;
  const [expected] = useState(() => rowsKept() ?? RECENT_MAX);
  const rows = waiting ? expected : recent.length;
  useEffect(() => {
    if (known) keepRows(recent.length);
  }, [known, recent.length]);
  if (rows === 0) return null;
  return (
    <Group title="أكمل من حيث توقفت">
      {waiting ? (
        <ChatBones rows={rows} />
      ) : (
        recent.map((chat) => <PlainRow key={chatRef(chat.scope, chat.id)} {...chat} {...timeOf(chat, now)} />)
      )}
      <Row title="كل الدردشات" onClick={() => place.openChats()} />
    </Group>
  );
}
