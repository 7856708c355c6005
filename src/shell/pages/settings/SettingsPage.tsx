/*
 * Draws the main list of the settings: the profile card, the roles, the sections, and the rows for
 * support, updates, legal pages and leaving. Most rows only change the place or open a sheet, and
 * the page that belongs to it is drawn elsewhere. Which rows appear depends on three facts about
 * the session: whether the user has site set, whether they are staff, and whether the app runs in
 * the native shell. The smaller components below each keep the state of their own group.
 */
import {
  AudioLines,
  Bot,
  FileText,
  Globe,
  LifeBuoy,
  LogOut,
  Music,
  RefreshCw,
  Scale,
  ShieldCheck,
  Trash2,
  Tv,
} from "lucide-react";
import { useState } from "react";
import { serverOrigin } from "../../../core/app";
import { isNativeShell } from "../../../core/native/shell";
import { isStaff, roleTitle } from "../../../core/people/roles";
import { site } from "../../../core/site";
import { useStore } from "../../../core/store";
import { MyRoles } from "../../../people/badges/RoleChips";
import { CreditsDialog } from "../../../settings/pages/CreditsDialog";
import { BusyToggle } from "../../../settings/tones/BusyToggle";
import { account, place } from "../../../state/app";
import { openSheet } from "../../../state/place/sheets";
import { Avatar } from "../../../ui/Avatar";
import { PageHeader } from "../../../ui/bars";
import { ProfileCard } from "../../../ui/profile";
import { Group, Row } from "../../../ui/rows";
import { releases } from "../../app";
import { checkForUpdateNow, isCheckingUpdate } from "../../update/check";
import { WEB_BUILD } from "../../update/releases";
import { SETTINGS_SECTIONS } from "./sections";
import { useLeaving } from "./useLeaving";

export function SettingsPage() {
  const user = useStore(account, ({ user }) => user);
  // Users with site set get no edit action on the card, no busy switch and no assistant row.
  const editable = !user.site;
  const staff = isStaff(user);
  const inShell = isNativeShell();
  // Staff see one admin row, never both: outside the native shell it stands near the top and opens
  // a sheet, inside it stands in the lower group and goes to the admin page. The card gets an
  // onClick only when it is editable, and only the owner gets a way to manage the team.
  return (
    <div className="zv-page">
      <PageHeader title="الإعدادات" subtitle="خصص تجربتك في ZORVA" />
      <ProfileCard
        avatar={<Avatar person={user} large />}
        name={user.name}
        raw
        handle={user.username && `@${user.username}`}
        bio={user.bio}
        badge={roleTitle(user.role)}
        {...(editable && { onClick: () => place.openSettings("edit") })}
      />
      <MyRoles
        identity={user.staffIdentity}
        onManage={user.role === "owner" ? () => place.go("admin", { adminSection: "team" }) : undefined}
      />
      {staff && !inShell && (
        <Row
          className="is-hot"
          icon={<ShieldCheck />}
          title="لوحة الإدارة"
          hint="تحكم كامل بالتطبيق والمستخدمين والتحديثات"
          onClick={() => openSheet({ adminSite: true })}
        />
      )}
      <SectionList />
      <Group title="التواصل والمساعد">
        {editable && <BusyToggle />}
        <Row
          icon={<Music />}
          title="النغمات"
          hint="نغمات المكالمات والرسائل ونغمة لكل شخص"
          onClick={() => place.openSettings("tones")}
        />
        {editable && (
          <Row
            icon={<Bot />}
            title="مساعد زورفا الذكي"
            hint="اسأل، اكتب، ترجم"
            onClick={() => place.openSettings("assistant")}
          />
        )}
        {staff && inShell && (
          <Row
            icon={<ShieldCheck />}
            title="لوحة الإدارة"
            hint="للحسابات التي تملك الصلاحية فقط"
            onClick={() => place.go("admin")}
          />
        )}
      </Group>
      <Exploring />
      <Leaving />
    </div>
  );
}

/**
 * The rows follow the order of SETTINGS_SECTIONS. A section without an icon gets no row here,
 * though it can still be opened by its id. The hint falls back to the subtitle. Support and the
 * update check are added by hand, because they aren't sections.
 */
function SectionList() {
  return (
    <nav className="zv-group" aria-label="الإعدادات">
      {Object.entries(SETTINGS_SECTIONS).map(
        ([id, section]) =>
          section?.icon && (
            <Row
              key={id}
              icon={<section.icon />}
              title={section.title}
              hint={section.hint ?? section.subtitle}
              onClick={() => place.openSettings(id)}
            />
          ),
      )}
      <Row
        icon={<LifeBuoy />}
        title="المساعدة والدعم"
        hint="تذاكر الدعم والتواصل معنا"
        onClick={() => place.go("support")}
      />
      <UpdateCheck />
    </nav>
  );
}

function UpdateCheck() {
  const { version, build } = useStore(releases, ({ installed }) => installed);
  const isChecking = useStore(isCheckingUpdate);
  // A build that isn't above WEB_BUILD has no number worth showing and becomes 0.
  const number = build > WEB_BUILD ? build : 0;
  // Version "2.1" with a build of 57 above WEB_BUILD gives "2.1 (57)"; with a lower build just
  // "2.1"; without a version just 57. With neither it is 0, and the row shows the general hint.
  const installed = version && number ? `${version} (${number})` : version || number;
  return (
    <Row
      icon={<RefreshCw />}
      title={isChecking ? "جارٍ التحقق…" : "تحقق من التحديثات"}
      hint={installed ? `الإصدار الحالي ${installed}` : "اعرف إن كان هناك إصدار أحدث"}
      hintDir="auto"
      onClick={() => void checkForUpdateNow()}
    />
  );
}

/**
 * Opens a new tab on the server's own origin, and noopener keeps that tab from reaching back to
 * this window. Without a path it opens the front page.
 */
const openSite = (path = "") => window.open(`${serverOrigin}${path}`, "_blank", "noopener,noreferrer");

/**
 * The credits are the one row that opens in place. The dialog is mounted only while shown, so it
 * starts afresh each time.
 */
function Exploring() {
  // Local state, so leaving the settings closes the dialog too.
  const [showsCredits, setShowsCredits] = useState(false);
  return (
    <Group title="استكشف">
      <Row icon={<Tv />} title="المشاهدة المشتركة" hint="شاهد مع أصدقائك" onClick={() => place.go("watch")} />
      <Row
        icon={<Globe />}
        title="موقع زورفا"
        hint={new URL(site.publicOrigin).host}
        hintDir="ltr"
        noI18n="hint"
        onClick={() => openSite()}
      />
      <Row icon={<FileText />} title="سياسة الخصوصية" onClick={() => openSite("/privacy")} />
      <Row icon={<Scale />} title="شروط الاستخدام" onClick={() => openSite("/terms")} />
      <Row
        icon={<AudioLines />}
        title="مصادر وترخيص المواد"
        hint="خطوط ورسوم من مصادر مفتوحة"
        onClick={() => setShowsCredits(true)}
      />
      {showsCredits && <CreditsDialog onClose={() => setShowsCredits(false)} />}
    </Group>
  );
}

/**
 * Offers the same two actions as the account section, both through useLeaving. The hook's dialog
 * must be rendered here, or what it shows would never appear.
 */
function Leaving() {
  const { signOut, deleteAccount, dialog } = useLeaving();
  return (
    <Group>
      <Row
        icon={<LogOut />}
        chevron={false}
        tone="danger"
        title="تسجيل الخروج"
        hint="الخروج من حسابك الحالي"
        onClick={() => void signOut()}
      />
      <Row
        icon={<Trash2 />}
        chevron={false}
        tone="danger"
        title="حذف حسابي"
        hint="حذف حسابك وجميع بياناته نهائيًا"
        onClick={() => void deleteAccount()}
      />
      {dialog}
    </Group>
  );
}
