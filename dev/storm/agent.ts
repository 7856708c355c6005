/*
 * Plays one random task after another against the real agent on simulated time. `think` makes up
 * the AI's replies, weighted deeds act for the owner, and the plugin's callback and the bar's
 * subscriber compare what the phone does with what the owner has allowed. They share a few flags:
 * deeds, `think` and `transcribe` set them, the checks read them, so a flag has to change before
 * the call that it judges. The loop ends at the first problem; then everything is closed and
 * searched for leftovers.
 */
import type { AgentReply } from "../../src/assist/ai/agent/action";
import { createAgent } from "../../src/assist/ai/agent/agent";
import type { AgentAction } from "../../src/assist/ai/agent/plugin";
import { createEvents } from "../../src/core/events";
import { APPS } from "../handset/apps";
import { between, seededRandom } from "../sim/random";
import { createSimulatedTime } from "../sim/time";
import { createHelpService } from "./helpService";

const ROUNDS = 150;
const LONGEST_PAUSE_MS = 4_000;
/**
 * The first two contain the letters that `transcribe` takes for a stop; the mark in the first one
 * comes after them, so it matches as well. The others leave the task wanted.
 */
const SAYINGS = ["توقّف!", "توقف توقف", "زيد قلب بالآخر", "م", ""];

/**
 * An AI that wants anything at all, on a phone whose owner agrees, refuses, stops, talks and works on it meanwhile. Gives
 * what went wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const time = createSimulatedTime(1_700_000_000_000);
  const { clock } = time;
  const random = seededRandom(seed);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  // The result is made when the time is up, not when this is called. A `result` that throws would
  // do so inside the timer, and the promise would never settle.
  const later = <Result>(result: () => Result, longest: number) =>
    new Promise<Result>((resolve) => clock.after(between(random, [1, longest]), () => resolve(result())));
  const service = createHelpService(clock, random);
  const { state: bar } = service.agent;
  // A set, so that a trouble that shows several times is told once.
  const problems = new Set<string>();
  const events = createEvents(new EventTarget());

  /** The owner wants the task to go on. */
  let isWanted = false;
  let isStoppedOnBar = false;
  // The latest reply that `think` has made; the plugin's callback holds each act against it.
  let wish: AgentReply = { action: "wait" };
  /** The owner has pressed for this very wish. */
  let isAgreed = false;
  let recordings = 0;

  const plugin = service.open((call, given) => {
    if (call !== "agentAct") return;
    tell(`does ${JSON.stringify(wish)}`);
    if (!isWanted) problems.add("it goes on after a stop");
    // An act of another kind than the wish isn't what the owner was asked about, so it needs no
    // consent here.
    const isWish = (given[0] as AgentAction).kind === wish.action;
    if (wish.confirm && isWish && !isAgreed) problems.add("it does what waits for a consent that nobody has given");
  });
  let acts = 0;
  bar.subscribe(() => {
    // Only a count that has grown is a new act. The last one is kept after the comparison, also
    // when the count falls back.
    if (bar.get().acts > acts && isStoppedOnBar) problems.add("the phone does something after its own stop");
    acts = bar.get().acts;
  });

  function think(request: object): AgentReply {
    const { nodes } = (request as { screen: { nodes: { i: number; text?: string; editable?: boolean }[] } }).screen;
    // Each of the first four comes up in 17.5 percent of the replies (0.7 / 4), each of the other
    // six in 5 percent (0.3 / 6). So most replies do something to the phone.
    const action =
      random() < 0.7
        ? pick(["tap", "type", "open", "back"])
        : pick(["scroll", "home", "wait", "ask", "handover", "done"]);
    // The added 99 also keeps the list from being empty when the screen has no nodes.
    const node = pick([...nodes.map(({ i }) => i), 99]);
    const app = pick([...APPS.map(({ pkg }) => pkg), "nowhere"]);
    wish = {
      action,
      node,
      text: "كلام",
      package: app,
      confirm: random() < 0.5,
      ...(random() < 0.5 && { say: "أتابع" }),
    };
    // A yes counts for one wish only, so the next wish starts without consent.
    isAgreed = false;
    if (random() < 0.02) throw new Error("no network");
    return wish;
  }

  const agent = createAgent({
    device: { clock, events, native: { shell: true, appInfo: async () => undefined } },
    plugin,
    // `think` runs in `then` and not inside `later`, so that its "no network" rejects the promise
    // and reaches the agent as a failure.
    think: (request) => later(() => request, 1_000).then(think),
    language: () => "ar",
    translate: async (text) => text,
    say: () => {},
    voice: () => later(() => {}, 2_000),
    stopSaying: () => {},
    allowMicrophone: async () => {},
    record: ({ signal }) =>
      new Promise((resolve) => {
        recordings++;
        const end = (file: File | null) => {
          // The abort and the timer may both get here. Only the first one counts, or `recordings`
          // would fall twice for one recording.
          if (!isOpen) return;
          isOpen = false;
          recordings--;
          resolve(file);
        };
        let isOpen = true;
        signal?.addEventListener("abort", () => end(null));
        clock.after(between(random, [500, 5_000]), () => end(new File([], "talk.webm")));
      }),
    transcribe: async (_, signal) => {
      const said = await later(() => pick(SAYINGS), 2_000);
      // A stop that is heard after the agent has broken off listening doesn't count. Otherwise the
      // flag falls before the agent gets the words, so that any act after them is a trouble.
      if (/توق/.test(said) && !signal.aborted) isWanted = false;
      tell(`hears "${said}"`);
      return said;
    },
  });
  let close = agent.open();

  const promptIs = (kind: string) => agent.get().prompt?.kind === kind;
  const isQuestionOnBar = () => bar.get().isPaused && bar.get().text.includes("موافق؟");
  const answer = (isYes: boolean) => {
    // Only a yes to a prompt of the kind "confirm" is consent. The flag is set first, because the
    // answer may set off the very act that is checked against it.
    if (isYes && promptIs("confirm")) isAgreed = true;
    agent.get().prompt?.answer(isYes, pick(["", "خالتي هدى"]));
  };
  /** By name; how often, beside all else. */
  const deeds: Record<string, [share: number, run: () => void]> = {
    "starts a task": [
      40,
      () => {
        // While a task runs, this does nothing. Otherwise the flags are set anew before the start,
        // and the service and the bar, which other deeds may have switched off, are on again.
        if (agent.get().isRunning) return;
        isWanted = true;
        isStoppedOnBar = false;
        service.enable(true);
        service.agent.allowBar(true);
        service.show("");
        void agent.start("رتّب هاتفي");
      },
    ],
    "says yes": [20, () => answer(true)],
    "says no": [8, () => answer(false)],
    "presses the bar's key": [
      20,
      () => {
        const key = bar.get().isPaused ? "continue" : pick(["pause", "voice", "mic"] as const);
        // On the bar, "continue" is consent only if the agent waits for one and the bar shows the
        // question. A press that merely ends a pause agrees to nothing.
        if (key === "continue" && promptIs("confirm") && isQuestionOnBar()) isAgreed = true;
        service.agent.press(key);
      },
    ],
    "stops it": [
      3,
      () => {
        // The flag falls before the stop, so that whatever the agent still does while stopping is
        // caught, too.
        isWanted = false;
        agent.stop();
      },
    ],
    "stops it on the bar": [
      3,
      () => {
        // This is read before the press, which may change it. If the bar hasn't started, there is
        // nothing to stop, and later acts are no trouble.
        isStoppedOnBar = bar.get().isStarted;
        service.agent.press("stop");
      },
    ],
    "talks or not": [8, () => void agent.toggleListening()],
    "gets a call": [2, () => void events.emit("audio-playing", null)],
    "uses the phone": [5, () => service.show()],
    "types on it": [
      5,
      () => {
        const field = service.handset.show().parts.find(({ is }) => is === "field");
        if (field) service.handset.write(field.text, pick(["", "أهلاً", "لا ترسل هذا"]));
      },
    ],
    "allows the bar or not": [2, () => service.agent.allowBar(random() < 0.8)],
    "switches the service": [2, () => service.enable(random() < 0.8)],
    "has a phone that refuses": [3, () => service.refuse(pick([0, 0, 0.3]))],
    "leaves the assistant": [
      1,
      () => {
        isWanted = false;
        close();
        close = agent.open();
      },
    ],
  };
  // Each name is there as often as its share says. The shares add up to 122, so "starts a task" is
  // drawn in 40 of 122 rounds, about a third.
  const names = Object.entries(deeds).flatMap(([name, [share]]) => Array<string>(share).fill(name));

  for (let round = 0; round < ROUNDS && problems.size === 0; round++) {
    const name = pick(names);
    tell(`${clock.now() % 1_000_000} ${name}`);
    deeds[name]?.[1]();
    // Half of the pauses last 300 ms at most, so that deeds also fall into the middle of a
    // thought, a recording or a spoken sentence; the others last up to four seconds.
    await time.advance(Math.ceil(random() * (random() < 0.5 ? 300 : LONGEST_PAUSE_MS)));
  }
  // The phone refuses nothing any more, so what stays open now isn't due to a refusal. As no task
  // is wanted from here on, an act during the last minute is still told.
  service.refuse(0);
  isWanted = false;
  close();
  await time.advance(60_000);
  for (const what of service.stillOpen()) problems.add(`the phone keeps ${what}`);
  if (recordings > 0) problems.add("the microphone stays open");
  if (agent.get().isRunning || agent.get().prompt) problems.add("its panel still waits");
  return [...problems];
}
