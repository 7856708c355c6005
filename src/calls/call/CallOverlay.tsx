import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { assistSession } from "../../assist/app";
import { isAssistLive } from "../../assist/session/record";
import type { AssistView } from "../../assist/session/view";
import { callsArePlaced } from "../../core/media";
import type { Person } from "../../core/records";
import { useStore, watch } from "../../core/store";
import { Layer } from "../../ui/layers";
import { calls } from "../app";
import { CallPanel } from "./CallPanel";
import { CallPill } from "./CallPill";
import { CallProblem } from "./CallProblem";
import { StuckCall } from "./StuckCall";
import { peerOf } from "./state";

/** Nobody stops a finger sooner that is on its way to a key. */
const REACTION_MS = 300;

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
  const isCovered = useRef(false);
  /** how often it had to come back from under something */
  const [risen, setRisen] = useState(0);
  // Whoever looks at the other one's screen has the call's pill above it.
  useEffect(() => watch(assistSession, isHelping, (_, before) => before === false && putAside(true)), []);
  // The other side may end it just as one presses "busy": that isn't meant for what lay below.
  const uncover = useEffectEvent(() => {
    if (!isSmall) document.body.animate({ pointerEvents: ["none", "none"] }, REACTION_MS);
  });
  useLayoutEffect(() => () => uncover(), []);
  const open = () => {
    if (isCovered.current) setRisen(risen + 1);
    isCovered.current = false;
    putAside(false);
  };
  return (
    <>
      <Layer
        key={risen}
        level="call"
        scope="call"
        fromAfar
        modal={!isSmall}
        onBack={isSmall ? undefined : () => putAside(isTalking)}
        onCovered={(isNow) => {
          isCovered.current = isNow;
        }}
      >
        <CallPanel
          isSmall={isSmall}
          friends={friends}
          onMinimise={() => putAside(true)}
          onOpenDropChat={onOpenDropChat}
        />
      </Layer>
      {isSmall && (
        <Layer level="seen" scope="call-pill">
          <CallPill onOpen={open} />
        </Layer>
      )}
    </>
  );
}

const isHelping = ({ session }: AssistView) => isAssistLive(session) && session.role === "helper";
