import { Radar, ShieldCheck } from "lucide-react";
import { Fragment, useLayoutEffect, useMemo, useRef, useState } from "react";
import { ROLE_TITLES } from "../../core/people/roles";
import type { AccountFeatures, AppUser } from "../../core/records";
import { useStore } from "../../core/store";
import { StaffEmblems } from "../../people/badges/StaffEmblems";
import type { Actions, Notify } from "../../state/actions";
import { actions, fresh } from "../../state/app";
import type { AdminOverview, AdminUserRow } from "../../state/fresh/overview";
import { PageHeader, TabBar } from "../../ui/bars";
import { Note } from "../../ui/rows";
import { BanDialog } from "./accounts/BanDialog";
import { panelRights } from "./rights";
import { type Lists, PANEL_TABS, type PanelView } from "./tabs";
import { openAdminWebSession } from "./webSession";
import "../kit/desk.css";
import "./AdminPanel.css";

interface AdminPanelProps {
  profile: AppUser;
  admin: AdminOverview | undefined;
  section: string;
  onSection(section: string): void;
  features: AccountFeatures;
  onOpenSupport(): void;
  onOpenLab(): void;
  perform: Actions["perform"];
  notify: Notify;
}

/** The staff's centre. What they see of it depends on their role and on what the server lets them do. */
export function AdminPanel(props: AdminPanelProps) {
  const { profile, admin } = props;
  const role = profile.role ?? "member";
  return (
    <div className="zv-page zv-admin zv-desk">
      <PageHeader
        title="مركز إدارة زورفا"
        subtitle={ROLE_TITLES[role] ?? role}
        end={<ShieldCheck className="zv-admin-mark" aria-hidden="true" />}
      />
      <section className="zv-admin27-banner">
        <span className="zv-admin27-ico" aria-hidden="true">
          <Radar />
        </span>
        <div>
          <small dir="ltr">ZORVA CONTROL CENTER · 2027</small>
          <b>مركز التحكم والإدارة</b>
        </div>
        <StaffEmblems identity={profile.staffIdentity} />
      </section>
      {admin ? <Sections {...props} admin={admin} /> : <Loading />}
    </div>
  );
}

/** Why there is nothing to show stands on the page's error line. */
function Loading() {
  const hasFailed = useStore(actions, ({ error }) => error !== "");
  return hasFailed ? null : <Note>جارٍ تحميل لوحة الإدارة…</Note>;
}

const LISTS: readonly (keyof Lists)[] = [
  "users",
  "settings",
  "staffPerms",
  "adminEmails",
  "audit",
  "releases",
  "releaseNotices",
];
const NONE: never[] = [];

/** What the server left out is empty, and the same emptiness each time. */
const withLists = (admin: AdminOverview): PanelView["admin"] => ({
  ...(Object.fromEntries(LISTS.map((name) => [name, NONE])) as unknown as Lists),
  ...admin,
});

function Sections(props: AdminPanelProps & { admin: AdminOverview }) {
  const { profile, admin, section, features, notify } = props;
  const rights = useMemo(() => panelRights(profile.role, admin.capabilities), [profile.role, admin.capabilities]);
  const [focusId, setFocusId] = useState("");
  const [banned, setBanned] = useState<AdminUserRow>();

  const latest = useRef({ ...props, rights });
  useLayoutEffect(() => {
    latest.current = { ...props, rights };
  });
  /** The same as long as the panel is open: what they are given to is drawn anew only for news of its own. */
  const [doors] = useState(() => ({
    onChanged: fresh.loadAdmin,
    onSection: (id: string) => latest.current.onSection(id),
    onOpenSupport: () => latest.current.onOpenSupport(),
    onOpenLab: () => latest.current.onOpenLab(),
    onOpenSite: () => void latest.current.perform(openAdminWebSession),
    onOpenUser(id: string) {
      if (!latest.current.rights.manager) return latest.current.notify("فتح الحسابات للإدارة العليا.");
      setFocusId(id);
      latest.current.onSection("accounts");
    },
    onFocused: () => setFocusId(""),
    onBan: setBanned,
  }));
  const view: PanelView = { ...doors, profile, admin: withLists(admin), rights, features, focusId, notify };

  const tabs = PANEL_TABS.filter(({ shows }) => shows(rights));
  // Where no other can be chosen, the only one shows, whatever was open before a right was lost.
  const current = tabs.length === 1 ? tabs[0] : tabs.find(({ id }) => id === section);
  return (
    <>
      {tabs.length > 1 && <Tabs tabs={tabs} section={section} onSection={doors.onSection} />}
      {current?.cards.map(
        ({ shows, draw }, index) =>
          // biome-ignore lint/suspicious/noArrayIndexKey: the table stands still
          shows(rights) && <Fragment key={`${current.id} ${index}`}>{draw(view)}</Fragment>,
      )}
      {banned && (
        <BanDialog
          person={banned}
          notify={notify}
          // A ban that is done closes its own dialog, not the next one's.
          onClose={() => setBanned((now) => (now === banned ? undefined : now))}
          onDone={fresh.loadAdmin}
        />
      )}
    </>
  );
}

interface TabsProps {
  tabs: typeof PANEL_TABS;
  section: string;
  onSection(section: string): void;
}

/** They stay at the top, and another section begins right under them. */
function Tabs({ tabs, section, onSection }: TabsProps) {
  const place = useRef<HTMLDivElement>(null);
  const shown = useRef(section);
  useLayoutEffect(() => {
    if (shown.current === section) return;
    shown.current = section;
    const isStuck = place.current && place.current.getBoundingClientRect().top < 0;
    if (isStuck) place.current?.scrollIntoView({ behavior: "instant" });
  }, [section]);
  return (
    <>
      <div ref={place} className="zv-admin-top" />
      <div className="zv-stay">
        <TabBar
          label="أقسام الإدارة"
          tabs={tabs.map(({ id, label }) => [id, label] as const)}
          value={section}
          onChange={onSection}
        />
      </div>
    </>
  );
}
