/*
 * Wraps each screen in lazyScreen with a dynamic import, so that a bundler can split its module
 * into a chunk of its own. The modules export their component by name, hence each loader awaits
 * the module and picks that name out of it. A static import of the same module from code that
 * loads at the start would undo the split.
 */
import { lazyScreen } from "../ui/lazy";

// What the shell itself shows beyond home and the chats: chunks that come when the first page stands.

export const MorePage = lazyScreen(async () => (await import("./pages/MorePage")).MorePage);
export const SettingsPages = lazyScreen(async () => (await import("./pages/SettingsPages")).SettingsPages);
export const NotificationsSheet = lazyScreen(
  async () => (await import("./frame/NotificationsSheet")).NotificationsSheet,
);
export const PermissionExplainer = lazyScreen(
  async () => (await import("./frame/PermissionExplainer")).PermissionExplainer,
);

export const MandatoryUpdate = lazyScreen(async () => (await import("./update/MandatoryUpdate")).MandatoryUpdate);
export const UpdateNotices = lazyScreen(async () => (await import("./update/UpdateNotices")).UpdateNotices);

export const EmeraldHeader = lazyScreen(async () => (await import("./season/EmeraldHeader")).EmeraldHeader);
export const EmeraldHome = lazyScreen(async () => (await import("./season/EmeraldHome")).EmeraldHome);
export const SeasonBar = lazyScreen(async () => (await import("./season/SeasonBar")).SeasonBar);
export const ComposeDialog = lazyScreen(async () => (await import("./season/ComposeDialog")).ComposeDialog);
