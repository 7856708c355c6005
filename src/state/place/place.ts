import { chatRef } from "../../core/chatRef";
import type { GroupChat, Person, Ticket } from "../../core/records";
import { createStore, type Readable } from "../../core/store";

export const PAGES = [
  "home",
  "friends",
  "groups",
  "more",
  "profile",
  "market",
  "calls",
  "identity",
  "invites",
  "assist",
  "voicerooms",
  "watch",
  "studio",
  "statuses",
  "updates",
  "support",
  "admin",
  "lab",
] as const;
export type PageId = (typeof PAGES)[number];
type FriendsTab = "chats" | "people";

export interface PlaceView {
  page: PageId;
  /** the sub-screen of the settings page */
  section: string;
  friendsTab: FriendsTab;
  /** the page that shows its archived chats, and not the others */
  archive: PageId | "";
  /** remembered while another page shows; the open chat is what `openChat` says */
  person: Person | undefined;
  group: GroupChat | undefined;
  /** for which the chat was opened, as a search has found it */
  message: string | undefined;
  ticket: Ticket | undefined;
  adminSection: string;
  /** the chats page puts the cursor into its search field once */
  focusSearch: boolean;
  /** where some screens lead back to */
  returns: { studio: PageId; invites: PageId; market: PageId; previous: PageId };
}

export type OpenChat = { key: string; message?: string | undefined } & (
  | { kind: "dm"; person: Person }
  | { kind: "group"; person: GroupChat }
);

export interface Place extends Readable<PlaceView> {
  go(page: PageId, part?: Partial<PlaceView>): void;
  openPrivateChat(person: Person, message?: string): void;
  openGroupChat(group: GroupChat, message?: string): void;
  closeChat(): void;
  /** Of the page that shows. Whoever opens the page again is at its list. */
  openArchive(): void;
  leaveArchive(): void;
  openPeople(): void;
  openChats(): void;
  openSearch(): void;
  openSettings(section?: string): void;
  /** Opens a page that leads back to the one given. */
  openFrom(page: "studio" | "invites" | "market", from: PageId): void;
  setTicket(ticket: Ticket | undefined): void;
  setAdminSection(section: string): void;
  searchFocused(): void;
  /** Takes the new record of a group while that one is open, or closes its chat when it is gone. */
  groupChanged(id: string, group: GroupChat | undefined): void;
  /** One step back inside the page; false when home is reached. */
  back(): boolean;
  /** Nothing of one account stays open for the next. */
  reset(): void;
}

const START: PlaceView = {
  page: "home",
  section: "main",
  friendsTab: "chats",
  archive: "",
  person: undefined,
  group: undefined,
  message: undefined,
  ticket: undefined,
  adminSection: "home",
  focusSearch: false,
  returns: { studio: "home", invites: "more", market: "more", previous: "home" },
};

const NOT_REMEMBERED: readonly PageId[] = ["voicerooms", "assist"];

export function createPlace(): Place {
  const view = createStore<PlaceView>(START);
  const patch = (part: Partial<PlaceView>) => view.set((now) => settle({ ...now, ...part }));
  /** Whoever comes back to an open chat has seen the message that it was opened for. */
  const go = (page: PageId, part: Partial<PlaceView> = {}) => patch({ ...part, page, archive: "", message: undefined });

  return {
    ...view,
    go,
    // A chat lies over its page, and leads back into the archive that it was opened from.
    openPrivateChat: (person, message) => patch({ page: "friends", friendsTab: "chats", person, message }),
    openGroupChat: (group, message) => patch({ page: "groups", group, message }),
    closeChat: () => patch({ person: undefined, group: undefined }),
    openArchive: () => patch({ archive: view.get().page }),
    leaveArchive: () => patch({ archive: "" }),
    openPeople: () => go("friends", { friendsTab: "people" }),
    openChats: () => go("friends", { friendsTab: "chats" }),
    openSearch: () => go("friends", { friendsTab: "chats", focusSearch: true }),
    openSettings: (section = "main") => go("profile", { section }),
    openFrom: (page, from) => go(page, { returns: { ...view.get().returns, [page]: from } }),
    setTicket: (ticket) => patch({ ticket }),
    setAdminSection: (adminSection) => patch({ adminSection }),
    searchFocused: () => patch({ focusSearch: false }),
    groupChanged(id, group) {
      if (view.get().group?.id === id) patch({ group });
    },
    reset: () => patch(START),
    back() {
      const { page, section, ticket, returns } = view.get();
      if (ticket && page === "support") patch({ ticket: undefined });
      else if (page === "profile" && section !== "main") patch({ section: "main" });
      else if (page === "home") return false;
      else go(page === "studio" ? returns.studio : "home");
      return true;
    },
  };
}

/** What follows from a page by itself. */
function settle(next: PlaceView): PlaceView {
  const section = next.page === "profile" ? next.section : "main";
  const archive = next.page === next.archive ? next.archive : "";
  const previous = NOT_REMEMBERED.includes(next.page) ? next.returns.previous : next.page;
  if (section === next.section && archive === next.archive && previous === next.returns.previous) return next;
  return { ...next, section, archive, returns: { ...next.returns, previous } };
}

/** The chat that shows over the page, with the freshest record of its person, for whom alone the list is made. */
export function openChat({ page, person, group, message }: PlaceView, listed: () => Person[]): OpenChat | undefined {
  if (page === "friends" && person) {
    const newest = listed().find(({ id }) => id === person.id) ?? person;
    return { kind: "dm", key: chatRef("dm", person.id), person: newest, message };
  }
  if (page === "groups" && group) return { kind: "group", key: chatRef("group", group.id), person: group, message };
  return undefined;
}
