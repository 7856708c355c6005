/*
 * Shows the current media in an iframe and connects that iframe to a film object made by
 * createTikTokFilm. Messages from the frame pass an origin and source check and go to the film;
 * the film's orders go back through postMessage. The film's store decides what is drawn: the
 * address, the message with its buttons, and whether the local buttons work. When the store turns
 * to fallback or counts a retry, the iframe is replaced and the film is started afresh for it.
 */
import { ExternalLink, Play, RefreshCw } from "lucide-react";
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { playerAddress } from "../links/hosts";
import type { RoomPlayerProps } from "../rooms/room";
import { FullscreenButton, GuestNote, MuteButton, SANDBOX, Said } from "./parts";
import { tiktokCanCommand } from "./support";
import { createTikTokFilm } from "./tiktok";
import { useFreshAtRing } from "./useFreshAtRing";
import { useRoomFilm } from "./useRoomFilm";
import "./players.css";

/**
 * The frame's address and the origin that messages are checked against both come from this value,
 * so they can't drift apart.
 */
const TIKTOK_WEB = playerAddress("https://www.tiktok.com");
/** Messages go there and come from there alone. */
export const TIKTOK_WEB_ORIGIN = new URL(TIKTOK_WEB).origin;

const OPTIONS =
  "controls=0&progress_bar=0&play_button=0&volume_control=0&fullscreen_button=0&timestamp=1&autoplay=0&description=1&music_info=1";

function addressOf(mediaId: string, fallback: boolean): string {
  // Encoding keeps a slash or question mark inside an id from changing the path or the query.
  const id = encodeURIComponent(mediaId);
  return fallback ? `${TIKTOK_WEB}/embed/v2/${id}` : `${TIKTOK_WEB}/player/v1/${id}?${OPTIONS}`;
}

/** TikTok's official player, or its older page where that one fails. */
export function TikTokRoomPlayer({ room, canControl, onEnded, onOpenExternal, onFilm }: RoomPlayerProps) {
  const box = useRef<HTMLDivElement>(null);
  const frame = useRef<HTMLIFrameElement>(null);
  // The film is made once and keeps its first callbacks, so this event reads the latest canControl
  // and onEnded. A guest's player reaching the end changes nothing for the room.
  const end = useEffectEvent(() => canControl && onEnded());
  // The initializer runs once per mount: retries and the fallback change this film's state, they
  // don't make another film.
  const [film] = useState(() =>
    createTikTokFilm({
      device,
      monotonic: () => performance.now(),
      // The frame is looked up at each send, so orders reach the iframe shown now and are dropped
      // when there is none.
      post: (message) => frame.current?.contentWindow?.postMessage(message, TIKTOK_WEB_ORIGIN),
      onEnded: () => end(),
    }),
  );
  const { message, ready, playing, muted, fallback, retryCount } = useStore(film);
  const rings = useFreshAtRing(fallback);
  const mediaId = room.currentMedia?.mediaId;
  // Without current media this stays empty and no iframe is drawn.
  const address = mediaId && addressOf(mediaId, fallback);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these is another frame
  useLayoutEffect(() => film.start(), [film, address, retryCount]);
  useRoomFilm(film, { room, onFilm });
  useEffect(() => {
    const hear = ({ origin, source, data }: MessageEvent) => {
      // The origin alone isn't enough: a replaced iframe or another embed of the same site shares
      // it. Comparing the source lets in only the frame on screen.
      if (origin === TIKTOK_WEB_ORIGIN && source === frame.current?.contentWindow) film.hear(data);
    };
    window.addEventListener("message", hear);
    return () => window.removeEventListener("message", hear);
  }, [film]);

  const canCommand = tiktokCanCommand(ready, fallback);
  // An empty message draws nothing. In the markup below, this lies over the official player but
  // under the older page, which stays uncovered.
  const said = message && (
    <Said text={message}>
      <Pill mini icon={<RefreshCw />} onClick={film.retry}>
        إعادة المحاولة
      </Pill>
      <Pill mini icon={<ExternalLink />} onClick={onOpenExternal}>
        فتح على TikTok
      </Pill>
    </Said>
  );
  return (
    <div ref={box} className="wp-outside">
      <div className={fallback ? "wp-frame is-short is-fallback" : "wp-frame is-short"}>
        {address && (
          <iframe
            key={`${address} ${retryCount} ${rings}`}
            ref={frame}
            src={address}
            title="مشغل TikTok الرسمي"
            allow="autoplay; fullscreen; encrypted-media; picture-in-picture"
            loading="lazy"
            referrerPolicy="strict-origin-when-cross-origin"
            sandbox={SANDBOX}
            onError={film.fail}
          />
        )}
        {canCommand && room.playback?.state === "playing" && !playing && (
          <Pill className="wp-gate is-here" icon={<Play />} onClick={film.play}>
            اضغط لتفعيل التشغيل هنا
          </Pill>
        )}
        {!fallback && said}
      </div>
      {fallback && said}
      <div className="wp-local">
        <MuteButton
          muted={muted}
          label={muted ? "تشغيل الصوت" : "كتم الصوت"}
          disabled={!canCommand}
          onClick={film.toggleMute}
        >
          {muted ? "تشغيل الصوت" : "كتم الصوت على هذا الجهاز"}
        </MuteButton>
        <FullscreenButton box={box} />
      </div>
      {!canControl && <GuestNote />}
      <p className="wp-whose">
        <span>
          {fallback
            ? "TikTok · عرض بديل (التشغيل غير متزامن)"
            : ready
              ? "TikTok · Embed Player رسمي · متصل"
              : "TikTok · Embed Player رسمي"}
        </span>
      </p>
    </div>
  );
}
