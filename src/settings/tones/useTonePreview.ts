import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { errorText } from "../../core/errors/text";
import { playTonePreview, stopTonePreview } from "./preview";

const MARKED_FOR_MS = 10_000;

/** Which tone plays; leaving the list silences it. */
export function useTonePreview(call: boolean, onError: (message: string) => void) {
  /** each play is a new object, so that the end of an earlier one leaves it alone */
  const [playing, setPlaying] = useState<{ spec: string }>();

  useEffect(() => () => void stopTonePreview(), []);
  useEffect(() => {
    if (playing) return device.clock.after(MARKED_FOR_MS, () => setPlaying(undefined));
  }, [playing]);

  const stop = () => {
    setPlaying(undefined);
    void stopTonePreview();
  };
  const toggle = async (spec: string) => {
    onError("");
    if (playing?.spec === spec) return stop();
    const next = { spec };
    setPlaying(next);
    try {
      await playTonePreview(spec, call);
    } catch (error) {
      setPlaying((now) => (now === next ? undefined : now));
      onError(errorText(error, "تعذر تشغيل النغمة."));
    }
  };
  return { playing: playing?.spec, toggle, stop };
}
