import { roomPosition } from "../../src/watch/rooms/view";
import { watchRooms } from "../server/endpoints/watch";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm } from "../sim/weather";
import { createWatcher, SECONDS, type Watcher } from "./watchPhone";

const NAMES = ["sara", "ahmad", "layla", "omar"];
const ROUNDS = 60;
const LONGEST_PAUSE_MS = 6_000;
/** a request of which nothing is heard again, and a few polls */
const CALM_MS = 60_000;
/** so far two phones may be apart, in seconds */
const BOUND = 1.5;

interface Deed {
  /** how often, beside all else that the person could do */
  share: number;
  when?(person: Watcher): boolean;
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
  const people = NAMES.slice(0, 2 + (seed % 3)).map((name) => createWatcher(town, name));
  const [host, ...guests] = people as [Watcher, ...Watcher[]];
  /** only watches: whatever happens to that phone, it never moves the room */
  const silent = guests.at(-1);
  /** paused by their phones alone */
  const away = new Set<Watcher>();
  const room = () => [...watchRooms(town.server.state).values()][0];
  const say = ({ name }: Watcher, news: string) =>
    tell(`${new Date(town.clock.now()).toISOString().slice(11, 23)} ${name} ${news}`);

  const isRunning = ({ film }: Watcher) => film?.paused === false;
  const isReady = ({ film, together }: Watcher) => together.get().filmId !== "" && (film?.duration ?? 0) > 0;
  function hush(person: Watcher): void {
    if (isRunning(person)) away.add(person);
    person.film?.pause();
  }

  /** What a person wants for everybody. */
  const wishes: Record<string, Deed> = {
    "puts on a film": { share: 6, run: (person) => person.open(Math.floor(random() * 9)) },
    "plays a list": { share: 3, run: (person) => person.open(10, [11, 12, 13]) },
    plays: {
      share: 14,
      when: (person) => isReady(person) && !isRunning(person),
      run(person) {
        away.delete(person);
        return person.film?.play();
      },
    },
    pauses: { share: 8, when: (person) => isReady(person) && isRunning(person), run: ({ film }) => film?.pause() },
    seeks: {
      share: 12,
      when: isReady,
      run({ film }) {
        if (film) film.currentTime = random() * SECONDS;
      },
    },
    "seeks near the end": {
      share: 5,
      when: isReady,
      run({ film }) {
        if (film) film.currentTime = SECONDS - random() * 8;
      },
    },
  };
  /** What happens to one phone alone. */
  const fates: Record<string, Deed> = {
    "is called": {
      share: 3,
      run(person) {
        person.phone.device.events.emit("audio-playing", null);
        hush(person);
      },
    },
    "looks at another app": {
      share: 3,
      run(person) {
        person.phone.show(false);
        hush(person);
        person.phone.device.clock.after(random() * 20_000, () => person.phone.show(true));
      },
    },
    "turns the clock": { share: 3, run: ({ phone }) => phone.turnClock((random() - 0.5) * 600_000) },
    "loads the film anew": {
      share: 3,
      when: isReady,
      run(person) {
        away.delete(person);
        person.reload();
      },
    },
    "joins again": { share: 2, run: ({ together }) => together.join(room()?.token ?? "").catch(() => {}) },
    "has other weather": { share: 6, run: ({ phone }) => phone.changeWeather(pick([fair, storm])) },
  };

  void host.together.create("سهرة");
  await town.advance(1_000);
  for (const person of people) person.touch();
  for (const round of Array(ROUNDS).keys()) {
    const late = guests[round];
    if (late) void late.together.join(room()?.token ?? "").catch(() => {});
    const person = pick(people);
    const all = person === silent ? fates : { ...fates, ...wishes };
    const possible = Object.entries(all).filter(([, { when }]) => !when || when(person));
    const name = pick(possible.flatMap(([deed, { share }]) => Array<string>(share).fill(deed)));
    say(person, name);
    void all[name]?.run(person);
    await town.advance(Math.ceil(random() * LONGEST_PAUSE_MS));
  }

  for (const { phone } of people) {
    phone.changeWeather(fair);
    phone.show(true);
  }
  for (const { together } of people) if (!together.get().roomId) void together.join(room()?.token ?? "");
  await town.advance(CALM_MS);
  const problems = people.flatMap((person) => troublesOf(person, away.has(person)));
  // Whoever was away is back with one press.
  for (const person of away) {
    say(person, "comes back");
    if (isReady(person) && !isRunning(person) && room()?.playback.state === "playing") void person.film?.play();
  }
  await town.advance(12_000);
  problems.push(...people.flatMap((person) => troublesOf(person, false)));
  if (silent && silent.moves() > 0) problems.push(`${silent.name} only watches, and has moved the room`);

  void host.together.close();
  await town.advance(10_000);
  for (const { name, together } of guests) if (!together.get().error) problems.push(`${name} isn't told of the end`);
  return [...new Set(problems)];

  function troublesOf({ name, film, link, together }: Watcher, isAway: boolean): string[] {
    const { media, playback } = room() ?? {};
    if (!media || !playback || together.get().error) return [];
    if (link !== media.url) return [`${name} sees ${link}, and the room ${media.url}`];
    if (!film) return [`${name} sees no film`];
    if (isAway) return [];
    const at = Math.min(SECONDS, roomPosition(playback, town.clock.now()));
    const apart = Math.abs(film.currentTime - at);
    const shouldRun = playback.state === "playing" && at < SECONDS;
    const troubles = apart > BOUND + 0.1 ? [`${name} is ${apart.toFixed(1)} seconds off`] : [];
    return film.paused === shouldRun
      ? [...troubles, `${name} is ${film.paused ? "paused" : "running"} alone`]
      : troubles;
  }
}
