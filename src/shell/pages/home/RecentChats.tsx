/*
 * Builds home's list of recent chats and holds its place while the data loads. useRecentRows gives
 * placeholder rows, real rows or undefined, and RecentChats draws the group around them or nothing
 * at all.
 */
import { type ReactNode, useEffect, useState } from "react";
import { PlainRow, timeOf } from "../../../chat/list/ListedRow";
import { RECENT_MAX } from "../../../chat/list/rules";
import { useRecentChats } from "../../../chat/list/useListed";
import { chatRef } from "../../../core/chatRef";
import { useStore } from "../../../core/store";
import { actions, fresh, place } from "../../../state/app";
import { Group, Row } from "../../../ui/rows";
import { RowBones } from "../../../ui/states";
import { keepRows, rowsKept } from "./rowsKept";

/** The rows of a home page's recent chats, or empty ones until they are known; nothing when there are none. */
export function useRecentRows(): ReactNode[] | undefined {
  const { recent, now } = useRecentChats();
  // Both lists must be there; one alone still counts as loading.
  const known = useStore(fresh, ({ listed }) => listed.chats && listed.social);
  const failed = useStore(actions, ({ error }) => error !== "");
  // Read once at mount, so the number of placeholders stays put when the effect below stores a new
  // count.
  const [expected] = useState(() => rowsKept() ?? RECENT_MAX);
  // Waits for known, or the empty list before loading would overwrite the kept count with 0.
  useEffect(() => {
    if (known) keepRows(recent.length);
  }, [known, recent.length]);
  // After an error the placeholders give way to whatever chats there are. A kept count of 0 shows
  // nothing while loading.
  if (!known && !failed) return expected > 0 ? [<RowBones key="bones" rows={expected} />] : undefined;
  if (recent.length === 0) return undefined;
  return recent.map((chat) => <PlainRow key={chatRef(chat.scope, chat.id)} {...chat} {...timeOf(chat, now)} />);
}

export function RecentChats() {
  const rows = useRecentRows();
  if (!rows) return null;
  return (
    <Group title="أكمل من حيث توقفت">
      {rows}
      <Row title="كل الدردشات" onClick={() => place.openChats()} />
    </Group>
  );
}
