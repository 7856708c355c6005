import type { AgentPlugin } from "../../src/assist/ai/agent/plugin";
import type { AssistPlugin } from "../../src/assist/session/plugin";
import { type AssistPause, HANDOVERS } from "../../src/assist/session/record";
import type { Clock } from "../../src/core/device";
import { createPhoneService } from "../handset/service";
import { between } from "../sim/random";

const WAY_MS: [number, number] = [1, 300];
const SCREENS: (AssistPause | "")[] = [
  "",
  "",
  "",
  "left-app",
  "sensitive",
  "password",
  ...HANDOVERS.map((kind) => `handover:${kind}` as const),
];
/** What is taken back is never refused. */
const SURE = ["end", "setControl", "setHelperTypes", "agentStop"];

type Listener = (event: never) => void;

/** A small phone whose answers take their time, are refused or never come. It outlives the app's page. */
export function createHelpService(clock: Clock, random: () => number) {
  let listeners = new Map<string, Listener>();
  let refusals = 0;
  let isHanging = false;
  const phone = createPhoneService({
    clock,
    fire: (event, data = {}) => void clock.after(between(random, WAY_MS), () => listeners.get(event)?.(data as never)),
  });

  /** For the page that is open now. What it asks is done in its order; `hear` learns of it at once. */
  function open(hear: (call: string, given: unknown[]) => void): AssistPlugin & AgentPlugin {
    const mine = new Map<string, Listener>();
    listeners = mine;
    let doneAt = 0;
    const slowly =
      (name: string, answer: (...given: unknown[]) => unknown) =>
      (...given: unknown[]): Promise<unknown> =>
        new Promise((resolve, reject) => {
          hear(name, given);
          if (isHanging) return;
          doneAt = Math.max(doneAt, clock.now() + between(random, WAY_MS));
          clock.after(doneAt - clock.now(), () => {
            if (!SURE.includes(name) && random() < refusals) return reject(new Error("refused"));
            try {
              resolve(answer(...given));
            } catch (error) {
              reject(error);
            }
          });
        });
    const calls = Object.entries({ ...phone.answers, ...phone.agent.answers }).map(([name, answer]) => [
      name,
      slowly(name, answer as (...given: unknown[]) => unknown),
    ]);
    return {
      ...Object.fromEntries(calls),
      async addListener(event: string, run: Listener) {
        mine.set(event, run);
        return { remove: async () => void (mine.get(event) === run && mine.delete(event)) };
      },
    };
  }

  return {
    get state() {
      return phone.state.get();
    },
    open,
    agent: phone.agent,
    handset: phone.handset,
    /** What is in front of the person now. */
    show: (reason = SCREENS[Math.floor(random() * SCREENS.length)] ?? "") => phone.visit(reason),
    /** The person presses the phone's own stop button. */
    stop: phone.stop,
    takeControlBack: phone.takeControlBack,
    enable: phone.enable,
    stillOpen: phone.stillOpen,
    /** From now on the phone does nothing and says nothing. */
    hang(): void {
      isHanging = true;
    },
    /** So often the phone refuses what is asked. */
    refuse(share: number): void {
      refusals = share;
    },
  };
}
