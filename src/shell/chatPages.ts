import { lazyScreen } from "../ui/lazy";

// The pages of the chat lists. They open screens themselves, so they stand beside the list of those.

export const FriendsPage = lazyScreen(async () => (await import("./pages/FriendsPage")).FriendsPage);
export const GroupsPage = lazyScreen(async () => (await import("./pages/GroupsPage")).GroupsPage);
