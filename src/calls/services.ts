import type { AssistSessionHere } from "../assist/session/session";
import type { Device } from "../core/device";
import type { Undo } from "../core/events";
import { everyVisible } from "../core/everyVisible";
import { holdPage } from "../core/restart";
import type { Api } from "../core/server/server";
import type { Storage } from "../core/storage/storage";
import { watch } from "../core/store";
import type { createAudioOutput } from "../media/link/audioOutput";
import { createCallEndingQueue, ENDING_KEY } from "../media/link/endingQueue";
import { type CallsPhone, createCalls } from "./call/calls";
import { createInvitation } from "./rooms/invitation";
import { createRoomSession, type RoomSessionOptions } from "./rooms/session";

/** so often a phone in a call looks whether the other one has asked for help or offered it */
const LOOK_FOR_HELP_MS = 5_000;

interface CallServices {
  device: Device;
  api: Api;
  whileSignedIn: Storage["whileSignedIn"];
  latch: CallsPhone["latch"];
  allow: CallsPhone["allow"];
  watchSpeaking: RoomSessionOptions["watchSpeaking"];
  /** where the phone lets the app choose it */
  audioOutput?: ReturnType<typeof createAudioOutput> | undefined;
  /** remote help, which may begin in a call */
  help: Pick<AssistSessionHere, "discover" | "followCall">;
  /** Rings for somebody until it is undone. */
  ring(personId: string): Undo;
  /** Has the phone make itself felt. */
  buzz(): void;
}

/** The calls and voice rooms of one phone, on which one speaks in one place. */
export function createCallsAndRooms({ device, api, whileSignedIn, audioOutput, ...services }: CallServices) {
  const { allow, latch, watchSpeaking, help, ring, buzz } = services;
  const callEndingQueue = createCallEndingQueue(device, ENDING_KEY, (id) =>
    // It is carried out even while the page goes away.
    api("/calls", { action: "end", id }, { keepalive: true }),
  );
  const calls = createCalls({ device, api, endings: callEndingQueue, latch, allow });
  const roomSession = createRoomSession({ device, api, allow, playAloud: audioOutput?.playAloud, watchSpeaking });
  const groupCallInvitation = createInvitation({ device, session: roomSession, buzz });

  whileSignedIn(calls.start);
  whileSignedIn(roomSession.start);
  whileSignedIn(groupCallInvitation.start);

  let stopRinging: Undo | undefined;
  watch(
    calls,
    ({ state }) => (state.step === "ringing" ? state.call.peer.id : ""),
    (personId) => {
      stopRinging?.();
      stopRinging = personId ? ring(personId) : undefined;
    },
  );

  let letGo: Undo | undefined;
  watch(
    calls,
    ({ state }) => state.step === "idle",
    (isIdle) => {
      letGo?.();
      // A new start of the page would cut the call off.
      letGo = isIdle ? undefined : holdPage();
      // A call that was only declined leaves the room as it is.
      if (isIdle && !roomSession.get().room) audioOutput?.reset();
    },
  );

  let stopLooking: Undo | undefined;
  watch(
    calls,
    ({ state }) => (state.step === "talking" ? state.call.peer : undefined),
    (peer) => {
      stopLooking?.();
      stopLooking = peer && everyVisible(device, () => void help.discover(), LOOK_FOR_HELP_MS);
      help.followCall(peer && (peer.username ?? ""));
    },
  );

  const isInCall = () => !["idle", "ringing"].includes(calls.get().state.step);
  let endWay: Undo | undefined;
  watch(
    calls,
    // Before the server has agreed to it, a call may still go on in another page.
    ({ state }) => isInCall() && state.step !== "preparing",
    (isAgreed) => {
      endWay?.();
      endWay = isAgreed ? roomSession.makeWay(calls.hangUp) : undefined;
    },
  );
  watch(
    roomSession,
    ({ room }) => room !== null,
    (isInRoom) => isInRoom && isInCall() && calls.hangUp(),
  );

  return { calls, roomSession, groupCallInvitation };
}
