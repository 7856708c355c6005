import { Play } from "lucide-react";
import type { ReactNode } from "react";
import "../../media/voice/AudioMessage.css";

interface AudioToLoadProps {
  voice: boolean;
  mine: boolean;
  /** as a text */
  size: string;
  busy: boolean;
  onLoad(): void;
  /** what it is called */
  children: ReactNode;
}

/** Holds the player's place, as large as the player, until the recording is on the device. */
export function AudioToLoad({ voice, mine, size, busy, onLoad, children }: AudioToLoadProps) {
  const classes = ["zv-audio is-away", voice && "is-voice", voice && mine && "is-mine"];
  return (
    <button type="button" className={classes.filter(Boolean).join(" ")} dir="ltr" onClick={onLoad}>
      <span className="zv-line">
        <span className="zv-play">{busy ? <span className="id-loader" /> : <Play fill="currentColor" />}</span>
        <span className="zv-title">{children}</span>
        <small className="zv-time">
          <bdi>{size}</bdi>
        </small>
      </span>
    </button>
  );
}
