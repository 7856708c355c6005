/*
 * Turns the other side's voice stream into moving bars. The effect starts a meter for each new
 * stream, and its cleanup stops the drawing and closes the audio context. The analyser is not
 * connected to an output, so the meter plays nothing itself.
 */
import { useEffect, useRef } from "react";
import { device } from "../../core/app";
import type { Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { useStore } from "../../core/store";
import { calls } from "../app";

const BARS = 21;
const DRAW_EVERY_MS = 110;
const LOWEST = 0.12;

/** How the other side's voice moves. It is drawn past React, and not at all on a phone that saves its strength. */
export function VoiceWave() {
  const voice = useStore(calls.media, ({ theirVoice }) => theirVoice);
  const bars = useRef<HTMLDivElement>(null);
  useEffect(() => (voice && bars.current ? startVoiceMeter(voice, [...bars.current.children]) : undefined), [voice]);
  return (
    <div ref={bars} className="cl2-wave" aria-hidden="true">
      {Array.from({ length: BARS }, (_, bar) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the bars never change place
        <i key={bar} />
      ))}
    </div>
  );
}

function startVoiceMeter(stream: MediaStream, bars: Element[]): Undo | undefined {
  const { fx, perf, motion } = document.documentElement.dataset;
  // Read once at the start; a later change of these settings does not stop a running meter.
  if (!("AudioContext" in globalThis) || fx === "lite" || perf === "saver" || motion === "off") return undefined;
  const context = new AudioContext();
  const analyser = new AnalyserNode(context, { fftSize: 64 });
  const levels = new Uint8Array(analyser.frequencyBinCount);
  context.createMediaStreamSource(stream).connect(analyser);
  const draw = () => {
    analyser.getByteFrequencyData(levels);
    for (const [index, bar] of bars.entries()) {
      // An fftSize of 64 gives 32 levels, of which 2 to 21 are used. Steps of 7 set neighbouring
      // bars apart: bars 0, 1, 2 and 3 read levels 2, 9, 16 and 3. A level of 128 becomes 0.50,
      // silence 0.12.
      const level = Math.max(LOWEST, (levels[2 + ((7 * index) % 20)] ?? 0) / 255);
      (bar as HTMLElement).style.setProperty("--v", level.toFixed(2));
    }
  };
  const stop = everyVisible(device, draw, DRAW_EVERY_MS);
  return () => {
    stop();
    void context.close();
  };
}
