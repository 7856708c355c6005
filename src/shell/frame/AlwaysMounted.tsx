import { Suspense } from "react";
import { useLiveSocket } from "../../core/server/liveHooks";
import { useStore } from "../../core/store";
import { account, fresh, notify, place } from "../../state/app";
import { sheets } from "../../state/place/sheets";
import { arrivals } from "../app";
import {
  AssistLayer,
  CallOverlay,
  CallScreenPermissionPrompt,
  GroupCallPicker,
  ResidencePrompt,
  RoomPresenceBar,
} from "../screens";

/** The sheets that listen on every page of a signed-in account; a change of account mounts them afresh. */
export function SignedInLayers() {
  useLiveSocket(true);
  const friends = useStore(fresh, ({ social }) => social.friends);
  const onRoomsPage = useStore(place, ({ page }) => page === "voicerooms");
  const livesHere = useStore(account, ({ user }) => !user.site && Boolean(user.username));
  // One question after the other.
  const isAsked = useStore(sheets, ({ permissions }) => permissions);
  return (
    <Suspense>
      <GroupCallPicker friends={friends} />
      <CallOverlay friends={friends} onOpenDropChat={arrivals.onOpenDropChat} />
      <AssistLayer />
      <RoomPresenceBar onOpen={() => place.go("voicerooms")} onRoomsPage={onRoomsPage} />
      <CallScreenPermissionPrompt />
      <ResidencePrompt enabled={livesHere && !isAsked} notify={notify} />
    </Suspense>
  );
}
