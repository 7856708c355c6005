/*
 * Gathers the sound and video settings that can be changed during a call, with an offer to leave
 * for voice messages. Noise and quality are kept as preferences and also applied to the running
 * call, if it has controls. The offer appears only when the caller passes onOpenDropChat and the
 * call has a peer.
 */
import { Mic } from "lucide-react";
import { useState } from "react";
import { useStore } from "../../core/store";
import { LEVELS, NOISE } from "../../settings/media/callChoices";
import type { NoiseMode, VideoQuality } from "../../settings/media/choices";
import { updatePrefs, usePrefs } from "../../settings/prefs/prefs";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { Choices, Note, SubHeading } from "../../ui/rows";
import { calls } from "../app";
import { MediaRoutePanel } from "./MediaRoutePanel";
import { peerOf } from "./state";
import "./SoundAndPicture.css";

interface SoundAndPictureProps {
  /** begins with the question whether to go on with voice messages */
  isLeaving: boolean;
  onClose(): void;
  onOpenDropChat?: ((personId: string) => boolean) | undefined;
}

function setNoise(noise: NoiseMode): void {
  updatePrefs({ noise });
  calls.controls()?.setNoise(noise);
}

function setCallQuality(callQuality: VideoQuality): void {
  // The controls are not handed the new quality, so the preference has to be written before the
  // camera is refreshed.
  updatePrefs({ callQuality });
  calls.controls()?.refreshCamera();
}

export function SoundAndPicture({ isLeaving, onClose, onOpenDropChat }: SoundAndPictureProps) {
  const { noise, callQuality } = usePrefs();
  return (
    <Dialog title="الصوت والصورة" onClose={onClose}>
      <SubHeading>عزل الضوضاء</SubHeading>
      <Choices label="عزل الضوضاء" options={NOISE} value={noise} onChange={setNoise} />
      <SubHeading>جودة الفيديو</SubHeading>
      <Choices label="جودة الفيديو" options={LEVELS} value={callQuality} onChange={setCallQuality} />
      <MediaRoutePanel />
      {onOpenDropChat && (
        <div className="cl2-foot">
          <VoiceMessageOffer isAsked={isLeaving} onOpenDropChat={onOpenDropChat} />
        </div>
      )}
    </Dialog>
  );
}

function VoiceMessageOffer({
  isAsked,
  onOpenDropChat,
}: {
  isAsked: boolean;
  onOpenDropChat(personId: string): boolean;
}) {
  // Undefined when the state has no peer; the offer then shows nothing, as there would be no chat
  // to open.
  const peerId = useStore(calls, ({ state }) => peerOf(state)?.id);
  // isAsked counts only for the first render. If it changes while the offer is mounted, the
  // question neither opens nor closes.
  const [isAsking, ask] = useState(isAsked);
  if (!peerId) return null;
  if (!isAsking)
    return (
      <Pill icon={<Mic />} onClick={() => ask(true)}>
        انتقل للرسائل الصوتية
      </Pill>
    );
  // The callback keeps the peerId of this render, so it can still name the person if the call's
  // state has lost its peer by the time it runs.
  return (
    <>
      <Note>رح تنتهي المكالمة ونفتح المحادثة. ما رح نسجّل أو نرسل أي شي عنك.</Note>
      <Actions>
        <Pill kind="main" onClick={() => calls.dropToVoiceMessages(() => onOpenDropChat(peerId))}>
          أنهِ المكالمة وافتح المحادثة
        </Pill>
        <Pill onClick={() => ask(false)}>خليك بالمكالمة</Pill>
      </Actions>
    </>
  );
}
