/*
 * Shows the group chats under the current filter, or their archive. The rows are worked out by
 * `shownChats` from the groups, the filter and the time, and drawn by ChatPanel inside a frame
 * that waits until the data is known.
 */
import { UsersRound } from "lucide-react";
import { useMemo } from "react";
import { useStore } from "../../core/store";
import { fresh, place } from "../../state/app";
import { ChatPanel } from "./ChatPanel";
import { EmptyFilter, EmptyList, ListFace } from "./ListFaces";
import { shownChats } from "./rules";
import { useChatFilter, useGroupChats, useListTime } from "./useListed";

const load = () => Promise.all([fresh.loadGroups(), fresh.loadChats()]);

export function GroupList() {
  const listed = useGroupChats();
  const now = useListTime(listed);
  const filter = useChatFilter();
  const inArchive = useStore(place, ({ archive }) => archive === "groups");
  // Both parts are needed: groups alone would give rows without their last messages and
  // preferences.
  const known = useStore(fresh, ({ listed }) => listed.groups && listed.chats);
  const shown = useMemo(() => shownChats(listed, filter, inArchive, now), [listed, filter, inArchive, now]);
  // Having no groups and having none under the filter get different faces. With the filter at
  // "all" and no rows, no face is drawn, as the groups may all be in the archive.
  return (
    <ListFace known={known} load={load}>
      <ChatPanel {...shown} scope="group" now={now} />
      {listed.length === 0 ? (
        <EmptyList icon={<UsersRound />} text="مجموعاتك تظهر هنا. أنشئ مجموعة أو افتح رابط دعوة." />
      ) : (
        filter !== "all" && shown.rows.length === 0 && <EmptyFilter filter={filter} />
      )}
    </ListFace>
  );
}
