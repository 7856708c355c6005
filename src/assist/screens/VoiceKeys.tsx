/*
 * Offers the two sides their microphone and speaker keys, and the owner one more for the sound of
 * the device. Each press asks the session store for the opposite of the shown state, and the keys
 * change once the store does. Key is the plain round button behind them, which the typing box uses
 * too.
 */
import { Mic, MicOff, Music, Volume2, VolumeX } from "lucide-react";
import type { ReactNode } from "react";
import { useStore } from "../../core/store";
import { assistSession } from "../app";
import "./VoiceKeys.css";

/** What the two hear of each other. In a call they do so there. */
export function AssistVoiceKeys() {
  // Voice has to be allowed explicitly: missing perms count as a no. During a call the whole group
  // goes away.
  const { isOffered, isOwner, micOn, speakerOn, soundOn } = useStore(assistSession, (view) => ({
    isOffered: view.session?.perms?.voice === true && !view.inCall,
    isOwner: view.session?.role === "owner",
    micOn: view.micOn,
    speakerOn: view.speakerOn,
    soundOn: view.soundOn,
  }));
  if (!isOffered) return null;
  // The speaker key is marked when the sound is off, the other two when theirs is on, since the
  // mark means a departure from the resting state.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className="as-voice" role="group" aria-label="المكالمة الصوتية">
      <Key
        icon={micOn ? <Mic /> : <MicOff />}
        label={micOn ? "كتم الميكروفون" : "تشغيل الميكروفون"}
        isOn={micOn}
        onClick={() => assistSession.setMic(!micOn)}
      />
      <Key
        icon={speakerOn ? <Volume2 /> : <VolumeX />}
        label={speakerOn ? "إيقاف الصوت" : "تشغيل الصوت"}
        isOn={!speakerOn}
        onClick={() => assistSession.setSpeaker(!speakerOn)}
      />
      {isOwner && (
        <Key
          icon={<Music />}
          label={soundOn ? "إيقاف مشاركة صوت الجهاز" : "مشاركة صوت الجهاز"}
          isOn={soundOn}
          onClick={() => assistSession.setDeviceSound(!soundOn)}
        />
      )}
      <p role="status">
        <span>{micOn ? "الميكروفون يعمل" : "الميكروفون مكتوم"}</span>
        {soundOn && (
          <>
            {" · "}
            <span>صوت الجهاز مشترك</span>
          </>
        )}
      </p>
    </div>
  );
}

interface KeyProps {
  icon: ReactNode;
  label: string;
  /** switched from where it rests */
  isOn?: boolean;
  className?: string;
  onClick(): void;
}

/** A round key whose label says what a press does. */
export function Key({ icon, label, isOn = false, className = "", onClick }: KeyProps) {
  // The type "button" matters inside the typing box's form: without it, erasing a letter would
  // also submit the text. The icon has no words, so the label is the key's accessible name.
  return (
    <button
      type="button"
      className={`as-key ${isOn ? "is-on " : ""}${className}`.trim()}
      aria-label={label}
      onClick={onClick}
    >
      {icon}
    </button>
  );
}
