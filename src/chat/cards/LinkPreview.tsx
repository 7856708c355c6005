/*
 * Finds the first link of a text and shows a card with the title, picture and site of its page.
 * The page's details are fetched only when the empty slot comes near the screen, and the card
 * appears once they arrive. A press sends a `watch-link` event with the address and leaves the
 * rest to whoever listens.
 */
import { Play } from "lucide-react";
import { memo, useEffect, useRef, useState } from "react";
import { emit } from "../../core/events";
import { whenNearScreen } from "../../ui/nearScreen";
import { noI18n } from "../../ui/noI18n";
import { extractLink, type LinkContent, linkPreviewFrom } from "./links";
import { fetchLinkMeta } from "./state";
import "./LinkPreview.css";

const NEAR_PX = 200;

/** The page behind the first link of a text; a press plays it in the app. */
export const LinkPreview = memo(function LinkPreview({ text }: { text: string }) {
  // The key gives another link a fresh slot, so neither the old page's content nor its lost
  // picture carries over when the text is edited. A text without a link draws nothing.
  const link = extractLink(text);
  return link && <LinkSlot key={link} link={link} />;
});

/**
 * The span is drawn even without content, because it is the element whose nearness to the screen
 * is watched.
 */
function LinkSlot({ link }: { link: string }) {
  const slot = useRef<HTMLSpanElement>(null);
  const [content, setContent] = useState<LinkContent | null>(null);
  useEffect(() => {
    // The fetch can't be called back, so an answer that comes after the slot is gone is dropped
    // here.
    let isShown = true;
    const load = async () => {
      const meta = await fetchLinkMeta(link);
      if (isShown) setContent(linkPreviewFrom(link, meta));
    };
    const stopWaiting = slot.current ? whenNearScreen(slot.current, load, NEAR_PX) : undefined;
    // Both are needed: one ends the wait for a slot that never came near, the other covers a fetch
    // already under way.
    return () => {
      isShown = false;
      stopWaiting?.();
    };
  }, [link]);
  return (
    <span ref={slot} className="zv-linkcard-slot">
      {content && <LinkCard link={link} content={content} />}
    </span>
  );
}

function LinkCard({ link, content: { title, image, site } }: { link: string; content: LinkContent }) {
  // A picture that fails to load is taken out together with its play mark; the title and the site
  // stay, and the card can still be pressed.
  const [isLost, setLost] = useState(false);
  return (
    <button
      type="button"
      className="zv-linkcard"
      aria-label={title ? `تشغيل: ${title}` : "تشغيل الرابط"}
      data-ui=""
      onClick={(event) => {
        // It is no tap on the message.
        event.stopPropagation();
        emit("watch-link", { url: link });
      }}
    >
      {image && !isLost && (
        <span className="zv-linkcard-picture">
          <img
            src={image}
            alt=""
            loading="lazy"
            decoding="async"
            referrerPolicy="no-referrer"
            onError={() => setLost(true)}
          />
          <Play aria-hidden="true" />
        </span>
      )}
      {title && (
        <b dir="auto" {...noI18n(true)}>
          {title}
        </b>
      )}
      <small dir="auto" {...noI18n(true)}>
        {site}
      </small>
    </button>
  );
}
