/*
 * Keeps one match between two seats on its way from "waiting" to "active" and "finished", or to
 * "cancelled" if someone leaves before it starts. The referee knows the rules; the room stores the
 * match it returns, without looking inside. Changes end in `changed`, which raises the version
 * and, while the match is active, asks the referee for a result. Whoever holds the room compares
 * versions to learn who needs a new state.
 */
import type { GameRoom } from "../../games/link";
import type { Moment, Referee, Seat } from "./referee";

interface Player {
  username: string;
  connected: boolean;
  left: boolean;
}

/** One online match between two players, as the server would hold it. */
export interface Room {
  readonly version: number;
  /** The room as the player in this seat may see it. */
  seenBy(seat: Seat, now: number): GameRoom;
  /** Takes a player in; the match starts when both are there. */
  join(seat: Seat, moment: Moment): void;
  /**
   * Throws if no match is active or the referee refuses the move; the version then stays the same.
   */
  move(seat: Seat, event: { type: string }, moment: Moment): void;
  tick(moment: Moment): void;
  connect(seat: Seat, connected: boolean): void;
  leave(seat: Seat): void;
}

const SEATS: Seat[] = [1, 2];

export function createRoom(referee: Referee, id: string, usernames: [string, string]): Room {
  const players = usernames.map((username): Player => ({ username, connected: false, left: false }));
  // Seats count from 1, the array from 0.
  const player = (seat: Seat) => players[seat - 1] as Player;
  let version = 0;
  let match: unknown;
  let result: GameRoom["result"] = null;
  let state = "waiting";

  const changed = () => {
    version += 1;
    // Asked only while active, so a forfeit's result is not replaced by the referee's.
    const entries = state === "active" && referee.result(match);
    if (!entries) return;
    state = "finished";
    result = { reason: "completed", players: entries };
  };

  return {
    get version() {
      return version;
    },
    seenBy: (seat, now) => ({
      id,
      gameId: referee.gameId,
      state,
      stateVersion: version,
      serverNow: now,
      mySeat: seat,
      players: SEATS.map((one) => ({
        seat: one,
        username: player(one).username,
        you: one === seat,
        status: player(one).left ? "left" : "joined",
        connected: player(one).connected,
      })),
      result,
      view: match === undefined ? null : referee.view(match, seat, now),
    }),
    join(seat, moment) {
      player(seat).connected = true;
      // Only a waiting room starts a match: a player who joins again after a reload finds the
      // running one.
      if (state === "waiting" && players.every(({ connected }) => connected)) {
        match = referee.start(moment);
        state = "active";
      }
      changed();
    },
    move(seat, event, moment) {
      if (state !== "active") throw new Error("The match is over.");
      // If the referee throws, nothing is assigned, and the old match stands.
      match = referee.move(match, seat, event, moment);
      changed();
    },
    tick(moment) {
      if (state !== "active") return;
      const next = referee.tick(match, moment);
      // Relies on the referee returning the very same object when nothing changed; a fresh copy
      // would raise the version on every tick.
      if (next === match) return;
      match = next;
      changed();
    },
    connect(seat, connected) {
      player(seat).connected = connected;
      changed();
    },
    leave(seat) {
      Object.assign(player(seat), { left: true, connected: false });
      if (state === "waiting") state = "cancelled";
      // The one who leaves loses with 0 xp, and the other wins 40, whatever the score. The state
      // is set before `changed` runs, which therefore doesn't ask the referee.
      if (state === "active") {
        state = "finished";
        result = {
          reason: "forfeit",
          players: SEATS.map((one) =>
            one === seat ? { seat: one, outcome: "loss", xp: 0 } : { seat: one, outcome: "win", xp: 40 },
          ),
        };
      }
      changed();
    },
  };
}
