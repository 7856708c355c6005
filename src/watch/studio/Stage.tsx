/*
 * Shows the selected clip with its look, or the canvas that the studio offers as its screen. The
 * preview is made of layers: a video with a style filter, the caption on a canvas and a black
 * shade on top. They take their values from the functions of look.ts that also serve the drawing
 * of a film frame.
 */
import { type CSSProperties, useLayoutEffect, useRef } from "react";
import { useStore } from "../../core/store";
import { drawCaption, shadeAt, studioCanvasSize, studioFilter } from "./look";
import type { PartProps } from "./parts";
import { selectedClip } from "./preview";
import { clipLength, type StudioClip, speedOf } from "./project";
import type { Studio } from "./studio";
import { STUDIO_TEXTS } from "./texts";

/** The selected clip as it will be in the film, or the film itself while it is exported. */
export function Stage({ studio, lang }: PartProps) {
  // The preview takes the larger size: 9:16 gives 720 × 1280 and a ratio of 0.5625, the same as
  // the light 360 × 640.
  const size = useStore(studio, ({ ratio }) => studioCanvasSize(ratio, false));
  const screen = useStore(studio, ({ screen }) => screen);
  // It is the audio's key below, so another address mounts a new element and playAlong is given
  // that one.
  const soundtrack = useStore(studio, ({ soundtrack }) => soundtrack?.url);
  return (
    <div className="zs-stage">
      <div
        className="zs-frame"
        style={{ "--ratio": size.width / size.height } as CSSProperties}
        role="img"
        aria-label={STUDIO_TEXTS[lang].preview}
      >
        {screen ? <Screen canvas={screen} /> : <Preview studio={studio} size={size} />}
      </div>
      {/* biome-ignore lint/a11y/useMediaCaption: it is music */}
      {soundtrack && <audio key={soundtrack} ref={studio.preview.playAlong} preload="auto" loop />}
    </div>
  );
}

function Screen({ canvas }: { canvas: HTMLCanvasElement }) {
  const place = useRef<HTMLDivElement>(null);
  // React doesn't own this canvas, so it is placed by hand. The cleanup takes the old one out
  // before another is appended.
  useLayoutEffect(() => {
    place.current?.append(canvas);
    return () => canvas.remove();
  }, [canvas]);
  return <div ref={place} />;
}

interface Size {
  width: number;
  height: number;
}

function Preview({ studio, size }: { studio: Studio; size: Size }) {
  const clip = useStore(studio, selectedClip);
  if (!clip) return null;
  const { edit, source } = clip;
  // Clips with the same source share one video element, so going from one to the other doesn't
  // mount a new one.
  return (
    <>
      {/* biome-ignore lint/a11y/useMediaCaption: people's films have none */}
      <video
        key={source}
        ref={studio.preview.showOn}
        preload="auto"
        playsInline
        style={{ filter: studioFilter(edit), objectFit: edit.fit }}
      />
      <Caption clip={clip} size={size} />
      {edit.videoFade > 0 && <Shade studio={studio} clip={clip} />}
    </>
  );
}

function Caption({ clip: { edit }, size }: { clip: StudioClip; size: Size }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useLayoutEffect(() => {
    const context = canvas.current?.getContext("2d");
    // An empty caption draws nothing, so clearing is what takes the former words away.
    context?.clearRect(0, 0, size.width, size.height);
    if (context) drawCaption(context, edit);
  }, [edit, size]);
  return <canvas ref={canvas} {...size} />;
}

function Shade({ studio, clip }: { studio: Studio; clip: StudioClip }) {
  const { start, edit } = clip;
  // The playhead counts in seconds of the file, the fade in seconds of the film. At 3 seconds,
  // with a start of 2 and double speed, the clip is 0.5 seconds in; with a fade of 1 second the
  // shade is 0.5.
  const shade = useStore(studio.preview.playhead, (at) =>
    shadeAt((at - start) / speedOf(edit), clipLength(clip), edit),
  );
  return <i style={{ opacity: shade }} />;
}
