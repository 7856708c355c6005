import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { stopTracks } from "../../core/media";
import { holdPage } from "../../core/restart";
import type { Storage } from "../../core/storage/storage";
import { createStore, type Readable } from "../../core/store";
import { DICTATION_FORMATS, RECORDER_FORMATS, startTake, type Take, type TakePhone } from "../../media/capture/take";
import { mediaErrorMessage } from "../../settings/permissions/mediaError";

export const CANCEL_DRAG_PX = 110;
export const LOCK_DRAG_PX = 90;
/** Who lets go sooner has only tapped, and goes on without the finger. */
const TAP_MS = 450;
const MAX_VOICE_SECONDS = 600;
const MAX_DICTATION_SECONDS = 58;
const LEVEL_BARS = 64;
const LEAST_LEVEL = 0.06;
const SILENCE: number[] = Array(LEVEL_BARS).fill(LEAST_LEVEL);

export type RecorderView =
  /** `note` says why nothing was recorded or, `isReady`, that now it can be. */
  | { phase: "idle"; note: string; isReady: boolean }
  /** `again`: in place of a recording that was listened to */
  | { phase: "starting"; again: boolean }
  | Recording
  /** `waits`: also when one leaves */
  | { phase: "review"; isDictation: boolean; waits: boolean; file: File };

export interface Recording {
  /** by a finger, or without one */
  phase: "holding" | "locked";
  isDictation: boolean;
  isPaused: boolean;
  seconds: number;
  /** how far the finger has gone; never down */
  drag: { x: number; y: number };
}

interface RecorderPhone extends TakePhone, Pick<Device, "events">, Pick<Storage, "whileSignedIn"> {
  permission: { state(): Promise<PermissionState>; ensure(): Promise<void> };
  wishes(): MediaTrackConstraints;
}

/** From the wish to record until the recording is sent or gone. */
interface Life {
  isDictation: boolean;
  end: Undo;
  take?: Take;
  /** as decided when the recording was ended */
  outcome?: "send" | "review";
  /** nobody can listen to it here any more */
  isLeft?: boolean;
}

/** Keeps a recording that waits to be listened to; nothing: it was sent or deleted. */
type Keep = (file: File | undefined) => void;

export type VoiceRecorder = ReturnType<ReturnType<typeof createVoiceRecorders>>;

/** Makes the recorders of one phone. What they hold is gone with its account. */
export function createVoiceRecorders(phone: RecorderPhone) {
  const running = new Set<Undo>();
  phone.whileSignedIn(() => () => {
    for (const end of [...running]) end();
  });
  return (onRecorded: (file: File) => void, keep?: Keep) => createVoiceRecorder(phone, running, onRecorded, keep);
}

function createVoiceRecorder(
  phone: RecorderPhone,
  running: Set<Undo>,
  onRecorded: (file: File) => void,
  keep: Keep | undefined,
) {
  const { clock, events, media, permission } = phone;
  const view = createStore<RecorderView>({ phase: "idle", note: "", isReady: false });
  const levels = createStore(SILENCE);
  let life: Life | undefined;
  let pressedAt = 0;
  let isReleased = true;

  const change = (next: Partial<Recording>) =>
    view.set((now) => (now.phase === "holding" || now.phase === "locked" ? { ...now, ...next } : now));

  function begin(isDictation: boolean): Life {
    running.add(drop);
    const end = undoAll([
      () => running.delete(drop),
      holdPage(),
      events.listen("audio-playing", (playing) => playing === null && interrupt()),
      events.listen("locked", interrupt),
    ]);
    return { isDictation, end };
  }

  /** Whatever runs ends, and nothing is left of it. */
  function drop(note = "", isReady = false): void {
    const { take, end } = life ?? {};
    life = undefined;
    take?.drop();
    end?.();
    view.set((now) => (now.phase === "idle" && now.note === note ? now : { phase: "idle", note, isReady }));
  }

  async function start(isDictation: boolean): Promise<void> {
    const { phase } = view.get();
    if (phase !== "idle" && phase !== "review") return;
    letGo();
    // What plays now would be heard in the recording.
    events.emit("audio-playing", null);
    const own = begin(isDictation);
    life = own;
    view.set({ phase: "starting", again: phase === "review" });
    try {
      if (!media.offers("microphone") || !media.records())
        throw new Error("التسجيل غير مدعوم على هذا الجهاز؛ يمكنك إرفاق ملف صوتي.");
      const isNew = await isNewlyGranted();
      if (life !== own) return;
      if (isNew) return drop("تم تفعيل الميكروفون. اضغط على زر التسجيل مرة أخرى.", true);
      const stream = await media.microphone(phone.wishes());
      if (life === own) record(own, stream);
      else stopTracks(stream);
    } catch (error) {
      if (life === own) drop(mediaErrorMessage(error));
    }
  }

  /** The finger that asked for it has meanwhile answered a question. A browser asks only when the microphone opens. */
  async function isNewlyGranted(): Promise<boolean> {
    if ((await permission.state()) === "granted") return false;
    await permission.ensure();
    return (await permission.state()) === "granted";
  }

  function record(own: Life, stream: MediaStream): void {
    const { isDictation } = own;
    levels.set(SILENCE);
    own.take = startTake(phone, stream, isDictation ? DICTATION_FORMATS : RECORDER_FORMATS, {
      lasts(seconds) {
        change({ seconds: Math.floor(seconds) });
        if (seconds >= (isDictation ? MAX_DICTATION_SECONDS : MAX_VOICE_SECONDS)) finish("send");
      },
      level: (level) => levels.set((now) => [...now.slice(1), Math.max(LEAST_LEVEL, level)]),
      ended: (file) => ended(own, file),
      failed: () => drop("توقف التسجيل بسبب مشكلة في الجهاز. أعد المحاولة."),
    });
    const phase = isReleased ? "locked" : "holding";
    view.set({ phase, isDictation, isPaused: false, seconds: 0, drag: { x: 0, y: 0 } });
  }

  /** What ended by itself is lost to nobody. */
  function ended(own: Life, file: File | undefined): void {
    own.outcome ??= "review";
    const { isDictation, outcome, isLeft } = own;
    const waits = keep !== undefined && !isDictation;
    if (file && outcome === "review" && waits) keep(file);
    if (file && outcome === "review" && !isLeft) view.set({ phase: "review", isDictation, waits, file });
    else drop();
    if (file && outcome === "send") onRecorded(file);
  }

  function finish(outcome: "send" | "review"): void {
    if (!life?.take || life.outcome) return;
    life.outcome = life.isDictation ? "review" : outcome;
    life.take.stop();
  }

  /** A call comes, the app's lock closes, or one steps back. */
  function interrupt(): void {
    if (view.get().phase === "starting") drop();
    else finish("review");
  }

  /** What was listened to need not wait any more. */
  function letGo(): void {
    const now = view.get();
    if (now.phase === "review" && now.waits) keep?.(undefined);
    drop();
  }

  /** What was sent already stays sent. */
  function discard(): void {
    if (life?.outcome !== "send") letGo();
  }

  function lock(): void {
    change({ phase: "locked", drag: { x: 0, y: 0 } });
  }

  return {
    ...view,
    /** how loud it was in the last seconds, the newest last */
    levels: levels as Readable<number[]>,

    /** A finger lies on the microphone. */
    press(): void {
      const { phase } = view.get();
      if (phase !== "idle" && phase !== "starting") return;
      pressedAt = clock.now();
      isReleased = false;
      void start(false);
    },
    drag(x: number, y: number): void {
      if (view.get().phase !== "holding") return;
      if (Math.abs(x) > CANCEL_DRAG_PX) discard();
      else if (y < -LOCK_DRAG_PX) lock();
      else change({ drag: { x, y: Math.min(0, y) } });
    },
    release(): void {
      isReleased = true;
      if (view.get().phase !== "holding") return;
      if (clock.now() - pressedAt < TAP_MS) lock();
      else finish("send");
    },

    /** Begins without a finger. */
    record(isDictation: boolean): void {
      isReleased = true;
      void start(isDictation);
    },
    togglePause(): void {
      if (life?.take) change({ isPaused: life.take.togglePause() });
    },
    finish,
    /** Sends what was listened to. */
    send(): void {
      const now = view.get();
      if (now.phase !== "review") return;
      onRecorded(now.file);
      letGo();
    },
    /** To what has waited since the chat was left. */
    listen(file: File): void {
      if (view.get().phase !== "idle") return;
      life = begin(false);
      view.set({ phase: "review", isDictation: false, waits: true, file });
    },
    interrupt,
    discard,
    /** Its button goes, as another chat opens. A dictation goes with it, and what nobody keeps. */
    leave(): void {
      if (life?.outcome === "send") return;
      const isKept = keep && life?.take && !life.isDictation && view.get().phase !== "review";
      if (life && isKept) {
        life.isLeft = true;
        finish("review");
      } else drop();
    },
  };
}
