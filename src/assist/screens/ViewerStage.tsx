/*
 * Shows the shared video to the helper and hands the pointers on it to the viewer, which keeps
 * zoom, pan, turns and the stroke. The session store supplies the stream and the reasons for a
 * pause, from which the stage chooses between picture, lock sign and connecting sign. Picture
 * turns the viewer's state into a CSS transform, and readPicture measures the outcome so that
 * screen points can be traced back to the picture.
 */
import { EyeOff, Lock, type LucideIcon, RefreshCw, Smartphone } from "lucide-react";
import type { PointerEvent, Ref } from "react";
import { useStore } from "../../core/store";
import { LiveVideo } from "../../media/link/LiveVideo";
import { assistSession } from "../app";
import type { Point } from "../session/pointing";
import { type AssistSessionRecord, assistPeerName, isHandover } from "../session/record";
import { assistNoticeText } from "../session/texts";
import { PhoneSign } from "./PhoneSign";
import type { ShownPicture, Viewer } from "./viewer";
import "./ViewerStage.css";

interface ViewerStageProps {
  ref: Ref<HTMLDivElement>;
  viewer: Viewer;
  session: AssistSessionRecord;
}

/**
 * Client coordinates are measured from the window, as is the centre that readPicture gives, so the
 * two can be compared directly.
 */
const pointOf = ({ clientX: x, clientY: y }: PointerEvent): Point => ({ x, y });

/** The shared picture under the helper's fingers, and what there is to say of it. */
export function ViewerStage({ ref, viewer, session }: ViewerStageProps) {
  const { stream, paused, recovering } = useStore(assistSession, ({ stream, paused, recovering }) => ({
    stream,
    paused,
    recovering,
  }));
  const notice = assistNoticeText(session, paused);
  // There is nothing to see but black.
  const isHidden = isHandover(paused) || paused === "left-app";
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: fingers press what the picture shows
    <div
      ref={ref}
      className="as-stage"
      // The keyboard stays, and so does the picture under the finger.
      onMouseDown={(event) => event.preventDefault()}
      onPointerDown={(event) => {
        // With the capture, moves and the release still reach the stage when the finger slides off
        // it. The browser also reports a lost capture after an ordinary release, so viewer.lose is
        // called for pointers that viewer.up has already ended.
        event.currentTarget.setPointerCapture(event.pointerId);
        viewer.down(event.pointerId, pointOf(event));
      }}
      onPointerMove={(event) => viewer.move(event.pointerId, pointOf(event))}
      onPointerUp={(event) => viewer.up(event.pointerId, pointOf(event))}
      onPointerCancel={({ pointerId }) => viewer.lose(pointerId)}
      onLostPointerCapture={({ pointerId }) => viewer.lose(pointerId)}
    >
      <Picture stream={stream} viewer={viewer} isHidden={isHidden} />
      {isHidden ? (
        <div className="as-empty" role="status">
          <PhoneSign isBig>
            <Lock />
          </PhoneSign>
          <p>{notice}</p>
        </div>
      ) : (
        !stream && <Connecting name={assistPeerName(session)} />
      )}
      {!isHidden && notice && <Said Icon={session.screenOk ? EyeOff : Smartphone} text={notice} />}
      {recovering && <Said Icon={RefreshCw} text="انقطع الاتصال لحظة. جارٍ إعادة الاتصال تلقائياً…" />}
    </div>
  );
}

interface PictureProps {
  stream: MediaStream | null;
  viewer: Viewer;
  isHidden: boolean;
}

function Picture({ stream, viewer, isHidden }: PictureProps) {
  // The stroke is left out of the look because nothing here is drawn from it; Stroke reads it by
  // itself.
  const { zoom, pan, turns, isFilling } = useStore(viewer, ({ stroke: _, ...look }) => look);
  // An odd number of quarter turns lays the picture on its side: turns of 3 gives rotate(270deg)
  // and "is-turned", turns of 2 gives 180 degrees without it.
  const classes = ["as-picture", turns % 2 === 1 && "is-turned", isFilling && "is-filling", isHidden && "is-hidden"];
  return (
    <div
      className={classes.filter(Boolean).join(" ")}
      role="img"
      aria-label="شاشة صاحب الجهاز"
      style={{ transform: `translate(${pan.x}px, ${pan.y}px) scale(${zoom}) rotate(${turns * 90}deg)` }}
    >
      <LiveVideo stream={stream ?? undefined} />
    </div>
  );
}

/** The finger's way, until the owner's phone shows it. */
export function Stroke({ viewer }: { viewer: Viewer }) {
  const stroke = useStore(viewer, ({ stroke }) => stroke);
  if (stroke.length === 0) return null;
  const points = stroke.map(({ x, y }) => `${x},${y}`).join(" ");
  return (
    <svg className="as-stroke" aria-hidden="true">
      <polyline points={points} />
      <polyline points={points} />
    </svg>
  );
}

/** Where the stage shows the picture, as the viewer has to know it. */
export function readPicture(stage: HTMLElement | null): ShownPicture | undefined {
  const video = stage?.querySelector("video");
  // A video has the width 0 until its metadata is loaded. Callers get undefined then, as they do
  // without a stage or a video, and have to manage without a measure.
  if (!video?.videoWidth) return undefined;
  // The rectangle includes the transform, whereas offsetWidth and offsetHeight do not. At zoom 2
  // an element 400 px wide fills 800 px here, yet its offsetWidth stays 400. So the centre follows
  // the pan, and the element's size is the one before zoom and turn.
  const { left, top, width, height } = video.getBoundingClientRect();
  return {
    centre: { x: left + width / 2, y: top + height / 2 },
    element: { width: video.offsetWidth, height: video.offsetHeight },
    picture: { width: video.videoWidth, height: video.videoHeight },
  };
}

function Connecting({ name }: { name: string }) {
  return (
    <div className="as-empty">
      <PhoneSign is="knocking" isBig />
      <p>
        <span className="id-loader" aria-hidden="true" />
        <span data-tpl="">{`جارٍ الاتصال بشاشة ${name}…`}</span>
      </p>
    </div>
  );
}

function Said({ Icon, text }: { Icon: LucideIcon; text: string }) {
  return (
    <p className="as-says" role="status">
      <Icon aria-hidden="true" />
      <span>{text}</span>
    </p>
  );
}
