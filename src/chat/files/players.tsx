import { X } from "lucide-react";
import { type ComponentType, type SyntheticEvent, useEffect, useRef } from "react";
import { announceMedium, yieldToOthers } from "../../core/media";
import type { Message } from "../../core/records";
import { useStepBack } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { VoiceTranscriptPanel } from "../voice/VoiceTranscriptPanel";
import type { LoadedFile } from "./attachmentFile";
import { attachmentFacts, type FileMessage } from "./facts";
import "./players.css";

export interface ViewerProps {
  items: (FileMessage & Partial<Message>)[];
  start?: number;
  preloaded?: LoadedFile & { id: string };
  onClose(): void;
}

interface Players {
  Viewer: ComponentType<ViewerProps>;
  /** stands under a recording in a private chat */
  Transcript?: ComponentType<{ blob: Blob; type: string }>;
}

/** Who shows a loaded file. */
export const players: Players = {
  Viewer: PhotoView,
  Transcript: ({ blob, type }) => <VoiceTranscriptPanel blob={blob} mime={type} />,
};

/** One medium is heard at a time. */
const joinOthers = (element: HTMLMediaElement | null) => (element ? yieldToOthers(element) : undefined);
const announce = (event: SyntheticEvent<HTMLMediaElement>) => announceMedium(event.currentTarget);

export function InlineVideo({ src, name }: { src: string; name: string }) {
  return (
    // biome-ignore lint/a11y/useMediaCaption: people's videos have none
    <video
      ref={joinOthers}
      className="media-box"
      src={src}
      controls
      playsInline
      preload="metadata"
      aria-label={name}
      onPlay={announce}
    />
  );
}

/** One photo over the whole screen. */
function PhotoView({ items, start = 0, preloaded, onClose }: ViewerProps) {
  const dialog = useRef<HTMLDialogElement>(null);
  useEffect(() => {
    dialog.current?.showModal();
  }, []);
  useStepBack(true, onClose);
  const item = items[start];
  if (!item || !preloaded) return null;
  const { name, isNamed } = attachmentFacts(item);
  // Presses in here are none on the message that it was opened from.
  const keep = (event: SyntheticEvent) => event.stopPropagation();
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: nothing in here hears clicks but the button
    <dialog
      ref={dialog}
      className="photo-view"
      aria-label={name}
      onClose={onClose}
      onClick={keep}
      onPointerDown={keep}
      onContextMenu={keep}
    >
      <header>
        <button type="button" className="v2-icon-button" aria-label="إغلاق الصورة" data-ui="" onClick={onClose}>
          <X />
        </button>
        <b dir="auto" {...noI18n(isNamed)}>
          {name}
        </b>
      </header>
      <img src={preloaded.url} alt={name} />
    </dialog>
  );
}
