import { type Undo, undoAll } from "../../core/events";
import { announceMedium, yieldToOthers } from "../../core/media";
import { createStore, type Readable } from "../../core/store";
import { releaseMedium } from "../../media/player/waiting";
import { fadeLevel } from "./look";
import { clipLength, limit, projectLength, type StudioClip, speedOf } from "./project";

export interface PreviewedProject {
  clips: readonly StudioClip[];
  /** the clip's id; 0 for none */
  selected: number;
  soundtrack?: { file: File; url: string } | undefined;
  mix: number;
}

interface PreviewEvents {
  /** the phone didn't let it start */
  refused(): void;
  /** the clip can't be played */
  broken(): void;
  /** the added sound can't be played */
  silent(): void;
}

export type Preview = ReturnType<typeof createPreview>;

/** So near to its end a clip is played from its start again. */
const END_MARGIN = 0.04;

export const selectedClip = ({ clips, selected }: Pick<PreviewedProject, "clips" | "selected">) =>
  clips.find(({ id }) => id === selected);

/** Plays the selected clip as it will be in the film, with the added sound under it. */
export function createPreview(project: Readable<PreviewedProject>, on: PreviewEvents) {
  const playhead = createStore(0);
  const playing = createStore(false);
  let film: HTMLVideoElement | undefined;
  let music: HTMLAudioElement | undefined;
  /** a start that has no answer yet */
  let starting: object | undefined;
  let frame = 0;

  function applyLevels(): void {
    const clip = selectedClip(project.get());
    if (film && clip) {
      const speed = speedOf(clip.edit);
      film.playbackRate = speed;
      const at = (film.currentTime - clip.start) / speed;
      film.volume = fadeLevel(at, clipLength(clip), clip.edit.volume, clip.edit.fade);
    }
    if (music) music.volume = limit(project.get().mix, 0, 100) / 100;
  }
  project.subscribe(applyLevels);

  function tick(): void {
    if (!film) return;
    playhead.set(film.currentTime);
    applyLevels();
    const clip = selectedClip(project.get());
    if (playing.get() && clip && film.currentTime >= clip.end) pause();
  }

  /** The element itself tells only four times a second where it is. */
  function follow(): void {
    frame = requestAnimationFrame(() => {
      tick();
      if (playing.get()) follow();
    });
  }

  function pause(): void {
    starting = undefined;
    cancelAnimationFrame(frame);
    film?.pause();
    music?.pause();
    playing.set(false);
  }

  /** Where the film's sound will be at that second of the clip. */
  function alignMusic(at: number): void {
    const { clips } = project.get();
    const clip = selectedClip(project.get());
    if (!clip || !music || !(music.duration > 0) || !Number.isFinite(music.duration)) return;
    const before = projectLength(clips.slice(0, clips.indexOf(clip)));
    music.currentTime = (before + Math.max(0, at - clip.start) / speedOf(clip.edit)) % music.duration;
  }

  function seek(to: number): void {
    const clip = selectedClip(project.get());
    if (!film || !clip) return;
    const at = limit(to, 0, clip.duration);
    film.currentTime = at;
    playhead.set(at);
    alignMusic(at);
  }

  async function play(): Promise<void> {
    const clip = selectedClip(project.get());
    if (!film || !clip) return;
    const isOutside = film.currentTime < clip.start || film.currentTime > clip.end - END_MARGIN;
    seek(isOutside ? clip.start : film.currentTime);
    const own = {};
    starting = own;
    announceMedium(film);
    try {
      await Promise.all([film.play(), music?.play()]);
      if (starting !== own) return;
      starting = undefined;
      playing.set(true);
      follow();
    } catch {
      // Whoever paused it meanwhile wants no other try.
      if (starting !== own) return;
      pause();
      on.refused();
    }
  }

  return {
    /** the second of the clip's file that shows */
    playhead: playhead as Readable<number>,
    playing: playing as Readable<boolean>,
    pause,
    seek,
    /** Another clip was selected, and is to show that second of its file. */
    show(at: number): void {
      playhead.set(at);
      if (film?.src === selectedClip(project.get())?.source) seek(at);
    },
    toggle(): void {
      if (playing.get() || starting) pause();
      else void play();
    },

    /** Shows the selected clip in this element until undone, and any other of the same file. */
    showOn(element: HTMLVideoElement): Undo {
      film = element;
      const undo = undoAll([
        hear(element, "loadedmetadata", () => {
          applyLevels();
          element.currentTime = playhead.get();
        }),
        hear(element, "timeupdate", tick),
        hear(element, "pause", pause),
        hear(element, "error", on.broken),
        yieldToOthers(element),
      ]);
      element.src = selectedClip(project.get())?.source ?? "";
      return () => {
        undo();
        releaseMedium(element);
        if (film !== element) return;
        pause();
        film = undefined;
      };
    },
    /** Plays the added sound through this element until undone. */
    playAlong(element: HTMLAudioElement): Undo {
      music = element;
      const undo = hear(element, "error", on.silent);
      element.src = project.get().soundtrack?.url ?? "";
      applyLevels();
      return () => {
        undo();
        releaseMedium(element);
        if (music === element) music = undefined;
      };
    },
  };
}

function hear(element: HTMLMediaElement, event: string, run: () => void): Undo {
  element.addEventListener(event, run);
  return () => element.removeEventListener(event, run);
}
