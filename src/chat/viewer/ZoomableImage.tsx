/*
 * Draws a picture that can be enlarged, moved and swiped. Pointer and wheel events on the stage go
 * as plain touches to a zoom store made for this picture. Its scale and shift come back through
 * useStore and become the transform of the image. When a finger lifts, the store may answer with a
 * step, which is handed on to onSwipe.
 */
import { type PointerEvent, useRef, useState } from "react";
import { useStore } from "../../core/store";
import { createPictureZoom } from "./pictureZoom";

interface ZoomableImageProps {
  src: string;
  alt: string;
  /** 1 for the next picture, -1 for the one before */
  onSwipe?: ((step: 1 | -1) => void) | undefined;
  /** not every device can draw every kind of picture */
  onError?: () => void;
}

export function ZoomableImage({ src, alt, onSwipe, onError }: ZoomableImageProps) {
  const stage = useRef<HTMLDivElement>(null);
  // Made once per mount, so the zoom outlives redraws. The stage is measured at the time of need,
  // and is an empty rectangle while it isn't mounted.
  const [zoom] = useState(() => createPictureZoom(() => stage.current?.getBoundingClientRect() ?? new DOMRect()));
  const { scale, x, y } = useStore(zoom);
  return (
    <div
      ref={stage}
      className="zv-viewer-picture"
      onPointerDown={(event) => {
        // Captured, the pointer goes on reporting here after it leaves the stage; else its release
        // could be missed and the finger would stay in the zoom.
        event.currentTarget.setPointerCapture(event.pointerId);
        zoom.press(touchOf(event));
      }}
      onPointerMove={(event) => zoom.move(touchOf(event))}
      onPointerUp={(event) => {
        const step = zoom.release(touchOf(event));
        if (step) onSwipe?.(step);
      }}
      onPointerCancel={(event) => zoom.cancel(event.pointerId)}
      onWheel={({ deltaY }) => zoom.wheel(deltaY < 0)}
    >
      <img
        src={src}
        alt={alt}
        draggable={false}
        style={{ transform: `translate(${x}px, ${y}px) scale(${scale})` }}
        onLoad={({ currentTarget: { style, naturalWidth, naturalHeight } }) =>
          style.setProperty("--shape", String(naturalWidth / naturalHeight))
        }
        onError={onError}
      />
    </div>
  );
}

const touchOf = ({ pointerId, clientX, clientY, timeStamp }: PointerEvent) => {
  return { id: pointerId, x: clientX, y: clientY, at: timeStamp };
};
