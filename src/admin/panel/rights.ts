import { isManager } from "../../core/people/roles";
import type { AccountRole } from "../../core/records";
import type { AdminCapabilities } from "../../state/fresh/overview";

/** What somebody sees of the panel. It only hides and disables: the server decides. */
export interface PanelRights {
  manager: boolean;
  owner: boolean;
  /** sees what the whole team saw before rights were given one by one */
  legacy: boolean;
  accountsRead: boolean;
  accountsRestrict: boolean;
  canRename: boolean;
  operationsRead: boolean;
  operationsManage: boolean;
  ticketsRead: boolean;
  recovery: boolean;
  devAgent: boolean;
  staffRolesV2: boolean;
  safetyQueues: string[];
  grantRoles: AccountRole[];
  /** May give that role, or change who has it. */
  canGrant(role: AccountRole | undefined): boolean;
  /** May take an address with that role off the staff. */
  canRemove(role: AccountRole): boolean;
}

export function panelRights(role: AccountRole | undefined, capabilities: AdminCapabilities = {}): PanelRights {
  const { access = {}, grantRoles = [], safetyQueues } = capabilities;
  const manager = isManager(role);
  const owner = role === "owner";
  const legacy = access.legacy !== false;
  const accountsRestrict = access.accounts?.restrict === true;
  return {
    manager,
    owner,
    legacy,
    accountsRead: manager || access.accounts?.read === true,
    accountsRestrict,
    canRename: owner || access.names?.edit === true,
    operationsRead: manager || legacy || access.operations?.read === true,
    operationsManage: manager || access.operations?.manage === true,
    ticketsRead: legacy || access.tickets?.read === true,
    recovery: Boolean(capabilities.recovery),
    devAgent: Boolean(capabilities.devAgent),
    staffRolesV2: capabilities.staffRolesV2 === true,
    safetyQueues: Array.isArray(safetyQueues) ? safetyQueues.filter((queue) => typeof queue === "string") : [],
    grantRoles,
    canGrant: (role) => role !== undefined && (grantRoles.includes(role) || (accountsRestrict && role === "member")),
    canRemove: (role) => grantRoles.includes(role),
  };
}
