/*
 * Puts a provider's own page into a sandboxed iframe. A timer runs for each medium, and when it
 * fires a hint appears with a button that opens the original link. There is no channel to the page
 * inside, so this component can't steer or follow its playback.
 */
import { ExternalLink } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import type { WatchMediaItem } from "../items/item";
import { playerAddress } from "../links/hosts";
import { openExternal } from "../links/openExternal";
import { SANDBOX } from "./parts";
import { useFreshAtRing } from "./useFreshAtRing";
import "./players.css";

/**
 * In milliseconds, so twelve seconds from the moment a medium is set.
 */
const SHOWS_WITHIN_MS = 12_000;
/**
 * Kinds with little to look at, which get the audio shape of the frame.
 */
const SOUNDS = ["audio", "podcast", "playlist"];

/** Another provider's official page of one medium. It plays on this phone alone. */
export function EmbedFrame({ current }: { current: WatchMediaItem }) {
  const { id, embedUrl = "", url, title, providerName, kind } = current;
  const [isLate, setLate] = useState(false);
  // Part of the iframe's key: a new value makes React drop the frame and load the page afresh.
  const rings = useFreshAtRing();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page is waited for
  useEffect(() => {
    // The component may stay mounted from one medium to the next, so the hint of the last one has
    // to go.
    setLate(false);
    return device.clock.after(SHOWS_WITHIN_MS, () => setLate(true));
  }, [embedUrl, id]);
  return (
    <div className="wp-outside">
      <div className={SOUNDS.includes(kind) ? "wp-frame is-audio" : "wp-frame"}>
        <iframe
          key={`${embedUrl} ${id} ${rings}`}
          src={playerAddress(embedUrl)}
          title={title || providerName}
          {...noI18n(title !== "")}
          allow="autoplay; encrypted-media; fullscreen; picture-in-picture"
          allowFullScreen
          loading="lazy"
          referrerPolicy="strict-origin-when-cross-origin"
          sandbox={SANDBOX}
          onLoad={() => setLate(false)}
        />
      </div>
      {isLate && (
        <div className="wp-under">
          <p>إذا لم يظهر المحتوى فقد يكون خاصاً أو أن مالكه يمنع التضمين.</p>
          <Pill mini icon={<ExternalLink />} onClick={() => openExternal(url)}>
            <span data-tpl="">{`فتح في ${providerName}`}</span>
          </Pill>
        </div>
      )}
    </div>
  );
}
