import { synthCue } from "./synth";

export interface SoundCue {
  /** seconds after the start */
  at: number;
  /** a file of the sounds folder, or "synth:" and the kind of a sound made on the phone */
  file: string;
  gain?: number;
}

const STORAGE_KEY = "zorva2.fx.sound";

/** Whether entrances are heard, and how loud. */
export function fxSound(): { on: boolean; volume: number } {
  try {
    const kept = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? "null");
    if (typeof kept?.on === "boolean" && Number.isFinite(kept.volume))
      return { on: kept.on, volume: Math.min(1, Math.max(0, kept.volume)) };
  } catch {
    // unreadable, like a setting that was never made
  }
  return { on: true, volume: 0.6 };
}

interface CueSound {
  /** counts the cues' times from now */
  start(): void;
  /** makes room for somebody's voice */
  duck(on: boolean): void;
  close(): void;
}

/** The sounds of one entrance; nothing where they are switched off or can't be played. */
export function openSound(cues: readonly SoundCue[], folder: string): CueSound | undefined {
  const { on, volume } = fxSound();
  if (!on || volume === 0) return;
  let context: AudioContext;
  try {
    context = new AudioContext();
  } catch {
    return;
  }
  const master = context.createGain();
  master.gain.value = volume * 0.7;
  master.connect(context.destination);
  let closed = false;

  const read = async (file: string) => {
    if (file.startsWith("synth:")) return synthCue(context, file.slice("synth:".length));
    const answer = await fetch(folder + file);
    if (answer.ok) return context.decodeAudioData(await answer.arrayBuffer());
  };
  // Made ready while the scene is still being built: it is work that would hold up the first pictures.
  const ready = cues.map((cue) => ({ cue, buffer: read(cue.file).catch(() => undefined) }));

  const play = (buffer: AudioBuffer, { at, gain = 1 }: SoundCue, start: number) => {
    const source = context.createBufferSource();
    const loudness = context.createGain();
    source.buffer = buffer;
    loudness.gain.value = gain;
    source.connect(loudness).connect(master);
    const elapsed = (performance.now() - start) / 1000;
    source.start(context.currentTime + Math.max(0, at - elapsed));
  };

  return {
    start() {
      if (context.state === "suspended") context.resume().catch(ignore);
      const start = performance.now();
      for (const { cue, buffer } of ready)
        buffer.then((sound) => {
          if (sound && !closed) play(sound, cue, start);
        });
    },
    duck(quiet) {
      master.gain.setTargetAtTime((quiet ? 0.25 : 1) * volume * 0.7, context.currentTime, 0.15);
    },
    close() {
      closed = true;
      master.disconnect();
      context.close().catch(ignore);
    },
  };
}

/** An entrance without one of its sounds is still an entrance. */
const ignore = () => {};
