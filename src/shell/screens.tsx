/*
 * Turns each large screen or layer into a lazily loaded component, so its module is fetched when
 * its loader runs instead of along with this one. Every loader awaits a dynamic import and returns
 * the named component itself, not the module. Some loaders are first wrapped in `withTexts`, which
 * ties the screen to a named group of texts. The import paths are written out as literals because
 * a bundler needs to see them to split the chunks.
 */
import { withTexts } from "../settings/language/translator";
import { lazyScreen } from "../ui/lazy";

// Every screen and layer that is a chunk of its own, named once.

// Chats
export const ConversationScreen = lazyScreen(
  async () => (await import("../chat/screen/ConversationScreen")).ConversationScreen,
);
/**
 * The name after the import must match the module's own export; the type check catches a rename
 * made on one side only.
 */
export const GroupDialog = lazyScreen(async () => (await import("../chat/list/GroupDialog")).GroupDialog);
export const ListDialogs = lazyScreen(async () => (await import("../chat/list/ListDialogs")).ListDialogs);
export const ChatLook = lazyScreen(async () => (await import("../settings/lookeditor/ChatLook")).ChatLook);

// Calls and rooms
export const VoiceRoomsScreen = lazyScreen(
  async () => (await import("../calls/rooms/VoiceRoomsScreen")).VoiceRoomsScreen,
);
export const CallsScreen = lazyScreen(async () => (await import("../calls/history/CallsScreen")).CallsScreen);

// People
export const FriendsList = lazyScreen(async () => (await import("../people/friends/FriendsList")).FriendsList);
export const AddFriendDialog = lazyScreen(
  async () => (await import("../people/friends/AddFriendDialog")).AddFriendDialog,
);
export const ContactInfo = lazyScreen(async () => (await import("../chat/info/ContactInfo")).ContactInfo);
export const GroupInfo = lazyScreen(async () => (await import("../chat/info/group/GroupInfo")).GroupInfo);
export const IdentityScreen = lazyScreen(
  async () => (await import("../people/identity/IdentityScreen")).IdentityScreen,
);
export const InvitesScreen = lazyScreen(async () => (await import("../people/identity/InvitesScreen")).InvitesScreen);
export const Updates = lazyScreen(async () => (await import("../updates/Updates")).Updates);

// Watching
export const Watch = lazyScreen(withTexts("watch", async () => (await import("../watch/Watch")).Watch));
/**
 * Names no text group, unlike `Watch`, so the "watch" group is not requested by opening the studio
 * through this loader.
 */
export const ZorvaStudio = lazyScreen(async () => (await import("../watch/studio/ZorvaStudio")).ZorvaStudio);

// Assistance
export const RemoteAssistPage = lazyScreen(
  withTexts("assist", async () => (await import("../assist/screens/RemoteAssistPage")).RemoteAssistPage),
);

// Support and staff
export const MarketScreen = lazyScreen(
  withTexts("admin", async () => (await import("../admin/market/MarketScreen")).MarketScreen),
);
/**
 * Uses the same "admin" group as `MarketScreen`, so the texts of both belong together.
 */
export const Support = lazyScreen(withTexts("admin", async () => (await import("../admin/support/Support")).Support));
/**
 * The staff screens, this one and `AdminLab`, name "staff" instead of "admin", which keeps their
 * texts apart from those of the support and market screens.
 */
export const AdminPanel = lazyScreen(
  withTexts("staff", async () => (await import("../admin/panel/AdminPanel")).AdminPanel),
);
export const AdminLab = lazyScreen(withTexts("staff", async () => (await import("../admin/lab/AdminLab")).AdminLab));

// The shell's own, beyond home and the chats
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

/**
 * The header, home and bar of the season each import `season.css` themselves, so whichever loads
 * first brings the styles along and none relies on another being loaded.
 */
export const EmeraldHeader = lazyScreen(async () => (await import("./season/EmeraldHeader")).EmeraldHeader);
export const EmeraldHome = lazyScreen(async () => (await import("./season/EmeraldHome")).EmeraldHome);
export const SeasonBar = lazyScreen(async () => (await import("./season/SeasonBar")).SeasonBar);
/**
 * Opened by `openSheet({ compose: true })`, from a shortcut on the season's home and from the
 * middle of its bar. It imports no season stylesheet of its own.
 */
export const ComposeDialog = lazyScreen(async () => (await import("./season/ComposeDialog")).ComposeDialog);
