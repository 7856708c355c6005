import type { ComponentType, SyntheticEvent } from "react";
import { announceMedium, yieldToOthers } from "../../core/media";
import "./players.css";

interface Players {
  /** stands under a recording in a private chat */
  Transcript?: ComponentType<{ blob: Blob; type: string }>;
}

/** Who shows a loaded file. */
export const players: Players = {};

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
