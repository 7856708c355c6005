/*
 * Records one utterance and lets a speech gate decide when it is over. The take reports levels,
 * each goes to the gate, and a verdict other than "speech" stops the take, whose end then settles
 * the promise. An abort drops the take instead. All endings pass through finish, which also
 * removes the abort listener.
 */
import { stopTracks } from "../../core/media";
import { RECORDER_FORMATS, startTake, type Take, type TakePhone } from "../../media/capture/take";
import { createSpeechGate, type GateSettings } from "./gate";

const FORMATS = RECORDER_FORMATS.slice(0, 4);
const MANNER = { name: "talk", bitRate: 48_000, levelEvery: 50, levelGain: 4, leastBytes: 801 };

interface UtterancePhone extends TakePhone {
  wishes(): MediaTrackConstraints;
}

export interface UtteranceOptions {
  signal?: AbortSignal;
  /** from 0 to 1 */
  onLevel?(level: number): void;
  /** somebody has begun to speak */
  onSpeech?(): void;
  gate?: Partial<GateSettings>;
}

/**
 * Records what somebody says until they pause. Nothing when nobody spoke, when it was too short or when the signal ended
 * it. Whether the microphone may be used is asked before.
 */
export async function recordUtterance(phone: UtterancePhone, options: UtteranceOptions): Promise<File | null> {
  const { clock, media } = phone;
  const { signal, onLevel, onSpeech } = options;
  const unable = new Error("التسجيل غير مدعوم على هذا الجهاز.");
  if (!media.offers("microphone") || !media.records()) throw unable;
  if (signal?.aborted) return null;
  const stream = await media.microphone(phone.wishes());
  // The signal may have ended while the microphone was being opened; then no meter is made and the
  // stream is closed below.
  const meter = signal?.aborted ? undefined : phone.meter(stream);
  if (!meter) {
    stopTracks(stream);
    if (signal?.aborted) return null;
    throw unable;
  }

  const gate = createSpeechGate(options.gate);
  return new Promise((resolve, reject) => {
    // True only after the verdict "end". With another closing verdict, the file is thrown away and
    // the result is null.
    let isWhole = false;
    // It gets the meter made above, not a second one. Its callbacks use take and finish, so they
    // may run only after startTake has returned.
    const take: Take = startTake(
      { ...phone, meter: () => meter },
      stream,
      FORMATS,
      {
        lasts: () => {},
        level(level) {
          onLevel?.(level);
          const verdict = gate.feed(level, clock.now());
          if (verdict === "speech") onSpeech?.();
          else if (verdict) {
            isWhole = verdict === "end";
            take.stop();
          }
        },
        ended: (file) => finish(() => resolve((isWhole && file) || null)),
        failed: () => finish(() => reject(new Error("توقف التسجيل بسبب مشكلة في الجهاز. أعد المحاولة."))),
      },
      MANNER,
    );
    const abort = () => {
      // Dropped, not stopped: nothing of it is wanted, and the result is null without waiting for
      // a file.
      take.drop();
      finish(() => resolve(null));
    };
    const finish = (settle: () => void) => {
      signal?.removeEventListener("abort", abort);
      settle();
    };
    // Nothing is awaited between the last look at the signal and this line, so no abort can slip
    // through unheard.
    signal?.addEventListener("abort", abort);
  });
}
