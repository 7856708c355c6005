import { type ComponentProps, type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";
import { announceMedium, yieldToOthers } from "../../core/media";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { clampSeek, nextSpeed } from "./playback";
import { placeholderWaveform } from "./waveform";
import { voiceWaveforms } from "./waveformCache";

export interface Recording {
  /** where the sound can be played from */
  url: string;
  /** the same sound, for its waveform */
  blob: Blob;
  name: string;
  /** the message's id. Without one nothing is remembered. */
  id?: string;
  mine?: boolean;
  /** in place of the speed that the player's own button sets */
  speed?: number;
  /** gets the element that plays, for whoever leads to a moment of it */
  player?: Ref<HTMLAudioElement> | undefined;
}

const playedKey = (id: string) => `zorva.voice.played.${id}`;

const wasPlayed = (id: string) => id !== "" && readLocalJson(playedKey(id)) === 1;

/** One recording and how far it is played. The times are in seconds; a length of 0 isn't known yet. */
export function usePlayer({ url, blob, name, id = "", mine = false, speed, player }: Recording) {
  const element = useRef<HTMLAudioElement>(null);
  const [known] = useState(() => voiceWaveforms.known(id, blob));
  const [bars, setBars] = useState(() => known?.peaks ?? placeholderWaveform(name + id));
  const [duration, setDuration] = useState(known?.duration ?? 0);
  const [position, setPosition] = useState(0);
  const [isDragged, setDragged] = useState(false);
  const [isPlaying, setPlaying] = useState(false);
  const [isPlayed, setPlayed] = useState(() => mine || wasPlayed(id));
  const [hasFailed, setFailed] = useState(false);
  const [ownSpeed, setOwnSpeed] = useState(1);
  const rate = speed ?? ownSpeed;

  useEffect(() => {
    let isHere = true;
    void voiceWaveforms.of(id, blob).then((waveform) => {
      if (!isHere || !waveform) return;
      setBars(waveform.peaks);
      if (waveform.duration) setDuration(waveform.duration);
    });
    return () => {
      isHere = false;
    };
  }, [id, blob]);

  useImperativeHandle(player, () => element.current as HTMLAudioElement, []);

  useEffect(() => {
    const audio = element.current;
    if (!audio) return;
    const leave = yieldToOthers(audio);
    return () => {
      leave();
      // It would go on without its place on the page.
      audio.pause();
    };
  }, []);

  useEffect(() => {
    if (element.current) element.current.playbackRate = rate;
  }, [rate]);

  async function toggle(): Promise<void> {
    const audio = element.current;
    if (!audio) return;
    setFailed(false);
    if (!audio.paused) return audio.pause();
    announceMedium(audio);
    // Loading has set it back.
    audio.playbackRate = rate;
    try {
      await audio.play();
      if (id && !isPlayed) tryLocalJson(playedKey(id), 1);
      setPlayed(true);
    } catch (error) {
      // Whoever pauses it before it has begun wants no other player.
      if (!(error instanceof DOMException && error.name === "AbortError")) setFailed(true);
    }
  }

  function seek(seconds: number): void {
    if (duration === 0) return;
    if (element.current) element.current.currentTime = seconds;
    setPosition(seconds);
  }

  const audio: ComponentProps<"audio"> = {
    ref: element,
    src: url,
    preload: "metadata",
    // A recorder doesn't write down how long it took; the platform finds out while it plays.
    onDurationChange({ currentTarget: { duration } }) {
      if (Number.isFinite(duration) && duration > 0) setDuration(duration);
    },
    onTimeUpdate({ currentTarget }) {
      if (!isDragged) setPosition(currentTarget.currentTime);
    },
    onPlay: () => setPlaying(true),
    onPause: () => setPlaying(false),
    onEnded() {
      setPlaying(false);
      setPosition(0);
    },
  };

  return {
    audio,
    bars,
    duration,
    position,
    progress: duration && position / duration,
    isDragged,
    isPlaying,
    isPlayed,
    hasFailed,
    speed: rate,
    toggle,
    seek,
    skip: (seconds: number) => seek(clampSeek(position, duration, seconds)),
    /** to a share of the whole; nothing when the finger leaves */
    drag(share: number | undefined): void {
      setDragged(share !== undefined);
      if (share !== undefined) seek(share * duration);
    },
    changeSpeed: () => setOwnSpeed(nextSpeed),
  };
}
