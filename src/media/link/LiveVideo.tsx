import { useLayoutEffect, useRef } from "react";

/** Without a picture of its own the platform would show one. */
const BLANK_GIF = "data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7";

/** Shows a stream as it comes. Its sound is played elsewhere. */
export function LiveVideo({ stream, className }: { stream: MediaStream | undefined; className?: string }) {
  const video = useRef<HTMLVideoElement>(null);
  useLayoutEffect(() => {
    if (video.current) video.current.srcObject = stream ?? null;
  }, [stream]);
  return (
    <video
      ref={video}
      className={className}
      muted
      autoPlay
      playsInline
      poster={BLANK_GIF}
      hidden={!stream}
      // Whoever silences the page means its players.
      onPause={({ currentTarget }) => {
        currentTarget.play().catch(() => {
          // It has nothing to show any more.
        });
      }}
    />
  );
}
