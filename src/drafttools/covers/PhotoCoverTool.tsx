/*
 * Lets one drag rectangles over a photo and hands on a PNG in which they are painted over. The
 * outer component opens the picture; Covering keeps the list of covers and makes the copy;
 * CoverCanvas shows the preview and turns pointer events into covers. A drag lives in the canvas
 * until the pointer is lifted, and only then joins the list. Preview and copy go through the same
 * paint function and use the picture's own pixels, so a cover lies in the same place in both.
 */
import { ImagePlus, Paperclip, Undo2 } from "lucide-react";
import { type PointerEvent, useEffect, useRef, useState } from "react";
import { Aside, Fact, Line } from "../kit/asides";
import { drawPng } from "../kit/canvas";
import type { ToolHost } from "../kit/contract";
import { Alert, Hint, Next, Step } from "../kit/face";
import { FileField } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { canvasPoint, openCheckedImage } from "../kit/pictures";
import { bringToTop } from "../kit/sight";
import { type Cover, coverBetween, isDrawn, MAX_COVERS, type Point, paint } from "./photo";

type Props = Pick<ToolHost, "onFile">;

const MAX_PIXELS = 16_000_000;
const FAILURE = "ما قدرت أفتح الصورة أو أجهّز نسخة. اختَر PNG أو JPG أصغر وجرّب.";

/** Covers parts of a photo for good, in a copy. */
export function PhotoCoverTool({ onFile }: Props) {
  // An ImageBitmap can hold much memory until it is closed, so the outcome is told how to let go
  // of one.
  const picture = useOutcome<ImageBitmap>({ letGo: (picture) => picture.close() });
  return (
    <Step>
      <Hint>اختَر صورة PNG أو JPG وحدّد بالسحب المنطقة اللي بدك تغطّيها. ما في كشف وجوه تلقائي، والأصل ما بيتغيّر.</Hint>
      <FileField
        label="صورة للتغطية"
        accept="image/png,image/jpeg"
        icon={<ImagePlus />}
        outcome={picture}
        read={(file) => openCheckedImage(file, MAX_PIXELS)}
        failure={FAILURE}
      />
      {picture.is === "done" && <Covering picture={picture.value} onFile={onFile} />}
    </Step>
  );
}

function Covering({ picture, onFile }: Props & { picture: ImageBitmap }) {
  const [covers, setCovers] = useState<Cover[]>([]);
  // Only the canvas knows the drag itself; this much is passed up so that no copy is made while a
  // cover is half drawn and not yet in the list.
  const [isDragged, setDragged] = useState(false);
  const copy = useOutcome<void>({ of: [covers] });
  // While a copy is in the making, new covers and undo are both shut off, so the list on the
  // screen stays the one being painted.
  const isBusy = copy.is === "busy";

  async function attach(signal: AbortSignal): Promise<void> {
    const { width, height } = picture;
    // Painted anew from the bitmap, without the fourth argument: the see-through tint of a drag
    // belongs to the preview alone.
    const file = await drawPng("zorva-covered.png", width, height, (surface) => paint(surface, picture, covers));
    // Making the PNG takes a while; if the run was called off meanwhile, the file isn't handed on.
    if (!signal.aborted) onFile?.(file);
  }
  return (
    <>
      <CoverCanvas
        picture={picture}
        covers={covers}
        isFull={isBusy || covers.length >= MAX_COVERS}
        onDrag={setDragged}
        onCover={(cover) => setCovers([...covers, cover])}
      />
      <Line>
        <Fact>{`المناطق المغطّاة: ${covers.length}`}</Fact>
        <Aside
          icon={<Undo2 aria-hidden="true" />}
          disabled={covers.length === 0 || isBusy}
          onClick={() => setCovers(covers.slice(0, -1))}
        >
          تراجع عن آخر تغطية
        </Aside>
      </Line>
      <Next
        still
        icon={<Paperclip aria-hidden="true" />}
        disabled={covers.length === 0 || isDragged || isBusy}
        onClick={() => copy.run(attach)}
      >
        تابع لإرفاق النسخة المغطّاة
      </Next>
      {copy.is === "failed" && <Alert>{FAILURE}</Alert>}
    </>
  );
}

interface CoverCanvasProps {
  picture: ImageBitmap;
  covers: Cover[];
  /** takes no more */
  isFull: boolean;
  onDrag(isDragged: boolean): void;
  onCover(cover: Cover): void;
}

interface Drag {
  /**
   * The pointer that began the drag; events of any other are ignored until it ends.
   */
  pointer: number;
  from: Point;
  to: Point;
}

function CoverCanvas({ picture, covers, isFull, onDrag, onCover }: CoverCanvasProps) {
  const { width, height } = picture;
  const canvas = useRef<HTMLCanvasElement>(null);
  const [drag, setDrag] = useState<Drag>();

  // A finger reports more often than the page is drawn, and a photo is large.
  useEffect(() => {
    const frame = requestAnimationFrame(() => {
      const surface = canvas.current?.getContext("2d");
      // The drag goes through coverBetween here as it does at the end, so the tint shows the very
      // pixels that will be covered.
      if (surface) paint(surface, picture, covers, drag && coverBetween(drag.from, drag.to));
    });
    // Runs before the next effect too, so several moves within one frame lead to a single
    // painting, with the latest state.
    return () => cancelAnimationFrame(frame);
  }, [picture, covers, drag]);

  // Sets the drag here and tells the parent in one step; setting it alone would leave the parent's
  // button in the wrong state.
  const change = (next?: Drag) => {
    setDrag(next);
    onDrag(next !== undefined);
  };
  // Gives false without a drag or for another pointer, and otherwise the place in the picture's
  // pixels.
  const follow = (event: PointerEvent) => drag?.pointer === event.pointerId && canvasPoint(event, width, height);
  return (
    <div ref={bringToTop} className="dt-canvas">
      <canvas
        ref={canvas}
        width={width}
        height={height}
        role="img"
        aria-label="معاينة الصورة مع مناطق التغطية"
        onPointerDown={(event) => {
          if (!event.isPrimary || event.button !== 0 || isFull) return;
          // Keeps the moves and the release coming to the canvas when the finger slides off its
          // edge.
          event.currentTarget.setPointerCapture(event.pointerId);
          const from = canvasPoint(event, width, height);
          change({ pointer: event.pointerId, from, to: from });
        }}
        onPointerMove={(event) => {
          const to = follow(event);
          if (drag && to) change({ ...drag, to });
        }}
        onPointerUp={(event) => {
          const to = follow(event);
          if (!drag || !to) return;
          // The drag ends even when it was too small to count. Losing the capture after the
          // release ends it once more, which changes nothing.
          change();
          if (isDrawn(drag.from, to)) onCover(coverBetween(drag.from, to));
        }}
        onPointerCancel={() => change()}
        onLostPointerCapture={() => change()}
      />
    </div>
  );
}
