import {
  type AssistCommand,
  commandToNative,
  type OwnerFrame,
  parseControlCommand,
  parseDrawMark,
  readFrame,
} from "./frames";
import type { AssistPlugin } from "./plugin";
import { forbidAll } from "./protection";
import { createRateLimiter } from "./rate";
import { type AssistPause, type AssistSessionRecord, isAssistPauseReason, isHandover } from "./record";
import type { Stay } from "./stay";

const RESULT_MAX = 20;

interface ControlOptions {
  stay: Stay;
  isSharing(): boolean;
  /** Tells the server what the phone can do by now. */
  reportDevice(): Promise<void>;
  send(frame: OwnerFrame): void;
  /** The helper does something. */
  onActivity(): void;
}

/** What the owner lets the helper do on this phone, and the carrying out of it. */
export function createControl({ stay, isSharing, reportDevice, send, onActivity }: ControlOptions) {
  const { phone, life, signalling, view, show, session, changed } = stay;
  const { plugin } = phone;
  const mayAct = createRateLimiter(40, phone.device.clock.now);
  /** What was allowed for an older one has been taken back meanwhile. */
  let permission = {};
  let typing = {};
  let isGranting = false;
  /** The phone lets the helper act, though the server may not know yet. */
  let isGiven = false;
  let lastState = "";

  const isControlled = () => view().controlOn && session().mode === "control";

  function sendState(): void {
    const { paused, controlOn: control, helperTypes: typing } = view();
    const state: OwnerFrame = { k: "state", paused, control, typing, ...(!plugin && { marks: false }) };
    const text = JSON.stringify(state);
    if (text === lastState) return;
    lastState = text;
    send(state);
  }

  function pause(paused: AssistPause | ""): void {
    show({ paused });
    sendState();
  }

  /** From this moment the helper does nothing more, whatever the phone's service takes to hear of it. */
  function drop(): void {
    permission = {};
    typing = {};
    isGiven = false;
    show({ controlOn: false, helperTypes: false });
    forbidAll(plugin);
    sendState();
  }

  async function allow(): Promise<void> {
    if (!plugin) throw new Error("التحكم متاح في تطبيق Android فقط.");
    if (session().perms?.control === false) throw new Error("اخترت «مشاهدة فقط» لهذه الجلسة. للتحكم ابدأ جلسة جديدة.");
    if (!isSharing()) throw new Error("ابدأ مشاركة الشاشة أولاً.");
    const mine = {};
    permission = mine;
    isGranting = true;
    try {
      await reportDevice();
      await life.until(plugin.setControl({ on: true })).catch((error) => {
        throw new Error("فعّل إذن التحكم من إعدادات Android أولاً.", { cause: error });
      });
      isGiven = true;
      if (permission === mine) await signalling.insist(life, session().id, "grant-control", {});
    } catch (error) {
      if (permission === mine) drop();
      throw error;
    } finally {
      isGranting = false;
    }
    // It was taken back before it was there.
    if (permission !== mine) return drop();
    changed({ mode: "control" });
    show({ controlOn: true });
    // The phone had taken it back by itself, and doesn't say that this is over.
    pause(view().paused === "control-off" ? "" : view().paused);
  }

  async function allowTyping(on: boolean): Promise<void> {
    if (!plugin) throw new Error("هذا الخيار متاح في تطبيق Android فقط.");
    if (on && !isControlled()) throw new Error("اسمح بالتحكم أولاً.");
    const mine = {};
    typing = mine;
    if (!on) {
      show({ helperTypes: false });
      sendState();
    }
    const answer = await life.until(plugin.setHelperTypes({ on })).catch((error) => {
      // The phone goes on allowing it.
      if (!on && typing === mine) show({ helperTypes: true });
      throw new Error("تعذّر تغيير إذن الكتابة على هذا الجهاز.", { cause: error });
    });
    if (typing !== mine) return void plugin.setHelperTypes({ on: false }).catch(ignore);
    const isAllowed = answer.on && on;
    show({ helperTypes: isAllowed });
    const waitsForIt = ["password", "handover:password"].includes(view().paused);
    pause(isAllowed && waitsForIt ? "" : view().paused);
  }

  async function perform(command: AssistCommand, service: AssistPlugin): Promise<void> {
    const { done, reason } = await life.until(service.perform(commandToNative(command)));
    if (!done && isAssistPauseReason(reason)) pause(reason);
    if (command.k !== "text" && command.k !== "erase") return;
    const why = isHandover(reason ?? "") ? "handover" : (reason?.slice(0, RESULT_MAX) ?? "failed");
    send({ k: "result", kind: "text", reason: done ? "" : why });
  }

  return {
    allow,
    allowTyping,
    drop,
    isGiven: () => isGiven,
    pause,
    /** The other side's app may be a new one, which knows nothing yet. */
    greet(): void {
      lastState = "";
      sendState();
    },

    /** A frame of the helper's. */
    hear(text: string): void {
      const mark = parseDrawMark(text);
      const command = mark ? null : parseControlCommand(text);
      if (!mark && !command && readFrame(text)?.k === "bye")
        stay.end({ reason: "ended-by-user", by: "peer", isOwed: true });
      if ((!mark && !command) || !mayAct()) return;
      onActivity();
      if (mark && !isHandover(view().paused)) plugin?.guide({ kind: mark.kind, xy: mark.xy }).catch(ignore);
      if (command && plugin && isControlled()) perform(command, plugin).catch(ignore);
    },

    /** The server's record and the phone have to say the same. */
    follow({ id, mode }: AssistSessionRecord): void {
      if (isGranting) return;
      // The helper has given it up.
      if (view().controlOn && mode === "view") drop();
      if (!view().controlOn && mode === "control") signalling.act(id, "stop-control", {}).catch(ignore);
    },
  };
}

/** What doesn't come through is told again, or the phone does without it. */
function ignore() {}
