import { Group, Row } from "../../../ui/rows";
import { place } from "../../app";
import { PlainRow, timeOf } from "../../chatlist/ListedRow";
import { useRecentChats } from "../../chatlist/useListed";

export function RecentChats() {
  const { recent, now } = useRecentChats();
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
