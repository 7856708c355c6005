/*
 * Opens a photo as a bitmap, has its levels changed at a chosen strength, and shows the result
 * beside the original. One outcome holds the bitmap and a second the PNG made from it; the second
 * is cleared when the picture or the strength changes. Pixels travel from a canvas through long to
 * restorePhoto and back onto the canvas, so the bitmap stays untouched and can still be shown as
 * the "before" view.
 */
import { ImagePlus } from "lucide-react";
import { useEffect, useRef, useState } from "react";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { ChoiceBar } from "../../ui/choosing";
import { Slider } from "../../ui/Slider";
import { drawPng } from "../kit/canvas";
import type { ToolHost } from "../kit/contract";
import { Alert, Busy, Hint, Made, Next, Results, Step } from "../kit/face";
import { FileField } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { openCheckedImage } from "../kit/pictures";
import { long } from "./long";
import { ResultActions } from "./ResultActions";

/**
 * The limit is inclusive: 3000 × 2000 just fits. The failure text of the file field names the same
 * number, so change both together.
 */
const MAX_PIXELS = 6_000_000;

const FAILURES: Partial<Record<string, string>> = {
  surface: "المعاينة مو متاحة على هالجهاز.",
  encoding: "ما قدرت أجهّز النسخة المحسّنة.",
};

const VIEWS = [
  ["before", "قبل التحسين"],
  ["after", "بعد التحسين"],
] as const;

/** Brings light and contrast into a photo, in a copy. */
export function PhotoRestore({ onFile }: Pick<ToolHost, "onFile">) {
  // A bitmap holds its decoded pixels until it is closed. The outcome does that when another photo
  // is picked, when one arrives too late, and when the component goes away.
  const opened = useOutcome<ImageBitmap>({ letGo: (picture) => picture.close() });
  const picture = opened.is === "done" ? opened.value : undefined;
  const [strength, setStrength] = useState(75);
  const [view, setView] = useState<"before" | "after">("after");
  const restored = useOutcome<File>({ of: [picture, strength] });

  const restore = (picture: ImageBitmap) =>
    drawPng("zorva-restored.png", picture.width, picture.height, async (surface) => {
      // The bitmap has to be drawn first, since its pixels can only be read back from a canvas.
      surface.drawImage(picture, 0, 0);
      const { data, width, height } = surface.getImageData(0, 0, picture.width, picture.height);
      // The slider's 15 to 100 percent becomes 0.15 to 1, within what autoLevels takes: above 0
      // and up to 1.
      const after = await long("restorePhoto", data, strength / 100);
      // Nothing comes back when the levels were left alone, as for a photo in which no opaque
      // pixel was counted. "levels" has no text in FAILURES, so the general one is shown.
      if (!after) throw new Error("levels");
      surface.putImageData(new ImageData(after, width, height), 0, 0);
    });
  return (
    <>
      <Step>
        <Hint>حسّن الإضاءة والتباين على جهازك. بتعاين الأصل والنسخة المحسّنة قبل الحفظ، والأصل ما بيتغيّر.</Hint>
        <FileField
          label="اختَر صورة للتحسين"
          accept="image/png,image/jpeg"
          icon={<ImagePlus />}
          outcome={opened}
          read={(file) => openCheckedImage(file, MAX_PIXELS)}
          failure="ما قدرت أقرأ الصورة. جرّب JPG أو PNG ضمن ٦ ملايين بكسل."
        />
        {picture && (
          <>
            <Slider label="قوة التحسين" min={15} max={100} unit="%" value={strength} onChange={setStrength} />
            <Next
              still
              disabled={restored.is === "busy"}
              onClick={() => {
                // Whoever last looked at the "before" view would otherwise get the new result with
                // the original on show.
                setView("after");
                restored.run(() => restore(picture));
              }}
            >
              حسّن الصورة
            </Next>
            {restored.is !== "done" && <Before picture={picture} />}
          </>
        )}
      </Step>
      <Results>
        {(opened.is === "busy" || restored.is === "busy") && <Busy>عم جهّز المعاينة…</Busy>}
        {restored.is === "failed" && <Alert>{failureOf(restored.error)}</Alert>}
        {restored.is === "done" && picture && (
          <Made>
            <ChoiceBar label="المعاينة" value={view} options={VIEWS} onChange={setView} />
            {view === "after" ? <After file={restored.value} /> : <Before picture={picture} />}
            <ResultActions file={restored.value} onFile={onFile} label="النسخة المحسّنة" />
          </Made>
        )}
      </Results>
    </>
  );
}

/**
 * Looks the text up by the error's message. Unlisted messages, and thrown values that aren't an
 * Error, get the general text.
 */
const failureOf = (error: unknown): string =>
  FAILURES[error instanceof Error ? error.message : ""] ?? "ما قدرت أعالج الصورة.";

function Before({ picture }: { picture: ImageBitmap }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  // Drawing has to wait until the canvas is in the page. It has the bitmap's own width and height,
  // so the picture is drawn one to one; another picture is drawn anew.
  useEffect(() => {
    canvas.current?.getContext("2d")?.drawImage(picture, 0, 0);
  }, [picture]);
  return (
    <div className="dt-canvas is-tall">
      <canvas
        ref={canvas}
        width={picture.width}
        height={picture.height}
        role="img"
        aria-label="معاينة الصورة الأصلية"
      />
    </div>
  );
}

/**
 * As long as there is no URL for the file, src is left out altogether.
 */
const After = ({ file }: { file: File }) => (
  <div className="dt-canvas is-tall">
    <img src={useObjectUrl(file) || undefined} alt="معاينة الصورة المحسّنة" />
  </div>
);
