/*
 * Shows one picture, or an album that is leafed through by button, swipe or timer. The caller owns
 * the place in the album: each of these ways ends in one step function, which only asks for
 * another index through onIndex. The stage is keyed by index and address, so zoom, turn, measured
 * size and load error start afresh with another picture, while the slideshow and the facts panel
 * are held above it and last. Pointer and wheel input feeds a zoom store, and its view comes back
 * as the CSS transform of the image.
 */
import {
  ChevronLeft,
  ChevronRight,
  Info,
  Maximize,
  Minimize,
  Presentation,
  RotateCwSquare,
  Share2,
  ZoomIn,
  ZoomOut,
} from "lucide-react";
import { type PointerEvent, type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { fingerOf } from "../../media/player/zoom";
import { useStepBack } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { toggleFullscreen } from "../players/support";
import { type AlbumZoom, createAlbumZoom, MAX_ZOOM } from "./albumZoom";
import { type AlbumImage, imageFormat, imageSize } from "./facts";
import "./ImageAlbumViewer.css";

interface ImageAlbumViewerProps {
  images: readonly AlbumImage[];
  /**
   * Counted from 0. It has to change after onIndex, or the slideshow stops after one step.
   */
  index: number;
  /** asks for another picture */
  onIndex(index: number): void;
  slideshowSeconds: number;
  /**
   * Without it the bar has no share button.
   */
  onShare?: (image: AlbumImage) => void;
}

/** One picture, or an album to leaf through. */
export function ImageAlbumViewer({ images, index, onIndex, slideshowSeconds, onShare }: ImageAlbumViewerProps) {
  const box = useRef<HTMLDivElement>(null);
  const [isRunning, setRunning] = useState(false);
  const [infoOpen, setInfoOpen] = useState(false);
  // The ref is still null in the first render. That does no harm, since a change of fullscreen
  // sets state in the hook and renders again, with the ref filled by then.
  const isFull = useFullscreen(box.current);
  const isAlbum = images.length > 1;
  // Wraps round at both ends. Adding the length first keeps the remainder from going negative: of
  // 3 pictures, a step back from index 0 gives (0 - 1 + 3) % 3 = 2. A single picture has nowhere
  // to go, so nothing is asked.
  const step = (by: 1 | -1) => isAlbum && onIndex((index + by + images.length) % images.length);

  // Sees the index and images of the latest render when the timer fires, so neither a stale place
  // is used nor does a new images array restart the wait.
  const next = useEffectEvent(() => step(1));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each picture has its own time
  useEffect(() => {
    // What the clock returns becomes the effect's cleanup. Since index is a dependency, a step by
    // hand in the middle of a wait starts a full new one.
    if (isRunning) return device.clock.after(slideshowSeconds * 1_000, () => next());
  }, [isRunning, slideshowSeconds, index]);

  const image = images[index];
  // This return must stay below the hooks, so that their order holds when index points at no
  // picture, as in an empty album.
  if (!image) return null;
  return (
    <div ref={box} className="wp-album">
      <Shown key={`${index} ${image.src}`} image={image} infoOpen={infoOpen} onStep={step}>
        {isAlbum && (
          <Tool
            label={isRunning ? "إيقاف عرض الشرائح" : "تشغيل عرض الشرائح"}
            icon={<Presentation />}
            on={isRunning}
            onClick={() => setRunning(!isRunning)}
          />
        )}
        <Tool label="معلومات الصورة" icon={<Info />} on={infoOpen} onClick={() => setInfoOpen(!infoOpen)} />
        {onShare && <Tool label="مشاركة" icon={<Share2 />} onClick={() => onShare(image)} />}
        <Tool
          label={isFull ? "الخروج من ملء الشاشة" : "ملء الشاشة"}
          icon={isFull ? <Minimize /> : <Maximize />}
          onClick={() => void toggleFullscreen(box.current)}
        />
      </Shown>
      {isAlbum && (
        <>
          <button
            type="button"
            className="wp-album-step is-before"
            aria-label="الصورة السابقة"
            onClick={() => step(-1)}
          >
            <ChevronRight className="zv-flip" />
          </button>
          <button type="button" className="wp-album-step is-after" aria-label="الصورة التالية" onClick={() => step(1)}>
            <ChevronLeft className="zv-flip" />
          </button>
          <span className="wp-album-place zv-lean">
            <bdi>{`${index + 1} / ${images.length}`}</bdi>
          </span>
        </>
      )}
    </div>
  );
}

/**
 * Follows the document's own event instead of the button, so leaving fullscreen by a key or
 * gesture of the system is noticed too.
 */
function useFullscreen(box: Element | null): boolean {
  const [element, setElement] = useState<Element | null>(null);
  useEffect(() => {
    const follow = () => setElement(document.fullscreenElement);
    document.addEventListener("fullscreenchange", follow);
    return () => document.removeEventListener("fullscreenchange", follow);
  }, []);
  // The null check matters: before the ref is filled both sides are null, and equality alone would
  // report fullscreen.
  const isFull = element !== null && element === box;
  useStepBack(isFull, () => void document.exitFullscreen());
  return isFull;
}

interface ShownProps {
  image: AlbumImage;
  infoOpen: boolean;
  /**
   * 1 asks for the next picture, -1 for the one before.
   */
  onStep(by: 1 | -1): void;
  /** further tools of the bar */
  children: ReactNode;
}

/** Each picture begins whole and upright. */
function Shown({ image, infoOpen, onStep, children }: ShownProps) {
  const stage = useRef<HTMLDivElement>(null);
  // The initializer runs once per mount, so a render never replaces the store in mid-gesture. The
  // stage is passed as a function and measured at each change of view, because fullscreen alters
  // its size.
  const [zoom] = useState(() => createAlbumZoom(() => stage.current?.getBoundingClientRect() ?? new DOMRect()));
  const [rotation, setRotation] = useState(0);
  // Stays empty until the image has loaded; the facts show a dash meanwhile.
  const [naturalSize, setNaturalSize] = useState("");
  const [loadError, setLoadError] = useState(false);
  const { zoom: scale, x, y } = useStore(zoom);
  // Shared by pointer up and cancel, so a finger leaves the store either way. Only pointer up acts
  // on the step it returns. The event's own time is what double taps are measured by.
  const release = (event: PointerEvent) => zoom.release(fingerOf(event), event.timeStamp);
  return (
    <>
      <div
        ref={stage}
        className="wp-album-stage"
        onPointerDown={(event) => {
          // With the pointer captured, its moves and its release still arrive here when the finger
          // slides off the stage; otherwise the store could go on counting it as down.
          event.currentTarget.setPointerCapture(event.pointerId);
          zoom.press(fingerOf(event));
        }}
        onPointerMove={(event) => zoom.move(fingerOf(event))}
        onPointerUp={(event) => {
          // Undefined for a tap, for moving an enlarged picture and for a gesture of several
          // fingers, so only a swipe turns the page.
          const by = release(event);
          if (by) onStep(by);
        }}
        onPointerCancel={release}
        onWheel={({ deltaY }) => zoom.times(deltaY < 0 ? 1.15 : 0.87)}
      >
        {loadError ? (
          <p role="alert">تعذر عرض الصورة. قد يكون الرابط منتهياً أو أن الصيغة غير مدعومة على هذا الجهاز.</p>
        ) : (
          <img
            src={image.src}
            alt={image.title}
            draggable={false}
            decoding="async"
            referrerPolicy="no-referrer"
            style={{ transform: `translate(${x}px, ${y}px) scale(${scale}) rotate(${rotation}deg)` }}
            onLoad={({ currentTarget }) =>
              setNaturalSize(`${currentTarget.naturalWidth} × ${currentTarget.naturalHeight}`)
            }
            onError={() => setLoadError(true)}
          />
        )}
      </div>
      <div className="wp-album-bar">
        <ZoomTools zoom={zoom} scale={scale} />
        <Tool label="تدوير الصورة" icon={<RotateCwSquare />} onClick={() => setRotation((rotation + 90) % 360)} />
        {children}
      </div>
      {infoOpen && <Facts image={image} size={naturalSize} />}
    </>
  );
}

/**
 * A factor, not an amount: from 1 the presses give 1.4, 1.96, 2.74, 3.84, 5.38 and then 6, where
 * MAX_ZOOM holds it.
 */
const ZOOM_STEP = 1.4;

/**
 * Comparing for exact equality works because the store clamps to precisely 1 and MAX_ZOOM.
 */
function ZoomTools({ zoom, scale }: { zoom: AlbumZoom; scale: number }) {
  return (
    <>
      <Tool label="تصغير" icon={<ZoomOut />} disabled={scale === 1} onClick={() => zoom.times(1 / ZOOM_STEP)} />
      <span className="wp-album-zoom zv-lean">
        <bdi>{`${Math.round(scale * 100)}%`}</bdi>
      </span>
      <Tool label="تكبير" icon={<ZoomIn />} disabled={scale === MAX_ZOOM} onClick={() => zoom.times(ZOOM_STEP)} />
    </>
  );
}

interface ToolProps {
  /**
   * The button shows only its icon, so this is its accessible name.
   */
  label: string;
  icon: ReactNode;
  /** when given at all, it can be switched */
  on?: boolean;
  disabled?: boolean;
  onClick(): void;
}

/**
 * The rest, disabled and onClick, is spread onto the button. When on is left out, React writes no
 * aria-pressed, and the button is announced as a plain one rather than a switch.
 */
function Tool({ label, icon, on, ...button }: ToolProps) {
  return (
    <button type="button" className={on ? "zv-lean" : undefined} aria-label={label} aria-pressed={on} {...button}>
      {icon}
    </button>
  );
}

/**
 * A missing fact gets a dash or the word for unknown instead of an empty cell. A size of 0 counts
 * as unknown too.
 */
function Facts({ image, size }: { image: AlbumImage; size: string }) {
  return (
    <dl className="wp-album-facts">
      <div>
        <dt>الاسم</dt>
        <dd dir="auto" {...noI18n(true)}>
          {image.title || "—"}
        </dd>
      </div>
      <div>
        <dt>الدقة</dt>
        <dd dir="ltr">{size || "—"}</dd>
      </div>
      <div>
        <dt>الصيغة</dt>
        <dd dir="ltr">{imageFormat(image) || "—"}</dd>
      </div>
      <div>
        <dt>الحجم</dt>
        <dd>{image.size ? <bdi>{imageSize(image.size)}</bdi> : "غير معروف"}</dd>
      </div>
    </dl>
  );
}
