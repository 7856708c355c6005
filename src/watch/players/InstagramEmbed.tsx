/*
 * Shows the room's current Instagram post in Instagram's own embed page. The line below the frame
 * starts as a loading text, turns into a hint when the timer fires and is emptied by the frame's
 * load event. The button to open the post outside is there all the time.
 */
import { ExternalLink } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { playerAddress } from "../links/hosts";
import type { RoomPlayerProps } from "../rooms/room";
import { SANDBOX } from "./parts";
import { useFreshAtRing } from "./useFreshAtRing";
import "./players.css";

const SHOWS_WITHIN_MS = 15_000;
const LOADING = "جارٍ تحميل منشور Instagram…";

/** Instagram's official embed of a post. Its videos play on each phone alone. */
export function InstagramEmbed({ room, onOpenExternal }: Pick<RoomPlayerProps, "room" | "onOpenExternal">) {
  // The address must end in a slash, because "embed/" is added straight to it: ".../p/abc/"
  // becomes ".../p/abc/embed/".
  const { id, canonicalUrl = "" } = room.currentMedia ?? {};
  const [message, setMessage] = useState(LOADING);
  // Stands in the iframe's key next to the id, so a change of either one loads the embed anew.
  const rings = useFreshAtRing();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each post is waited for
  useEffect(() => {
    // Another post can arrive while this stays mounted, so the text starts over; the value
    // returned below is the effect's cleanup.
    setMessage(LOADING);
    return device.clock.after(SHOWS_WITHIN_MS, () =>
      setMessage("إذا لم يظهر المنشور فقد يكون خاصاً أو غير متاح للتضمين. افتحه على Instagram."),
    );
  }, [canonicalUrl, id]);
  return (
    <div className="wp-outside">
      <div className="wp-frame is-post">
        <iframe
          key={`${id} ${rings}`}
          src={playerAddress(`${canonicalUrl}embed/`)}
          title="منشور Instagram الرسمي"
          allow="autoplay; encrypted-media; fullscreen"
          referrerPolicy="strict-origin-when-cross-origin"
          sandbox={SANDBOX}
          onLoad={() => setMessage("")}
        />
      </div>
      <div className="wp-under">
        {message && <p role="status">{message}</p>}
        <button type="button" className="zv-link" onClick={onOpenExternal}>
          <ExternalLink aria-hidden="true" />
          فتح على Instagram
        </button>
        <p>يتشارك الأصدقاء نفس المنشور؛ تشغيل فيديو Instagram يتم على كل جهاز.</p>
      </div>
      <p className="wp-whose">
        <span>Instagram · تضمين رسمي</span>
      </p>
    </div>
  );
}
