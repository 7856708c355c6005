/*
 * Lets a finished recording be played, then sent, deleted, recorded again or, for a dictation,
 * turned into text. Playing speed is held by the parent and passes through here, while the fate of
 * the recording is decided by calls to the recorder. A dictation has no send button: its way out
 * is the transcript panel, shown when there is someone to take the text.
 */
import { Mic, Trash2 } from "lucide-react";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { AudioMessage } from "../../media/voice/AudioMessage";
import { Pill } from "../../ui/buttons";
import { ChoiceBar } from "../../ui/choosing";
import { Round } from "./RecorderSheet";
import type { VoiceRecorder } from "./recorder";
import { VoiceTranscriptPanel } from "./VoiceTranscriptPanel";
import "./RecorderReview.css";

interface RecorderReviewProps {
  recorder: VoiceRecorder;
  file: File;
  isDictation: boolean;
  /** no new recording may begin */
  disabled: boolean;
  speed: number;
  onSpeed(speed: number): void;
  onDictated: ((text: string) => boolean) | undefined;
}

const REVIEW_SPEEDS = [
  [1, "1.0×"],
  [1.25, "1.25×"],
  [1.5, "1.5×"],
  [2, "2×"],
] as const;

/** A finished recording, to be heard before it goes out. */
export function RecorderReview(props: RecorderReviewProps) {
  const { recorder, file, isDictation, disabled, speed, onSpeed, onDictated } = props;
  const url = useObjectUrl(file);
  const begin = () => {
    // The speed lives in the parent and outlasts this recording, so it is set back before the next
    // one; sending does the same.
    onSpeed(1);
    recorder.record(isDictation);
  };
  const send = () => {
    onSpeed(1);
    recorder.send();
  };
  const dictate = (text: string) => {
    // Without onDictated, or when it refuses, this is false and the recording stays. It is
    // discarded once the text has been taken, and the answer goes back to the panel, so that a
    // refusal can be shown beside text that is still there.
    const isTaken = onDictated?.(text) === true;
    if (isTaken) recorder.discard();
    return isTaken;
  };
  return (
    <>
      <div className={isDictation ? "rec27-heard is-long" : "rec27-heard"}>
        <div className="rec27-card">
          {url && <AudioMessage url={url} blob={file} name={file.name} voice mine plain speed={speed} />}
          {isDictation && onDictated && <VoiceTranscriptPanel blob={file} mime={file.type} useDraft={dictate} />}
        </div>
        <ChoiceBar label="سرعة التشغيل" raw value={speed} options={REVIEW_SPEEDS} onChange={onSpeed} />
      </div>
      <footer>
        <div className="rec27-rounds">
          <Round icon={<Mic />} label="إعادة التسجيل" caption="إعادة التسجيل" disabled={disabled} onClick={begin} />
          <Round isDanger icon={<Trash2 />} label="حذف التسجيل" caption="حذف" onClick={recorder.discard} />
        </div>
        {!isDictation && (
          <Pill kind="main" aria-label="إرسال التسجيل" onClick={send}>
            إرسال
          </Pill>
        )}
      </footer>
    </>
  );
}
