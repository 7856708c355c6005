import type { AgentNode, AgentPlugin } from "../../src/assist/ai/agent/plugin";
import { createStore } from "../../src/core/store";
import { APPS, type AppPage } from "./apps";
import { type Handset, HOME, OWN_APP, type PlacedPart } from "./handset";

type Answers = {
  [Name in Extract<keyof AgentPlugin, `agent${string}`>]: (
    ...given: Parameters<AgentPlugin[Name]>
  ) => Awaited<ReturnType<AgentPlugin[Name]>>;
};

export type BarKey = "stop" | "pause" | "continue" | "voice" | "mic";

interface AgentServiceOptions {
  handset: Handset;
  fire(event: string, data?: object): void;
  isEnabled(): boolean;
}

const isMoney = (wanted?: string) => APPS.some(({ pkg, isMoney }) => isMoney && pkg === wanted);
/** What one pays with consent is no secret. */
const SENSITIVE: AppPage["secret"][] = ["sensitive", "handover:security", "handover:permission"];

/** What the small phone's service does for the task agent, with the bar from which its owner stops it. */
export function createAgentService({ handset, fire, isEnabled }: AgentServiceOptions) {
  const start = { isStarted: false, isPaused: false, text: "", isVoiceOff: false, isMicOff: false };
  /** `mayDraw`: Android lets the service draw its bar */
  const state = createStore({ ...start, mayDraw: true, acts: 0 });
  const change = (next: Partial<ReturnType<typeof state.get>>) => state.set((now) => ({ ...now, ...next }));

  const sigOf = ({ is, text }: PlacedPart) => `${handset.show().place} ${is} ${text}`;

  /** Why the agent neither sees nor touches this screen. */
  function refusal(): string {
    const { pkg, secret } = handset.show();
    if (isMoney(pkg)) return "money-app";
    return SENSITIVE.includes(secret) ? "sensitive" : "";
  }

  /** The page's name first, then what lies on it. Our own app is never among what the agent touches: its
   * questions are for people. */
  function parts(): PlacedPart[] {
    const { pkg, title, parts } = handset.show();
    const head: PlacedPart = { is: "text", text: title, top: 0, height: 0, value: "", hasFocus: false };
    return pkg === OWN_APP ? [] : [head, ...parts];
  }

  const read = (part: PlacedPart, i: number): AgentNode => {
    const node = { i, sig: sigOf(part) };
    if (part.is === "password") return { ...node, hint: part.text, editable: true, password: true };
    if (part.is === "field") return { ...node, text: part.value, hint: part.text, editable: true };
    return { ...node, text: part.text, ...(part.is === "button" && { clickable: true }) };
  };

  const failed = (reason: string) => ({ done: false, reason });

  const answers: Answers = {
    agentStatus() {
      const { isStarted, isPaused, isMicOff, mayDraw } = state.get();
      return { accessibility: isEnabled(), started: isStarted, paused: isPaused, bar: mayDraw, micOff: isMicOff };
    },
    agentScreen() {
      if (!state.get().isStarted) return { reason: "inactive" };
      const reason = refusal();
      return { package: handset.show().pkg, nodes: reason ? [] : parts().map(read), ...(reason && { reason }) };
    },
    agentAct({ kind, node = -1, sig, text = "", package: pkg = "" }) {
      const { isStarted, isPaused, mayDraw, acts } = state.get();
      if (!isStarted) return failed("inactive");
      if (isPaused) return failed("paused");
      if (!mayDraw) return failed("no-bar");
      if (kind === "open" && !handset.has(pkg)) return failed("not-installed");
      const reason = isMoney(pkg) ? "money-app" : kind === "open" ? "" : refusal();
      if (reason) return failed(reason);
      const part = parts()[node];
      if (node >= 0 && (!part || sigOf(part) !== sig)) return failed("changed");
      if (kind === "type" && part?.is === "password") return failed("password");

      if (kind === "open") handset.open(pkg);
      else if (kind === "home") handset.open(HOME);
      else if (kind === "back") handset.back();
      else if (kind === "scroll") handset.scroll(text !== "up");
      else if (!part) return failed("changed");
      else if (kind === "type") handset.write(part.text, text);
      else handset.press(part);
      change({ acts: acts + 1 });
      return { done: true };
    },
    agentBar: ({ text }) => change({ text }),
    agentPause: ({ paused }) => change({ isPaused: paused }),
    agentStart({ text }) {
      if (!isEnabled()) throw new Error("service off");
      change({ ...start, isStarted: true, text });
    },
    agentStop: () => change(start),
  };

  /** It stops at once, and the app hears of it afterwards. */
  function end(): void {
    if (!state.get().isStarted) return;
    change(start);
    fire("agentEnded");
  }

  return {
    state,
    answers,
    end,
    /** The owner presses a key of the bar. */
    press(button: BarKey): void {
      const { isVoiceOff, isMicOff, isStarted } = state.get();
      if (!isStarted) return;
      if (button === "voice") change({ isVoiceOff: !isVoiceOff });
      if (button === "mic") change({ isMicOff: !isMicOff });
      if (button === "pause" || button === "continue") change({ isPaused: button === "pause" });
      const now = state.get();
      fire("agentBar", { voiceOff: now.isVoiceOff, micOff: now.isMicOff, paused: now.isPaused, button });
      if (button === "stop") end();
    },
    /** The owner lets the service draw over other apps, or not any more. */
    allowBar: (mayDraw: boolean) => change({ mayDraw }),
  };
}
