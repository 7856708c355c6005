/*
 * Keeps one film project in a single store and offers what changes it: importing, cutting,
 * ordering, styling, a soundtrack and the export. What alters the film goes through changeProject,
 * which also throws away the finished film and its object URL; progress, messages and thumbnails
 * go through change and leave that film alone. An import and an export each run under an
 * AbortController of their own, and isBusy refuses a new one while either is running. Call open
 * before working: its undo aborts what still runs and revokes the object URLs.
 */
import { device } from "../../core/app";
import { type Undo, undoAll } from "../../core/events";
import { holdPage } from "../../core/restart";
import { createStore, watch } from "../../core/store";
import { createPreview, type PreviewedProject, selectedClip } from "./preview";
import { drawThumb, probeVideoDuration } from "./probe";
import {
  canSplit,
  DEFAULT_STUDIO_EDIT,
  isSoundtrack,
  isTooLong,
  moveClip,
  pickRefusal,
  resetClip,
  type StudioClip,
  type StudioEdit,
  type StudioRatio,
  splitClip,
  trimEnd,
  trimStart,
} from "./project";
import { pickStudioFormat } from "./recording";
import { renderStudioProject } from "./render";

/** The name of the sentence that says it. */
type StudioError = "limit" | "bad" | "audioBad" | "projectTooLong" | "unsupported" | "failed";
/** An export has ended because the app went into the background. */
export const CUT_SHORT = "cutShort";

interface StudioView extends PreviewedProject {
  ratio: StudioRatio;
  /** a smaller picture and file */
  light: boolean;
  /** chosen films are being read */
  preparing: boolean;
  /** percents of a running export */
  progress?: number | undefined;
  /** what the film is drawn on while it is exported */
  screen?: HTMLCanvasElement | undefined;
  /** the finished film, as long as the project is what it was */
  result?: { url: string; name: string } | undefined;
  /** what there is to say of the last thing that was done */
  told?: StudioError | typeof CUT_SHORT | undefined;
}

/**
 * Compares with undefined because an export starts at 0 percent, which would count as idle if
 * tested for truth.
 */
export const isBusy = ({ preparing, progress }: StudioView): boolean => preparing || progress !== undefined;

export type Studio = ReturnType<typeof createStudio>;

/** One project, from the first clip to the finished film. Nothing of it is kept. */
export function createStudio() {
  const view = createStore<StudioView>({
    clips: [],
    selected: 0,
    ratio: "9:16",
    light: false,
    mix: 75,
    preparing: false,
  });
  // A part that names a key with the value undefined clears it; that is how told, progress and
  // result go away.
  const change = (part: Partial<StudioView>) => view.set((now) => ({ ...now, ...part }));
  const preview = createPreview(view, {
    refused: () => change({ told: "failed" }),
    broken: () => change({ told: "bad" }),
    silent() {
      setSoundtrack(undefined);
      change({ told: "audioBad" });
    },
  });
  // Holds the object URLs made here and not yet revoked, so that closing can free whatever is
  // left.
  const urls = new Set<string>();
  // Counted up before each use, so ids begin at 1 and a selected of 0 can stand for no clip.
  let lastId = 0;
  let life = new AbortController();
  let importing: AbortController | undefined;
  let exporting: AbortController | undefined;

  function makeUrl(file: Blob): string {
    const url = URL.createObjectURL(file);
    urls.add(url);
    return url;
  }
  // The delete succeeds just once for a URL, so a second call for the same one, or a call after
  // closing, does nothing.
  function dropUrl(url: string | undefined): void {
    if (url && urls.delete(url)) URL.revokeObjectURL(url);
  }

  /** What changes the film makes a finished one an old one. */
  function changeProject(part: Partial<StudioView>): void {
    // Read before the change clears it, and revoked only afterwards, so the store never offers a
    // film whose URL is already dead.
    const { result } = view.get();
    change({ ...part, result: undefined });
    dropUrl(result?.url);
  }

  // Swaps the selected clip for a changed copy and hands that copy back, so callers can seek to
  // its new times. Without a selection nothing changes and the answer is undefined.
  function changeClip(next: (clip: StudioClip) => Partial<StudioClip>): StudioClip | undefined {
    const clip = selectedClip(view.get());
    if (!clip) return undefined;
    const changed = { ...clip, ...next(clip) };
    changeProject({ clips: view.get().clips.map((one) => (one === clip ? changed : one)) });
    return changed;
  }

  function select(clip: StudioClip | undefined, clips = view.get().clips): void {
    preview.pause();
    // The very same array means that only the selection moved, so a finished film stays valid;
    // another array is a changed project.
    if (clips === view.get().clips) change({ selected: clip?.id ?? 0 });
    else changeProject({ clips, selected: clip?.id ?? 0 });
    preview.show(clip?.start ?? 0);
  }

  async function importStudioClips(files: readonly File[]): Promise<void> {
    if (files.length === 0 || isBusy(view.get())) return;
    // Asked before anything is touched, so refused files leave the clips and the preview as they
    // were.
    const told = pickRefusal(view.get().clips, files);
    if (told) return change({ told });
    const own = new AbortController();
    importing = own;
    preview.pause();
    change({ preparing: true, told: undefined });
    const added: StudioClip[] = [];
    const sources: string[] = [];
    try {
      for (const file of files) {
        const source = makeUrl(file);
        // Noted before the probe, so that the catch also frees the URL of the file that failed. If
        // the second of three files is bad, two URLs are dropped and no clip is added.
        sources.push(source);
        const duration = await probeVideoDuration(source, own.signal);
        lastId++;
        added.push({
          id: lastId,
          source,
          file,
          duration,
          start: 0,
          end: duration,
          thumb: "",
          edit: DEFAULT_STUDIO_EDIT,
        });
      }
      // An abort that arrives after the last probe has succeeded would otherwise still add the
      // clips.
      own.signal.throwIfAborted();
      select(added[0], [...view.get().clips, ...added]);
      // Not awaited, so the studio stops being busy while the pictures are still being drawn.
      void drawThumbs(sources);
    } catch {
      for (const source of sources) dropUrl(source);
      if (!own.signal.aborted) change({ told: "bad" });
    } finally {
      if (importing === own) change({ preparing: false });
    }
  }

  /** They come one by one, and a finished film stays what it is. */
  async function drawThumbs(sources: readonly string[]): Promise<void> {
    // Taken once at the start: open puts a new controller into life, and this loop must keep
    // listening to the one it began under.
    const { signal } = life;
    for (const source of sources) {
      // A clip that is gone again, or whose picture can't be had, stays without one.
      const thumb = await drawThumb(source, 0, signal).catch(() => "");
      if (signal.aborted) return;
      // Matched by source and on the current list, so clips moved or split meanwhile keep their
      // changes, and clips that share a film all get the picture.
      if (thumb)
        change({ clips: view.get().clips.map((clip) => (clip.source === source ? { ...clip, thumb } : clip)) });
    }
  }

  function setSoundtrack(file: File | undefined): void {
    const { soundtrack } = view.get();
    preview.pause();
    changeProject({ soundtrack: file && { file, url: makeUrl(file) } });
    dropUrl(soundtrack?.url);
  }

  async function exportStudioProject(): Promise<void> {
    const { clips, soundtrack, mix, ratio, light } = view.get();
    if (!selectedClip(view.get()) || isBusy(view.get())) return;
    if (isTooLong(clips)) return change({ told: "projectTooLong" });
    preview.pause();
    // Drops the previous film before a new one is made.
    changeProject({ told: undefined });
    if (!pickStudioFormat()) return change({ told: "unsupported" });
    const own = new AbortController();
    exporting = own;
    change({ progress: 0 });
    const letSleep = keepAwake();
    try {
      const { file, extension } = await renderStudioProject({
        clips,
        soundtrack: soundtrack?.url,
        mix,
        ratio,
        small: light,
        signal: own.signal,
        progress(percent) {
          // A report that comes after a cancel must not set progress again, as the studio would
          // then look busy with nothing running.
          if (!own.signal.aborted && percent !== view.get().progress) change({ progress: percent });
        },
        show: (screen) => change({ screen }),
      });
      change({ result: { url: makeUrl(file), name: `zorva-studio.${extension}` } });
    } catch {
      // A cancelled export says nothing here, so a CUT_SHORT set just before the abort stays
      // readable.
      if (!own.signal.aborted) change({ told: "failed" });
    } finally {
      letSleep();
      if (exporting === own) change({ progress: undefined, screen: undefined });
    }
  }

  const cancelExport = () => exporting?.abort();

  function open(): Undo {
    // An aborted controller can't be used again, so each opening needs a fresh one.
    life = new AbortController();
    let letGo: Undo | undefined;
    const undo = undoAll([
      watch(
        view,
        ({ clips }) => clips.length > 0,
        (hasWork) => {
          letGo?.();
          letGo = hasWork ? holdPage() : undefined;
        },
      ),
      () => letGo?.(),
      // Behind another app no frame is drawn.
      device.page.onVisibility((visible) => {
        if (visible) return;
        // Told before the cancel, while progress still shows that an export is running.
        if (view.get().progress !== undefined) change({ told: CUT_SHORT });
        cancelExport();
        preview.pause();
      }),
      () => life.abort(),
      () => importing?.abort(),
      cancelExport,
      preview.pause,
    ]);
    return () => {
      // Work is stopped first, then the URLs it was reading are revoked.
      undo();
      for (const url of urls) URL.revokeObjectURL(url);
      urls.clear();
    };
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    preview,
    /** The undo lets go of everything, and of whatever is still on its way. */
    open,
    importStudioClips,
    exportStudioProject,
    cancelExport,

    select,
    remove(): void {
      const { clips } = view.get();
      const clip = selectedClip(view.get());
      if (!clip) return;
      const rest = clips.filter((one) => one !== clip);
      // Selects the clip that moves into the gap, or the new last one. Of three clips, removing
      // index 1 selects the former index 2, and removing index 2 selects index 1. With none left
      // the index is -1, which finds no clip.
      select(rest[Math.min(clips.indexOf(clip), rest.length - 1)], rest);
      // The parts of a split clip share one URL, so it is freed only with the last of them.
      if (!rest.some(({ source }) => source === clip.source)) dropUrl(clip.source);
    },
    split(): void {
      const { clips } = view.get();
      const clip = selectedClip(view.get());
      const at = preview.playhead.get();
      if (!clip || !canSplit(clips, clip, at)) return;
      lastId++;
      const next = splitClip(clips, clip, at, lastId);
      // Goes on with the clip right behind the cut.
      select(next[clips.indexOf(clip) + 1], next);
    },
    move(step: -1 | 1): void {
      const { clips } = view.get();
      const index = clips.findIndex(({ id }) => id === view.get().selected);
      preview.pause();
      // The selection is an id and not an index, so it follows the clip to its new place.
      changeProject({ clips: moveClip(clips, index, step) });
    },
    trimStart(at: number): void {
      preview.pause();
      const clip = changeClip((clip) => trimStart(clip, at));
      // Seeks to the start the clip really got, which need not be the one asked for.
      if (clip) preview.seek(clip.start);
    },
    trimEnd(at: number): void {
      preview.pause();
      const clip = changeClip((clip) => trimEnd(clip, at));
      if (clip) preview.seek(clip.end);
    },
    reset(): void {
      preview.pause();
      if (changeClip(resetClip)) preview.seek(0);
    },
    /** Heard and seen at once, also while it plays. */
    edit(part: Partial<StudioEdit>): void {
      if (part.speed) preview.pause();
      changeClip(({ edit }) => ({ edit: { ...edit, ...part } }));
    },
    set(part: Partial<Pick<StudioView, "ratio" | "light" | "mix">>): void {
      changeProject(part);
    },
    addSoundtrack(file: File): void {
      const isGood = isSoundtrack(file);
      // A refused file leaves the present soundtrack in place.
      change({ told: isGood ? undefined : "audioBad" });
      if (isGood) setSoundtrack(file);
    },
    removeSoundtrack: () => setSoundtrack(undefined),
  };
}

/** A phone goes dark soon after the last touch, and with it the page. */
function keepAwake(): Undo {
  // Not every web view has it, and one that saves power refuses.
  const lock = navigator.wakeLock?.request("screen").catch(() => undefined);
  // Waits for the request to settle, so a lock granted only after the export has ended is released
  // too.
  return () => void lock?.then((held) => held?.release());
}
