/*
 * Lays out what a person can do in the storm of rooms, how often, and when it is possible. The
 * storm keeps the deeds whose `when` agrees, draws one by its `share` and runs it on a page. Deeds
 * that lead into or out of a room also keep the marks in `outside`, by which the storm notices a
 * page that is put back into a room it left. These marks have to be set before the request goes
 * out, while the view still shows the old room.
 */
import { roomActionsFor } from "../../src/calls/rooms/seats";
import type { RoomWishes } from "../../src/calls/rooms/wishes";
import { openRooms, roomWith } from "../server/endpoints/rooms/room";
import { HOUR_MS } from "../server/spans";
import type { createSimulatedTown } from "../sim/town";
import type { Guest } from "./roomsPhone";

export interface RoomsStage {
  town: ReturnType<typeof createSimulatedTown>;
  random(): number;
  pick<Item>(items: readonly Item[]): Item;
  people: readonly Guest[];
  /** phones that never come back */
  dead: Set<Guest>;
  /** the pages whose person has gone out and not in again, and those that have left a room, with its id */
  outside: Set<string>;
}

/** The pages in which somebody uses the app. */
export const pagesOf = ({ people, dead }: RoomsStage, id: string) =>
  people.filter((page) => page.id === id && !dead.has(page));

interface Deed {
  /** how often, beside all else that the person could do */
  share: number;
  /** whether it makes sense now */
  when?(person: Guest): boolean;
  /**
   * The storm doesn't wait for the result, so other deeds may come before this one is through.
   */
  run(person: Guest): unknown;
}

const isSignedIn = (person: Guest) => person.isSignedIn();
const isIn = ({ view }: Guest) => view.me !== null;
const isOut = (person: Guest) => isSignedIn(person) && !person.view.room && !person.view.busy;
const isCalled = ({ calls }: Guest) => calls.get().state.step === "ringing";
/**
 * A call that rings or is being prepared may stand beside a room; from the next step on the storm
 * counts both together as wrong.
 */
export const isInCall = ({ calls }: Guest) => !["idle", "ringing", "preparing"].includes(calls.get().state.step);
const isOwner = ({ view }: Guest) => view.me?.role === "owner";
const others = ({ view }: Guest) => view.members.filter(({ id }) => id !== view.me?.id);
/**
 * One pair for each action allowed on each other member, so `pick` draws evenly among the pairs.
 * Without any right the list is empty, and `moderate` must not run.
 */
const actions = (person: Guest) =>
  others(person).flatMap((target) => roomActionsFor(person.view.me, target).map((action) => [action, target] as const));

/** What may happen to somebody at any time. */
export function createRoomsDeeds(stage: RoomsStage): Record<string, Deed> {
  const { town, random, pick, people, dead, outside } = stage;
  // Read from the server at each call, so somebody can join a room that the own list doesn't show
  // yet.
  const rooms = () => [...openRooms(town.server.state).values()];
  const wishes = (): RoomWishes => ({
    title: "غرفة",
    topic: "",
    privacy: "public",
    micPolicy: pick(["free", "free", "request"]),
    seats: 2 + Math.floor(random() * 7),
  });

  // Clears the marks on all living pages of the account, but just for this room. Whoever left `a`
  // and joins `b` loses the bare mark and that of `b`; the one of `a` stays, so turning up there
  // is still wrong.
  function goIn({ id }: Guest, room?: string): void {
    for (const { name } of pagesOf(stage, id)) {
      outside.delete(name);
      outside.delete(`${name} ${room}`);
    }
  }
  /** `isOnTheWay`: the person was not in yet, and whichever page is in a room stays there. */
  function goOut(person: Guest, isOnTheWay = false): void {
    // Null when the page is in no room; then the bare name is the mark that counts.
    const room = person.view.room?.id;
    for (const page of pagesOf(stage, person.id)) {
      const { name, view } = page;
      // The other page may be in a room, though it has no news of it yet, or on its way into one.
      const isReopened = isOnTheWay && !view.listLoaded;
      // Another page that is in a room or on its way stays unmarked, since this person's leaving
      // doesn't forbid it to be there.
      if (page !== person && (view.mine || view.busy || isReopened)) continue;
      // It asked to be let in, was, and the answer got lost: it goes in when it hears of it.
      if (!view.mine && !view.busy && roomWith(town.server.state, person.id)) continue;
      // The bare name forbids every room until the person goes in somewhere, the one with the id
      // forbids this room until it is entered again.
      outside.add(name);
      outside.add(`${name} ${room}`);
    }
  }
  function moderate(person: Guest): unknown {
    const [action, { id }] = pick(actions(person));
    const session = person.rooms;
    // The two roles go through `setRole`; any other action is itself the name of a method of the
    // session.
    return action === "moderator" || action === "member" ? session.setRole(id, action) : session[action](id);
  }
  const askServer = ({ id }: Guest, action: string) =>
    town.server.control({
      call: { as: id.replace("user-", ""), path: "/social", body: { action, target: pick(people).id } },
    });

  return {
    "opens a room": {
      share: 5,
      when: (person) => isOut(person) && rooms().length < 2,
      run(person) {
        goIn(person);
        return person.rooms.create(wishes());
      },
    },
    joins: {
      share: 200,
      // `pick` needs a room to choose from. With a share of 200 this outweighs the other deeds, so
      // who is out soon goes in.
      when: (person) => isOut(person) && rooms().length > 0,
      run(person) {
        const { id } = pick(rooms());
        goIn(person, id);
        return person.rooms.join(id);
      },
    },
    "calls a group": {
      share: 2,
      when: isOut,
      // The first seven are called whoever calls, so the caller can be among them.
      run(person) {
        goIn(person);
        return person.rooms.startGroupCall(people.slice(0, 7).map(({ id }) => id));
      },
    },
    "looks at the list": { share: 5, run: ({ rooms }) => rooms.refreshList() },
    leaves: {
      share: 8,
      when: isIn,
      run(person) {
        // Before `leave`, because `goOut` takes the room's id from the view.
        goOut(person);
        return person.rooms.leave();
      },
    },
    "gives up": {
      share: 40,
      when: ({ view }) => view.busy,
      run(person) {
        // The answer to the request to go in may still come, and must not bring the person in
        // after this.
        goOut(person, true);
        return person.rooms.leave();
      },
    },
    "calls somebody": {
      share: 3,
      when: isSignedIn,
      run(person) {
        // A call takes its caller out of the room, just as answering one does.
        goOut(person);
        person.phone.device.events.emit("voice-call", { id: pick(people).id, name: "", mode: "audio" });
      },
    },
    answers: {
      share: 30,
      when: isCalled,
      run(person) {
        goOut(person);
        return person.calls.answerCall();
      },
    },
    "hangs up": { share: 20, when: isInCall, run: ({ calls }) => calls.hangUp() },
    "signs out": {
      share: 2,
      when: isSignedIn,
      run(person) {
        // Marked while the account is still signed in. Being signed out elsewhere sets no mark, so
        // coming back into the room after that is allowed.
        goOut(person);
        return person.signOut();
      },
    },
    "is signed out elsewhere": { share: 2, run: ({ phone }) => phone.signIn(undefined) },
    "signs in": { share: 8, run: ({ phone, id }) => phone.signIn(id) },

    "sits down": { share: 40, when: isIn, run: ({ rooms }) => rooms.sit(random() < 0.5 ? undefined : pick([1, 2, 3])) },
    "stands up": { share: 8, when: isIn, run: ({ rooms }) => rooms.stand() },
    "raises a hand": { share: 10, when: isIn, run: ({ rooms }) => rooms.hand(random() < 0.7) },
    "opens the microphone": { share: 60, when: isIn, run: ({ rooms }) => rooms.setMic(true) },
    "closes the microphone": { share: 15, when: isIn, run: ({ rooms }) => rooms.setMic(false) },
    "hushes everything": { share: 3, run: ({ phone }) => phone.device.events.emit("audio-playing", null) },
    "loses the microphone": { share: 3, run: ({ phone }) => phone.take("microphone") },
    "moderates somebody": { share: 40, when: (person) => actions(person).length > 0, run: moderate },
    "changes the room": {
      share: 3,
      when: isOwner,
      run: ({ rooms }) => (random() < 0.5 ? rooms.update(wishes()) : rooms.lock(random() < 0.3)),
    },
    "closes the room": { share: 1, when: isOwner, run: ({ rooms }) => rooms.close() },
    "gives a gift": {
      share: 20,
      when: (person) => others(person).length > 0,
      run: (person) => person.give(pick(others(person)).id),
    },
    blocks: { share: 3, run: (person) => askServer(person, "block") },
    "is friends again": { share: 2, run: (person) => askServer(person, "unblock") },
    "tries again": { share: 4, when: isIn, run: ({ rooms }) => rooms.reconnect() },

    "is killed": {
      share: 5,
      run(person) {
        // Opened anew, it may go on where another page was, or was on its way to when the answer was lost.
        const others = pagesOf(stage, person.id).filter((page) => page !== person);
        // Just the bare mark goes; those with a room's id stay.
        if (others.some(({ name }) => !outside.has(name))) outside.delete(person.name);
        person.reload();
      },
    },
    "is switched off": {
      share: 1,
      // At least two pages stay alive: of three, one can be switched off, and of two none.
      when: () => dead.size < people.length - 2,
      run(person) {
        // `pagesOf` leaves the page out from here on, and it is the phone that reloads, not the
        // person's app.
        dead.add(person);
        person.phone.reload();
      },
    },
    "finds or loses the network": { share: 14, run: ({ phone }) => phone.changeWeather({ online: random() < 0.8 }) },
    "changes the network": {
      share: 5,
      run: ({ phone }) => phone.changeWeather({ network: pick(["wifi", "cellular"]) }),
    },
    "loses every connection": { share: 3, run: () => town.server.control({ dropSockets: true }) },
    "turns the phone on or off": { share: 6, run: ({ phone }) => phone.show(random() < 0.7) },
    "turns the clock": { share: 2, run: ({ phone }) => phone.turnClock((random() - 0.5) * 4 * HOUR_MS) },
    "touches the page": { share: 8, run: ({ phone }) => phone.touch() },
  };
}
