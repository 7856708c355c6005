/*
 * Plays one random story of people who watch films together and gives what went wrong as text. The
 * host opens the room, guests join one per round, and in each round one person does something or
 * has something happen to their phone. After every 25 rounds the weather clears, everybody is
 * brought back, and films, silence and moves of the room are checked against what the server
 * holds. If all is well, the host's own wishes are tried on a slow line. The first act with
 * problems ends the story; after three without any, the host closes the room and the guests must
 * be told.
 */
import { roomPosition } from "../../src/watch/rooms/view";
import { watchRooms } from "../server/endpoints/watch";
import { MINUTE_MS } from "../server/spans";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm, type Weather } from "../sim/weather";
import { createWatcher, SECONDS, type Watcher } from "./watchPhone";

const NAMES = ["sara", "ahmad", "layla", "omar"];
const ACTS = 3;
const ROUNDS = 25;
const LONGEST_PAUSE_MS = 6_000;
/** a request of which nothing is heard again, and a few answers */
const CALM_MS = 45_000;
const QUIET_MS = 20_000;
/** nobody knows exactly how long an answer was on its way */
const SLACK = 0.1;
const slow: Weather = { ...fair, delay: [50, 1_500] };

interface Deed {
  /** how often, beside all else that may happen */
  share: number;
  when?(person: Watcher): boolean;
  /**
   * Nobody waits for what it returns: the story goes on while the deed is still under way.
   */
  run(person: Watcher): unknown;
}

/**
 * Up to four people watch films in a room while their phones, their network and the server do what they like. Gives what
 * went wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const town = createSimulatedTown({ seed, people: NAMES });
  const random = seededRandom(seed ^ 0x2545f491);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  // Between two and four people: seed 7 gives 2 + 1, so three.
  const people = NAMES.slice(0, 2 + (seed % 3)).map((name) =>
    createWatcher(town, name, { weather: random() < 0.5 ? storm : fair }),
  );
  const [host, ...guests] = people as [Watcher, ...Watcher[]];
  /** touches nothing: whatever happens to that phone, it never moves the room */
  const onlooker = people[2];
  /** who may fail to tell the others anything */
  const rough = new Set(people);
  // Read anew from the server at each call, as the room's film and playback change. It is
  // undefined until a room exists.
  const room = () => [...watchRooms(town.server.state).values()][0];
  const join = ({ together }: Watcher) => together.join(room()?.token ?? "").catch(() => {});
  const comeBack = ({ together }: Watcher) => together.pick(together.get().roomId);
  const say = ({ name }: Watcher, news: string) =>
    tell(`${new Date(town.clock.now()).toISOString().slice(11, 23)} ${name} ${news}`);
  // Shared by everybody, so that each film put on gets a number of its own.
  let films = 0;

  const isRunning = ({ film }: Watcher) => film?.paused === false;
  const isReady = ({ film }: Watcher) => (film?.duration ?? 0) > 0;
  const isEnding = ({ film }: Watcher) => film?.ended === false && film.currentTime > SECONDS - 1;
  const isIn = ({ together }: Watcher) => together.get().roomId !== "";
  // Silence is wanted only if the film ran in step with a playing room and no pause of this
  // person's is pending. That has to be read before the film is paused, or it would never seem to
  // run.
  function hush(person: Watcher, medium: object | null): void {
    const { state } = person.together.get().playback;
    person.fallSilent(isRunning(person) && person.isInStep() && state === "playing" && !person.isPausing());
    person.phone.device.events.emit("audio-playing", medium);
    person.film?.pause();
  }
  /** Who watches with one other isn't left behind. */
  function call(person: Watcher): void {
    // In so small a room the call may pause the film for both, so that move has a reason. In a
    // larger room none is counted, and a move would be reported.
    if ((person.together.get().room?.memberCount ?? 0) <= 2) person.count.reasons++;
    hush(person, null);
  }
  /** The system pauses what nobody sees, and may let it go on later. */
  function hide(person: Watcher): void {
    const { phone, film } = person;
    // Has to be read before the pause below, after which it would be false.
    const wasRunning = isRunning(person);
    phone.show(false);
    film?.pause();
    phone.device.clock.after(random() * 20_000, () => {
      phone.show(true);
      if (wasRunning && random() < 0.5) void film?.play().catch(() => {});
    });
  }
  // The touch comes first, because it lets the film play and ends the demand for silence before
  // the deed itself runs.
  function press(person: Watcher, run: () => void): void {
    person.press();
    run();
  }
  const seek = (person: Watcher, to: number) => press(person, () => person.seek(to));

  /** What somebody does who looks at the phone. */
  const deeds: Record<string, Deed> = {
    "puts on a film": { share: 6, run: (person) => press(person, () => person.open(++films)) },
    "plays a list": {
      share: 3,
      run: (person) => press(person, () => person.open(++films, [++films, ++films, ++films])),
    },
    "uploads a film": { share: 2, when: isIn, run: (person) => person.shareFile(`${++films}.webm`) },
    plays: {
      share: 16,
      // At its very end it plays for no moment that one could notice.
      when: (person) => isReady(person) && !isRunning(person) && !isEnding(person),
      run: (person) => press(person, person.play),
    },
    pauses: {
      share: 8,
      when: isRunning,
      run(person) {
        // Whoever can't tell the others has silence all the same.
        if (rough.has(person)) person.fallSilent(false);
        person.pause();
      },
    },
    seeks: { share: 10, when: isReady, run: (person) => seek(person, random() * SECONDS) },
    "seeks near the end": { share: 5, when: isReady, run: (person) => seek(person, SECONDS - random() * 8) },
    "seeks while another one does": {
      share: 4,
      when: isReady,
      run() {
        // All of them seek at the same moment, each to another place, so the room has to settle on
        // one.
        for (const one of people.filter(isReady)) if (one !== onlooker) seek(one, random() * SECONDS);
      },
    },
    "loads the film anew": { share: 3, when: isReady, run: (person) => press(person, person.reload) },

    "watches something alone": { share: 2, run: (person) => press(person, () => person.openAlone(++films)) },
    "closes the player": { share: 1, run: (person) => person.closePlayer() },
    "refuses the next film": { share: 1, run: (person) => person.refuseNext(true) },
    "comes back to the room's film": {
      share: 8,
      when: (person) => isIn(person) && !person.isInStep(),
      run: (person) => press(person, () => comeBack(person)),
    },
    leaves: { share: 2, when: isIn, run: ({ together }) => together.leave() },
    joins: { share: 20, when: (person) => !isIn(person), run: (person) => press(person, () => void join(person)) },
  };
  /** What happens to a phone. */
  const fates: Record<string, Deed> = {
    "is called": { share: 3, run: call },
    "hears a voice message": { share: 3, run: (person) => hush(person, {}) },
    "looks at another app": { share: 4, when: ({ phone }) => phone.device.page.visible(), run: hide },
    "turns the clock": { share: 3, run: ({ phone }) => phone.turnClock((random() - 0.5) * 20 * MINUTE_MS) },
    "has other weather": {
      share: 5,
      run(person) {
        const weather = pick([fair, storm]);
        const online = random() < 0.9;
        person.phone.changeWeather({ ...weather, online });
        if (!isRunning(person)) person.fallSilent(false);
        // Only fair weather with a connection takes somebody off the list; a storm, or being
        // offline, puts them on it.
        rough[weather === fair && online ? "delete" : "add"](person);
      },
    },
    "waits for the line": { share: 5, run: (person) => person.stall(random() * 8_000) },
  };

  // Compares one phone with the room on the server: first which film is on, then how far it is,
  // and last whether it runs. It gives one trouble at most, as the later questions mean little
  // once an earlier one fails.
  function troublesOf({ name, film, medium, together, bound }: Watcher): string[] {
    const { media, playback } = room() ?? {};
    if (!media || !playback) return [];
    const wanted = media.fileId ? media.title : media.url;
    if (medium !== wanted) return [`${name} sees ${medium}, and the room ${wanted}`];
    if (!film) return [`${name} sees no film`];
    // It can't go anywhere but to its start.
    if (film.seekable.end(0) === 0) return [];
    if (together.get().error) return [`${name} is told: ${together.get().error}`];
    // Held at the film's end, so a room that has run on to 612 seconds counts as 600.
    const at = Math.min(SECONDS, roomPosition(playback, town.clock.now()));
    // What is over goes on from its start, and may stand there already.
    if (at === SECONDS && film.paused && film.currentTime < bound()) return [];
    const apart = Math.abs(film.currentTime - at);
    if (apart > bound() + SLACK) return [`${name} is ${apart.toFixed(1)} seconds off`];
    // So near the end one film may be over while the other still runs. With a bound of 1.5 this
    // holds from 598.4 seconds on.
    if (at > SECONDS - bound() - SLACK) return [];
    const shouldRun = playback.state === "playing";
    return film.paused === shouldRun ? [`${name} is ${film.paused ? "paused" : "running"} alone`] : [];
  }

  /** Films end meanwhile, and lists go on. */
  async function waitForQuiet(): Promise<void> {
    // Nothing has moved the room for 20 seconds, and a playing film has more than ten left, so
    // none ends during the check. Put at 560 and left for 25 seconds it stands at 585, which will
    // do; after 31 seconds it won't.
    const isQuiet = () => {
      const { state, position, updatedAt } = room()?.playback ?? { state: "paused", position: 0, updatedAt: 0 };
      const age = town.clock.now() - updatedAt;
      return age > QUIET_MS && (state === "paused" || position + age / 1_000 < SECONDS - 10);
    };
    // Waits a minute at most, and the story goes on even if the room is still not quiet.
    for (let tries = 0; tries < 12 && !isQuiet(); tries++) await town.advance(5_000);
  }

  /** On a slow line, what a person does to the film stays done, and everybody has it soon. */
  async function tryWishes(person: Watcher): Promise<string[]> {
    const { name, film, phone, isInStep } = person;
    // From the first half, the 100 seconds added below lead to 400 at most, far from the end.
    const isTried = isInStep() && film && film.seekable.end(0) > 0 && film.currentTime < SECONDS / 2;
    if (!isTried || person.bound() > 1.5) return [];
    phone.changeWeather(slow);
    const troubles = new Set<string>();
    const to = film.currentTime + 100;
    // A drag in three quick seeks: from 200 it goes to 220, 260 and 300, and the last one has to
    // win.
    for (const drag of [20, 60, 100]) {
      person.seek(to - 100 + drag);
      await town.advance(random() * 200);
    }
    await town.advance(LONGEST_PAUSE_MS);
    // Both values are read before the loop starts. A running film is paused and then played, a
    // paused one played and then paused.
    for (const isPaused of [!film.paused, film.paused]) {
      press(person, isPaused ? person.pause : person.play);
      // Looks again and again at uneven moments, so that a late answer which undoes the wish only
      // briefly is noticed too.
      for (let half = 0; half < 14; half++) {
        await town.advance(500 * random() + 100);
        if (film.paused !== isPaused) troubles.add(`what ${name} does to the film is undone`);
      }
      await town.advance(2_000);
      if ((room()?.playback.state === "paused") !== isPaused) troubles.add(`the room doesn't hear ${name}`);
    }
    // The film may have run on for about 27 seconds since the last seek, so 30 is no trouble,
    // while a return to the old place is 100 off.
    if (Math.abs(film.currentTime - to) > 30) troubles.add(`${name} is back at ${film.currentTime}, and not at ${to}`);
    // Passes over the numbers whose links lead to YouTube or TikTok: after 6 comes 8.
    do films++;
    while (films % 4 === 3);
    press(person, () => person.open(films));
    await town.advance(2 * LONGEST_PAUSE_MS);
    if (room()?.playback.state === "paused") troubles.add(`what ${name} puts on doesn't play`);
    phone.changeWeather(fair);
    await town.advance(LONGEST_PAUSE_MS);
    call(person);
    await town.advance(LONGEST_PAUSE_MS);
    if ((room()?.playback.state === "paused") !== people.length <= 2)
      troubles.add(`a room of ${people.length} ${people.length > 2 ? "stops" : "goes on"} while ${name} is called`);
    // Ends the silence after the call, so that the host doesn't go into the next act with a paused
    // film.
    press(person, person.play);
    await town.advance(LONGEST_PAUSE_MS);
    return [...troubles];
  }

  for (const { phone } of people) phone.turnClock((random() - 0.5) * 20 * MINUTE_MS);
  // Creating may fail in a storm, so it is tried again until the server has a room.
  while (!room()) {
    void host.together.create("سهرة").catch(() => {});
    await town.advance(10_000);
  }
  host.press();
  for (const round of Array(ACTS * ROUNDS).keys()) {
    const late = guests[round];
    if (late) {
      late.press();
      say(late, "joins");
      void join(late);
    }
    const person = pick(people);
    // The onlooker, and whoever has the phone hidden, does nothing, but fates still reach them. Of
    // two people neither is the onlooker.
    const isActive = person !== onlooker && person.phone.device.page.visible();
    const all = isActive ? { ...deeds, ...fates } : fates;
    const possible = Object.entries(all).filter(([, { when }]) => !when || when(person));
    // Each name stands in the list as often as its share, so "plays" with 16 is drawn twice as
    // often as "pauses" with 8.
    const name = pick(possible.flatMap(([deed, { share }]) => Array<string>(share).fill(deed)));
    say(person, name);
    void all[name]?.run(person);
    await town.advance(Math.ceil(random() * LONGEST_PAUSE_MS));
    // Only rounds 24, 49 and 74 go on to the check.
    if (round % ROUNDS < ROUNDS - 1) continue;

    // The weather clears, and whoever has gone comes back. Whose phone is silent by itself needs one press.
    for (const { phone, refuseNext } of people) {
      phone.changeWeather(fair);
      rough.clear();
      phone.show(true);
      refuseNext(false);
    }
    await town.advance(CALM_MS);
    // Joining comes before coming back to the film, which needs the room that one is in.
    for (const person of people) if (!isIn(person)) press(person, () => void join(person));
    await town.advance(5_000);
    for (const person of people) if (!person.isInStep()) press(person, () => comeBack(person));
    await town.advance(CALM_MS);
    await waitForQuiet();
    // Whoever is silent is left out here, as their film rightly stands still. After one press they
    // are checked with all the others.
    const problems = people.flatMap((person) => (person.isSilent() ? [] : troublesOf(person)));
    for (const person of people) {
      if (!person.isSilent()) continue;
      say(person, "comes back with one press");
      press(person, person.play);
    }
    await town.advance(QUIET_MS);
    await waitForQuiet();
    problems.push(...people.flatMap(troublesOf));
    // Both counts run through the whole story. A reason without a move is fine, but a move beyond
    // the reasons is one that the phone made by itself.
    for (const { name, count } of people)
      if (count.moves > count.reasons)
        problems.push(`${name} has moved the room ${count.moves} times, with ${count.reasons} reasons`);
    for (const { name, noises } of people) if (noises() > 0) problems.push(`${name} wanted silence`);
    if (problems.length === 0) problems.push(...(await tryWishes(host)));
    // The same trouble may be found before and after the press, and is told once.
    if (problems.length > 0) return [...new Set(problems)];
  }

  void host.together.close();
  await town.advance(10_000);
  return guests.flatMap(({ name, together }) => (together.get().error ? [] : `${name} isn't told of the end`));
}
