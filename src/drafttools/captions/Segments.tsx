import type { CaptionSegment } from "../../media/speech/captions";
import { captionSegmentAt } from "../../media/speech/captions";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { Moment, Moments, usePlaybackTime } from "../kit/moments";

/** What is said in a recording, at least one line, and the player that it can be heard in. */
export interface CaptionToolProps extends Pick<ToolHost, "draft" | "onAdd" | "onNavigate"> {
  segments: CaptionSegment[];
  player: HTMLAudioElement | null;
}

export const textOf = (segments: CaptionSegment[]): string => segments.map(({ text }) => text).join(" ");

export const secondsOf = ({ startMs }: CaptionSegment): string => (startMs / 1000).toFixed(2);

/** The line that is heard now. It is drawn again several times a second while the recording plays. */
export function useCurrentSegment({ segments, player }: Pick<CaptionToolProps, "segments" | "player">) {
  const ms = Math.round(usePlaybackTime(player) * 1000);
  return captionSegmentAt(segments, ms);
}

/** All lines; a touch leads the player there. */
export function Segments({ segments, player }: Pick<CaptionToolProps, "segments" | "player">) {
  const current = useCurrentSegment({ segments, player });
  return (
    <Moments>
      {segments.map((segment) => (
        <Moment key={segment.startMs} player={player} second={segment.startMs / 1000} isNow={segment === current}>
          <bdi>{secondsOf(segment)}</bdi> ث · <bdi {...noI18n(true)}>{segment.text}</bdi>
        </Moment>
      ))}
    </Moments>
  );
}
