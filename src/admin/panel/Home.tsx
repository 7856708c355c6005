/*
 * Draws the two blocks of the home section: figures from the overview's summary, and buttons that
 * lead elsewhere. Neither holds state; the rights come in as booleans, and a press goes straight
 * to the panel's callbacks.
 */
import { Activity, FlaskConical, Globe, PackagePlus, Ticket, UserRound, UsersRound } from "lucide-react";
import { isNativeShell } from "../../core/native/shell";
import type { AdminOverview } from "../../state/fresh/overview";
import { ActionButton, ActionGrid } from "../../ui/buttons";
import { Figures } from "../kit/figures";

interface HomeFiguresProps {
  summary: AdminOverview["summary"];
  ticketsRead: boolean;
  accountsRead: boolean;
  onSection(section: string): void;
  onOpenSupport(): void;
}

export function HomeFigures(props: HomeFiguresProps) {
  // An overview without a summary leaves the figures without values instead of failing on the
  // first read.
  const { summary = {}, ticketsRead, accountsRead, onSection, onOpenSupport } = props;
  return (
    <Figures
      cells={[
        {
          label: "تذاكر مفتوحة",
          icon: <Ticket />,
          value: summary.tickets,
          due: true,
          disabled: !ticketsRead,
          onClick: onOpenSupport,
        },
        {
          label: "الحسابات",
          icon: <UserRound />,
          value: summary.users,
          disabled: !accountsRead,
          // The word must be the id of a tab, since the panel finds the section to show by it.
          onClick: () => onSection("accounts"),
        },
        { label: "المجموعات", icon: <UsersRound />, value: summary.groups },
        { label: "نشط الآن", icon: <Activity />, value: summary.online },
      ]}
    />
  );
}

interface HomeWaysProps {
  hasLab: boolean;
  manager: boolean;
  onSection(section: string): void;
  onOpenLab(): void;
  onOpenSite(): void;
}

export function HomeWays({ hasLab, manager, onSection, onOpenLab, onOpenSite }: HomeWaysProps) {
  // Each way carries its own condition, and the filter keeps the order. A manager in the native
  // shell without the lab gets two: releases and team.
  const ways = [
    { shows: !isNativeShell(), label: "لوحة الموقع الكاملة", icon: <Globe />, onClick: onOpenSite },
    { shows: hasLab, label: "مختبر الإدارة", icon: <FlaskConical />, onClick: onOpenLab },
    {
      shows: manager,
      label: "رفع APK وإدارة الإصدارات",
      icon: <PackagePlus />,
      onClick: () => onSection("updates"),
    },
    { shows: manager, label: "إدارة الفريق والرولات", icon: <UsersRound />, onClick: () => onSection("team") },
  ].filter(({ shows }) => shows);
  // In the native shell, somebody with neither the lab nor a manager's rights has no way left, and
  // an empty grid would be drawn.
  if (ways.length === 0) return null;
  return (
    <ActionGrid>
      {ways.map(({ label, icon, onClick }) => (
        <ActionButton key={label} label={label} icon={icon} onClick={onClick} />
      ))}
    </ActionGrid>
  );
}
