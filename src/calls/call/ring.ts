/*
 * Rings for an incoming person until its undo runs. With a runtime the phone's own ring is tried
 * first, and the chime steps in where there is no runtime or the start fails. The chime repeats
 * its notes and a vibration on one audio context, which is closed at the end.
 */
import type { Clock } from "../../core/device";
import type { Undo } from "../../core/events";
import type { RuntimePlugin } from "../../core/native/runtime";

const CHIME_EVERY_MS = 3_000;
const NOTES = [523, 659, 784];
const NOTE_EVERY_S = 0.5;
/**
 * An exponential ramp can't start from or reach 0, so this stands for silence.
 */
const QUIET = 0.0001;

/** Rings for somebody until it is undone: with the tone that the phone keeps for them, or else with the app's own chime. */
export function ring(personId: string, clock: Clock, runtime?: Pick<RuntimePlugin, "startRing" | "stopRing">): Undo {
  let isOver = false;
  let stopChime: Undo = () => {};
  const chime = () => {
    // The phone's refusal may come after the undo, and a chime begun then would never be stopped.
    if (!isOver) stopChime = startChime(clock);
  };
  const stopRing = () =>
    void runtime?.stopRing().catch(() => {
      // The phone stops by itself when the call's notification goes.
    });
  // If the undo came while the ring was starting, it is stopped once more after it has begun.
  if (runtime) runtime.startRing({ personId }).then(() => isOver && stopRing(), chime);
  else chime();
  return () => {
    isOver = true;
    stopChime();
    stopRing();
  };
}

function startChime(clock: Clock): Undo {
  const context = openSound();
  const play = () => {
    if (context) playNotes(context);
    navigator.vibrate?.([400, 200, 400]);
  };
  play();
  const stop = clock.every(CHIME_EVERY_MS, play);
  return () => {
    stop();
    navigator.vibrate?.(0);
    void context?.close();
  };
}

function openSound(): AudioContext | undefined {
  try {
    return new AudioContext();
  } catch {
    return undefined; // it only vibrates
  }
}

function playNotes(context: AudioContext): void {
  for (const [index, frequency] of NOTES.entries()) {
    // The notes start 0, 0.5 and 1 second from now. Each ends 0.45 seconds after its start, so
    // they don't overlap, and the last is over at 1.45, before the next round at 3.
    const start = context.currentTime + index * NOTE_EVERY_S;
    const gain = new GainNode(context, { gain: QUIET });
    gain.gain.setValueAtTime(QUIET, start);
    gain.gain.exponentialRampToValueAtTime(0.16, start + 0.04);
    gain.gain.exponentialRampToValueAtTime(QUIET, start + 0.42);
    const tone = new OscillatorNode(context, { frequency });
    tone.connect(gain).connect(context.destination);
    tone.start(start);
    tone.stop(start + 0.45);
  }
}
