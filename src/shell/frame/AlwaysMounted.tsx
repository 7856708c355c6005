import { useEffect, useState } from "react";
import { isNativeShell } from "../../core/native/shell";
import { untilCalm } from "../../core/painted";
import { isStaff } from "../../core/people/roles";
import { useLiveSocket } from "../../core/server/liveHooks";
import { useStore } from "../../core/store";
import { account, fresh, notify, place } from "../../state/app";
import { closeSheet, openSheet, sheets } from "../../state/place/sheets";
import { Late } from "../../ui/Late";
import { arrivals } from "../app";
import {
  AssistLayer,
  CallOverlay,
  CallScreenPermissionPrompt,
  GroupCallPicker,
  PermissionPrompt,
  ResidencePrompt,
  RoomPresenceBar,
  SiteDoor,
} from "../screens";

/** The sheets that listen on every page of a signed-in account; a change of account mounts them afresh. */
export function SignedInLayers() {
  useLiveSocket(true);
  const friends = useStore(fresh, ({ social }) => social.friends);
  const isCalm = useCalm();
  const onRoomsPage = useStore(place, ({ page }) => page === "voicerooms");
  const livesHere = useStore(account, ({ user }) => !user.site && Boolean(user.username));
  // One question after the other.
  const isAsked = useStore(sheets, ({ permissions }) => permissions);
  if (!isCalm) return null;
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
        <RoomPresenceBar onOpen={() => place.go("voicerooms")} onRoomsPage={onRoomsPage} />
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

/** The way to the staff's site: pressed in the settings, or asked for by the page's address. */
function AdminSite() {
  const isOpen = useStore(sheets, ({ adminSite }) => adminSite);
  const isWelcome = useStore(account, ({ user }) => isStaff({ role: user.role }));
  useEffect(() => {
    if (!isWelcome || isNativeShell() || new URLSearchParams(location.search).get("open") !== "admin") return;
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

/** The first page is drawn before the parts that only listen are fetched. */
function useCalm(): boolean {
  const [isCalm, setCalm] = useState(false);
  useEffect(() => void untilCalm().then(() => setCalm(true)), []);
  return isCalm;
}
