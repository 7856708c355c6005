/*
 * Turns a chosen file into an object URL and shows it as a picture, a video or an audio player.
 * Once a player knows its metadata, it is brought into sight and moved to the wanted second,
 * provided the recording is long enough. A file that fails to load is replaced by an alert.
 */
import { type SyntheticEvent, useState } from "react";
import { announceMedium, joinOthers } from "../../core/media";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { Alert } from "../kit/face";
import { bringIntoSight, comeIntoSight } from "../kit/sight";
import type { FoundMedia } from "./media";
import "./safety.css";

/** Its size is known only now. */
const show = ({ currentTarget }: SyntheticEvent) => bringIntoSight(currentTarget, "nearest");

/** Shows one medium, from the second that belongs to it. */
export function MediaPreview({ file, seconds }: FoundMedia) {
  const url = useObjectUrl(file);
  const [isTooShort, setTooShort] = useState(false);
  const [isBroken, setBroken] = useState(false);
  // React needs the same hooks at each render, so they all stand above this return.
  if (!url) return null;
  if (isBroken) return <Alert ref={comeIntoSight}>ما قدرنا نعرض هالملف على هالجهاز.</Alert>;
  if (file.type.startsWith("image/"))
    return (
      <img className="dt-preview" src={url} alt="معاينة الوسيط المختار" onLoad={show} onError={() => setBroken(true)} />
    );

  const begin = (event: SyntheticEvent<HTMLMediaElement>) => {
    show(event);
    const medium = event.currentTarget;
    if (seconds === undefined) return;
    // In a recording of 60 seconds, 12.5 is inside and 60 is not, as the end itself counts as
    // outside. So does an infinite or unknown duration.
    const isInside = Number.isFinite(medium.duration) && medium.duration > seconds;
    if (isInside) medium.currentTime = seconds;
    setTooShort(!isInside);
  };
  const Player = file.type.startsWith("video/") ? "video" : "audio";
  return (
    <>
      <Player
        ref={joinOthers}
        className="dt-preview"
        src={url}
        controls
        playsInline
        preload="metadata"
        onLoadedMetadata={begin}
        onError={() => setBroken(true)}
        onPlay={(event: SyntheticEvent<HTMLMediaElement>) => announceMedium(event.currentTarget)}
      />
      {isTooShort && <p role="status">وقت الوصف خارج مدة الملف؛ ما تم الانتقال.</p>}
    </>
  );
}
