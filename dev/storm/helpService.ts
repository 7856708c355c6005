import type { AssistPlugin } from "../../src/assist/session/plugin";
import { type AssistPause, HANDOVERS, isHandover } from "../../src/assist/session/record";
import type { Clock } from "../../src/core/device";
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

type Listener = (event: never) => void;

/** The phone's own side of remote help, which outlives the app's page. */
export function createHelpService(clock: Clock, random: () => number) {
  const state = {
    isEnabled: true,
    isArmed: false,
    isControlled: false,
    mayType: false,
    paused: "" as AssistPause | "",
    /** The phone has ended it by itself, and sends no more pictures. */
    isStopped: false,
    /** how many it has carried out */
    touches: 0,
  };
  let listeners = new Map<string, Listener>();
  let refusals = 0;
  let isHanging = false;

  const fire = (event: string, data: object = {}) =>
    void clock.after(between(random, WAY_MS), () => listeners.get(event)?.(data as never));

  function disarm(): void {
    Object.assign(state, { isArmed: false, isControlled: false, mayType: false, paused: "" });
  }

  function stopByItself(reason: string): void {
    if (!state.isArmed) return;
    disarm();
    state.isStopped = true;
    fire("ended", { reason });
  }

  /** For the page that is open now. What it asks is done in its order, and the answers take their time. */
  function open(onTouch: () => void): AssistPlugin {
    const mine = new Map<string, Listener>();
    listeners = mine;
    let doneAt = 0;
    const does =
      <Given extends unknown[], Result>(run: (...given: Given) => Result, mayRefuse = true) =>
      (...given: Given): Promise<Result> =>
        new Promise((resolve, reject) => {
          if (isHanging) return;
          doneAt = Math.max(doneAt, clock.now() + between(random, WAY_MS));
          clock.after(doneAt - clock.now(), () => {
            if (mayRefuse && random() < refusals) return reject(new Error("refused"));
            try {
              resolve(run(...given));
            } catch (error) {
              reject(error);
            }
          });
        });
    const nothing = does(() => ({}));
    return {
      status: does(() => ({ sharing: false, accessibility: state.isEnabled, sdk: 34, controlOn: state.isControlled })),
      apps: does(() => ({ apps: [{ pkg: "messages", label: "الرسائل" }] })),
      launch: nothing,
      begin: does(() => {
        if (!state.isEnabled) throw new Error("service off");
        Object.assign(state, { isArmed: true, isStopped: false });
      }),
      end: does(disarm, false),
      setControl: does(({ on }: { on: boolean }) => {
        if (on && !(state.isEnabled && state.isArmed)) throw new Error("no permission");
        state.isControlled = on;
      }, false),
      setHelperTypes: does(({ on }: { on: boolean }) => {
        state.mayType = on;
        return { on };
      }, false),
      handoverDone: does(() => {
        const done = isHandover(state.paused);
        if (done) state.paused = "";
        return { done };
      }),
      perform(request) {
        onTouch();
        return does(({ kind }: typeof request) => {
          if (!state.isControlled) return { done: false, reason: "control-off" };
          if (state.paused) return { done: false, reason: state.paused };
          state.touches++;
          return kind === "text" && random() < 0.3 ? { done: false, reason: "no-field" } : { done: true };
        })(request);
      },
      guide: nothing,
      openAccessibility: nothing,
      openAppInfo: nothing,
      openAssistService: nothing,
      accessState: does(() => ({ running: state.isEnabled, enabled: state.isEnabled, sdk: 34 })),
      say: does(() => ({ ready: true })),
      async addListener(event: string, run: Listener) {
        mine.set(event, run);
        return { remove: async () => void mine.delete(event) };
      },
    };
  }

  return {
    state,
    open,
    /** What is in front of the person now. */
    show(paused = SCREENS[Math.floor(random() * SCREENS.length)] ?? ""): void {
      if (!state.isArmed) return;
      state.paused = paused;
      fire("gate", { paused });
    },
    /** The person presses the phone's own stop button. */
    stop: stopByItself,
    /** Android's settings: without the service nothing is protected. */
    enable(isEnabled: boolean): void {
      state.isEnabled = isEnabled;
      if (!isEnabled) stopByItself("service");
      fire("service");
    },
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
