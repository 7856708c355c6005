/*
 * Lists the sections of the app in three groups under a profile card, with a row to the admin
 * panel for managers. The entries are constant tables outside the component, so adding a section
 * means adding an object to one of them. Entries takes such a table, drops what the remote config
 * hides, and hands the current news to each counter to get the badge.
 */
import {
  Clapperboard,
  Gift,
  IdCard,
  LifeBuoy,
  type LucideIcon,
  Megaphone,
  Mic,
  Phone,
  Settings,
  ShieldCheck,
  Smartphone,
  Store,
  Tv,
  UserRound,
  UsersRound,
} from "lucide-react";
import { isManager, roleTitle } from "../../core/people/roles";
import { useRemoteAppConfig } from "../../core/remoteConfig";
import { useStore } from "../../core/store";
import { account, place } from "../../state/app";
import { type News, useNews } from "../../state/fresh/news";
import { Avatar } from "../../ui/Avatar";
import { PageHeader } from "../../ui/bars";
import { ProfileCard } from "../../ui/profile";
import { Group, Row } from "../../ui/rows";

/**
 * One row as plain data. The title doubles as the React key, so it has to be unique within its
 * group; two equal titles would confuse React's matching of rows.
 */
interface Entry {
  title: string;
  hint: string;
  icon: LucideIcon;
  open(): void;
  /** the name by which the staff can hide the entry; without one it always shows */
  key?: string;
  /**
   * Picks one number out of the news at each render. An entry without a counter passes undefined
   * as its badge.
   */
  count?(news: News): number;
}

const TALKING: readonly Entry[] = [
  {
    title: "أصدقائي",
    hint: "كل من أضفتهم: مراسلة، اتصال، وطلبات الصداقة",
    icon: UserRound,
    // The arrow function calls the method on place itself and keeps the click event from reaching
    // it as an argument.
    open: () => place.openPeople(),
    key: "friends",
    count: ({ requests }) => requests,
  },
  {
    title: "هويتي الرقمية",
    hint: "بطاقتك مع رقم هويتك ورمز QR",
    icon: IdCard,
    // Without a key the remote config has no name for this entry and can't hide it, unlike the
    // friends entry above.
    open: () => place.go("identity"),
  },
  {
    title: "دعوة الأصدقاء",
    hint: "رابطك الخاص وعدد من انضم عن طريقك",
    icon: Gift,
    open: () => place.openFrom("invites", "more"),
  },
  {
    title: "المجموعات",
    hint: "دردشات واهتمامات مشتركة",
    icon: UsersRound,
    open: () => place.go("groups"),
    key: "groups",
    count: ({ group }) => group,
  },
  {
    title: "الأحداث والقنوات",
    hint: "أخبار وتحديثات من القنوات",
    icon: Megaphone,
    open: () => place.go("updates"),
    key: "updates",
    // The same number stands on the row of latest posts on the home page, as both read channel
    // from the news.
    count: ({ channel }) => channel,
  },
  {
    title: "سجل المكالمات",
    hint: "كل مكالماتك الواردة والصادرة والفائتة",
    icon: Phone,
    open: () => place.go("calls"),
    key: "calls",
  },
  {
    title: "الغرف الصوتية",
    hint: "تحدّث بالصوت مع أصدقائك في غرفة صغيرة، وميكروفونك مغلق حتى تشغّله أنت",
    icon: Mic,
    open: () => place.go("voicerooms"),
    key: "voicerooms",
  },
  {
    title: "متجر التطبيقات",
    hint: "تطبيقات وألعاب موثوقة: المتجر الرسمي ومتجر المستخدمين",
    icon: Store,
    open: () => place.openFrom("market", "more"),
  },
  {
    title: "التحكم عن بُعد",
    hint: "كود مؤقت، مشاركة تطبيق أو الشاشة، والتحكم بموافقتك وإيقافه فوراً",
    icon: Smartphone,
    open: () => place.go("assist"),
    key: "assist",
  },
];

/**
 * The studio has no key and so shows to everybody, while the watch entry can be hidden. With watch
 * hidden, a person who isn't a manager still finds one row in this group.
 */
const EXPLORING: readonly Entry[] = [
  {
    title: "استوديو زورفا",
    hint: "مونتاج الفيديو على جهازك",
    icon: Clapperboard,
    open: () => place.openFrom("studio", "more"),
  },
  {
    title: "المشاهدة المشتركة",
    hint: "شاهد المحتوى مع أصدقائك",
    icon: Tv,
    open: () => place.go("watch"),
    key: "watch",
  },
];

const ACCOUNT: readonly Entry[] = [
  {
    title: "المساعدة والدعم",
    hint: "تذاكر الدعم والأسئلة الشائعة",
    icon: LifeBuoy,
    open: () => place.go("support"),
    key: "support",
  },
  {
    title: "الإعدادات وحسابي",
    hint: "أيضاً من تبويب «الإعدادات» في الشريط السفلي",
    icon: Settings,
    // Left without a key, so the way to the settings stays in the list whatever the config hides.
    // The profile card at the top opens the same page.
    open: () => place.openSettings(),
  },
];

export function MorePage() {
  const user = useStore(account, ({ user }) => user);
  // Decides two things: whether the row to the admin panel shows, and whether the three groups
  // ignore the hidden sections.
  const manager = isManager(user.role);
  return (
    <div className="zv-page zv-morepage">
      <PageHeader title="المزيد" subtitle="كل أقسام ZORVA في مكان واحد" />
      <ProfileCard
        avatar={<Avatar person={user} large />}
        name={user.name}
        raw
        handle={user.username && `@${user.username}`}
        badge={roleTitle(user.role)}
        onClick={() => place.openSettings()}
      />
      {manager && (
        <Row
          className="is-hot"
          icon={<ShieldCheck />}
          title="لوحة الإدارة"
          hint="للحسابات التي تملك الصلاحية فقط"
          onClick={() => place.go("admin")}
        />
      )}
      <Entries title="التواصل" entries={TALKING} all={manager} />
      <Entries title="استكشف" entries={EXPLORING} all={manager} />
      <Entries title="حسابك" entries={ACCOUNT} all={manager} />
    </div>
  );
}

/** The staff see also what they have hidden from everybody else. */
function Entries({ title, entries, all }: { title: string; entries: readonly Entry[]; all: boolean }) {
  // Hooks come before the filtering, and the list of hidden keys is read here, so a changed config
  // applies to each group by itself.
  const hidden = useRemoteAppConfig(({ hiddenSections }) => hiddenSections);
  const news = useNews();
  // The first test that holds keeps the entry. If the hidden list is just "calls", an ordinary
  // person loses the call history but keeps the groups, whose key isn't listed, and the identity
  // card, which has no key; a manager keeps all three. Testing for a missing key before includes
  // also satisfies the type, as key may be undefined. The order of the table is kept.
  const shown = entries.filter(({ key }) => all || !key || !hidden.includes(key));
  return (
    <Group title={title}>
      {shown.map(({ title, hint, icon: Icon, open, count }) => (
        <Row key={title} icon={<Icon />} title={title} hint={hint} badge={count?.(news)} onClick={open} />
      ))}
    </Group>
  );
}
