/*
 * Turns what a person does in a room into requests of the Stay that here() gives at that moment.
 * Almost everything passes through act, which gives false and sends nothing when there is no Stay.
 * Where an act changes the person's own seat, a third argument works out their new fields.
 */
import type { RoomMember } from "../records";
import type { Stay } from "./stay";
import type { RoomWishes } from "./wishes";

/** What people do in the room that they are in. Each gives true when the server has accepted it. */
export function createActs(here: () => Stay | undefined) {
  const act: Stay["act"] = async (...deed) => (await here()?.act(...deed)) ?? false;
  const toSomebody = (action: string) => (userId: string) => act(action, { userId });
  const gotUp: Partial<RoomMember> = { seat: -1, muted: true, hand: 0 };

  return {
    setMic: async (on: boolean): Promise<boolean> => (await here()?.setMic(on)) ?? false,
    /** Without a seat, the server chooses one. */
    sit: (seat?: number) =>
      act<{ seat?: number }>("sit", { seat }, ({ seat: taken }, me) => {
        if (typeof taken !== "number") return undefined;
        // Moving from seat 1 to 3 leaves the microphone as it is; coming from -1, the person
        // starts muted and with the hand down.
        return me.seat >= 0 ? { seat: taken } : { seat: taken, muted: true, hand: 0 };
      }),
    stand(): Promise<boolean> {
      // The microphone goes first, whatever the server then answers.
      here()?.releaseMic();
      return act("stand", {}, () => gotUp);
    },
    hand: (on: boolean) => act("hand", { on }),

    approve: (userId: string, seat?: number) => act("approve", { userId, seat }),
    deny: toSomebody("deny"),
    bench: toSomebody("bench"),
    mute: toSomebody("mute"),
    unmute: toSomebody("unmute"),
    kick: toSomebody("kick"),
    ban: toSomebody("ban"),
    invite: toSomebody("invite"),
    setRole: (userId: string, role: "moderator" | "member") => act("role", { userId, role }),

    lock: (locked: boolean) => act("lock", { locked }),
    update: (wishes: RoomWishes) => act("update", wishes),
  };
}
