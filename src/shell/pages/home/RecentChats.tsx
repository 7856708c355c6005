import { useEffect } from "react";
import { Group, Row } from "../../../ui/rows";
import { fresh, place } from "../../app";
import { PlainRow, timeOf } from "../../chatlist/ListedRow";
import { useRecentChats } from "../../chatlist/useListed";

export function RecentChats() {
  const { recent, now } = useRecentChats();
  useEffect(loadUnknownLists, []);
  if (recent.length === 0) return null;
  return (
    <Group title="أكمل من حيث توقفت">
      {recent.map((chat) => (
        <PlainRow key={`${chat.scope}:${chat.id}`} {...chat} {...timeOf(chat, now)} />
      ))}
      <Row title="كل الدردشات" onClick={() => place.openChats()} />
    </Group>
  );
}

/** The home page doesn't ask for the lists by turns, but an account that is new to this phone has none yet. */
function loadUnknownLists(): void {
  const { listed } = fresh.get();
  const loads = [
    !listed.chats && fresh.loadChats(),
    !listed.social && fresh.loadSocial(),
    !listed.groups && fresh.loadGroups(),
  ];
  void Promise.allSettled(loads);
}
