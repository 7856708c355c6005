/*
 * Turns a page id into the screen that the frame shows. renderPage looks the id up in one table
 * and mounts the entry as a component, so an entry may use hooks. The small wrappers between the
 * table and the imported screens read what a screen needs from the shared stores (account, fresh,
 * place, arrivals) and hand it down as props, along with callbacks that mostly change the place.
 * The screens named here thus get their data and their way back from this layer.
 */
import type { ReactNode } from "react";
import { useStore } from "../../core/store";
import { findFriend } from "../../people/friends/addFriend";
import { useLiberationSeason } from "../../settings/season/season";
import { account, actions, fresh, notify, perform, place } from "../../state/app";
import type { PageId } from "../../state/place/place";
import { arrivals } from "../app";
import { FriendsPage, GroupsPage } from "../chatPages";
import {
  AdminLab,
  AdminPanel,
  CallsScreen,
  EmeraldHome,
  IdentityScreen,
  InvitesScreen,
  MarketScreen,
  MorePage,
  RemoteAssistPage,
  SettingsPages,
  Support,
  Updates,
  VoiceRoomsScreen,
} from "../screens";
import { ClosedLab } from "./ClosedLab";
import { HomePage } from "./HomePage";

/**
 * Module constants, so a screen gets the same callback on each render.
 */
const home = () => place.go("home");
const more = () => place.go("more");
/**
 * Reads the place at the press and not at render, so it goes to the page that is the previous one
 * by then.
 */
const toPrevious = () => place.go(place.get().returns.previous);

/** Every page with its screen and what that takes. The frame itself keeps watch and studio. */
const PAGE_SCREENS: Record<PageId, () => ReactNode> = {
  home: Home,
  friends: () => <FriendsPage />,
  groups: () => <GroupsPage />,
  more: () => <MorePage />,
  profile: () => <SettingsPages />,
  // A function that gives null, not a missing entry: a missing one would fall through to the
  // settings in renderPage.
  watch: () => null,
  market: Market,
  calls: Calls,
  identity: Identity,
  invites: Invites,
  assist: () => <RemoteAssistPage onBack={toPrevious} />,
  voicerooms: Rooms,
  studio: () => null,
  statuses: Statuses,
  updates: UpdatesPage,
  support: SupportPage,
  admin: Admin,
  lab: Lab,
};

/**
 * An id without an entry shows the settings. The entries are created once with the module, so
 * React sees the same component type on each render and keeps the page's state.
 */
export function renderPage(page: PageId) {
  const Page = PAGE_SCREENS[page] ?? SettingsPages;
  return <Page />;
}

function Home() {
  return useLiberationSeason().active ? <EmeraldHome /> : <HomePage />;
}

const useProfile = () => useStore(account, ({ user }) => user);
const useFriends = () => useStore(fresh, ({ social }) => social.friends);
const useFeatures = () => useStore(fresh, ({ features }) => features);
/**
 * Gives the value of the link that came in only if it is of the asked kind. While a "channel" link
 * waits, useLink("invite") is undefined and useLink("channel") is its value.
 */
const useLink = (kind: string) => useStore(arrivals, ({ link }) => (link?.kind === kind ? link.value : undefined));

function Market() {
  const { id, role } = useProfile();
  const back = () => place.go(place.get().returns.market);
  // Keyed by the account's id, so another account gets a new screen with none of the last one's
  // state.
  return <MarketScreen key={id} owner={role === "owner"} onBack={back} notify={notify} />;
}

function Calls() {
  return <CallsScreen accountId={useProfile().id} onBack={more} notify={notify} />;
}

function Identity() {
  const openPerson = (username: string) => {
    // The people page is opened first, and then the username is handed to findFriend.
    place.openPeople();
    findFriend(username);
  };
  return <IdentityScreen onBack={more} notify={notify} onOpenPerson={openPerson} />;
}

function Invites() {
  const { id } = useProfile();
  // The waiting invite code, if there is one; arrivals.dropInvite is passed as onClaimed next to
  // it.
  const code = useLink("invite");
  const back = () => place.go(place.get().returns.invites);
  return <InvitesScreen key={id} onBack={back} notify={notify} incomingCode={code} onClaimed={arrivals.dropInvite} />;
}

function Rooms() {
  return <VoiceRoomsScreen friends={useFriends()} onBack={toPrevious} />;
}

function Statuses() {
  const profile = useProfile();
  // A missing section counts as "on". "off" and "hidden" both end in the same notice here, whereas
  // the home page's tiles treat the two differently.
  const mode = useFeatures().sections?.statuses ?? "on";
  return ["off", "hidden"].includes(mode) ? (
    <p className="zv-empty">الحالات متوقفة مؤقتاً.</p>
  ) : (
    <Updates profile={profile} statusesOnly />
  );
}

function UpdatesPage() {
  return <Updates profile={useProfile()} incoming={useLink("channel")} onFollowed={arrivals.dropChannel} />;
}

function SupportPage() {
  const profile = useProfile();
  const ticket = useStore(place, ({ ticket }) => ticket);
  // Only a literal true turns it on; while the config or its features are missing it is false.
  const workflow = useStore(fresh, ({ config }) => config?.features?.ticketWorkflowV2 === true);
  return (
    <Support
      profile={profile}
      openTicket={ticket}
      onOpenTicket={place.setTicket}
      workflowEnabled={workflow}
      notify={notify}
    />
  );
}

function Admin() {
  const profile = useProfile();
  const admin = useStore(fresh, ({ admin }) => admin);
  const section = useStore(place, ({ adminSection }) => adminSection);
  const openLab = () => {
    // The lab opens without waiting for the load. A failed load is swallowed here, so it neither
    // blocks the page nor becomes an unhandled rejection.
    place.go("lab");
    void fresh.loadSocial().catch(() => {});
  };
  return (
    <AdminPanel
      profile={profile}
      admin={admin}
      section={section}
      onSection={place.setAdminSection}
      features={useFeatures()}
      onOpenSupport={() => place.go("support")}
      onOpenLab={openLab}
      perform={perform}
      notify={actions.notify}
    />
  );
}

function Lab() {
  const features = useFeatures();
  const friends = useFriends();
  // Stands after both hooks, because React needs the same hooks on each render even when adminLab
  // changes.
  if (!features.adminLab) return <ClosedLab onHome={home} />;
  return <AdminLab features={features} friends={friends} onRefresh={fresh.loadFeatures} />;
}
