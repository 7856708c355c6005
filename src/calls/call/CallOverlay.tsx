import { useEffect, useState } from "react";
import { callsArePlaced } from "../../core/media";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { Layer } from "../../ui/layers";
import { calls } from "../app";
import { CallPanel } from "./CallPanel";
import { CallPill } from "./CallPill";
import { CallProblem } from "./CallProblem";
import { StuckCall } from "./StuckCall";
import { peerOf } from "./state";

interface CallOverlayProps {
  friends?: Person[];
  /** Opens the chat with a person, where a voice message may go on; false when it can't. */
  onOpenDropChat?: (personId: string) => boolean;
}

/** The call over everything else, and what is left to say when it has ended. */
export function CallOverlay({ friends = [], onOpenDropChat }: CallOverlayProps) {
  const peerId = useStore(calls, ({ state }) => peerOf(state)?.id);
  useEffect(() => calls.attend(), []);
  useEffect(callsArePlaced, []);
  return (
    <>
      {peerId !== undefined && <Call key={peerId} friends={friends} onOpenDropChat={onOpenDropChat} />}
      <CallProblem onOpenDropChat={onOpenDropChat} />
      <StuckCall />
    </>
  );
}

function Call({ friends, onOpenDropChat }: Required<Pick<CallOverlayProps, "friends">> & CallOverlayProps) {
  const [isPutAside, putAside] = useState(false);
  const isTalking = useStore(calls, ({ state }) => state.step === "talking");
  const isSmall = isPutAside && isTalking;
  // What fills the screen lies above every layer.
  useEffect(() => {
    if (document.fullscreenElement) void document.exitFullscreen();
  }, []);
  return (
    <Layer level="call" scope="call" fromAfar modal={!isSmall} onBack={isSmall ? undefined : () => putAside(isTalking)}>
      <CallPanel
        isSmall={isSmall}
        friends={friends}
        onMinimise={() => putAside(true)}
        onOpenDropChat={onOpenDropChat}
      />
      {isSmall && <CallPill onOpen={() => putAside(false)} />}
    </Layer>
  );
}
