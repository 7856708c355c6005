/*
 * Lets the person choose how media sound is routed in the call and mute the other side's media
 * locally. Choices go out through calls.controls(), and what is shown comes back from calls.media,
 * so the panel keeps no state of its own. The mute button appears only while their sound is on.
 */
import { Volume2, VolumeX } from "lucide-react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Choices, SubHeading } from "../../ui/rows";
import { calls } from "../app";
import { MEDIA_ROUTE_MODES } from "./mediaRoutePlan";

/** Who hears what the two play during the call. */
export function MediaRoutePanel() {
  // Each note is also its React key, so soundNotes must not hold the same text twice.
  const { mode, notes, isPlaying, isMuted } = useStore(calls.media, (media) => ({
    mode: media.soundMode,
    notes: media.soundNotes,
    isPlaying: media.isTheirSoundOn,
    isMuted: media.isTheirSoundMuted,
  }));
  return (
    <>
      <SubHeading>صوت الوسائط</SubHeading>
      <Choices
        label="صوت الوسائط"
        options={MEDIA_ROUTE_MODES}
        value={mode}
        onChange={(next) => calls.controls()?.routeSound(next)}
      />
      {notes.map((note) => (
        <p key={note} className="zv-note" role="status">
          {note}
        </p>
      ))}
      {isPlaying && (
        <Pill
          icon={isMuted ? <Volume2 /> : <VolumeX />}
          aria-pressed={isMuted}
          onClick={() => calls.controls()?.muteTheirSound(!isMuted)}
        >
          {isMuted ? "تشغيل صوت وسائطه عندي" : "كتم صوت وسائطه عندي"}
        </Pill>
      )}
    </>
  );
}
