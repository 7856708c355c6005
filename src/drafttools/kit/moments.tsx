import { Play } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import "./moments.css";

type Player = HTMLAudioElement | null;

/** The second at which a player stands. It is drawn again several times a second while it plays. */
export function usePlaybackTime(player: Player): number {
  const [seconds, setSeconds] = useState(0);
  useEffect(() => {
    const follow = () => setSeconds(player?.currentTime ?? 0);
    follow();
    const ends = new AbortController();
    for (const event of ["timeupdate", "seeking"]) player?.addEventListener(event, follow, ends);
    return () => ends.abort();
  }, [player]);
  return seconds;
}

/** Places in a recording, in their order. */
export const Moments = ({ children }: { children: ReactNode }) => <ol className="dt-moments">{children}</ol>;

interface MomentProps {
  /** `SoundPlayer` gives it to its `player` */
  player: Player;
  second: number;
  /** The player stands in it. */
  isNow?: boolean;
  /** beside it, as to take it away */
  end?: ReactNode;
  children: ReactNode;
}

/** A touch leads the player there. */
export function Moment({ player, second, isNow, end, children }: MomentProps) {
  return (
    <li>
      <button
        type="button"
        aria-current={isNow}
        disabled={!player}
        onClick={() => {
          if (player) player.currentTime = second;
        }}
      >
        <Play aria-hidden="true" />
        <span data-tpl="">{children}</span>
      </button>
      {end}
    </li>
  );
}
