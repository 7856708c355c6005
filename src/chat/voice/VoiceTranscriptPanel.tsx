import { type SyntheticEvent, useState } from "react";
import { isLoopbackPage, type SpeechLanguage } from "../../media/speech/engine";
import { Late } from "../../ui/Late";
import { lazyScreen } from "../../ui/lazy";
import { speechRecording } from "./speechRecording";
import "./VoiceTranscriptPanel.css";

interface VoiceTranscriptPanelProps {
  blob: Blob;
  /** in small letters, without parameters */
  mime: string;
  /** Makes it a dictation: the text goes into the draft, unless that refuses it with false. */
  useDraft?: (text: string) => boolean;
}

const TranscriptForm = lazyScreen(async () => (await import("./TranscriptForm")).TranscriptForm);

/** Lets the speech engine of this very device write down a recording. Nothing is there where it can't. */
export function VoiceTranscriptPanel({ blob, mime, useDraft: toDraft }: VoiceTranscriptPanelProps) {
  const [isOpen, setOpen] = useState(false);
  const [language, setLanguage] = useState<SpeechLanguage>("ar");
  const [recording] = useState(() => speechRecording(blob, mime));
  if (!recording || !isLoopbackPage()) return null;
  const close = () => setOpen(false);
  // Presses in here are none on the message around it.
  const keep = (event: SyntheticEvent) => event.stopPropagation();
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: it does nothing itself
    <section
      className="v2-transcript"
      aria-label={toDraft ? "تفريغ الإملاء" : "تفريغ هالرسالة الصوتية"}
      data-ui=""
      onClick={keep}
      onPointerDown={keep}
      // The engine's code is long: one pastes it.
      onContextMenu={keep}
    >
      {isOpen ? (
        <Late scope="voice transcript" onClose={close}>
          <TranscriptForm {...{ recording, language, toDraft }} onLanguage={setLanguage} onClose={close} />
        </Late>
      ) : (
        <button type="button" data-ui="" onClick={() => setOpen(true)}>
          {toDraft ? "فرّغ التسجيل للكتابة" : "افتح تفريغ هالرسالة"}
        </button>
      )}
    </section>
  );
}
