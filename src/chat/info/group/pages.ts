import type { GroupDetails, GroupView } from "./details";
import type { GroupRights } from "./rules";

/** What lies over the main page. */
export type GroupPage = "permissions" | "edit" | "add";

/** What every part of the screen draws. */
export interface GroupPartProps {
  details: GroupDetails;
  view: GroupView;
  rights: GroupRights;
}
