import type { Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import { type Undo, undoAll } from "../../core/events";
import { pause } from "../../core/pause";
import { holdPage } from "../../core/restart";
import { createStore, type Readable } from "../../core/store";
import { mediaErrorMessage } from "../../settings/permissions/mediaError";
import type { UtteranceOptions } from "./utterance";

/** So long a failure stays before the talk goes on. */
const ERROR_MS = 1_500;

export const TALK_STATE_TEXT = {
  listening: "أستمع إليك…",
  hearing: "أسمعك…",
  thinking: "أفكر…",
  speaking: "زورفا يتكلم…",
  paused: "متوقفة مؤقتاً",
  muted: "الميكروفون مكتوم",
};

interface TalkView {
  state: keyof typeof TALK_STATE_TEXT;
  /** how loud the person speaks, from 0 to 1 */
  level: number;
  error: string;
  isMicOff: boolean;
  isVoiceOff: boolean;
  isPaused: boolean;
}

export interface TalkSteps {
  transcribe(recording: File): Promise<string>;
  /** Gives the reply; empty when there is none to speak. */
  ask(text: string): Promise<string>;
  /** Takes what was said but can't be asked any more. */
  keep(text: string): void;
  /** Comes back when the text is spoken. Missing where the phone can't speak. */
  say?: ((text: string) => Promise<void>) | undefined;
  stopSaying(): void;
}

interface TalkPhone extends Pick<Device, "clock" | "events"> {
  /** Fails when the microphone may not be used. */
  allow(): Promise<void>;
  record(options: UtteranceOptions): Promise<File | null>;
}

export interface Talk extends Readable<TalkView> {
  /** Begins to listen, until the undo. */
  open(): Undo;
  toggleMic(): void;
  toggleVoice(): void;
  togglePause(): void;
}

/** A talk without hands: listen, understand, ask, speak, listen again. */
export function createTalk({ clock, events, allow, record }: TalkPhone, steps: TalkSteps): Talk {
  const view = createStore<TalkView>({
    state: "listening",
    level: 0,
    error: "",
    isMicOff: false,
    isVoiceOff: false,
    isPaused: false,
  });
  const change = (next: Partial<TalkView>) => view.set((now) => ({ ...now, ...next }));
  let isAllowed = false;
  /** Each switch ends what runs and begins anew. */
  let running = new AbortController();

  function end(): void {
    running.abort();
    steps.stopSaying();
  }

  const isListening = () => ["listening", "hearing"].includes(view.get().state);

  function rest(error = ""): void {
    end();
    change({ state: "paused", isPaused: true, level: 0, error });
  }

  async function begin(): Promise<void> {
    end();
    running = new AbortController();
    const { signal } = running;
    const { isPaused, isMicOff } = view.get();
    change({ state: isPaused ? "paused" : isMicOff ? "muted" : "listening", level: 0, error: "" });
    if (isPaused || isMicOff) return;
    isAllowed ||= await allow().then(
      () => true,
      () => false,
    );
    if (signal.aborted) return;
    if (!isAllowed) return rest("اسمح بالميكروفون لتتكلم مع زورفا.");
    try {
      while (!signal.aborted) await takeTurn(signal);
    } catch (error) {
      if (!signal.aborted) rest(mediaErrorMessage(error));
    }
  }

  /** Fails when the microphone does. */
  async function takeTurn(signal: AbortSignal): Promise<void> {
    const show = (next: Partial<TalkView>) => {
      if (!signal.aborted) change(next);
    };
    show({ state: "listening", level: 0 });
    const recording = await record({
      signal,
      onLevel: (level) => show({ level }),
      onSpeech: () => show({ state: "hearing" }),
    });
    if (!recording || signal.aborted) return;
    show({ state: "thinking", level: 0 });
    try {
      await answer(recording, signal, show);
    } catch (error) {
      if (signal.aborted) return;
      show({ error: errorText(error, "تعذر الوصول إلى المساعد.") });
      await pause(clock, ERROR_MS);
      show({ error: "" });
    }
  }

  async function answer(recording: File, signal: AbortSignal, show: typeof change): Promise<void> {
    const text = (await steps.transcribe(recording)).trim();
    if (!text) return;
    if (signal.aborted) return steps.keep(text);
    const reply = await steps.ask(text);
    if (signal.aborted || !reply || !steps.say || view.get().isVoiceOff) return;
    show({ state: "speaking" });
    await steps.say(reply);
  }

  return {
    ...view,
    open() {
      // What plays now would be heard.
      events.emit("audio-playing", null);
      const close = undoAll([
        end,
        holdPage(),
        // A call comes in, something else needs the microphone, or a sound that it would hear begins.
        events.listen("audio-playing", (playing) => (playing === null || isListening()) && rest()),
        events.listen("locked", () => rest()),
      ]);
      void begin();
      return close;
    },
    toggleMic() {
      change({ isMicOff: !view.get().isMicOff });
      void begin();
    },
    toggleVoice() {
      const isVoiceOff = !view.get().isVoiceOff;
      change({ isVoiceOff });
      if (isVoiceOff) steps.stopSaying();
    },
    togglePause() {
      change({ isPaused: !view.get().isPaused });
      void begin();
    },
  };
}
