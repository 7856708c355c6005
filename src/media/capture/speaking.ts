import type { Clock } from "../../core/device";

/** a louder reading counts as speech */
export const SPEAKING_LEVEL = 0.035;
/** who was loud a moment ago still speaks */
export const SPEAKING_HOLD_MS = 450;
const ANALYSED_SAMPLES = 512;

export interface LevelMeter {
  /** from 0 to 1 */
  read(): number;
  close(): void;
}

interface SpeakingOptions {
  clock: Clock;
  /** gives nothing where the phone can't measure */
  meter(stream: MediaStream): LevelMeter | undefined;
  /** ms */
  every?: number;
}

export type SpeakingWatcher = ReturnType<ReturnType<typeof createSpeakingWatcher>>;

/** Tells who of those whose sound is watched speaks, in a sorted list, whenever that changes. */
export function createSpeakingWatcher({ clock, meter, every = 160 }: SpeakingOptions) {
  return (onChange: (ids: string[]) => void) => {
    const meters = new Map<string, LevelMeter>();
    const loudAt = new Map<string, number>();
    let last: string[] = [];

    function measure(): void {
      const now = clock.now();
      for (const [id, { read }] of meters) if (read() > SPEAKING_LEVEL) loudAt.set(id, now);
      const isSpeaking = (id: string) => {
        const silence = now - (loudAt.get(id) ?? Number.NEGATIVE_INFINITY);
        // A clock that was put back makes nobody speak on.
        return silence >= 0 && silence < SPEAKING_HOLD_MS;
      };
      report([...meters.keys()].filter(isSpeaking).sort());
    }

    function report(ids: string[]): void {
      if (ids.join("|") === last.join("|")) return;
      last = ids;
      onChange(ids);
    }

    function forget(id: string): void {
      meters.get(id)?.close();
      meters.delete(id);
      loudAt.delete(id);
    }

    const stopMeasuring = clock.every(every, measure);
    return {
      /** Without a stream the person is not watched any more. */
      watch(id: string, stream?: MediaStream | null): void {
        forget(id);
        const own = stream ? meter(stream) : undefined;
        if (own) meters.set(id, own);
        measure();
      },
      stop(): void {
        stopMeasuring();
        for (const id of [...meters.keys()]) forget(id);
        report([]);
      },
    };
  };
}

/** Measures a stream without playing it. */
export function createLevelMeter(stream: MediaStream, size = ANALYSED_SAMPLES): LevelMeter | undefined {
  const context = openContext();
  if (!context) return undefined;
  const close = () => void context.close().catch(() => {});
  try {
    const source = context.createMediaStreamSource(stream);
    const analyser = new AnalyserNode(context, { fftSize: size });
    const samples = new Uint8Array(size);
    source.connect(analyser);
    return {
      read() {
        // It stands still until the page has been touched.
        if (context.state === "suspended") void context.resume();
        analyser.getByteTimeDomainData(samples);
        return timeDomainRms(samples);
      },
      close() {
        source.disconnect();
        close();
      },
    };
  } catch {
    close();
    return undefined;
  }
}

function openContext(): AudioContext | undefined {
  try {
    return new AudioContext();
  } catch {
    return undefined;
  }
}

/** How loud unsigned bytes are around their middle, from 0 to 1. */
export function timeDomainRms(bytes: Uint8Array): number {
  const sum = bytes.reduce((squares, byte) => squares + ((byte - 128) / 128) ** 2, 0);
  return bytes.length > 0 ? Math.sqrt(sum / bytes.length) : 0;
}
