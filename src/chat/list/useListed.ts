import { useEffect, useMemo, useState } from "react";
import { device, isTyping } from "../../core/app";
import type { ChatScope } from "../../core/records";
import { type Readable, useStore } from "../../core/store";
import { account, fresh } from "../../state/app";
import { isClearedSummary } from "./cleared";
import {
  type FindChat,
  groupChats,
  type ListedChat,
  nextChange,
  normalizeChatFilter,
  privateChats,
  RECENT_MAX,
  recentChats,
} from "./rules";
import { clearedChats, listChoice } from "./state";

/** The summaries as the lists show them: a chat that was cleared here has none until something new arrives. */
function useFindChat(): FindChat {
  const chats = useStore(fresh, ({ chats }) => chats);
  const cleared = useStore(clearedChats);
  return useMemo(
    () => (key) => {
      const chat = chats[key];
      return chat && !isClearedSummary(cleared, key, chat.at) ? chat : undefined;
    },
    [chats, cleared],
  );
}

export function usePrivateChats(): ListedChat[] {
  const userId = useStore(account, ({ user }) => user.id);
  const social = useStore(fresh, ({ social }) => social);
  const find = useFindChat();
  return useMemo(() => privateChats(social, userId, find), [social, userId, find]);
}

export function useGroupChats(): ListedChat[] {
  const groups = useStore(fresh, ({ groups }) => groups);
  const find = useFindChat();
  return useMemo(() => groupChats(groups, find), [groups, find]);
}

/** The time as the rows know it. It moves on only when that changes one of them, so that no beat redraws the list. */
export function useListTime(listed: ListedChat[]): number {
  const [now, setNow] = useState(device.clock.now);
  useEffect(() => {
    const { clock } = device;
    return clock.after(Math.max(0, nextChange(listed, now) - clock.now()), () => setNow(clock.now()));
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
  const filter = useStore(listChoice, ({ filter }) => filter);
  const folders = useStore(fresh, ({ folders }) => folders);
  return normalizeChatFilter(filter, folders);
}

const typing: Readable<undefined> = {
  get: () => undefined,
  subscribe: (run) => device.events.listen("typing", run),
};
export const useTyping = (scope: ChatScope, id: string): boolean => useStore(typing, () => isTyping(scope, id));
