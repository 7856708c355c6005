/*
 * Runs one task at a time on the phone and keeps what the panel draws in a single store. start
 * makes an AbortController for the task, starts the phone's service and hands the loop the
 * functions it needs to think, speak, ask and hear; a second loop records the owner alongside it.
 * Every wait may outlast its task, so code after an await checks the task's own signal before it
 * touches shared state. open must come first, as it connects the phone's events, and its undo
 * stops whatever runs.
 */
import { type Device, withinTime } from "../../../core/device";
import { errorText } from "../../../core/errors/text";
import { type Undo, undoAll } from "../../../core/events";
import { undoListener } from "../../../core/native/undoListener";
import { pause } from "../../../core/pause";
import { holdPage } from "../../../core/restart";
import { createStore, type Readable } from "../../../core/store";
import { mediaErrorMessage } from "../../../settings/permissions/mediaError";
import type { UtteranceOptions } from "../utterance";
import { type AgentReply, fillLine, type Line } from "./action";
import { type AgentEnd, type OwnerAnswer, runAgentTask } from "./loop";
import type { AgentPlugin } from "./plugin";
import { classifyOwnerSpeech } from "./speech";

/** unless the phone says otherwise */
const OWN_APP = "com.zorva.app";
const THINKING_MS = 45_000;
const LOOK_MS = 700;
const LISTEN_AGAIN_MS = 600;
/**
 * When the log is full, its oldest line goes.
 */
const LOG_LENGTH = 31;
export const SHORTEST_TASK = 3;

const END_TEXTS: Record<AgentEnd, string> = {
  done: "انتهت المهمة.",
  limit: "توقفت بعد عدد كبير من الخطوات. أكمل بنفسك أو ابدأ مهمة أقصر.",
  "no-bar": "توقفت لأن الشريط غير ظاهر.",
  stopped: "أوقفتَ المهمة.",
};

export interface AgentPrompt {
  kind: "handover" | "question" | "confirm";
  text: string;
  /**
   * Ends the wait. Only the first call counts, since the promise behind it resolves once; the
   * words matter for a question.
   */
  answer(isYes: boolean, words?: string): void;
}

interface AgentView {
  /** whether the phone's service is on; unknown at first */
  isEnabled: boolean | undefined;
  isRunning: boolean;
  /** what it has said and heard, in the person's language */
  log: readonly string[];
  prompt: AgentPrompt | undefined;
  error: string;
  /** the owner may speak with it during the task */
  isListening: boolean;
  /** a recording runs */
  isHearing: boolean;
}

interface AgentDeps {
  device: Pick<Device, "clock" | "events" | "native">;
  plugin: AgentPlugin;
  think(request: object, signal: AbortSignal): Promise<AgentReply>;
  language(): string;
  /** a text of the app in the person's language */
  translate(text: string): Promise<string>;
  /** speaks while replies are spoken */
  say(text: string): void;
  /** comes back when it has been spoken; missing where the phone can't speak */
  voice: ((text: string) => Promise<void>) | undefined;
  stopSaying(): void;
  /** Fails when the microphone may not be used. */
  allowMicrophone(): Promise<void>;
  record(options: UtteranceOptions): Promise<File | null>;
  transcribe(recording: File, signal: AbortSignal): Promise<string>;
}

export interface Agent extends Readable<AgentView> {
  open(): Undo;
  start(goal: string): Promise<void>;
  stop(): void;
  toggleListening(): Promise<void>;
}

/** Does a task on the phone while its owner watches, talks with it and can stop it at any moment. */
export function createAgent(deps: AgentDeps): Agent {
  const { device, plugin, language, translate, record } = deps;
  const { clock, events } = device;
  const view = createStore<AgentView>({
    isEnabled: undefined,
    isRunning: false,
    log: [],
    prompt: undefined,
    error: "",
    isListening: false,
    isHearing: false,
  });
  const change = (next: Partial<AgentView>) => view.set((now) => ({ ...now, ...next }));
  const inOwnWords = async ([template, ...values]: Line) => fillLine(await translate(template), values);

  /** the one that runs; a stop ends it for good */
  let task: AbortController | undefined;
  let isOpen = false;
  // What the owner said and the task's loop hasn't fetched yet.
  let heard: string[] = [];
  let isVoiceOff = false;
  let isSpeaking = false;
  let isOwnerSpeaking = false;
  /** ends the recording */
  let ear: AbortController | undefined;
  /** of which task one listens for the owner */
  let listensFor: AbortSignal | undefined;

  const log = (text: string) => change({ log: [...view.get().log, text].slice(-LOG_LENGTH) });

  // Logs a text in any case, then voices it if allowed. While the owner is listened to, it returns
  // only after the voice has finished, which holds the task's next step back; otherwise it doesn't
  // wait.
  async function say(text: string): Promise<void> {
    const said = await translate(text);
    log(said);
    if (isVoiceOff) return;
    if (!view.get().isListening) return deps.say(said);
    if (!deps.voice || isOwnerSpeaking) return;
    // It would hear itself.
    isSpeaking = true;
    ear?.abort();
    await deps.voice(said).finally(() => {
      isSpeaking = false;
    });
  }

  // Aborts before it answers the open prompt, so that ask wakes up, sees the abort and leaves the
  // prompt and the phone's pause alone. Clearing task first also means that an agentEnded event
  // caused by agentStop doesn't stop a second time.
  function stop(): void {
    task?.abort();
    task = undefined;
    ear?.abort();
    view.get().prompt?.answer(false);
    change({ isRunning: false, prompt: undefined });
    plugin.agentStop().catch(ignore);
  }

  /** Waits for a press: here, or on the bar, once that has shown the question with its key. */
  async function ask(kind: AgentPrompt["kind"], text: string, own: AbortSignal): Promise<OwnerAnswer> {
    const onBar = `${text} ${await translate("(اضغط «أكمل» على الشريط للمتابعة)")}`;
    // The task may have been stopped during the translation. A prompt put up now would have no
    // stop left to remove it.
    if (own.aborted) return { isYes: false };
    // Remembers the latest call to pause, which may still be under way when the owner answers in
    // the app.
    let pausing: Promise<unknown> = Promise.resolve();
    const answer = await new Promise<OwnerAnswer>((resolve) => {
      let isWaiting = true;
      const settle = (answer: OwnerAnswer) => {
        isWaiting = false;
        resolve(answer);
      };
      change({ prompt: { kind, text, answer: (isYes, words = "") => settle({ isYes, words: words.trim() }) } });

      async function askOnBar(): Promise<void> {
        /** The pause was seen: from now on its end is the owner's press. */
        let isAsked = false;
        // Repeats the bar text and the pause until the phone reports being paused. Only after that
        // does an unpaused status mean yes: seen in order, false, true, false gives no answer, no
        // answer, yes. The first false is merely a phone that hasn't paused yet.
        while (isWaiting) {
          try {
            if (!isAsked) {
              await plugin.agentBar({ text: onBar });
              if (!isWaiting) return;
              pausing = plugin.agentPause({ paused: true });
              await pausing;
            }
            const { started, paused } = await plugin.agentStatus();
            // A service that has ended can't carry out a yes, so this counts as a no.
            if (!started) settle({ isYes: false });
            else if (isAsked && !paused) settle({ isYes: true });
            isAsked ||= paused;
          } catch {
            // The question stands here, too.
          }
          // Waits after a failure as well, so a phone that doesn't answer is asked again at
          // intervals rather than without rest.
          await pause(clock, LOOK_MS);
        }
      }
      void askOnBar();
    });
    // After a stop another task may already be running; the prompt and the pause would then be its
    // own.
    if (own.aborted) return { isYes: false };
    change({ prompt: undefined });
    // Lets a late pause arrive before it is lifted. In the other order the phone would stay
    // paused. It is lifted after a no, too, because the task may go on.
    await pausing.catch(ignore);
    await plugin.agentPause({ paused: false }).catch(ignore);
    return answer;
  }

  async function hear(said: string): Promise<void> {
    const meant = classifyOwnerSpeech(said);
    if (!meant) return;
    if (meant === "stop") {
      stop();
      return;
    }
    // Queued before the translation for the log is awaited, so the words are there as soon as the
    // loop next asks for them.
    heard.push(said);
    log(await inOwnWords(["قلتَ: {}", said.slice(0, 120)]));
  }

  function stopListening(): void {
    // Switched off before the recording is aborted; the listening loop would otherwise start the
    // next one.
    change({ isListening: false });
    ear?.abort();
  }

  // Has three answers: undefined when the service is gone and listening should end, false when it
  // must only wait, true when the microphone is free. The agent's own speech counts as a reason to
  // wait.
  async function mayListen(): Promise<boolean | undefined> {
    const status = await plugin.agentStatus().catch(ignore);
    if (!status?.started) return undefined;
    return status.bar && !status.paused && !status.micOff && !isSpeaking;
  }

  /** One utterance after the other, as long as the task runs and its owner wants to be heard. */
  async function listen(own: AbortSignal): Promise<void> {
    // Switching listening off and on quickly would otherwise leave two loops recording for one
    // task. The signal tells tasks apart, so a new task may begin its loop while the old one is
    // finishing, and the old one then doesn't clear the new mark below.
    if (listensFor === own) return;
    listensFor = own;
    while (!own.aborted && view.get().isListening) {
      const isFree = await mayListen();
      if (isFree === undefined) break;
      if (isFree) await hearOnce(own);
      else await pause(clock, LISTEN_AGAIN_MS);
    }
    if (listensFor === own) listensFor = undefined;
  }

  async function hearOnce(own: AbortSignal): Promise<void> {
    // Asking the phone took time, in which the task or the listening may have ended.
    if (own.aborted || !view.get().isListening) return;
    const recording = await recordOnce().catch((error) => {
      // A microphone that fails would fail again at once, so listening is switched off instead of
      // retried.
      change({ isListening: false, error: mediaErrorMessage(error) });
    });
    if (!recording || own.aborted) return;
    const said = await deps.transcribe(recording, own).catch(() => ""); // it can be said again
    if (!own.aborted) await hear(said);
  }

  async function recordOnce(): Promise<File | null> {
    const mine = new AbortController();
    ear = mine;
    change({ isHearing: true });
    try {
      return await record({
        signal: mine.signal,
        onSpeech: () => {
          isOwnerSpeaking = true;
        },
      });
    } finally {
      isOwnerSpeaking = false;
      // Forgets only its own controller, never one that a later recording has put there.
      if (ear === mine) ear = undefined;
      change({ isHearing: false });
    }
  }

  // Gives how the task ended, or undefined if the service couldn't be started and the error
  // already says so.
  async function run(goal: string, own: AbortSignal): Promise<AgentEnd | undefined> {
    try {
      await plugin.agentStart({ text: await inOwnWords(["زورفا يعمل: {}", goal.slice(0, 60)]) });
    } catch {
      change({ isEnabled: false, error: "فعّل خدمة «زورفا — المساعدة عن بُعد» في إعدادات إمكانية الوصول أولاً." });
      return undefined;
    }
    if (own.aborted) {
      // It was stopped before it had begun.
      if (!task) plugin.agentStop().catch(ignore);
      return "stopped";
    }
    change({ isEnabled: true });
    // Not awaited, since it lasts as long as the task. It returns quickly if the owner hasn't
    // switched listening on.
    void listen(own);
    const app = await device.native.appInfo().catch(ignore);
    return runAgentTask(goal, plugin, {
      clock,
      stopped: own,
      lang: language(),
      ownApp: app?.id ?? OWN_APP,
      think: (request) => withinTime(clock, THINKING_MS, (signal) => deps.think(request, signal), own),
      say,
      handover: async (text, isQuestion) => ask(isQuestion ? "question" : "handover", await translate(text), own),
      confirm: async (deed) => ask("confirm", `${await inOwnWords(deed)} ${await translate("موافق؟")}`, own),
      // Hands over what was heard and empties the queue in one go, so no utterance is reported
      // twice.
      heard: () => heard.splice(0),
    });
  }

  return {
    ...view,

    open() {
      isOpen = true;
      // Run on opening and at each service event, so the panel follows when the owner switches the
      // service on or off in the settings. A failed call counts as off.
      const look = () =>
        void plugin.agentStatus().then(
          ({ accessibility }) => change({ isEnabled: accessibility }),
          () => change({ isEnabled: false }),
        );
      look();
      const listeners = [
        plugin.addListener("service", look),
        plugin.addListener("agentEnded", () => task && stop()),
        plugin.addListener("agentBar", ({ voiceOff = false, micOff, paused, button }) => {
          isVoiceOff = voiceOff;
          if (voiceOff) deps.stopSaying();
          // Only ends the current recording. The listening loop stays alive and waits until the
          // phone reports the microphone free again.
          if (micOff || paused) ear?.abort();
          if (button === "stop" && task) stop();
        }),
      ];
      return undoAll([
        // A call comes in.
        events.listen("audio-playing", (playing) => playing === null && stopListening()),
        () => {
          // Must come before stop: the start that is still waiting then finds the panel closed and
          // doesn't announce the end.
          isOpen = false;
          for (const listener of listeners) undoListener(listener)();
          stop();
        },
      ]);
    },

    async start(typed) {
      const goal = typed.trim();
      if (task || goal.length < SHORTEST_TASK) return;
      const own = new AbortController();
      // Set before the first await, so a second press finds a task and returns.
      task = own;
      heard = [];
      isVoiceOff = false;
      change({ isRunning: true, log: [], error: "" });
      const release = holdPage();
      const end = await run(goal, own.signal).catch((error) => {
        // Errors after a stop are mostly the stop's own doing and aren't shown.
        if (!own.signal.aborted) change({ error: errorText(error, "تعذر إكمال المهمة.") });
      });
      release();
      // A task that ended by itself still has to close the phone's service. If it was stopped,
      // task is empty or belongs to a newer one, which must be left running.
      if (task === own) stop();
      if (end && isOpen) await say(END_TEXTS[end]);
    },

    stop() {
      // The inner stop doesn't silence the voice, as it also tidies up after a task that ended
      // normally.
      deps.stopSaying();
      stop();
    },

    async toggleListening() {
      if (view.get().isListening) {
        stopListening();
        return;
      }
      try {
        await deps.allowMicrophone();
      } catch (error) {
        change({ error: mediaErrorMessage(error) });
        return;
      }
      change({ isListening: true });
      // A running task is joined at once. Without one, the wish is kept in the view and run picks
      // it up with the next task.
      if (task) void listen(task.signal);
    },
  };
}

/** The phone does without it, or says so itself with the next call. */
function ignore(): undefined {}
