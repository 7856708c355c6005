import type { Clock } from "../../../core/device";
import { pause } from "../../../core/pause";
import { AGENT_REASON_TEXT, type AgentReply, describeDeed, type Line, screenForServer, toAgentAction } from "./action";
import type { AgentAction, AgentPlugin, AgentScreen } from "./plugin";
import { type AgentStep, classifyOwnerSpeech, ownerSaid, stepOf } from "./speech";

const STEPS = 60;
const PAUSED_MS = 800;
const WAIT_MS = 1_500;
const AFTER_ACTION_MS = 900;
const AFTER_OPENING_MS = 2_200;

export type AgentEnd = "done" | "stopped" | "limit" | "no-bar";

/** What the owner has answered, with their words where there were any. */
export type OwnerAnswer = { isYes: boolean; words?: string };

interface AgentContext {
  clock: Clock;
  /** Nothing is done any more once it has fired. */
  stopped: AbortSignal;
  lang: string;
  /** our own package */
  ownApp: string;
  think(request: object): Promise<AgentReply>;
  /** Comes back when it has been said. */
  say(text: string): Promise<void>;
  /** The owner does something, or answers a question. */
  handover(text: string, isQuestion?: boolean): Promise<OwnerAnswer>;
  confirm(deed: Line): Promise<OwnerAnswer>;
  /** what the owner has said since the last time */
  heard(): string[];
}

/** Looks, asks the server for the next step and does it, until the task is done or its owner has had enough. */
export async function runAgentTask(goal: string, plugin: AgentPlugin, context: AgentContext): Promise<AgentEnd> {
  const { clock, stopped, lang, ownApp, think, say, handover, confirm, heard } = context;
  const history: AgentStep[] = [];
  const note = (action: string, text: string, ok: boolean) => void history.push(stepOf(action, text, ok));

  const stop = new Promise<never>((_, reject) => {
    const end = () => reject(new Error("stopped"));
    if (stopped.aborted) end();
    stopped.addEventListener("abort", end);
  });
  stop.catch(ignore);
  /** No answer counts that comes after the stop. */
  const until = async <Result>(task: Promise<Result>): Promise<Result> => {
    const result = await Promise.race([task, stop]);
    stopped.throwIfAborted();
    return result;
  };
  const wait = (ms: number) => until(pause(clock, ms));

  /** What our own app shows is for people: the agent neither reads nor touches it. */
  async function look(): Promise<AgentScreen> {
    const screen = await until(plugin.agentScreen());
    return screen.package === ownApp ? { ...screen, nodes: [] } : screen;
  }

  /** False: the owner ends the task. */
  async function letOwner(text: string, isQuestion = false): Promise<boolean> {
    const { isYes, words } = await until(handover(text, isQuestion));
    if (!isYes || (words && classifyOwnerSpeech(words) === "stop")) return false;
    if (words) history.push(ownerSaid(words));
    else note("owner", "the owner did this part and said continue", true);
    return true;
  }

  /** Whoever answered here has left the app that it is about. */
  async function returnTo(app = ""): Promise<AgentScreen> {
    const screen = await look();
    if (!app || screen.package === app) return screen;
    stopped.throwIfAborted();
    await until(plugin.agentAct({ kind: "open", package: app }));
    await wait(AFTER_OPENING_MS);
    return look();
  }

  /** What was agreed to is still what would be done. */
  async function isAgreed(reply: AgentReply, action: AgentAction, screen: AgentScreen): Promise<boolean> {
    const { apps } = await until(plugin.apps().catch(() => ({ apps: [] })));
    const deedOn = (one: AgentScreen) =>
      describeDeed(reply, one, (app) => apps.find(({ pkg }) => pkg === app)?.label || app);
    const deed = deedOn(screen);
    if (!(await until(confirm(deed))).isYes) {
      note(reply.action, "the owner said no to this step", false);
      return false;
    }
    const now = await returnTo(screen.package);
    const isSame = [toAgentAction(reply, now), now.package, deedOn(now)];
    if (JSON.stringify(isSame) === JSON.stringify([action, screen.package, deed])) return true;
    note(reply.action, "the screen has changed since the owner agreed", false);
    return false;
  }

  /** Gives the end, where the task is over with this step. */
  async function takeStep(): Promise<AgentEnd | undefined> {
    const screen = await look();
    if (screen.reason === "inactive") return "stopped";
    const secret = AGENT_REASON_TEXT[screen.reason ?? ""];
    if (secret) return (await letOwner(secret)) ? undefined : "stopped";

    const reply = await until(think({ goal, screen: screenForServer(screen), history, lang, confirmed: false }));
    if (reply.say) {
      plugin.agentBar({ text: reply.say }).catch(ignore);
      await until(say(reply.say));
    }
    if (reply.action === "done") return "done";
    if (reply.action === "handover" || reply.action === "ask") {
      const text = reply.say || "أحتاج منك خطوة. أكملها ثم اضغط «أكمل».";
      return (await letOwner(text, reply.action === "ask")) ? undefined : "stopped";
    }
    if (reply.action === "wait") {
      await wait(WAIT_MS);
      note("wait", "", true);
      return undefined;
    }
    const action = toAgentAction(reply, screen);
    if (!action) {
      note(reply.action, "not possible", false);
      return undefined;
    }
    if (reply.confirm && !(await isAgreed(reply, action, screen))) return undefined;

    // Whatever was heard or pressed up to this moment counts.
    stopped.throwIfAborted();
    const { done, reason = "" } = await until(plugin.agentAct(action));
    const refusal = !done && reason !== "paused" && AGENT_REASON_TEXT[reason];
    if (refusal && !(await letOwner(refusal))) return "stopped";
    note(reply.action, [reply.text, reply.package, !done && reason].filter(Boolean).join(" "), done);
    await wait(reply.action === "open" ? AFTER_OPENING_MS : AFTER_ACTION_MS);
    return undefined;
  }

  try {
    for (let steps = 0; steps < STEPS; ) {
      for (const said of heard()) {
        const meant = classifyOwnerSpeech(said);
        if (meant === "stop") return "stopped";
        if (meant) history.push(meant);
      }
      const { started, paused, bar } = await until(plugin.agentStatus());
      if (!started) return "stopped";
      if (paused) {
        await wait(PAUSED_MS);
        continue;
      }
      if (!bar) {
        await until(say(AGENT_REASON_TEXT["no-bar"] ?? ""));
        return "no-bar";
      }
      steps++;
      const end = await takeStep();
      if (end) return end;
    }
    return "limit";
  } catch (error) {
    if (stopped.aborted) return "stopped";
    throw error;
  }
}

/** Who waits hears of it. */
function ignore() {}
