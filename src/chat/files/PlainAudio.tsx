/*
 * A small audio player whose state follows the media element. Presses and seeks act on the
 * element, and its events then set the playing flag, the position and the length that the button,
 * the range and the clock show. Only a seek also sets the position itself.
 */
import { Pause, Play } from "lucide-react";
import { type CSSProperties, useEffect, useRef, useState } from "react";
import { announceMedium, yieldToOthers } from "../../core/media";
import type { AudioProps } from "./players";
import "./PlainAudio.css";

/** Plays a recording: a button, a bar and the time. */
export function PlainAudio({ src, name }: Pick<AudioProps, "src" | "name">) {
  const audio = useRef<HTMLAudioElement>(null);
  const [isPlaying, setPlaying] = useState(false);
  const [at, setAt] = useState(0);
  const [length, setLength] = useState(0);
  // Whatever yieldToOthers returns goes to React as the effect's cleanup and runs on unmounting.
  useEffect(() => (audio.current ? yieldToOthers(audio.current) : undefined), []);

  const toggle = () => {
    // The playing flag isn't set here: onPlay and onPause do that, so the button also follows a
    // pause that came from elsewhere.
    if (isPlaying) audio.current?.pause();
    // What can't be played stays silent.
    else audio.current?.play().catch(() => {});
  };
  const seek = (seconds: number) => {
    if (audio.current) audio.current.currentTime = seconds;
    // Set at once, so that the controlled range follows the finger without waiting for the next
    // timeupdate.
    setAt(seconds);
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <span className="plain-audio" role="group" aria-label={name} dir="ltr">
      {/* biome-ignore lint/a11y/useMediaCaption: people's recordings have none */}
      <audio
        ref={audio}
        src={src}
        preload="metadata"
        // A recorder may not have written down how long it took.
        onDurationChange={({ currentTarget: { duration } }) => setLength(Number.isFinite(duration) ? duration : 0)}
        onTimeUpdate={({ currentTarget }) => setAt(currentTarget.currentTime)}
        onPlay={({ currentTarget }) => {
          announceMedium(currentTarget);
          setPlaying(true);
        }}
        onPause={() => setPlaying(false)}
        onEnded={() => seek(0)}
      />
      <button type="button" aria-label={isPlaying ? "إيقاف مؤقت" : "تشغيل الصوت"} data-ui="" onClick={toggle}>
        {isPlaying ? <Pause fill="currentColor" /> : <Play fill="currentColor" />}
      </button>
      <input
        type="range"
        aria-label="موضع التسجيل"
        data-ui=""
        max={length}
        step="any"
        disabled={length === 0}
        value={at}
        style={{ "--at": `${length > 0 ? (at / length) * 100 : 0}%` } as CSSProperties}
        onChange={({ target }) => seek(target.valueAsNumber)}
      />
      <small>{clock(at > 0 ? at : length)}</small>
    </span>
  );
}

/**
 * Both parts round down, so 65.9 seconds read 1:05. Hours aren't split off: 3725 seconds read
 * 62:05.
 */
const clock = (seconds: number) => `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, "0")}`;
