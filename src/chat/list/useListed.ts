import { useEffect, useMemo, useState } from "react";
import { device, isTyping } from "../../core/app";
import { undoAll } from "../../core/events";
import type { ChatScope } from "../../core/records";
import { keepLast, type Readable, useStore, watch } from "../../core/store";
import { account, fresh, serverClock, serverNow } from "../../state/app";
import type { ChatMap } from "../../state/fresh/fresh";
import { type ClearedChats, isClearedSummary } from "./cleared";
import {
  type FindChat,
  groupChats,
  type ListedChat,
  nextChange,
  normalizeChatFilter,
  privateChats,
  RECENT_MAX,
  recentChats,
  sortChatRows,
} from "./rules";
import { chatFilter, clearedChats } from "./state";

/** The summaries as the lists show them: a chat that was cleared here has none until something new arrives. */
const finderOf = keepLast(
  (chats: ChatMap, cleared: ClearedChats): FindChat =>
    (key) => {
      const chat = chats[key];
      return chat && !isClearedSummary(cleared, key, chat.at) ? chat : undefined;
    },
);
// Several parts of a page show the same lists. Sorted once, they stay so however they are searched.
const listPrivate = keepLast((...given: Parameters<typeof privateChats>) => sortChatRows(privateChats(...given)));
const listGroups = keepLast(groupChats);

const useFindChat = () =>
  finderOf(
    useStore(fresh, ({ chats }) => chats),
    useStore(clearedChats),
  );

export function usePrivateChats(): ListedChat[] {
  const userId = useStore(account, ({ user }) => user.id);
  const social = useStore(fresh, ({ social }) => social);
  return listPrivate(social, userId, useFindChat());
}

export function useGroupChats(): ListedChat[] {
  const groups = useStore(fresh, ({ groups }) => groups);
  return listGroups(groups, useFindChat());
}

/** The time as the rows know it. It moves on only when that changes one of them, so that no beat redraws the list. */
export function useListTime(listed: ListedChat[]): number {
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    const look = () => setNow(serverNow());
    return undoAll([
      serverClock.after(Math.max(0, nextChange(listed, now) - serverNow()), look),
      // The phone may have landed in another time zone.
      device.page.onVisibility(look),
      watch(
        fresh,
        ({ clockOffset }) => clockOffset,
        (_, previous) => previous !== undefined && look(),
      ),
    ]);
  }, [listed, now]);
  return now;
}

/** The chats that the home page offers to go on with. */
export function useRecentChats(): { recent: ListedChat[]; now: number } {
  const people = usePrivateChats();
  const groups = useGroupChats();
  const listed = useMemo(() => [...people, ...groups], [people, groups]);
  const now = useListTime(listed);
  return useMemo(() => ({ recent: recentChats(listed, RECENT_MAX, now), now }), [listed, now]);
}

export function useChatFilter(): string {
  const filter = useStore(chatFilter);
  const folders = useStore(fresh, ({ folders }) => folders);
  return normalizeChatFilter(filter, folders);
}

const typing: Readable<undefined> = {
  get: () => undefined,
  subscribe: (run) => device.events.listen("typing", run),
};
export const useTyping = (scope: ChatScope, id: string): boolean => useStore(typing, () => isTyping(scope, id));
