/*
 * Turns one recording into text through the local speech engine and holds the state that a form
 * shows meanwhile. A run needs consent, a valid code and a visible page; it converts the recording
 * to wav, sends it and joins the returned segments. `running` holds the controller of the latest
 * run and doubles as its ticket: a run may write to the view only while its own controller is
 * still there. Every change of language, code or consent goes through `reset`, which takes that
 * ticket away.
 */
import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { createStore } from "../../core/store";
import { loadOggOpusFile } from "../../media/sound/oggOpus";
import { convertOggOpusToWav16k, decodeOpusToWav16k } from "../../media/sound/opusToWav";
import { type Bytes, parseWav } from "../../media/sound/wav";
import { isStrictWebmOpus } from "../../media/sound/webmOpus";
import {
  type EngineOptions,
  isLocalRuntimeToken,
  localTranscribe,
  type SpeechLanguage,
} from "../../media/speech/engine";
import type { SpeechRecording } from "./speechRecording";

interface TranscriptView {
  language: SpeechLanguage;
  /** the engine's code */
  code: string;
  consent: boolean;
  status: "idle" | "busy" | "ready" | "failed";
  text: string;
  /** The draft had no room for it. */
  isTooLong: boolean;
}

const NOTHING = { status: "idle", text: "", isTooLong: false } as const;

/** What one recording says, for as long as it is looked at. */
export function createTranscript(
  device: Pick<Device, "events" | "page">,
  recording: SpeechRecording,
  language: SpeechLanguage,
) {
  const view = createStore<TranscriptView>({ language, code: "", consent: false, ...NOTHING });
  let running: AbortController | undefined;

  const canRun = ({ consent, code, status }: TranscriptView) =>
    consent && status !== "busy" && isLocalRuntimeToken(code) && device.page.visible();

  // Clearing `running` matters as much as the abort: whatever the old run still reports is then
  // ignored by its `end`. `change` is spread last, so it wins over the cleared values.
  function reset(change: Partial<TranscriptView> = {}): void {
    running?.abort();
    running = undefined;
    view.set((now) => ({ ...now, ...NOTHING, ...change }));
  }

  async function run(): Promise<void> {
    const { language, code: token } = view.get();
    if (!canRun(view.get())) return;
    const own = new AbortController();
    running = own;
    const end = (change: Partial<TranscriptView>) => {
      if (running === own) view.set((now) => ({ ...now, ...change }));
    };
    end({ ...NOTHING, status: "busy" });
    try {
      // The text is awaited before `end` is called, so the ticket is checked when the result
      // lands, not when the run began.
      end({ status: "ready", text: await transcribe(recording, { token, language, signal: own.signal }) });
    } catch {
      // An aborted run comes here too, but `end` no longer lets it mark the view as failed.
      end({ status: "failed" });
    }
  }

  return {
    ...view,
    canRun,
    run,
    /** The person agrees anew to whatever they have changed. */
    choose: (change: Partial<Pick<TranscriptView, "language" | "code">>) => reset({ ...change, consent: false }),
    // Agreeing or withdrawing also stops a run and clears a finished text.
    agree: (consent: boolean) => reset({ consent }),
    // A changed text may fit the draft, so the earlier refusal no longer counts.
    edit: (text: string) => view.set((now) => ({ ...now, text, isTooLong: false })),
    refuse: () => view.set((now) => ({ ...now, isTooLong: true })),
    /** Ends with the panel, which closes as soon as nobody sees it. */
    open(close: () => void): Undo {
      return undoAll([
        device.page.onVisibility((isVisible) => isVisible || close()),
        device.events.listen("session-revoked", close),
        reset,
      ]);
    },
  };
}

async function transcribe({ blob, kind }: SpeechRecording, options: EngineOptions): Promise<string> {
  const sound = await toWav(blob, kind, options.signal);
  // Reading a wav never looks at the signal; an abort during it takes effect here, before the
  // engine gets anything.
  options.signal.throwIfAborted();
  const { segments } = await localTranscribe(sound, options);
  // Without segments this is an empty text, and the run still ends as ready.
  return segments.map(({ text }) => text).join(" ");
}

async function toWav(blob: Blob, kind: SpeechRecording["kind"], signal: AbortSignal): Promise<Bytes> {
  if (kind === "ogg") {
    const bytes = await loadOggOpusFile(new File([blob], "selected.ogg", { type: "audio/ogg" }));
    return convertOggOpusToWav16k(bytes ?? new Uint8Array(), signal);
  }
  const bytes = new Uint8Array(await blob.arrayBuffer());
  // `kind` comes from the declared type alone, so the bytes themselves are checked before they are
  // used.
  if (!(kind === "wav" ? parseWav(bytes) : isStrictWebmOpus(bytes))) throw new Error("unreadable");
  return kind === "wav" ? bytes : decodeOpusToWav16k(bytes, signal);
}
