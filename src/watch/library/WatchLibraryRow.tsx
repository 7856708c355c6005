/*
 * Draws one entry as a row: picture, title, a line of details and the place from which it goes on.
 * WatchLibraryRow puts WatchThumb inside its opening button and the actions beside that button, so
 * a press on an action doesn't open the entry. Everything but the picture's state is worked out
 * from the entry at each render.
 */
import { Play } from "lucide-react";
import type { CSSProperties, ReactNode } from "react";
import { formatPlaybackTime } from "../../media/player/time";
import { relativeTime } from "../../settings/language/format";
import { usePicture } from "../../ui/Avatar";
import { noI18n } from "../../ui/noI18n";
import { providerLabel } from "../items/item";
import { givenTitle, WATCH_KIND_NAMES } from "../links/providers";
import { resumePoint, type WatchLibraryEntry } from "./entry";
import "./WatchLibraryRow.css";

/** Too near to its start or end, the mark would only look like an edge. */
const isWorthShowing = (percent: number) => percent > 2 && percent < 98;

/** The entry's picture, with how long it lasts and how far one came. */
export function WatchThumb({ item: { thumb, position, duration } }: { item: WatchLibraryEntry }) {
  // `fail` is told when the image can't be loaded; with no picture the Play sign stands in its
  // place.
  const { picture, fail } = usePicture(thumb);
  // A duration of 0 means unknown and would divide by zero, so it counts as 0 percent; a position
  // past the end is held at 100. 30 of 60 seconds give 50, while 59 of 60 give 98.3 and draw no
  // mark.
  const percent = position && duration ? Math.min(100, (position / duration) * 100) : 0;
  return (
    <span className="wp-thumb" aria-hidden="true">
      {picture ? (
        <img src={picture} alt="" loading="lazy" decoding="async" referrerPolicy="no-referrer" onError={fail} />
      ) : (
        <Play />
      )}
      {duration > 0 && <time>{formatPlaybackTime(duration)}</time>}
      {isWorthShowing(percent) && <i style={{ "--at": `${percent}%` } as CSSProperties} />}
    </span>
  );
}

interface WatchLibraryRowProps {
  item: WatchLibraryEntry;
  onOpen(): void;
  /** buttons at the row's end */
  actions?: ReactNode;
  /** with room for three of them */
  wide?: boolean;
}

export function WatchLibraryRow({ item, onOpen, actions, wide }: WatchLibraryRowProps) {
  const { provider, kind, watchedAt } = item;
  // When this is empty the provider's label becomes the heading, and only a given title gets the
  // noI18n mark.
  const title = givenTitle(item.title);
  // Stricter than the mark on the picture: 8 of 60 seconds show a mark at 13 percent, but
  // resumePoint gives 0 and no text to continue from.
  const resume = resumePoint(item);
  // An empty label, a kind without a name and a missing date fall out here, so the dots stand only
  // between what is left.
  const details = [
    providerLabel(provider),
    (WATCH_KIND_NAMES as Partial<Record<string, string>>)[kind],
    watchedAt && relativeTime(watchedAt),
  ].filter(Boolean);
  return (
    <div className={wide ? "wp-row is-wide" : "wp-row"}>
      <button type="button" className="wp-row-open" onClick={onOpen}>
        <WatchThumb item={item} />
        <span className="wp-row-text">
          <b dir="auto" {...noI18n(title !== "")}>
            {title || providerLabel(provider)}
          </b>
          <small>
            {details.map((detail, index) => (
              <span key={detail}>
                {index > 0 && " · "}
                <span>{detail}</span>
              </span>
            ))}
          </small>
          {resume > 0 && <em data-tpl="">{`تابع من ${formatPlaybackTime(resume)}`}</em>}
        </span>
      </button>
      {actions && <span className="wp-row-acts">{actions}</span>}
    </div>
  );
}
