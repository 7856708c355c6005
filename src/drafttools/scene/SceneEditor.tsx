/*
 * Lets someone open a picture, or in light mode also a film, change it and hand on a PNG of the
 * result. Choosing a file resets part of the scene and opens the source; a picture opens at once,
 * a film when its player has loaded data. Controls and canvas both write to the same scene state.
 * Attaching copies what the canvas shows at that moment, so the canvas must be mounted first.
 */
import { Paperclip } from "lucide-react";
import { useRef, useState } from "react";
import { drawPng } from "../kit/canvas";
import type { ToolHost } from "../kit/contract";
import { FilmPlayer } from "../kit/FilmPlayer";
import { Hint, Next, Step } from "../kit/face";
import { MediaPicker } from "../kit/MediaPicker";
import { isAcceptedPicture, isAcceptedVideo, PICTURE_TYPES, VIDEO_TYPES } from "../kit/media";
import { NamedTool } from "../kit/NamedTool";
import { useOutcome } from "../kit/outcome";
import { comeIntoSight } from "../kit/sight";
import { Controls } from "./Controls";
import { filmOf, SCENE_HEIGHT, SCENE_WIDTH, type Scene, type SceneMode, type Source } from "./drawing";
import { openPicture } from "./picture";
import { SceneCanvas } from "./SceneCanvas";
import "./scene.css";

/**
 * Record makes the compiler ask for a name and a note whenever a mode is added to SceneMode.
 */
const MODES: Record<SceneMode, { name: string; note: string }> = {
  marks: {
    name: "تعليق على صورة",
    note: "ارسم سهم أو دائرة فوق صورة اخترتها. هاد مو رسم مباشر في مكالمة.",
  },
  blur: {
    name: "طمس خلفية",
    note: "اختَر المنطقة الواضحة بالنقر؛ ينطمس ما حولها محلياً. التحديد يدوي.",
  },
  cube: {
    name: "مجسم فوق المشهد",
    note: "حط مجسم افتراضي فوق صورة واختر موقعه وحجمه. ما في تتبع واقع معزز أو كاميرا.",
  },
  light: {
    name: "تأطير وإضاءة فيديو",
    note: "عدّل الإضاءة والتقريب على صورة أو على معاينة وقت معين من فيديو. مو مكالمة مباشرة.",
  },
};

/**
 * The part of a scene that belongs to one file: its marks and its point, which starts in the
 * middle at 240, 160. Shape, size, colour and the other settings carry over to the next file.
 */
const UNTOUCHED = { marks: [], point: { x: SCENE_WIDTH / 2, y: SCENE_HEIGHT / 2 } };
const FIRST: Scene = {
  ...UNTOUCHED,
  shape: "arrow",
  size: 44,
  colour: "#25d399",
  brightness: 112,
  zoom: 110,
  isShown: true,
};
/** as far as one can come closer */
const MAX_ZOOM = 1.45;

interface Props extends Pick<ToolHost, "onFile"> {
  mode: SceneMode;
}

/** Changes a picture, or a moment of a film, in a copy. */
export function SceneEditor({ mode, onFile }: Props) {
  const { name, note } = MODES[mode];
  // Light is the one mode that takes films; this decides both the accepted types and the check on
  // each file.
  const takesFilms = mode === "light";
  const [scene, setScene] = useState(FIRST);
  const [file, setFile] = useState<File>();
  const film = file && isAcceptedVideo(file) ? file : undefined;
  // A bitmap keeps its pixels until it is closed. A film's image is the player's own element, so
  // it is left alone.
  const opened = useOutcome<Source>({ letGo: ({ image }) => image instanceof ImageBitmap && image.close() });
  const canvas = useRef<HTMLCanvasElement>(null);
  const copy = useOutcome<void>({ of: [file] });
  // Marks show whatever isShown says, so in that mode the number of marks decides whether there is
  // anything to attach.
  const isChanged = mode === "marks" ? scene.marks.length > 0 : scene.isShown;

  function choose(file: File): void {
    setFile(file);
    // The old marks and point would lie in the wrong places on a new picture. For the opening
    // below, openPicture gets 480 × 1.45 = 696 and 320 × 1.45 = 464, larger than the scene so that
    // zooming in has pixels to draw on.
    setScene({ ...scene, ...UNTOUCHED });
    // A film says by itself when there is something to see.
    if (isAcceptedVideo(file)) opened.clear();
    else opened.run(() => openPicture(file, SCENE_WIDTH * MAX_ZOOM, SCENE_HEIGHT * MAX_ZOOM));
  }
  // Draws the visible canvas onto a second surface of the same 480 by 320 size, so the copy holds
  // exactly what the preview shows, and the source file stays as it is.
  async function attach(signal: AbortSignal): Promise<void> {
    const picture = await drawPng("zorva-visual.png", SCENE_WIDTH, SCENE_HEIGHT, (surface) => {
      if (canvas.current) surface.drawImage(canvas.current, 0, 0);
    });
    // Making the PNG takes time. If the run was aborted meanwhile, the finished picture is dropped
    // instead of reaching the host.
    if (!signal.aborted) onFile?.(picture);
  }
  return (
    <NamedTool name={name}>
      <Step>
        <Hint>{note}</Hint>
        <MediaPicker
          label="اختَر الوسيط"
          accept={takesFilms ? [...PICTURE_TYPES, ...VIDEO_TYPES] : PICTURE_TYPES}
          isAccepted={(file) => isAcceptedPicture(file) || (takesFilms && isAcceptedVideo(file))}
          onFiles={([file]) => choose(file)}
          refusal="تعذّر فتح الملف أو حجمه أكبر من المسموح."
          isBroken={opened.is === "failed"}
        />
        {film && opened.is !== "failed" && (
          <FilmPlayer
            film={film}
            label="الفيديو الأصلي"
            muted
            // With its metadata alone, the platform calls a film ready before it has a picture of it.
            preload="auto"
            onLoadedData={({ currentTarget: film }) =>
              opened.run(() => ({ image: film, width: film.videoWidth, height: film.videoHeight }))
            }
            onError={() =>
              opened.run(() => {
                // Throwing inside run turns a player error into the failed outcome. That shows the
                // picker's refusal and takes the player away, just as for a picture that could not
                // be opened.
                throw new Error("unsupported");
              })
            }
          />
        )}
        {opened.is === "done" && (
          <>
            <Controls
              mode={mode}
              scene={scene}
              film={filmOf(opened.value)}
              onChange={(next) => setScene({ ...scene, ...next })}
            />
            <SceneCanvas
              ref={canvas}
              source={opened.value}
              mode={mode}
              scene={scene}
              onChange={(next) => setScene({ ...scene, ...next })}
            />
            {onFile && (
              <Next
                ref={comeIntoSight}
                still
                icon={<Paperclip aria-hidden="true" />}
                disabled={!isChanged || copy.is === "busy"}
                onClick={() => copy.run(attach)}
              >
                راجع إرفاق النسخة
              </Next>
            )}
          </>
        )}
      </Step>
    </NamedTool>
  );
}
