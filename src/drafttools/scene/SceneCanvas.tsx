/*
 * Shows the edited scene on a canvas and turns pointer input into scene changes. It holds no scene
 * of its own: presses and drags go out through onChange, and the new props that come back trigger
 * a redraw. For a film it also redraws as the film's position changes.
 */
import { type PointerEvent, type RefObject, useEffect, useRef } from "react";
import { canvasPoint } from "../kit/pictures";
import {
  addMark,
  drawScene,
  filmOf,
  type Point,
  SCENE_HEIGHT,
  SCENE_WIDTH,
  type Scene,
  type SceneMode,
  type Source,
} from "./drawing";

interface SceneCanvasProps {
  ref: RefObject<HTMLCanvasElement | null>;
  source: Source;
  mode: SceneMode;
  scene: Scene;
  onChange(next: Partial<Scene>): void;
}

const pointOf = (event: PointerEvent) => canvasPoint(event, SCENE_WIDTH, SCENE_HEIGHT);

export function SceneCanvas({ ref: canvas, source, mode, scene, onChange }: SceneCanvasProps) {
  const start = useRef<Point>(undefined);

  useEffect(() => {
    const film = filmOf(source);
    const draw = () => {
      const surface = canvas.current?.getContext("2d");
      // On its way to another moment a film has no picture.
      const isThere = !film || film.readyState >= film.HAVE_CURRENT_DATA;
      if (surface && isThere) drawScene(surface, source, mode, scene);
    };
    // A still picture fires no events, so this first call is what paints it.
    draw();
    // The controller itself serves as the listener options, since it has a signal property. One
    // abort then removes both listeners.
    const ends = new AbortController();
    for (const event of ["timeupdate", "seeked"]) film?.addEventListener(event, draw, ends);
    return () => ends.abort();
  }, [canvas, source, mode, scene]);

  return (
    <div className="dt-canvas">
      <canvas
        ref={canvas}
        width={SCENE_WIDTH}
        height={SCENE_HEIGHT}
        role="img"
        aria-label="معاينة التعديل المحلي"
        onPointerDown={(event) => {
          if (!event.isPrimary || event.button !== 0) return;
          // Here a press alone places the point. Marks need a drag, and light ignores the pointer.
          if (mode === "blur" || mode === "cube") onChange({ point: pointOf(event) });
          if (mode !== "marks") return;
          // With the pointer captured, a drag released outside the canvas still ends in
          // onPointerUp.
          event.currentTarget.setPointerCapture(event.pointerId);
          start.current = pointOf(event);
        }}
        onPointerUp={(event) => {
          if (!event.isPrimary || !start.current) return;
          const mark = { shape: scene.shape, from: start.current, to: pointOf(event) };
          start.current = undefined;
          onChange({ marks: addMark(scene.marks, mark) });
        }}
        onPointerCancel={() => {
          start.current = undefined;
        }}
      />
    </div>
  );
}
