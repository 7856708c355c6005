import type { Device, KeyValue } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { createStore, type Readable } from "../../core/store";
import { pickBestVoice, speechChunks } from "./speech";

const VOICE_KEY = "assistant:voice";
const RATE = 0.97;

/** As much of the phone's speech synthesis as the app uses. */
export type Synthesis = Pick<
  SpeechSynthesis,
  "getVoices" | "speak" | "cancel" | "addEventListener" | "removeEventListener"
>;

interface SpeakerPhone extends Pick<Device, "events"> {
  storage: KeyValue;
  /** Android's web view has none */
  synthesis: Synthesis | undefined;
  utterance(text: string): SpeechSynthesisUtterance;
  /** stands for the speech among the page's players */
  medium: HTMLMediaElement;
  language(): string;
}

interface SpeakerView {
  isSpeaking: boolean;
  voices: readonly SpeechSynthesisVoice[];
  /** the chosen voice's address; empty: the best one */
  chosen: string;
}

export interface Speaker extends Readable<SpeakerView> {
  /** whether the phone can speak at all */
  isAble: boolean;
  /** Comes back when everything is spoken, or when something else is to be heard. */
  speak(text: string): Promise<void>;
  stop(): void;
  choose(voiceURI: string): void;
  /** Keeps the list of voices up to date until the undo. */
  follow(): Undo;
}

export function createSpeaker({ events, storage, synthesis, utterance, medium, language }: SpeakerPhone): Speaker {
  const view = createStore<SpeakerView>({ isSpeaking: false, voices: [], chosen: readChoice(storage) });
  const change = (next: Partial<SpeakerView>) => view.set((now) => ({ ...now, ...next }));
  let end: Undo | undefined;
  /** Chromium tells nothing more of a piece that nobody holds. */
  let held: SpeechSynthesisUtterance[] = [];

  function stop(): void {
    end?.();
  }

  function voiceNow(): SpeechSynthesisVoice | null {
    const { chosen } = view.get();
    const voices = synthesis?.getVoices() ?? [];
    return voices.find(({ voiceURI }) => voiceURI === chosen) ?? pickBestVoice(voices, language());
  }

  function speak(text: string): Promise<void> {
    stop();
    const pieces = synthesis ? speechChunks(text) : [];
    if (!synthesis || pieces.length === 0) return Promise.resolve();
    const voice = voiceNow();
    // What else plays makes way, and the speech makes way for what comes later.
    events.emit("audio-playing", medium);
    return new Promise((resolve) => {
      let left = pieces.length;
      const own = undoAll([
        events.listen("audio-playing", (playing) => {
          if (playing !== medium) own();
        }),
        () => {
          if (end !== own) return;
          end = undefined;
          synthesis.cancel();
          change({ isSpeaking: false });
          resolve();
        },
      ]);
      end = own;
      const manner = {
        voice,
        lang: voice?.lang ?? languageTag(language()),
        rate: RATE,
        onstart: () => end === own && change({ isSpeaking: true }),
        onend: () => --left === 0 && own(),
        onerror: own,
      };
      held = pieces.map((piece) => Object.assign(utterance(piece), manner));
      for (const piece of held) synthesis.speak(piece);
    });
  }

  return {
    ...view,
    isAble: synthesis !== undefined,
    speak,
    stop,
    choose(chosen) {
      change({ chosen });
      try {
        storage.setItem(VOICE_KEY, chosen);
      } catch {
        // It holds until the next start.
      }
    },
    follow() {
      const read = () => change({ voices: synthesis?.getVoices() ?? [] });
      read();
      synthesis?.addEventListener("voiceschanged", read);
      return () => synthesis?.removeEventListener("voiceschanged", read);
    },
  };
}

const languageTag = (base: string) => (base === "ar" ? "ar-SA" : base);

function readChoice(storage: KeyValue): string {
  try {
    return storage.getItem(VOICE_KEY) ?? "";
  } catch {
    return "";
  }
}
