import { type ReactNode, Suspense, useEffect, useState } from "react";
import { untilPainted } from "../../core/painted";
import { useLiveSocket } from "../../core/server/liveHooks";
import { useStore } from "../../core/store";
import { account, fresh, notify, place } from "../../state/app";
import { sheets } from "../../state/place/sheets";
import { ErrorBoundary } from "../../ui/ErrorBoundary";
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
  const isPainted = usePainted();
  const onRoomsPage = useStore(place, ({ page }) => page === "voicerooms");
  const livesHere = useStore(account, ({ user }) => !user.site && Boolean(user.username));
  // One question after the other.
  const isAsked = useStore(sheets, ({ permissions }) => permissions);
  if (!isPainted) return null;
  return (
    <>
      <Apart scope="group-call">
        <GroupCallPicker friends={friends} />
      </Apart>
      <Apart scope="call">
        <CallOverlay friends={friends} onOpenDropChat={arrivals.onOpenDropChat} />
      </Apart>
      <Apart scope="assistance">
        <AssistLayer />
      </Apart>
      <Apart scope="room-bar">
        <RoomPresenceBar onOpen={() => place.go("voicerooms")} onRoomsPage={onRoomsPage} />
      </Apart>
      <Apart scope="call-permission">
        <CallScreenPermissionPrompt />
      </Apart>
      <Apart scope="residence">
        <ResidencePrompt enabled={livesHere && !isAsked} notify={notify} />
      </Apart>
    </>
  );
}

/** The first page is drawn before the parts that only listen are fetched. */
function usePainted(): boolean {
  const [isPainted, setPainted] = useState(false);
  useEffect(() => void untilPainted().then(() => setPainted(true)), []);
  return isPainted;
}

/** Each arrives by itself, and what fails takes no other with it. */
function Apart({ scope, children }: { scope: string; children: ReactNode }) {
  return (
    <ErrorBoundary scope={scope} variant="layer">
      <Suspense>{children}</Suspense>
    </ErrorBoundary>
  );
}
