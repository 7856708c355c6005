/*
 * Draws a spoken conversation and runs it for as long as the bar is mounted. The talk object made
 * here holds all the state: it gets the device, the microphone and the parent's steps, and the bar
 * draws its store and passes presses back to it. Closing is left to the parent, which unmounts the
 * bar and thereby ends the talk.
 */
import { Mic, MicOff, Pause, Play, Volume2, VolumeX } from "lucide-react";
import { type CSSProperties, type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { ensurePermission } from "../../settings/permissions/permissions";
import { useStepBack } from "../../ui/layers";
import { recordUtterance } from "./app";
import { createTalk, TALK_STATE_TEXT, type TalkSteps } from "./talk";
import "./VoiceTalkBar.css";

interface VoiceTalkBarProps extends TalkSteps {
  onClose(): void;
}

/** The talk without hands, for as long as it is drawn. */
export function VoiceTalkBar({ onClose, ...steps }: VoiceTalkBarProps) {
  // The talk is made once, but the parent may pass new functions with each render. These wrappers
  // keep the talk calling the latest ones.
  const transcribe = useEffectEvent(steps.transcribe);
  const ask = useEffectEvent(steps.ask);
  const keep = useEffectEvent(steps.keep);
  const say = useEffectEvent(async (text: string) => steps.say?.(text));
  const stopSaying = useEffectEvent(steps.stopSaying);
  // Must be read from the prop itself: the wrapper say exists even when the parent gave none, so
  // it can't tell whether speech is possible.
  const canSpeak = steps.say !== undefined;
  // The initializer runs on mount only, so a later render doesn't replace a running talk. Whether
  // it can speak is settled here, too.
  const [talk] = useState(() =>
    createTalk(
      { ...device, allow: () => ensurePermission("microphone", "voice"), record: recordUtterance },
      { transcribe, ask, keep, say: canSpeak ? say : undefined, stopSaying },
    ),
  );
  // What open returns is the effect's cleanup, so unmounting closes the talk.
  useEffect(() => talk.open(), [talk]);
  useStepBack(true, onClose);
  const { state, level, error, isMicOff, isVoiceOff, isPaused } = useStore(talk);
  return (
    <section className="ai-talk" aria-label="المحادثة الصوتية مع زورفا" aria-live="polite">
      <span
        className={`ai-dot is-${error ? "paused" : state}`}
        style={{ "--level": level } as CSSProperties}
        aria-hidden="true"
      >
        <i className="ai-you" />
        <i className="ai-zorva" />
      </span>
      <p className={error ? "is-error" : undefined}>{error || TALK_STATE_TEXT[state]}</p>
      <button type="button" className="ai-end" aria-label="إيقاف المحادثة الصوتية" onClick={onClose}>
        إيقاف
      </button>
      <div className="ai-talk-keys">
        <Key icon={isMicOff ? <MicOff /> : <Mic />} isOn={isMicOff} onClick={talk.toggleMic}>
          {isMicOff ? "تشغيل الميكروفون" : "كتم الميكروفون"}
        </Key>
        {canSpeak && (
          <Key icon={isVoiceOff ? <VolumeX /> : <Volume2 />} isOn={isVoiceOff} onClick={talk.toggleVoice}>
            {isVoiceOff ? "تشغيل صوت المساعد" : "كتم صوت المساعد"}
          </Key>
        )}
        <Key icon={isPaused ? <Play /> : <Pause />} isOn={isPaused} onClick={talk.togglePause}>
          {isPaused ? "استئناف المحادثة" : "إيقاف مؤقت"}
        </Key>
      </div>
    </section>
  );
}

interface KeyProps {
  icon: ReactNode;
  /** switched from rest */
  isOn: boolean;
  onClick(): void;
  children: string;
}

function Key({ icon, isOn, onClick, children }: KeyProps) {
  return (
    <button type="button" aria-pressed={isOn} onClick={onClick}>
      <span className="ai-key">{icon}</span>
      {children}
    </button>
  );
}
