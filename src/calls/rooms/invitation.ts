import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import type { LiveEvent } from "../../core/records";
import type { Ending } from "../../core/storage/session";
import { createStore, watch } from "../../core/store";
import type { RoomSession } from "./session";

export const GROUP_CALL_INVITE_MS = 45_000;
const LONGEST_NAME = 40;

export interface GroupCallInvite {
  /** of the call's room */
  id: string;
  /** who calls */
  name: string;
  /** the title, where it is a voice room */
  room?: string | undefined;
}

export function parseGroupCallInvite(event: LiveEvent): GroupCallInvite | undefined {
  if (event.t !== "groupcall") return undefined;
  return { id: event.id, name: event.name.trim().slice(0, LONGEST_NAME) || "صديقك", room: event.room };
}

interface InvitationOptions {
  device: Pick<Device, "clock" | "events">;
  session: Pick<RoomSession, "get" | "subscribe" | "refreshList">;
  /** Has the phone make itself felt. */
  buzz(): void;
}

/** The group call or room that a friend waits in, as long as it is worth showing. */
export function createInvitation({ device: { clock, events }, session, buzz }: InvitationOptions) {
  const invitation = createStore<GroupCallInvite | undefined>(undefined);
  let stopWaiting: Undo = () => {};

  function dismiss(): void {
    stopWaiting();
    invitation.set(undefined);
  }

  function hear(event: LiveEvent): void {
    // The person may have followed it on another phone. A room here says so itself, and has such news all the time.
    if (event.t === "rooms" && invitation.get() && !session.get().room) void session.refreshList();
    const invite = parseGroupCallInvite(event);
    if (!invite || invite.id === session.get().room?.id) return;
    dismiss();
    invitation.set(invite);
    stopWaiting = clock.after(GROUP_CALL_INVITE_MS, dismiss);
    buzz();
    void session.refreshList();
  }

  return {
    get: invitation.get,
    subscribe: invitation.subscribe,
    dismiss,
    start(_account: string): Ending {
      return undoAll([
        events.listen("live", hear),
        watch(
          session,
          ({ room, mine }) => room?.id ?? mine,
          (id) => id && id === invitation.get()?.id && dismiss(),
        ),
        dismiss,
      ]);
    },
  };
}
