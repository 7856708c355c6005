/*
 * Shows the private chats that pass the search and the filter, and below them the messages that
 * the search found, which may come from groups too. The search text reaches the rows deferred, so
 * typing stays quick while the list catches up. Rows, found messages and filter together decide
 * through `emptyReason` whether a face for emptiness is shown, and which one.
 */
import { MessageCircle, SearchX, UserRoundPlus } from "lucide-react";
import { type ReactNode, useDeferredValue, useEffect, useMemo } from "react";
import { useStore } from "../../core/store";
import { openAddFriend } from "../../people/friends/addFriend";
import { fresh, place } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { Group } from "../../ui/rows";
import { ChatPanel } from "./ChatPanel";
import { emptyReason, finder, foundChats } from "./found";
import { PlainRow, timeOf } from "./ListedRow";
import { EmptyFilter, EmptyList, ListFace } from "./ListFaces";
import { type ListedChat, shownChats } from "./rules";
import { chatSearch } from "./state";
import { useChatFilter, useGroupChats, useListTime, usePrivateChats } from "./useListed";

const load = () => Promise.all([fresh.loadSocial(), fresh.loadChats()]);

/** The private chats that match the search and the filter, and the messages that the search found. */
export function PrivateChats() {
  const listed = usePrivateChats();
  const now = useListTime(listed);
  const filter = useChatFilter();
  const inArchive = useStore(place, ({ archive }) => archive === "friends");
  // The letter stands in the field before the list has followed it.
  const { sought, searching } = useDeferredValue(
    useStore(chatSearch, ({ sought, searching }) => ({ sought, searching })),
  );
  const found = useFound(listed);
  // The rows are built from friends and chats, so both must be there before the list counts as
  // known.
  const known = useStore(fresh, ({ listed }) => listed.chats && listed.social);
  // `added` may be missing and then counts as 0; people in either list are enough not to be told
  // that there are no friends.
  const hasFriends = useStore(fresh, ({ social }) => social.friends.length + (social.added?.length ?? 0) > 0);
  // The search runs first, then `shownChats` applies filter and archive to what is left. The inner
  // `found` holds matching chats and is not the outer one, which holds messages.
  const shown = useMemo(() => {
    const isFound = finder(sought);
    // Most friends have no chat, and no row.
    const found = listed.filter((row) => row.chat && isFound(row));
    return shownChats(found, filter, inArchive, now);
  }, [listed, sought, filter, inArchive, now]);
  // Gets the deferred `sought` and `searching`, the same values the rows were made from, so the
  // reason fits what is on screen.
  const empty = emptyReason({ ...shown, filter, hasFriends, query: sought, found: found.length, searching });
  // In the found rows `key` serves twice, as React's key and as the message to open.
  // `muted={false}` must follow the spread of `timeOf`, or it would be overwritten and a found
  // message would carry its chat's mute mark.
  return (
    <ListFace known={known} load={load}>
      <ChatPanel {...shown} scope="dm" search={sought} now={now} />
      {found.length > 0 && (
        <section className="zv-block">
          <h2 className="zv-section zv-group-h">الرسائل</h2>
          <Group>
            {found.map(({ key, found }) => (
              <PlainRow key={key} message={key} {...found} {...timeOf(found, now)} muted={false} />
            ))}
          </Group>
        </section>
      )}
      {empty === "filter" ? <EmptyFilter filter={filter} /> : empty && EMPTY_FACES[empty]}
    </ListFace>
  );
}

/** The chats of the messages found. Those of groups need the groups, which this page otherwise doesn't ask for. */
function useFound(listed: ListedChat[]) {
  const results = useStore(chatSearch, ({ results }) => results);
  const groups = useGroupChats();
  // Reduced to a boolean so that the effect depends on whether groups are needed and doesn't run
  // again for every new set of results.
  const needsGroups = results.some(({ scope }) => scope === "group");
  useEffect(() => {
    // Loads the groups only if a result needs them and they are not there yet. The empty catch
    // keeps a failed load from ending as an unhandled rejection.
    if (needsGroups && !fresh.get().listed.groups) void fresh.loadGroups().catch(() => {});
  }, [needsGroups]);
  // Results may belong to either scope, so they are matched against private chats and groups
  // together.
  return useMemo(() => foundChats(results, [...listed, ...groups]), [results, listed, groups]);
}

/**
 * Built once, as these faces need nothing from a render. The face for an empty filter is missing
 * here because it depends on which filter is chosen.
 */
const EMPTY_FACES: Record<"search" | "friends" | "chats", ReactNode> = {
  search: <EmptyList icon={<SearchX />} text="لا نتائج." />,
  friends: (
    <EmptyList
      icon={<UserRoundPlus />}
      text="لا أصدقاء بعد. اضغط على زر الإضافة وابحث باسم المستخدم، أو شارك رابط حسابك."
      action={
        <Pill kind="main" onClick={openAddFriend}>
          إضافة صديق
        </Pill>
      }
    />
  ),
  chats: (
    <EmptyList
      icon={<MessageCircle />}
      text="لا رسائل هنا. أصدقاؤك محفوظون في «أصدقائي»: اختر واحداً لتراسله أو تتصل به."
      action={
        <Pill kind="main" onClick={place.openPeople}>
          فتح أصدقائي
        </Pill>
      }
    />
  ),
};
