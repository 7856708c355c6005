/*
 * Describes the admin panel as data: tabs in order, each with a rule on the person's rights and a
 * list of cards. Whoever draws the panel hands one `PanelView` to a card, whose props function
 * picks the few values its section needs. `card` wraps each section in `memo`, so a new view
 * redraws only the sections whose picked values differ. That holds as long as the props functions
 * pass on existing values and build no new objects, arrays or functions for each draw.
 */
import { type ComponentType, memo, type ReactNode } from "react";
import { ROLE_TITLES } from "../../core/people/roles";
import type { AccountFeatures, AppUser } from "../../core/records";
import { keepLast } from "../../core/store";
import type { Notify } from "../../state/actions";
import type { AdminOverview, AdminUserRow } from "../../state/fresh/overview";
import { settingValue } from "../kit/texts";
import { AccountsDesk } from "./accounts/AccountsDesk";
import { BadgeOffice } from "./badges/BadgeOffice";
import { LiveControl } from "./control/LiveControl";
import { HomeFigures, HomeWays } from "./Home";
import { ModerationCentre } from "./moderation/ModerationCentre";
import { OperationsRoom } from "./operations/OperationsRoom";
import { AppPulse } from "./pulse/AppPulse";
import { ClientErrorList } from "./pulse/ClientErrorList";
import { RecoveryDesk } from "./recovery/RecoveryDesk";
import type { Maintenance } from "./releases/MaintenanceSwitch";
import { ReleaseDesk } from "./releases/ReleaseDesk";
import type { PanelRights } from "./rights";
import { SafetyCentre } from "./safety/SafetyCentre";
import { AiPlansPanel } from "./services/AiPlansPanel";
import { BotHostingPanel } from "./services/BotHostingPanel";
import { DevAgentPanel } from "./services/DevAgentPanel";
import { ServiceStatusPanel } from "./services/ServiceStatusPanel";
import { StaffAccessPanel } from "./team/StaffAccessPanel";
import { StaffEmailGrants } from "./team/StaffEmailGrants";
import { StaffRolesPanel } from "./team/StaffRolesPanel";

// The panel is this table: a tab is its rule and its cards, each with a rule of its own.

/** What the cards take their props from. All functions stay the same as long as the panel is open. */
export interface PanelView {
  profile: AppUser;
  /**
   * The intersection makes the optional lists of the overview required. Whoever builds the view
   * has to fill in an empty one for what the server left out, as the cards use these lists without
   * a check.
   */
  admin: AdminOverview & Lists;
  /**
   * Used twice: the rules decide with them what appears, and the props functions pass some of them
   * on to decide what can be done there.
   */
  rights: PanelRights;
  features: AccountFeatures;
  /** an account that another tab handed over, or empty */
  focusId: string;
  notify: Notify;
  onChanged(): Promise<void>;
  onSection(section: string): void;
  onOpenSupport(): void;
  onOpenLab(): void;
  onOpenSite(): void;
  onOpenUser(id: string): void;
  onFocused(): void;
  onBan(person: AdminUserRow): void;
}

/** Never missing here. */
export type Lists = Required<
  Pick<AdminOverview, "users" | "settings" | "staffPerms" | "adminEmails" | "audit" | "releases" | "releaseNotices">
>;

/**
 * The type of the section's props is hidden inside `draw`, so cards with quite different props fit
 * into one list.
 */
interface Card {
  /**
   * It is given the rights alone, so no figure or setting can decide whether a card appears.
   */
  shows(rights: PanelRights): boolean;
  /**
   * Cheap to call for each new view: it picks the props and makes an element, and `memo` then
   * decides whether the section itself runs.
   */
  draw(view: PanelView): ReactNode;
}

/**
 * Two rules apply to a card, its tab's and its own. In the tab "team", for example, a manager
 * without `staffRolesV2` has no `StaffRolesPanel` but still has `StaffAccessPanel`.
 */
interface PanelTab {
  id: string;
  label: string;
  shows(rights: PanelRights): boolean;
  cards: readonly Card[];
}

const always = () => true;
const manager = (rights: PanelRights) => rights.manager;
/**
 * One array shared by the cards that have nothing to pass. An empty array written in a props
 * function would be new at each draw and make `memo` redraw the section for nothing. Being typed
 * `never[]`, it fits a list of any kind.
 */
const NONE: never[] = [];
/**
 * Kept here for the same reason as `NONE`: a function written in the props would differ at each
 * draw.
 */
const nobody = () => false;

/** Drawn anew only when something changes that it is given. */
function card<Props extends object>(
  Section: ComponentType<Props>,
  propsOf: (view: PanelView) => Props,
  shows: Card["shows"] = always,
): Card {
  // Wrapped once, when the table is built. Inside `draw` it would be a new component type each
  // time, and React would throw away the section's state and mount it afresh. The cast is there
  // because TypeScript can't match the type that `memo` gives with a generic `Props`.
  const Kept = memo(Section) as unknown as ComponentType<Props>;
  return { shows, draw: (view) => <Kept {...propsOf(view)} /> };
}

/**
 * "home" is the one tab open to everybody, so nobody meets an empty panel; its cards narrow down
 * further. Somebody with `devAgent` who is not the owner, for example, gets `DevAgentPanel` with
 * `isOwner` false, but not `AiPlansPanel`. `StaffAccessPanel` stands in two tabs, told apart by
 * `part`: "team" hands it the staff and no audit, "log" the audit and no staff.
 */
export const PANEL_TABS: readonly PanelTab[] = [
  {
    id: "home",
    label: "نظرة عامة",
    shows: always,
    cards: [
      card(HomeFigures, ({ admin, rights, onSection, onOpenSupport }) => ({
        summary: admin.summary,
        ticketsRead: rights.ticketsRead,
        accountsRead: rights.accountsRead,
        onSection,
        onOpenSupport,
      })),
      card(HomeWays, ({ features, rights, onSection, onOpenLab, onOpenSite }) => ({
        hasLab: features.adminLab,
        manager: rights.manager,
        onSection,
        onOpenLab,
        onOpenSite,
      })),
      card(
        AppPulse,
        () => ({}),
        (rights) => rights.operationsRead,
      ),
      card(ClientErrorList, ({ rights, notify }) => ({ canClear: rights.manager, notify })),
      card(
        ServiceStatusPanel,
        ({ admin, rights, notify, onChanged }) => ({
          status: admin.serviceStatus,
          isOwner: rights.owner,
          notify,
          onChanged,
        }),
        manager,
      ),
      card(BotHostingPanel, ({ rights, notify }) => ({ isOwner: rights.owner, notify }), manager),
      card(
        AiPlansPanel,
        ({ notify }) => ({ notify }),
        ({ owner }) => owner,
      ),
      card(
        DevAgentPanel,
        ({ rights, notify }) => ({ isOwner: rights.owner, notify }),
        ({ owner, devAgent }) => owner || devAgent,
      ),
    ],
  },
  {
    id: "ops",
    label: "العمليات",
    shows: ({ legacy }) => legacy,
    cards: [
      card(OperationsRoom, ({ rights, notify, onOpenUser }) => ({ manager: rights.manager, notify, onOpenUser })),
    ],
  },
  {
    id: "mod",
    label: "الإشراف",
    shows: ({ legacy }) => legacy,
    cards: [
      card(ModerationCentre, ({ rights, notify, onOpenSupport }) => ({
        manager: rights.manager,
        notify,
        onOpenTickets: onOpenSupport,
      })),
    ],
  },
  {
    id: "safety",
    label: "السلامة والأمان",
    // The list decides and is also what the card works on, so with this rule met `SafetyCentre`
    // has at least one queue.
    shows: ({ safetyQueues }) => safetyQueues.length > 0,
    cards: [card(SafetyCentre, ({ rights, notify }) => ({ queues: rights.safetyQueues, notify }))],
  },
  {
    id: "accounts",
    label: "الحسابات",
    shows: ({ accountsRead }) => accountsRead,
    cards: [
      card(AccountsDesk, ({ profile, admin, rights, focusId, notify, onChanged, onFocused, onBan }) => ({
        users: admin.users,
        myId: profile.id,
        roleLabels: ROLE_TITLES,
        grantRoles: rights.grantRoles,
        canGrant: rights.canGrant,
        canRename: rights.canRename,
        focusId,
        onFocused,
        onBan,
        onChanged,
        notify,
      })),
    ],
  },
  {
    id: "badges",
    label: "الشارات",
    shows: manager,
    cards: [card(BadgeOffice, ({ admin, focusId, notify }) => ({ users: admin.users, focusUser: focusId, notify }))],
  },
  {
    id: "team",
    label: "الفريق",
    shows: manager,
    cards: [
      card(
        StaffRolesPanel,
        ({ notify }) => ({ notify }),
        ({ staffRolesV2 }) => staffRolesV2,
      ),
      card(
        StaffEmailGrants,
        ({ rights, notify, onChanged }) => ({
          isOwner: rights.owner,
          roles: rights.grantRoles,
          labels: ROLE_TITLES,
          notify,
          onChanged,
        }),
        ({ grantRoles }) => grantRoles.length > 0,
      ),
      card(StaffAccessPanel, ({ profile, admin, rights, notify, onChanged }) => ({
        part: "staff" as const,
        perms: admin.staffPerms,
        isManager: true,
        isOwner: rights.owner,
        staff: admin.adminEmails,
        audit: NONE,
        users: admin.users,
        roleLabels: ROLE_TITLES,
        myEmail: profile.email ?? "",
        canRemove: rights.canRemove,
        notify,
        onChanged,
      })),
    ],
  },
  {
    id: "control",
    label: "التحكم المباشر",
    // Managing is a right apart from reading: `operationsRead` alone brings the card `AppPulse` in
    // "home", but not this tab.
    shows: ({ operationsManage }) => operationsManage,
    cards: [card(LiveControl, ({ admin, notify, onChanged }) => ({ settings: admin.settings, notify, onChanged }))],
  },
  {
    id: "recovery",
    label: "الاسترجاع",
    shows: ({ recovery }) => recovery,
    cards: [card(RecoveryDesk, ({ profile, notify }) => ({ myId: profile.id, roleLabels: ROLE_TITLES, notify }))],
  },
  {
    id: "updates",
    label: "التحديثات",
    shows: manager,
    cards: [
      card(ReleaseDesk, ({ profile, admin, notify, onChanged }) => ({
        releases: admin.releases,
        notices: admin.releaseNotices,
        maintenance: maintenanceOf(admin.settings),
        userRole: profile.role,
        notify,
        onChanged,
      })),
    ],
  },
  {
    id: "log",
    label: "السجل",
    shows: manager,
    cards: [
      card(StaffAccessPanel, ({ admin, notify, onChanged }) => ({
        part: "audit" as const,
        perms: NONE,
        isManager: false,
        staff: NONE,
        audit: admin.audit,
        users: admin.users,
        roleLabels: ROLE_TITLES,
        myEmail: "",
        canRemove: nobody,
        notify,
        onChanged,
      })),
    ],
  },
];

/**
 * The table above names this before it is set, which works because props functions run only when a
 * card is drawn. It is wrapped here, outside the card, so that one wrapper serves all draws.
 */
const maintenanceOf = keepLast((settings: PanelView["admin"]["settings"]) =>
  settingValue<Maintenance>(settings, "maintenance"),
);
