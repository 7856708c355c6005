/*
 * Draws the cards that stand where a film would play when the page itself can't play it.
 * PreviewCard lays out picture, source, title and status, and puts whatever its caller passes as
 * children below them. LinkCard fills that place with buttons of its own, and a card with more to
 * do, such as the one for the phone's player, wraps PreviewCard in the same way.
 */
import { Copy, ExternalLink, FileVideo, Share2 } from "lucide-react";
import type { ReactNode } from "react";
import { usePicture } from "../../ui/Avatar";
import { IconButton, Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import type { WatchMediaItem } from "../items/item";
import { openExternal } from "../links/openExternal";
import { WATCH_KIND_NAMES } from "../links/providers";
import { StatusText } from "../links/StatusText";
import "./PreviewCard.css";

/**
 * PreviewCard takes only current from these; the two callbacks are for LinkCard's buttons.
 */
interface CardProps {
  current: WatchMediaItem;
  onShare(): void;
  onCopy(): void;
}

/** What can't play in the page keeps the film's place, and says where it does. */
export function PreviewCard({ current, children }: Pick<CardProps, "current"> & { children?: ReactNode }) {
  const { thumb, title, author, canonicalUrl, providerName, kind, status } = current;
  // An image that doesn't load calls fail; wherever there is no picture, the icon fills the same
  // frame.
  const { picture, fail } = usePicture(thumb);
  return (
    <div className="wp-card">
      <div className="wp-card-top">
        <span className="wp-card-picture">
          {picture ? (
            <img src={picture} alt="" decoding="async" loading="lazy" referrerPolicy="no-referrer" onError={fail} />
          ) : (
            <FileVideo aria-hidden="true" />
          )}
        </span>
        <div>
          <small>
            <span>{providerName}</span> · <span>{WATCH_KIND_NAMES[kind]}</span>
          </small>
          <h2 dir="auto" {...noI18n(true)}>
            {title || canonicalUrl.replace("https://", "")}
          </h2>
          {author && (
            <small dir="auto" {...noI18n(true)}>
              {author}
            </small>
          )}
        </div>
      </div>
      <p>
        <StatusText text={status} />
      </p>
      {children}
    </div>
  );
}

/** A link that only plays at its source. */
export function LinkCard({ current, onShare, onCopy }: CardProps) {
  return (
    <PreviewCard current={current}>
      <div className="wp-card-acts">
        <Pill kind="main" icon={<ExternalLink />} onClick={() => openExternal(current.url)}>
          فتح في المصدر
        </Pill>
        <IconButton label="نسخ الرابط" icon={<Copy />} onClick={onCopy} />
        <IconButton label="مشاركة الرابط" icon={<Share2 />} onClick={onShare} />
      </div>
    </PreviewCard>
  );
}
