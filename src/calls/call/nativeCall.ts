/*
 * Keeps the phone's native side in step with the local call. A change of the shown call or of its
 * start runs `show`, which reports it as started or ended and restarts the regular alive notice.
 * In the other direction, a hang-up is compared with the current call before it takes effect.
 */
import type { Clock } from "../../core/device";
import type { Undo } from "../../core/events";
import type { createCallBridge } from "../../core/native/callBridge";
import { watch } from "../../core/store";
import type { Calls } from "./calls";
import { type CallView, callOf } from "./state";

const NATIVE_ALIVE_MS = 15_000;

/** Shows the phone's own side of the app which call goes on, and lets it hang up from there. */
export function showCallToPhone(
  calls: Pick<Calls, "get" | "subscribe" | "hangUp">,
  bridge: Pick<ReturnType<typeof createCallBridge>, "started" | "ended" | "alive" | "onAction">,
  clock: Clock,
): Undo {
  let stopBeating: Undo = () => {};

  /** What only rings here has a notification of its own. */
  const shown = ({ state }: CallView) => (state.step === "ringing" ? undefined : callOf(state));
  // Stays 0 until the call is talking, so that this step changes the watched key and reports the
  // call again with its start.
  const since = ({ state }: CallView) => (state.step === "talking" ? state.since : 0);

  function show(): void {
    const call = shown(calls.get());
    stopBeating();
    if (!call) return void bridge.ended();
    const { id: callId, peer, mode, incoming } = call;
    void bridge.started({ callId, name: peer.name, video: mode === "video", incoming, since: since(calls.get()) });
    stopBeating = clock.every(NATIVE_ALIVE_MS, () => void bridge.alive());
  }

  const undo = watch(calls, (view) => `${shown(view)?.id} ${since(view)}`, show);
  const listener = bridge.onAction((action, callId) => {
    if (action !== "hangup") return;
    // Asks `callOf` and not `shown`, so a call that still rings can be hung up too. An action
    // without an id means whichever call there is.
    const id = callOf(calls.get().state)?.id;
    if (id && (!callId || callId === id)) calls.hangUp();
    else void bridge.ended();
  });
  return () => {
    undo();
    listener.remove();
    stopBeating();
  };
}
