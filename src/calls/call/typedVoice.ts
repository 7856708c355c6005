import { base64ToBytes } from "../../core/base64";
import type { Sender } from "../../core/device/media";
import type { Undo } from "../../core/events";
import { createStore } from "../../core/store";
import type { injectVoiceClip } from "../../media/phrases/injectVoiceClip";
import { findPhrase, type PhraseClip } from "../../media/phrases/phrases";
import type { PhraseLanguage } from "../../media/phrases/texts";
import { isLocalRuntimeToken, isLoopbackPage, type localSynthesize } from "../../media/speech/engine";

/** As much of one running call as it takes to speak in place of its microphone. */
export interface VoiceLine {
  /** the microphone and what carries it, while the two are connected */
  voice(): { sender: Sender; mic: MediaStreamTrack } | undefined;
  isOver(): boolean;
  /** Tells the other side whether it hears a synthetic voice now. */
  announce(isActive: boolean): void;
  /** Shows what failed; an empty text takes that back. */
  complain(problem: string): void;
}

export interface TypedVoiceView {
  language: PhraseLanguage;
  speed: number;
  text: string;
  isBusy: boolean;
  /** the speech engine's code */
  token: string;
  /** to have the text spoken on this device */
  consent: boolean;
  /** the text as the engine speaks it */
  preview?: File | undefined;
}

interface TypedVoicePhone {
  inject(clip: Omit<Parameters<typeof injectVoiceClip>[0], "clock">): Promise<void>;
  synthesize: typeof localSynthesize;
}

const UNASKED = { consent: false, preview: undefined };

/** Lets somebody who can't or won't speak answer in a call: a typed phrase is played to the other side. */
export function createTypedVoice({ inject, synthesize }: TypedVoicePhone) {
  const view = createStore<TypedVoiceView>({
    language: "ar",
    speed: 1,
    text: "",
    isBusy: false,
    token: "",
    ...UNASKED,
  });
  let line: VoiceLine | undefined;
  let running: AbortController | undefined;

  const patch = (change: Partial<TypedVoiceView>) => view.set((now) => ({ ...now, ...change }));
  const phrase = ({ text, language }: TypedVoiceView): PhraseClip | undefined => findPhrase(text, language);
  const canPrepare = ({ text, consent, token }: TypedVoiceView) =>
    isLoopbackPage() && consent && text.trim() !== "" && isLocalRuntimeToken(token);

  /** One at a time. What it was for may be over when it ends. */
  async function run(own: VoiceLine, problem: string, step: (signal: AbortSignal) => Promise<void>): Promise<void> {
    const mine = new AbortController();
    running = mine;
    patch({ isBusy: true });
    own.complain("");
    try {
      await step(mine.signal);
    } catch {
      if (!mine.signal.aborted && !own.isOver()) own.complain(problem);
    }
    if (running === mine) stop();
  }

  function stop(): void {
    running?.abort();
    running = undefined;
    patch({ isBusy: false });
  }

  return {
    ...view,
    phrase,
    canPrepare,
    choose: (language: PhraseLanguage) => patch({ language, text: "", ...UNASKED }),
    write: (text: string) => patch({ text, ...UNASKED }),
    setSpeed: (speed: number) => patch({ speed }),
    setToken: (token: string) => patch({ token, ...UNASKED }),
    agree: (consent: boolean) => patch({ ...UNASKED, consent }),
    stop,

    /** Plays the reply to the other side. */
    async sendTypedVoice(): Promise<void> {
      const own = line;
      const voice = own?.voice();
      const { language, speed, preview } = view.get();
      const known = phrase(view.get());
      if (!own || !voice || running || !(preview || known)) return;
      await run(own, "تعذر إرسال الرد الصوتي المكتوب.", async (signal) => {
        const audioBytes = preview ? await preview.arrayBuffer() : base64ToBytes(known?.ogg ?? "").buffer;
        const announce = (isActive: boolean) => own.isOver() || own.announce(isActive);
        await inject({ ...voice, audioBytes, lang: language, speed, signal, announce });
      });
    },

    /** Has any text spoken, for the person alone. */
    async prepareLocalPreview(): Promise<void> {
      const own = line;
      const { text, language, token } = view.get();
      if (!own?.voice() || running || !canPrepare(view.get())) return;
      patch({ preview: undefined });
      await run(own, "تعذر إعداد معاينة الصوت المحلية.", async (signal) => {
        const preview = await synthesize(text, { language, token, signal });
        if (!signal.aborted && !own.isOver()) patch({ preview });
      });
    },

    /** What was typed stays for as long as the call. */
    open(next: VoiceLine): Undo {
      if (next !== line) patch({ text: "" });
      line = next;
      return () => {
        stop();
        patch({ token: "", ...UNASKED });
      };
    },
  };
}
