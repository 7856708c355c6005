import type { NativeRequest } from "../../src/assist/session/frames";
import type { AssistPlugin } from "../../src/assist/session/plugin";
import { type AssistPause, type AssistScope, isHandover } from "../../src/assist/session/record";
import type { Clock } from "../../src/core/device";
import { createStore } from "../../src/core/store";
import { createAgentService } from "./agent";
import { APPS, MESSAGES, SECRET_PLACES } from "./apps";
import { createHandset, HOME, OWN_APP } from "./handset";

const MARK_MS = 4_000;

export interface Mark {
  kind: string;
  xy: number[];
}

type Methods = { [Name in keyof AssistPlugin as Name extends "addListener" ? never : Name]: AssistPlugin[Name] };
/** What the plug-in answers at once; who is asked over a slower way makes promises of it. */
export type Answers = {
  [Name in keyof Methods]: (...given: Parameters<Methods[Name]>) => Awaited<ReturnType<Methods[Name]>>;
};

interface ServiceOptions {
  clock: Clock;
  fire(event: string, data?: object): void;
  /** the screen is being captured */
  isSharing?(): boolean;
}

export type PhoneService = ReturnType<typeof createPhoneService>;

/** The accessibility service of a small phone, `ZorvaAssist`, with what it does for a helper from afar. */
export function createPhoneService({ clock, fire, isSharing = () => false }: ServiceOptions) {
  const handset = createHandset();
  const state = createStore({
    isEnabled: true,
    /** hides what the helper must not see */
    isArmed: false,
    scope: "device" as AssistScope,
    pkg: "",
    isControlled: false,
    mayType: false,
    /** The phone has ended it by itself, and sends no more pictures. */
    isStopped: false,
    marks: [] as Mark[],
    /** how many it has carried out */
    touches: 0,
  });
  const change = (next: Partial<ReturnType<typeof state.get>>) => state.set((now) => ({ ...now, ...next }));
  /** The page on which the owner has said that the private step is done. */
  let donePlace = "";
  let lastGate: AssistPause | "" = "";
  let lastFront = OWN_APP;
  const agent = createAgentService({ handset, fire, isEnabled: () => state.get().isEnabled });

  /** Why the helper sees and does nothing right now. */
  function pause(): AssistPause | "" {
    const { isArmed, scope, pkg, mayType } = state.get();
    const shown = handset.show();
    if (!isArmed) return "";
    if (scope === "app" && shown.pkg !== pkg) return "left-app";
    if (shown.secret === "handover:bank") return shown.secret;
    if (shown.place === donePlace) return "";
    if (shown.secret) return shown.secret;
    if (mayType || !shown.parts.some(({ is }) => is === "password")) return "";
    return handset.focused()?.is === "password" ? "handover:password" : "password";
  }

  function tellGate(): void {
    const { pkg, place } = handset.show();
    if (place !== donePlace) donePlace = "";
    const paused = pause();
    // Whoever touched our own app heard so as an answer, and waits until it is left.
    const hasLeftOwn = lastFront === OWN_APP && pkg !== OWN_APP;
    const isNew = paused !== lastGate || (hasLeftOwn && state.get().isArmed);
    lastFront = pkg;
    lastGate = paused;
    if (isNew) fire("gate", { paused });
  }
  handset.subscribe(tellGate);

  function disarm(): void {
    change({ isArmed: false, isControlled: false, mayType: false, marks: [] });
    lastGate = "";
    donePlace = "";
  }

  function stop(reason: string): void {
    if (!state.get().isArmed) return;
    disarm();
    change({ isStopped: true });
    fire("ended", { reason });
  }

  function typeOrErase(request: NativeRequest) {
    const field = handset.focused();
    if (!field) return { done: false, reason: "no-field" };
    handset.write(field.text, request.kind === "text" ? field.value + request.text : field.value.slice(0, -1));
    return { done: true };
  }

  function touch(request: NativeRequest) {
    if (request.kind === "text" || request.kind === "erase") return typeOrErase(request);
    if (request.kind === "tap" || request.kind === "long") {
      const part = handset.partAt(request.y);
      if (part) handset.press(part);
    }
    if (request.kind === "swipe") handset.scroll(request.y2 < request.y);
    if (request.kind === "back") handset.back();
    if (request.kind === "home" || request.kind === "recents") handset.open(HOME);
    return { done: true };
  }

  /** Android's settings: without the service nothing is protected, and the agent does nothing. */
  function enable(isEnabled: boolean): void {
    if (isEnabled === state.get().isEnabled) return;
    change({ isEnabled });
    if (!isEnabled) {
      stop("service");
      agent.end();
    }
    fire("service");
  }

  const nothing = () => ({});
  const answers: Answers = {
    status: () => ({
      sharing: isSharing(),
      accessibility: state.get().isEnabled,
      sdk: 34,
      controlOn: state.get().isControlled,
    }),
    apps: () => ({ apps: APPS.map(({ pkg, label }) => ({ pkg, label })) }),
    launch({ pkg }) {
      if (!handset.has(pkg)) throw new Error("not installed");
      handset.open(pkg);
    },
    begin({ scope, pkg }) {
      if (!state.get().isEnabled) throw new Error("service off");
      change({ isArmed: true, isStopped: false, scope, pkg });
      tellGate();
    },
    end: disarm,
    setControl({ on }) {
      const { isEnabled, isArmed } = state.get();
      if (on && !(isEnabled && isArmed)) throw new Error("no permission");
      change({ isControlled: on });
    },
    setHelperTypes({ on }) {
      change({ mayType: on });
      tellGate();
      return { on };
    },
    handoverDone() {
      // What holds money stays the owner's alone until they leave it.
      const done = isHandover(pause()) && !handset.show().secret?.endsWith("bank");
      if (done) donePlace = handset.show().place;
      lastGate = pause();
      return { done };
    },
    perform(request) {
      if (!state.get().isControlled) return { done: false, reason: "control-off" };
      const reason = handset.show().pkg === OWN_APP ? "own-app" : pause();
      if (reason) return { done: false, reason };
      change({ touches: state.get().touches + 1 });
      return touch(request);
    },
    guide(mark) {
      change({ marks: [...state.get().marks, mark] });
      clock.after(MARK_MS, () => change({ marks: state.get().marks.filter((one) => one !== mark) }));
    },
    /** Its owner switches it on there. */
    openAccessibility: () => enable(true),
    openAppInfo: nothing,
    openAssistService: nothing,
    accessState: () => ({
      running: state.get().isEnabled,
      enabled: state.get().isEnabled,
      sdk: 34,
      restricted: false,
      manufacturer: "samsung",
    }),
    say: () => ({ ready: true }),
  };

  return {
    state,
    handset,
    agent,
    answers,
    pause,
    /** The phone's own stop button, or what else ends it there. */
    stop,
    /** Takes control back by itself, whatever the app thinks of it. */
    takeControlBack(): void {
      if (!state.get().isControlled) return;
      change({ isControlled: false });
      fire("control", { on: false });
    },
    enable,
    /** Brings a page to the front on which the phone pauses for this reason, or one on which it doesn't. */
    visit(reason: AssistPause | ""): void {
      const { scope, pkg } = state.get();
      const calm = scope === "app" && pkg ? pkg : MESSAGES;
      const [place, at] = SECRET_PLACES[reason] ?? [reason === "left-app" ? HOME : calm, ""];
      handset.open(place, at);
      const field = handset.show().parts.find(({ is }) => is === "password");
      if (reason === "handover:password" && field) handset.press(field);
    },
    /** What is at work for somebody who isn't the phone's owner. */
    stillOpen(): string[] {
      const { isArmed, isControlled, mayType } = state.get();
      const open = { protection: isArmed, control: isControlled, typing: mayType, agent: agent.state.get().isStarted };
      return Object.entries(open).flatMap(([name, isOpen]) => (isOpen ? [name] : []));
    },
  };
}
