/*
 * Lists the kinds of news that are waiting, each with its count and a way to the page where it is
 * found. The counts come from useNews, the words and targets from one table. With a total of zero
 * an empty state takes the place of the list.
 */
import { BellOff, type LucideIcon, Megaphone, MessageCircle, UserRoundPlus, UsersRound } from "lucide-react";
import { place } from "../../state/app";
import { type News, useNews } from "../../state/fresh/news";
import { closeSheet } from "../../state/place/sheets";
import { Dialog } from "../../ui/Dialog";
import { FlatGroup, Row } from "../../ui/rows";
import { EmptyState } from "../../ui/states";

/**
 * Taken from News without the sum, so a new kind of news won't compile until the table below has
 * an entry for it.
 */
type Kind = Exclude<keyof News, "total">;

/** in the order in which they are listed */
const KINDS: Record<Kind, { title: string; hint: string; icon: LucideIcon; open(): void }> = {
  dm: {
    title: "رسائل غير مقروءة",
    hint: "في المحادثات الخاصة",
    icon: MessageCircle,
    open: () => place.openChats(),
  },
  requests: {
    title: "طلبات الصداقة",
    hint: "أشخاص يريدون إضافتك",
    icon: UserRoundPlus,
    open: () => place.openPeople(),
  },
  group: { title: "رسائل المجموعات", hint: "غير مقروءة", icon: UsersRound, open: () => place.go("groups") },
  channel: {
    title: "تحديثات القنوات والأحداث",
    hint: "منشورات جديدة",
    icon: Megaphone,
    open: () => place.go("updates"),
  },
};

const close = () => closeSheet("notifications");

/** What waits for the user, and the way to it. */
export function NotificationsSheet() {
  const news = useNews();
  return (
    <Dialog title="الإشعارات" onClose={close}>
      {news.total === 0 ? (
        <EmptyState icon={<BellOff />} title="لا يوجد جديد الآن." />
      ) : (
        <FlatGroup>
          {(Object.keys(KINDS) as Kind[]).map((kind) => {
            const { title, hint, icon: Icon, open } = KINDS[kind];
            // With dm at 3 and group at 0, there is one row with the badge 3 and none for groups.
            if (news[kind] === 0) return null;
            const press = () => {
              // The sheet is closed first, so it doesn't stay over the page that opens next.
              close();
              open();
            };
            return <Row key={kind} icon={<Icon />} title={title} hint={hint} badge={news[kind]} onClick={press} />;
          })}
        </FlatGroup>
      )}
    </Dialog>
  );
}
