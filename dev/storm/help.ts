/*
 * Plays a seeded story in which two or three simulated people use remote help amid bad networks,
 * reloads and refusals, and returns the rules that were broken. Each round draws a person and a
 * weighted deed, starts it without waiting, and lets simulated time pass in small steps with the
 * rules checked after each. Then the weather clears, and phones, apps and server have to agree. At
 * last the first two people go through one whole session, after which nothing may stay open. The
 * phases share one set of problems; once it holds something, the later phases are skipped.
 */
import { isAssistLive, isPrivateStep } from "../../src/assist/session/record";
import { wrongCodes } from "../server/endpoints/assist/assist";
import { helps, isLive } from "../server/endpoints/assist/help";
import { newCall, placedCalls } from "../server/endpoints/calls/placed";
import { accountOf } from "../server/people";
import { HOUR_MS } from "../server/spans";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm, type Weather } from "../sim/weather";
import { createPerson, type Person } from "./helpPhone";

const NAMES = ["sara", "ahmad", "layla"];
/**
 * With pauses of about 1.1 s on average (0.6 × 200 ms + 0.4 × 2,500 ms), the rounds cover a little
 * over a minute of simulated time.
 */
const ROUNDS = 60;
const LONGEST_PAUSE_MS = 5_000;
/** so long the server waits for a side that is silent, and a link for the other one */
const CALM_MS = 400_000;
/**
 * The spread comes first, so linkLife replaces the storm's own value and everything else stays as
 * it is there.
 */
const rough: Weather = { ...storm, linkLife: [5_000, 60_000] };

interface Deed {
  /** how often, beside all else that the person could do */
  share: number;
  /**
   * Left out where the deed is possible at any time. Otherwise it is asked just before the draw,
   * with the person's state of that moment.
   */
  when?(person: Person): boolean;
  /**
   * The result isn't awaited in the rounds, so a deed may still be under way when the next one
   * starts.
   */
  run(person: Person): unknown;
}

const isFree = (person: Person) => person.isSignedIn() && !isAssistLive(person.view.session) && !person.view.busy;
/**
 * Takes the statuses first and gives back a test of a person, so that it fits a deed's when.
 * Without a session the role is undefined and the answer false.
 */
const isOwner =
  (...statuses: string[]) =>
  ({ view }: Person) =>
    view.session?.role === "owner" && statuses.includes(view.session.status);
const isHelping = ({ view }: Person) => view.session?.role === "helper" && view.session.status === "active";
const isShown = ({ view }: Person) => view.sharing;

/**
 * People see and control each other's phones while their phones, their network and the server do what they like. Gives
 * what went wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const town = createSimulatedTown({ seed, people: NAMES });
  // The choices made here have a generator of their own, seeded with another number than the
  // town's, so draws made inside the town don't shift them.
  const random = seededRandom(seed ^ 0x51ab3e7);
  // An empty list would give undefined, which the cast hides. Callers therefore need a list with
  // something in it, which for codes is what the deed's when makes sure of.
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  // An even seed gives two people, an odd one three: seed 4 has sara and ahmad, seed 5 layla as
  // well. The first always has a shell, and with it a phone service, because the closing session
  // needs an owner whose phone can be controlled.
  const people = NAMES.slice(0, 2 + (seed % 2)).map((name, index) =>
    createPerson(town, name, { shell: index === 0 || random() < 0.5, weather: random() < 0.5 ? rough : fair }),
  );
  const { state } = town.server;
  // A set, since a wrong that lasts is found again at every look and should be told once.
  const problems = new Set<string>();
  /** by person: the sessions that were over on their phone */
  const over = new Map<Person, Set<string>>(people.map((person) => [person, new Set()]));
  const note = (troubles: string[]) => {
    for (const trouble of troubles) problems.add(trouble);
  };
  // The slice keeps the time of day from the ISO string: 1970-01-01T00:00:02.000Z becomes
  // 00:00:02.000.
  const say = ({ name }: Person, news: string) =>
    tell(`${new Date(town.clock.now()).toISOString().slice(11, 23)} ${name} ${news}`);
  const others = (person: Person) => people.filter((one) => one !== person);

  /** A call in which the two are, whatever their phones think of it. */
  function callBetween(one: Person, other: Person): string {
    // The id comes from the simulated time, so a repeated seed repeats it. The call goes straight
    // into the server's list, accepted in the moment it is placed, without a phone having rung.
    const now = town.clock.now();
    const id = `${now.toString(16)}-0000-4000-8000-000000000000`;
    const call = newCall({ id, caller: one.id, callee: other.id, mode: "audio", placedAt: now });
    placedCalls(state).push(Object.assign(call, { acceptedAt: now }));
    return id;
  }

  // Shares are weights among the deeds possible at that moment, not percentages. For somebody
  // free, making a code (40) comes up four times as often as asking in a call (10). Deeds that
  // depend on a rare state have large shares, or the stories would seldom get as far as a shared
  // screen.
  const deeds: Record<string, Deed> = {
    "makes a code": { share: 40, when: isFree, run: ({ help }) => help.createCode() },
    "types a code": {
      share: 200,
      when: (person) => isFree(person) && others(person).some(({ view }) => view.code),
      // An empty code is turned into an empty list, which flatMap drops, so only codes that
      // somebody shows right now can be picked.
      run: (person) => person.help.join(pick(others(person).flatMap(({ view }) => view.code || []))),
    },
    "asks in a call": {
      share: 10,
      when: isFree,
      run: (person) => person.help.requestInCall(callBetween(person, pick(others(person)))),
    },
    "offers in a call": {
      share: 10,
      when: isFree,
      run: (person) => person.help.inviteInCall(callBetween(person, pick(others(person)))),
    },
    "cancels the code": { share: 3, when: isOwner("waiting"), run: ({ help }) => help.cancelCode() },
    "lets the helper in": {
      share: 150,
      when: isOwner("joined", "requested"),
      run: ({ help }) => help.consent("device", null, { control: random() < 0.9, voice: random() < 0.8 }),
    },
    declines: { share: 5, when: isOwner("joined", "requested"), run: ({ help }) => help.decline() },
    shares: {
      share: 150,
      when: (person) => isOwner("active")(person) && !person.view.sharing,
      run: ({ help }) => help.startSharing(),
    },
    "allows control": { share: 40, when: isShown, run: ({ help }) => help.allowControl() },
    "takes control back": { share: 8, when: isShown, run: ({ help }) => help.stopControl() },
    "allows typing or not": { share: 10, when: isShown, run: ({ help }) => help.allowTyping(random() < 0.6) },
    "has done a step": { share: 20, when: isShown, run: ({ help }) => help.handoverDone() },
    "opens another screen": { share: 25, when: isShown, run: ({ service }) => service?.show() },
    "presses the phone's stop": { share: 2, when: isShown, run: ({ service }) => service?.stop(pick(["owner", "x"])) },
    "has a phone that takes control back": {
      share: 4,
      when: isShown,
      run: ({ service }) => service?.takeControlBack(),
    },
    "loses the picture": { share: 2, when: isShown, run: ({ phone }) => phone.take("screen") },
    "switches the service": { share: 3, run: ({ service }) => service?.enable(random() < 0.8) },
    "has a phone that refuses": { share: 3, run: ({ service }) => service?.refuse(pick([0, 0, 0.3])) },
    draws: { share: 20, when: isHelping, run: ({ help }) => help.sendMark({ k: "draw", kind: "dot", xy: [0.5, 0.5] }) },
    touches: {
      share: 60,
      when: isHelping,
      run: ({ help }) => help.sendCommand(pick([{ k: "back" }, { k: "text", value: "س" }])),
    },
    "gives control up": { share: 3, when: isHelping, run: ({ help }) => help.stopControl() },
    "opens or closes the microphone": { share: 25, run: ({ help }) => help.setMic(random() < 0.7) },
    "shares its sound or not": { share: 10, when: isShown, run: ({ help }) => help.setDeviceSound(random() < 0.6) },
    ends: { share: 4, run: ({ help }) => help.end() },
    "puts the summary away": { share: 30, when: ({ view }) => view.ended !== null, run: ({ help }) => help.dismiss() },

    "is killed": {
      share: 4,
      // The app starts anew on the same phone while the phone's service lives on. Person reads
      // app, help and view through getters, so later deeds and checks reach the new app.
      run: (person) => person.reload(),
    },
    "finds or loses the network": { share: 14, run: ({ phone }) => phone.changeWeather({ online: random() < 0.8 }) },
    "changes the network": {
      share: 5,
      run: ({ phone }) => phone.changeWeather({ network: pick(["wifi", "cellular"]) }),
    },
    "has to update the app": { share: 1, run: ({ app }) => app.reopenScreen() },
    "turns the page on or off": { share: 6, run: ({ phone }) => phone.show(random() < 0.7) },
    "turns the clock": {
      share: 2,
      // Between two hours back and two hours ahead: a draw of 0.75 gives one hour ahead.
      run: ({ phone }) => phone.turnClock((random() - 0.5) * 4 * HOUR_MS),
    },
    "touches the page": { share: 8, run: ({ phone }) => phone.touch() },
    "signs out": {
      share: 1,
      when: (person) => person.isSignedIn(),
      run(person) {
        // What the server could not be told of by now, it never is.
        over.get(person)?.clear();
        return person.signOut();
      },
    },
    "signs in": { share: 10, when: (person) => !person.isSignedIn(), run: ({ phone, id }) => phone.signIn(id) },
  };

  /** What must not be at any time. */
  function wrongsOf(person: Person): string[] {
    const { name, view } = person;
    // Taking them empties the person's list, so what is found here has to be passed on by the
    // caller.
    const wrongs = person.takeWrongs();
    const ended = over.get(person) ?? new Set();
    // Looked at before the line that records an end, so a session counts as being back only at a
    // later look than the one that first found it over.
    if (isAssistLive(view.session) && ended.has(view.session.id))
      wrongs.push(`${name} is back in a session that is over`);
    if (view.ended && view.session) ended.add(view.session.id);
    if (isPrivateStep(view.paused) && (view.micOn || view.soundOn))
      wrongs.push(`${name} is heard in a step of their own`);
    // The owner is found by the captured track that this person receives. Somebody who sees nobody
    // has nothing more to check, nor does one who sees a phone whose own stop was pressed.
    const owner = people.find(({ id }) => id === person.sees());
    if (!owner || owner.service?.state.isStopped) return wrongs;
    const { session, sharing } = owner.view;
    if (session?.status !== "active" || !sharing) wrongs.push(`${name} sees ${owner.name} outside a session`);
    // An owner without a shell has no service that could be armed, so this rule holds only for
    // those who have one.
    if (owner.service && !owner.service.state.isArmed) wrongs.push(`${name} sees ${owner.name} without protection`);
    return wrongs;
  }

  // Steps of at most 250 ms keep a short wrong from slipping through between two looks: 600 ms are
  // passed as 250, 250 and 100.
  async function pass(ms: number): Promise<void> {
    const end = town.clock.now() + ms;
    while (town.clock.now() < end) {
      await town.advance(Math.min(250, end - town.clock.now()));
      note(people.flatMap(wrongsOf));
    }
  }
  // Looks once per simulated second and gives up early when a rule breaks meanwhile. The condition
  // is asked once more at the end, so it may run again after it was true.
  async function waitUntil(isTrue: () => boolean, limit: number): Promise<boolean> {
    const end = town.clock.now() + limit;
    while (!isTrue() && town.clock.now() < end && problems.size === 0) await pass(1_000);
    return isTrue();
  }

  await pass(2_000);
  for (let round = 0; round < ROUNDS; round++) {
    const person = pick(people);
    const possible = Object.entries(deeds).filter(([, { when }]) => !when || when(person));
    // Each name goes into the list as often as its share says, which makes an even pick a weighted
    // one. Deeds without a when keep the list from being empty.
    const name = pick(possible.flatMap(([deed, { share }]) => Array<string>(share).fill(deed)));
    say(person, name);
    // Not awaited on purpose: a promise that hangs in bad weather would stop the story, and
    // overlapping deeds are part of the test.
    void deeds[name]?.run(person);
    // The first draw sets the length, the second its range: 0.5 and then 0.3 gives 200 ms, 0.5 and
    // then 0.8 gives 2,500 ms. Short pauses let deeds collide, long ones let them finish.
    await pass(Math.ceil(random() * (random() < 0.6 ? 400 : LONGEST_PAUSE_MS)));
    if (problems.size > 0) return [...problems];
  }

  // The weather clears, after whoever is about to sign out has done so.
  await pass(6_000);
  // Each source of trouble is switched off for everybody, whatever state the rounds left them in.
  // A refusal or an absence that stayed would look like a disagreement that never heals.
  for (const { phone, service, id } of people) {
    phone.changeWeather(fair);
    phone.show(true);
    phone.signIn(id);
    phone.touch();
    service?.refuse(0);
    service?.enable(true);
  }
  const troubles = () => people.flatMap((person) => troublesOf(person));
  // Disagreement is allowed for a while, as news still travels. Only what remains after the wait
  // is noted.
  await waitUntil(() => troubles().length === 0, CALM_MS);
  note(troubles());
  if (problems.size > 0) return [...problems];

  /** In fair weather both sides and the server know the same, and the helper sees what is shared. */
  function troublesOf(person: Person): string[] {
    const { id, name, view, service } = person;
    const session = isAssistLive(view.session) ? view.session : undefined;
    // Without a live session the id is undefined and no record is found, which the next branch
    // relies on.
    const help = helps(state).find((one) => one.id === session?.id);
    const open = person.phone.stillOpen();
    if (!session) {
      const mine = helps(state).filter((one) => isLive(one) && [one.owner.account, one.helper?.account].includes(id));
      // Being in no session also means holding nothing: neither the phone nor its service, where
      // there is one, may have anything open.
      const left = [...open, ...(service?.stillOpen() ?? [])];
      if (left.length > 0) return [`${name} is in no session, but has open: ${left}`];
      return mine.length > 0 ? [`${name} is in no session, but the server knows one`] : [];
    }
    if (!help || !isLive(help)) return [`${name} is in a session that the server doesn't know`];
    if (session.role === "owner") {
      // Server, phone and app each have their own idea of control. The set has more than one value
      // as soon as one differs, as with true, false, true. Without a service the phone counts as
      // not controlled.
      const says = [help.mode === "control", service?.state.isControlled === true, view.controlOn];
      return new Set(says).size > 1 ? [`${name}'s phone, app and server don't agree about control: ${says}`] : [];
    }
    const owner = people.find((one) => one.id === help.owner.account);
    if (owner?.view.session?.id !== session.id) return [`${name} helps ${owner?.name}, who knows nothing of it`];
    // Wrong in both directions: a picture without sharing, and sharing without a picture.
    if (owner.view.sharing !== (person.sees() === owner.id)) return [`${name} doesn't see what ${owner.name} shares`];
    return owner.view.linked === view.linked ? [] : [`${name} and ${owner.name} don't agree about their link`];
  }

  /** Behind one session that is over another may have waited. */
  async function leaveAll(): Promise<void> {
    // Each turn ends what every phone is in at that time and leaves 5 s for whatever waited behind
    // it to come up.
    for (let times = 0; times < 4; times++) {
      for (const { help } of people) void help.end();
      await pass(5_000);
    }
  }

  // Whatever has become of all this, it keeps nobody from helping again.
  await leaveAll();
  // Whoever has tried too many codes would wait ten minutes.
  for (const { id } of people) wrongCodes(accountOf(state, id)).length = 0;
  const [owner, helper] = people as [Person, Person];
  // Once something is wrong the remaining steps do nothing, so the first failure isn't buried
  // under those that follow from it. The action isn't awaited; its visible effect within 30 s is
  // what counts.
  async function step(what: string, run: () => unknown, isDone: () => boolean): Promise<void> {
    if (problems.size > 0) return;
    void run();
    if (!(await waitUntil(isDone, 30_000)))
      note([`in the end ${what} fails: ${owner.view.error || helper.view.error}`]);
  }
  const full = { control: true, voice: true };
  await step("a code", owner.help.createCode, () => owner.view.code !== "");
  await step(
    "coming",
    () => helper.help.join(owner.view.code),
    () => owner.view.session?.status === "joined",
  );
  await step(
    "the consent",
    () => owner.help.consent("device", null, full),
    () => !owner.view.busy && owner.view.session?.status === "active",
  );
  await step(
    "the picture",
    owner.help.startSharing,
    () => helper.sees() === owner.id && owner.view.linked && !owner.view.busy,
  );
  // The rounds may have left a password field or another pausing screen in front, so the screen is
  // set before control is tried.
  owner.service?.show("");
  await step("control", owner.help.allowControl, () => helper.view.session?.controlLive === true);
  const touches = owner.service?.state.touches;
  // The action is empty because the condition itself sends the command, again at each look, until
  // the phone's count of touches differs from the one read before.
  await step(
    "a touch",
    () => {},
    () => {
      // As its viewer does.
      if (helper.view.paused === "") helper.help.sendCommand({ k: "back" });
      return owner.service?.state.touches !== touches;
    },
  );
  // The leftovers are read only after everybody has left, since a running session rightly keeps
  // things open.
  await leaveAll();
  note(town.stillOpen().map((what) => `still open in the end: ${what}`));
  note(
    people.flatMap(({ name, service }) => service?.stillOpen().map((what) => `${name}'s phone keeps ${what}`) ?? []),
  );
  note(helps(state).flatMap((help) => (isLive(help) ? [`the session ${help.id} still runs`] : [])));
  return [...problems];
}
