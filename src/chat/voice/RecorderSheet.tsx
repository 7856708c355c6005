/*
 * Shows a recording from its start to its review in a single modal layer. The phase of the view
 * picks the content: the two drag ways while a finger holds, buttons once it is locked, or the
 * children when it is to be listened to. The sheet keeps no recording state itself; what is
 * pressed calls the recorder, and the new view comes back as a prop. The review arrives as
 * children inside a Suspense, so the header stays in place while it loads.
 */
import { ChevronRight, ChevronUp, Headphones, Lock, Mic, Pause, Trash2, X } from "lucide-react";
import { type CSSProperties, type ReactNode, Suspense } from "react";
import { useStore } from "../../core/store";
import { formatClock } from "../../media/voice/playback";
import { Pill } from "../../ui/buttons";
import { useConfirm } from "../../ui/Dialog";
import { Layer } from "../../ui/layers";
import { CANCEL_DRAG_PX, LOCK_DRAG_PX, type RecorderView, type Recording, type VoiceRecorder } from "./recorder";
import "./RecorderSheet.css";

interface RecorderSheetProps {
  recorder: VoiceRecorder;
  /**
   * The caller must not draw the sheet while idle, since that phase has nothing to show here.
   */
  view: Exclude<RecorderView, { phase: "idle" }>;
  /** the button under the finger that holds, in px: its middle from the page's top, its edge from the end of the line */
  pressedAt: { middle: number; side: number };
  /** It waits, and the chat can be read meanwhile. */
  onAside(file: File): void;
  /** what is shown of a finished recording */
  children: ReactNode;
}

/**
 * A level is a share of the full height: at 0.075 a bar is 7.5% high, and up to there it stays
 * unlit.
 */
const LIT_LEVEL = 0.075;
/**
 * Nearer than the lock itself, so that the lock answers before it is reached: y of -31 is near,
 * -30 is not yet.
 */
const LOCK_NEAR_PX = 30;

/** One sheet of one height, from the first sound until the recording is sent. */
export function RecorderSheet({ recorder, view, pressedAt, onAside, children }: RecorderSheetProps) {
  const isReview = view.phase === "review";
  const isHeld = view.phase === "holding";
  // Starting counts as still, because nothing is being recorded yet. The field is looked for
  // first, as not every phase has one.
  const isStill = view.phase === "starting" || ("isPaused" in view && view.isPaused);
  const classes = ["rec27", isReview ? "is-review" : isHeld ? "is-hold" : "is-locked", isStill && "is-paused"];
  // Handed to the stylesheet as custom properties, so that what is drawn for the finger can lie
  // where the pressed button is.
  const finger = { "--finger": `${pressedAt.middle}px`, "--finger-side": `${pressedAt.side}px` };
  const { ask, dialog } = useConfirm();
  // Discards after a yes and otherwise leaves the recording alone. The delete button within the
  // review doesn't come through here.
  const confirmDelete = async () => {
    if (await ask({ title: "حذف التسجيل؟", ok: "حذف", danger: true })) recorder.discard();
  };
  // A finished recording is asked about before it is deleted; one still under way is dropped at
  // once.
  const close = isReview ? () => void confirmDelete() : recorder.discard;
  // Stepping back is milder than closing. During recording it interrupts instead of discarding; in
  // the review it lays the file aside if it can wait for its chat, and asks about deleting if it
  // can't.
  const stepBack = isReview ? (view.waits ? () => onAside(view.file) : close) : recorder.interrupt;
  const title = isReview ? "معاينة التسجيل" : "تسجيل رسالة صوتية";
  return (
    <Layer level="sheet" scope="voice recorder" modal fills={false} onBack={stepBack}>
      <div className={classes.filter(Boolean).join(" ")} style={finger as CSSProperties}>
        <div className="rec27-sheet" role="dialog" aria-modal="true" aria-label={title}>
          <header>
            <h2>{title}</h2>
            {!isHeld && (
              <button
                type="button"
                className="v2-icon-button"
                aria-label={isReview ? "حذف التسجيل" : "إلغاء التسجيل"}
                onClick={close}
              >
                <X />
              </button>
            )}
          </header>
          {isReview ? (
            <Suspense>{children}</Suspense>
          ) : (
            <>
              <div className="rec27-live" role="timer">
                <span className="rec27-clock">
                  <i />
                  <b dir="ltr">{formatClock(view.phase === "starting" ? 0 : view.seconds)}</b>
                </span>
                <Levels levels={recorder.levels} isLit={!isStill} />
              </div>
              {isHeld ? <Roads {...view.drag} /> : <LockedButtons recorder={recorder} view={view} />}
            </>
          )}
        </div>
      </div>
      {dialog}
    </Layer>
  );
}

/**
 * Subscribes to the levels here, so that a new level redraws the bars and not the whole sheet.
 */
function Levels({ levels, isLit }: { levels: VoiceRecorder["levels"]; isLit: boolean }) {
  return (
    <div className="rec27-bars" aria-hidden="true">
      {useStore(levels).map((level, bar) => (
        <i
          // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
          key={bar}
          className={isLit && level > LIT_LEVEL ? "is-lit" : undefined}
          style={{ height: `${level * 100}%` }}
        />
      ))}
    </div>
  );
}

/** Two ways lead from the finger: up to the lock, aside to the end. */
function Roads({ x, y }: Recording["drag"]) {
  // Up is negative, as on the page. The lock distance is passed along so that the drawn lock can
  // lie exactly where the drag takes hold.
  const drag = { "--x": `${x}px`, "--y": `${y}px`, "--lock": `${LOCK_DRAG_PX}px` };
  // Fades as the finger goes aside, to either side: 0.8 at half the cancelling distance, 0.6 at
  // all of it.
  const style = { ...drag, opacity: 1 - 0.4 * (Math.abs(x) / CANCEL_DRAG_PX) };
  return (
    <footer style={style as CSSProperties}>
      <span className={y < -LOCK_NEAR_PX ? "rec27-lock is-near" : "rec27-lock"}>
        <Lock />
        <ChevronUp />
      </span>
      <span className="rec27-cancel">
        <span className="rec27-hint">
          <ChevronRight className="zv-flip" size={20} />
          اسحب للإلغاء
        </span>
      </span>
      <span className="rec27-mic">
        <Mic />
      </span>
    </footer>
  );
}

function LockedButtons({ recorder, view }: Pick<RecorderSheetProps, "recorder" | "view">) {
  // A phase without these fields counts as neither paused nor a dictation, and so gets the pause
  // and send buttons. A dictation can't be sent from here; it goes to the review first, where its
  // text is made.
  const isPaused = "isPaused" in view && view.isPaused;
  const isDictation = "isDictation" in view && view.isDictation;
  return (
    <footer>
      <div className="rec27-rounds">
        <Round
          icon={<Headphones />}
          label="استمع قبل الإرسال"
          caption="استمع"
          onClick={() => recorder.finish("review")}
        />
        {isPaused ? (
          <Round isOn icon={<Mic />} label="متابعة التسجيل" caption="استئناف" onClick={recorder.togglePause} />
        ) : (
          <Round icon={<Pause />} label="إيقاف التسجيل مؤقتاً" caption="إيقاف مؤقت" onClick={recorder.togglePause} />
        )}
        <Round isDanger icon={<Trash2 />} label="حذف التسجيل" caption="حذف" onClick={recorder.discard} />
      </div>
      {isDictation ? (
        <Pill kind="main" onClick={() => recorder.finish("review")}>
          أوقف الإملاء وراجع
        </Pill>
      ) : (
        <Pill kind="main" aria-label="إرسال التسجيل" onClick={() => recorder.finish("send")}>
          إرسال
        </Pill>
      )}
    </footer>
  );
}

interface RoundProps {
  icon: ReactNode;
  /** what it does, for who can't see what it stands beside */
  label: string;
  caption: string;
  isOn?: boolean;
  isDanger?: boolean;
  disabled?: boolean;
  onClick(): void;
}

/**
 * The label replaces the caption for screen readers, so it has to make sense alone, where the
 * caption can be shorter.
 */
export function Round({ icon, label, caption, isOn, isDanger, disabled, onClick }: RoundProps) {
  const classes = ["rec27-round", isOn && "is-on", isDanger && "is-danger"];
  return (
    <button
      type="button"
      className={classes.filter(Boolean).join(" ")}
      aria-label={label}
      disabled={disabled}
      onClick={onClick}
    >
      <span>{icon}</span>
      <small>{caption}</small>
    </button>
  );
}
