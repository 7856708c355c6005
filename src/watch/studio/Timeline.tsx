/*
 * Draws the selected clip's file as a ruler, a strip of pictures and lanes for the music's name
 * and the caption. Marks, kept range and playhead are all shares of clip.duration, so they agree
 * on one scale. The playhead reads its position by itself and sends a drag to the preview's seek.
 */
import type { CSSProperties } from "react";
import { useStore } from "../../core/store";
import { type PartProps, Picture } from "./parts";
import { selectedClip } from "./preview";
import { formatClipTime, type StudioClip } from "./project";
import { STUDIO_TEXTS } from "./texts";

/**
 * Shares of the file's length: 8 seconds are marked at 0, 2, 4, 6 and 8.
 */
const MARKS = [0, 0.25, 0.5, 0.75, 1];
const PICTURES = 9;

/** The selected clip's whole file in time, from left to right in every language. */
export function Timeline({ studio, lang }: PartProps) {
  const clip = useStore(studio, selectedClip);
  const soundtrack = useStore(studio, ({ soundtrack }) => soundtrack?.file.name);
  if (!clip) return null;
  // Only the first line fits the lane. A blank caption gives an empty string here, which hides its
  // lane.
  const [caption] = clip.edit.caption.trim().split("\n");
  // A start at 2 of 8 seconds becomes "25%", which the style sheet gets as --from.
  const share = (seconds: number) => `${(seconds / clip.duration) * 100}%`;
  return (
    <div className="zs-time">
      <div className="zs-ruler">
        {MARKS.map((mark) => (
          <span key={mark}>{formatClipTime(mark * clip.duration)}</span>
        ))}
      </div>
      <div className="zs-strip" style={{ "--from": share(clip.start), "--to": share(clip.end) } as CSSProperties}>
        <div className="zs-strip-pics">
          {Array.from({ length: PICTURES }, (_, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike
            <Picture key={index} clip={clip} />
          ))}
          <i className="is-before" />
          <i className="is-after" />
        </div>
        <Playhead studio={studio} lang={lang} clip={clip} />
      </div>
      {(soundtrack || caption) && (
        <div className="zs-lanes">
          {soundtrack && <span dir="auto">{`♫\u3000${soundtrack}`}</span>}
          {/* The sign is isolated, so that the words tell their direction. */}
          {caption && <span dir="auto">{`\u2068T\u2069\u3000${caption}`}</span>}
        </div>
      )}
    </div>
  );
}

/** Moves with the film, and nothing else with it. */
function Playhead({ studio, lang, clip: { duration } }: PartProps & { clip: StudioClip }) {
  // The slider keeps no position of its own: it shows this value, and a drag comes back through
  // the store. It covers the whole file, beyond the kept part too.
  const at = useStore(studio.preview.playhead);
  return (
    <>
      <b style={{ left: `${(at / duration) * 100}%` }} />
      <input
        type="range"
        aria-label={STUDIO_TEXTS[lang].seek}
        aria-valuetext={formatClipTime(at)}
        min={0}
        max={duration}
        step={0.01}
        value={at}
        onChange={({ target }) => studio.preview.seek(target.valueAsNumber)}
      />
    </>
  );
}
