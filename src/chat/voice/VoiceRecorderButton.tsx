import { Mic } from "lucide-react";
import { type PointerEvent, useEffect, useEffectEvent, useRef, useState } from "react";
import { device, whileSignedIn } from "../../core/app";
import { useStore } from "../../core/store";
import { callMicConstraints } from "../../media/capture/constraints";
import { createLevelMeter } from "../../media/capture/speaking";
import { DICTATION_FORMATS } from "../../media/capture/take";
import { isLoopbackPage } from "../../media/speech/engine";
import { ensurePermission } from "../../settings/permissions/permissions";
import { permissionState } from "../../settings/permissions/platform";
import { lazyScreen } from "../../ui/lazy";
import { RecorderSheet } from "./RecorderSheet";
import { createVoiceRecorders } from "./recorder";
import { asideIn, keepRecording, putAside, recordingIn } from "./recordings";
import "./VoiceRecorderButton.css";

interface VoiceRecorderButtonProps {
  onRecorded(file: File): void;
  /** Nothing new begins; what is being recorded goes on. */
  disabled?: boolean;
  /** in the line of the composer */
  compact?: boolean;
  /** also while the recording is listened to */
  onRecordingChange?(isActive: boolean): void;
  /** where a recording waits when the button goes; else it is lost */
  chat?: string;
  /** Takes a dictated text, or refuses it with false. */
  onDictated?: ((text: string) => boolean) | undefined;
}

const RecorderReview = lazyScreen(async () => (await import("./RecorderReview")).RecorderReview);

const createVoiceRecorder = createVoiceRecorders({
  ...device,
  whileSignedIn,
  permission: {
    state: () => permissionState("microphone"),
    ensure: () => ensurePermission("microphone", "voice"),
  },
  wishes: callMicConstraints,
  meter: createLevelMeter,
});

/** Whether the phone can record what the speech engine understands. */
export const canDictate = (): boolean => DICTATION_FORMATS.some((type) => device.media.records(type));

/** The microphone beside a draft: held, it records as long as the finger stays. */
export function VoiceRecorderButton(props: VoiceRecorderButtonProps) {
  const { disabled = false, compact = false, chat, onDictated } = props;
  const recorded = useEffectEvent(props.onRecorded);
  const tellActive = useEffectEvent((isActive: boolean) => props.onRecordingChange?.(isActive));
  const [recorder] = useState(() =>
    createVoiceRecorder((file) => recorded(file), chat ? (file) => keepRecording(chat, file) : undefined),
  );
  const view = useStore(recorder);
  /** where the finger went down, and where the button lies that it met */
  const press = useRef({ x: 0, y: 0, middle: 0, side: 0 });
  const [speed, setSpeed] = useState(1);

  const isIdle = view.phase === "idle";
  const isActive = !isIdle && !(view.phase === "starting" && !view.again);
  const isHeld = view.phase === "holding";
  const isBusy = isActive && !isHeld;

  useEffect(() => tellActive(isActive), [isActive]);
  useEffect(() => {
    let isHere = true;
    if (chat && !asideIn(chat)) void recordingIn(chat).then((file) => file && isHere && recorder.listen(file));
    return () => {
      isHere = false;
      recorder.leave();
    };
  }, [recorder, chat]);
  useEffect(() => {
    if (isActive) void RecorderReview.preload();
  }, [isActive]);

  /** Nothing new is recorded before one has listened to what waits. False where nothing does. */
  const listenFirst = (): boolean => {
    const file = isIdle && chat ? asideIn(chat) : undefined;
    if (file) recorder.listen(file);
    return file !== undefined;
  };
  const layAside = (file: File) => {
    if (chat) putAside(chat, file);
    recorder.leave();
  };

  const follow = ({ isPrimary, clientX, clientY }: PointerEvent) =>
    isPrimary && recorder.drag(clientX - press.current.x, clientY - press.current.y);
  const letGo = ({ isPrimary }: PointerEvent) => isPrimary && recorder.release();

  return (
    <div className={`vr${compact ? " v2-voice-compact" : ""}${isActive ? " is-active" : ""}`}>
      <button
        type="button"
        className={isHeld ? "vr-mic is-hold" : "vr-mic"}
        aria-label="رسالة صوتية: اضغط مطولاً للتسجيل"
        aria-hidden={isBusy || undefined}
        tabIndex={isBusy ? -1 : undefined}
        disabled={isBusy || (disabled && isIdle)}
        onPointerDown={(event) => {
          event.preventDefault();
          const { currentTarget, clientX: x, clientY: y, pointerId } = event;
          if (!event.isPrimary || event.button !== 0) return;
          // What waits opens at the end of the tap: else the second of two would send it.
          if (chat && asideIn(chat)) return;
          const { top, height, left, right } = currentTarget.getBoundingClientRect();
          const side = document.dir === "ltr" ? innerWidth - right : left;
          currentTarget.setPointerCapture(pointerId);
          press.current = { x, y, middle: top + height / 2, side };
          recorder.press();
        }}
        onPointerMove={follow}
        onPointerUp={letGo}
        onPointerCancel={letGo}
        // The text box keeps the keyboard until the microphone is open.
        onMouseDown={(event) => event.preventDefault()}
        onContextMenu={(event) => {
          event.preventDefault();
          // Whoever goes on holding makes no click.
          listenFirst();
        }}
        onKeyDown={(event) => {
          if (event.key !== "Enter" && event.key !== " ") return;
          event.preventDefault();
          if (!listenFirst() && isIdle) recorder.record(false);
        }}
        onClick={({ detail }) => {
          // A screen reader presses without a pointer.
          if (!listenFirst() && detail === 0 && isIdle) recorder.record(false);
        }}
      >
        <Mic />
      </button>
      {onDictated && isIdle && isLoopbackPage() && canDictate() && (
        <button
          type="button"
          className="vr-dictate"
          aria-label="ابدأ إملاء للمسودة"
          title="إملاء للمسودة"
          disabled={disabled}
          // Without the focus in the text box there is no room for it.
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => recorder.record(true)}
        >
          إملاء
        </button>
      )}
      {isIdle && view.note && (
        <p className={view.isReady ? "vr-note is-good" : "vr-note"} role="alert">
          {view.note}
        </p>
      )}
      {isIdle && !view.note && chat && asideIn(chat) && (
        <p className="vr-note is-good" role="status">
          تسجيلك محفوظ هنا. اضغط على الميكروفون.
        </p>
      )}
      {isActive && !isIdle && (
        <RecorderSheet recorder={recorder} view={view} pressedAt={press.current} onAside={layAside}>
          {view.phase === "review" && (
            <RecorderReview
              key={view.file.name}
              {...{ recorder, speed, disabled, onDictated }}
              isDictation={view.isDictation}
              file={view.file}
              onSpeed={setSpeed}
            />
          )}
        </RecorderSheet>
      )}
    </div>
  );
}
