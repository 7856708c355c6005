/*
 * Draws the layers that must be ready on whatever page is in front: call, permission and room
 * prompts, the assistant, and the door to the staff's site. Each one is fetched on its own and
 * sits in its own Late, so they arrive independently of one another. What they need to know is
 * read from the stores and passed down as props. The sheets store joins them to the rest of the
 * shell: its permissions flag holds back the residence question, and its adminSite flag opens the
 * staff's door.
 */
import { type ComponentType, useEffect } from "react";
import { device } from "../../core/app";
import { isNativeShell } from "../../core/native/shell";
import { untilHad } from "../../core/parts";
import { isStaff } from "../../core/people/roles";
import { useStore } from "../../core/store";
import { withTexts } from "../../settings/language/translator";
import { account, fresh, notify, place } from "../../state/app";
import { closeSheet, openSheet, sheets } from "../../state/place/sheets";
import { Late } from "../../ui/Late";
import { lazyScreen } from "../../ui/lazy";
import { arrivals, makeWay } from "../app";
import { usePreloading } from "./preloading";

/** Nobody opens these, so nobody would ask again for one that was lost: a call would never ring. */
const lazyLayer = <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  lazyScreen(() => untilHad(device.clock, load));

/**
 * These are made once, outside any component: React tells components apart by identity, so one
 * made during a render would be mounted anew at each render.
 */
const AssistLayer = lazyLayer(async () => (await import("../../assist/screens/AssistLayer")).AssistLayer);
const CallOverlay = lazyLayer(async () => (await import("../../calls/call/CallOverlay")).CallOverlay);
const CallScreenPermissionPrompt = lazyLayer(
  async () => (await import("../../calls/call/CallScreenPermissionPrompt")).CallScreenPermissionPrompt,
);
const GroupCallPicker = lazyLayer(async () => (await import("../../calls/rooms/GroupCallPicker")).GroupCallPicker);
const PermissionPrompt = lazyLayer(
  async () => (await import("../../settings/permissions/PermissionPrompt")).PermissionPrompt,
);
const ResidencePrompt = lazyLayer(async () => (await import("../../people/profile/ResidencePrompt")).ResidencePrompt);
const RoomPresenceBar = lazyLayer(async () => (await import("../../calls/rooms/RoomPresenceBar")).RoomPresenceBar);
/**
 * Drawn only while the adminSite sheet is open, unlike the layers above, and so made with plain
 * lazyScreen.
 */
const SiteDoor = lazyScreen(withTexts("staff", async () => (await import("../../admin/panel/SiteDoor")).SiteDoor));

/** The sheets that listen on every page of a signed-in account; a change of account mounts them afresh. */
export function SignedInLayers() {
  usePreloading();
  const friends = useStore(fresh, ({ social }) => social.friends);
  const onRoomsPage = useStore(place, ({ page }) => page === "voicerooms");
  // True for an account that has a username and whose user.site is not set; without a username the
  // residence question stays disabled.
  const livesHere = useStore(account, ({ user }) => !user.site && Boolean(user.username));
  // One question after the other.
  const isAsked = useStore(sheets, ({ permissions }) => permissions);
  return (
    <>
      <Late scope="permission">
        <PermissionPrompt />
      </Late>
      <Late scope="group-call">
        <GroupCallPicker friends={friends} />
      </Late>
      <Late scope="call">
        <CallOverlay friends={friends} onOpenDropChat={arrivals.onOpenDropChat} />
      </Late>
      <Late scope="assistance">
        <AssistLayer />
      </Late>
      <Late scope="room-bar">
        <RoomPresenceBar onOpen={openRooms} onRoomsPage={onRoomsPage} />
      </Late>
      <Late scope="call-permission">
        <CallScreenPermissionPrompt />
      </Late>
      <AdminSite />
      <Late scope="residence">
        <ResidencePrompt enabled={livesHere && !isAsked} notify={notify} />
      </Late>
    </>
  );
}

function openRooms() {
  makeWay();
  place.go("voicerooms");
}

/** The way to the staff's site: pressed in the settings, or asked for by the page's address. */
function AdminSite() {
  const isOpen = useStore(sheets, ({ adminSite }) => adminSite);
  const isWelcome = useStore(account, ({ user }) => isStaff({ role: user.role }));
  // Runs again when isWelcome changes, so a role that becomes known after the first draw still
  // honours the address.
  useEffect(() => {
    if (!isWelcome || isNativeShell() || new URLSearchParams(location.search).get("open") !== "admin") return;
    // With "?open=admin" the address becomes plain "/app", so a reload doesn't open the site
    // again. Replacing adds no step to the history and keeps the state of the present one.
    history.replaceState(history.state, "", "/app");
    openSheet({ adminSite: true });
  }, [isWelcome]);
  return (
    isOpen && (
      <Late scope="admin-site">
        <SiteDoor onClose={() => closeSheet("adminSite")} />
      </Late>
    )
  );
}
