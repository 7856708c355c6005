import { memo, Suspense } from "react";
import { isMuted } from "../../core/muted";
import type { GroupChat } from "../../core/records";
import { chatTimeLabel, lastMessagePreview } from "../../settings/language/format";
import { place } from "../../state/app";
import { openSheet } from "../../state/place/sheets";
import { Avatar } from "../../ui/Avatar";
import { lazyScreen } from "../../ui/lazy";
import { ChatRow, GroupMark } from "./ChatRow";
import { type ListedChat, startOfDay } from "./rules";
import { useTyping } from "./useListed";

// The list stands before the marks are there, and without them where they don't load.
const UserBadges = lazyScreen(() =>
  import("../../people/badges/UserBadges").then(
    (file) => file.UserBadges,
    () => () => null,
  ),
);

function openListed(chat: ListedChat, message?: string): void {
  if (chat.scope === "dm") place.openPrivateChat(chat.party, message);
  else place.openGroupChat(chat.party, message);
}

/** What of the time a row shows, so that it is drawn again only when that changes. */
export const timeOf = ({ chat }: ListedChat, now: number) => ({ today: startOfDay(now), muted: isMuted(chat, now) });

type ListedRowProps = ListedChat & ReturnType<typeof timeOf>;

/** A row of the chat lists. It redraws when its own record changes or somebody begins to write there. */
export const ListedRow = memo(function ListedRow(props: ListedRowProps) {
  const { scope, id, party, chat } = props;
  const typing = useTyping(scope, id);
  return (
    <ChatRow
      {...lineOf(props)}
      typing={typing}
      pinned={Boolean(chat?.pinnedAt)}
      after={
        props.scope === "dm" && (
          <Suspense>
            <UserBadges still person={props.party} />
          </Suspense>
        )
      }
      tag={props.scope === "dm" && props.asks ? "طلب إضافة" : undefined}
      onHold={() => openSheet({ chatMenu: { scope, id, title: party.name } })}
    />
  );
});

/** The same chat where it is only a way in: among the recent ones, or to the `message` that a search found. */
export const PlainRow = memo(function PlainRow({ message, ...props }: ListedRowProps & { message?: string }) {
  return <ChatRow {...lineOf(props, message)} />;
});

function lineOf(props: ListedRowProps, message?: string) {
  const { scope, party, chat, today, muted } = props;
  return {
    avatar: scope === "dm" ? <Avatar person={party} /> : <GroupMark />,
    title: party.name,
    preview: chat ? lastMessagePreview(chat) : { kind: "text" as const, text: memberLine(party as GroupChat) },
    label: !chat,
    mine: chat?.mine,
    time: chatTimeLabel(chat?.at, today),
    unread: chat?.unread,
    muted,
    onClick: () => openListed(props, message),
  };
}

const memberLine = ({ memberCount, role }: GroupChat) =>
  role === "owner" ? `${memberCount} عضو · أنت المالك` : `${memberCount} عضو`;
