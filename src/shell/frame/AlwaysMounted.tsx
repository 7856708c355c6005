import { Suspense } from "react";
import { useStore } from "../../core/store";
import { account, arrivals, fresh, notify, place } from "../app";
import {
  AssistLayer,
  CallOverlay,
  CallScreenPermissionPrompt,
  GroupCallPicker,
  ResidencePrompt,
  RoomPresenceBar,
} from "../screens";

/** The layers that listen on every page of a signed-in account; a change of account mounts them afresh. */
export function SignedInLayers() {
  const friends = useStore(fresh, ({ social }) => social.friends);
  const onRoomsPage = useStore(place, ({ page }) => page === "voicerooms");
  const livesHere = useStore(account, ({ user }) => !user.site && Boolean(user.username));
  return (
    <Suspense>
      <GroupCallPicker friends={friends} />
      <CallOverlay friends={friends} onOpenDropChat={arrivals.onOpenDropChat} />
      <AssistLayer />
      <RoomPresenceBar onOpen={() => place.go("voicerooms")} onRoomsPage={onRoomsPage} />
      <CallScreenPermissionPrompt />
      <ResidencePrompt enabled={livesHere} notify={notify} />
    </Suspense>
  );
}
