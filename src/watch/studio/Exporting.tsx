import type { CSSProperties } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { focusOn } from "../../ui/lostFocus";
import { type PartProps, Picture } from "./parts";
import { clipLength, projectLength, type StudioClip } from "./project";
import { STUDIO_TEXTS } from "./texts";

const PICTURES = 8;

/** The film is laid down piece by piece, and the cut runs ahead of it. */
export function Exporting({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
  const clips = useStore(studio, ({ clips }) => clips);
  const percent = useStore(studio, ({ progress }) => progress ?? 0);
  return (
    <div className="zs-export">
      {/* It is all that there is to do meanwhile. */}
      <p ref={focusOn} role="status" tabIndex={-1}>
        {texts.working}
      </p>
      <bdi>{percent}%</bdi>
      <div
        className="zs-run"
        role="progressbar"
        aria-label={texts.working}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
        style={{ "--at": `${percent}%` } as CSSProperties}
      >
        {Array.from({ length: PICTURES }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: each has its place in the film
          <Picture key={index} clip={clipAt(clips, (index + 0.5) / PICTURES)} />
        ))}
        <i />
      </div>
      <Pill onClick={studio.cancelExport}>{texts.stop}</Pill>
    </div>
  );
}

/** What shows at that share of the film. */
function clipAt(clips: readonly StudioClip[], share: number): StudioClip | undefined {
  let rest = share * projectLength(clips);
  return clips.find((clip) => {
    rest -= clipLength(clip);
    return rest <= 0;
  });
}
