import { BellOff, type LucideIcon, Megaphone, MessageCircle, UserRoundPlus, UsersRound } from "lucide-react";
import { place } from "../../state/app";
import { type News, useNews } from "../../state/fresh/news";
import { closeSheet } from "../../state/place/sheets";
import { Dialog } from "../../ui/Dialog";
import { FlatGroup, Row } from "../../ui/rows";
import { EmptyState } from "../../ui/states";

const KINDS: readonly { of: keyof News; title: string; hint: string; icon: LucideIcon; open(): void }[] = [
  {
    of: "dm",
    title: "رسائل غير مقروءة",
    hint: "في المحادثات الخاصة",
    icon: MessageCircle,
    open: () => place.openChats(),
  },
  {
    of: "requests",
    title: "طلبات الصداقة",
    hint: "أشخاص يريدون إضافتك",
    icon: UserRoundPlus,
    open: () => place.openPeople(),
  },
  { of: "group", title: "رسائل المجموعات", hint: "غير مقروءة", icon: UsersRound, open: () => place.go("groups") },
  {
    of: "channel",
    title: "تحديثات القنوات والأحداث",
    hint: "منشورات جديدة",
    icon: Megaphone,
    open: () => place.go("updates"),
  },
];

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
          {KINDS.filter(({ of }) => news[of] > 0).map(({ of, title, hint, icon: Icon, open }) => {
            const press = () => {
              close();
              open();
            };
            return <Row key={of} icon={<Icon />} title={title} hint={hint} badge={news[of]} onClick={press} />;
          })}
        </FlatGroup>
      )}
    </Dialog>
  );
}
